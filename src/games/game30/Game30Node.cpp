/*
 * Turns strokes and taps on the posts into moves of the Checker and paints the board from its
 * state. A press stores the post, each post entered goes to Connect, and OnLift handles what
 * entered none: short swipes and taps on a line. Both change checker_ first, then copy its counts
 * to the record and call Draw. Answer and the lessons read the same checker_ to find the next
 * gesture, comparing the route with the puzzle's fence.
 */
#include "games/game30/Game30Node.h"

#include <algorithm>
#include <cmath>

#include "engine/motion/Tween.h"

namespace game30 {

EXPOSE(Game30Node, board, strokes, gridLayout, lineLayout, plate, flock, OnLift)

void Game30Node::InitGameDataAndPnl() {
  HOTFIX();
  strokes->onBegin = [this](int point) {
    OnDownPoint(point);
    return true;
  };
  strokes->onEnter = [this](int point) { Connect(point); };
  strokes->onLift = [this] { OnLift(); };
  // A plain tap doesn't pass through Connect, so the mark set by OnDownPoint has to be taken off
  // here.
  strokes->onEnd = [this] {
    for (PointItem& point : board->All<PointItem>()) point.SetSelect(false);
  };
}

// ---- A round

void Game30Node::LoadRoundScene() {
  HOTFIX();
  const GameMapModel& map = board->SetMap(Row().MapId);
  const int rows = map.mapRow, columns = map.mapColumn;
  const Puzzle puzzle = GenRoute(Row(), rows, columns, Chance());
  // A new Checker also sets the counts of moves and links back to 0.
  checker_ = Checker(puzzle);

  // The board's cells are posts, and a row of 5 cells has 6 of them.
  board->SetColumns(columns + 1);
  board->Fill<PointItem>(
      std::vector(static_cast<size_t>(puzzle.pasture.Points()), PointItem::Look::Free));
  for (auto* layout : {&gridLayout, &lineLayout}) (*layout)->DestroyChildren();
  const auto lay = [this](const char* name, SceneObject& parent, Vec2 place) -> SceneObject& {
    SceneObject& made = Make(name, &parent);
    made.SetPosition(board->PlaceAt(place));
    made.SetScale(board->CellScale());
    return made;
  };
  grids_.clear();
  for (int cell = 0; cell < puzzle.pasture.Cells(); ++cell) {
    // Cells are numbered row by row: with 5 columns, cell 7 is column 2 of row 1 and its middle
    // lies at 2.5, 1.5. The sum 3 is odd, so it is a dark one.
    const int column = cell % columns, row = cell / columns;
    SceneObject& made = lay("GridItem", *gridLayout,
                            {static_cast<float>(column) + 0.5f, static_cast<float>(row) + 0.5f});
    grids_.push_back(made.Get<GridItem>());
    grids_.back()->Show(puzzle.numbers[static_cast<size_t>(cell)], (column + row) % 2 == 1);
  }
  lines_.clear();
  for (int line = 0; line < puzzle.pasture.Lines(); ++line) {
    // Posts have a numbering of their own, with columns + 1 in a row, so a line's place must not
    // be worked out with the cells' width.
    const int upper = puzzle.pasture.EndsOf(line).first;
    const bool isUpright = puzzle.pasture.IsUpright(line);
    const Vec2 from{static_cast<float>(upper % (columns + 1)),
                    static_cast<float>(upper / (columns + 1))};
    SceneObject& made =
        lay("LineItem", *lineLayout, from + (isUpright ? Vec2{0, 0.5f} : Vec2{0.5f, 0}));
    // Turns the line's first end to the upper post, so that SetLook can use the same ends for both
    // directions.
    if (isUpright) made.SetAngle(-90);
    lines_.push_back(made.Get<LineItem>());
    lines_.back()->shadow->SetActive(!isUpright);
  }
  // Comes last because it reads every post, line and cell made above.
  Draw();
}

Routine Game30Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  // On leaving, an unsolved board first shows the solution and a solved one celebrates; the scene
  // goes away only after that wait.
  if (!isEnter) {
    if (!checker_.IsDone()) {
      // So it would have been.
      checker_.ShowRoute();
      Draw();
      co_await SolutionSeen();
    } else {
      co_await Seconds(Celebrate());
    }
  }
  co_await GameOf::PlaySceneAnimation(isEnter, isSuccess);
}

// The fence lights up from the gate on, and the sheep hop.
float Game30Node::Celebrate() {
  constexpr float kApart = 0.03f;
  const auto& route = checker_.Route();
  float delay = 0;
  for (size_t i = 0; i + 1 < route.size(); ++i) {
    delay += kApart;
    LineAt(checker_.ThePuzzle().pasture.LineBetween(route[i], route[i + 1])).Victory(delay);
    PointAt(route[i + 1]).Victory(delay);
  }
  float later = 0;
  for (SceneObject* sheep : flock->Children()) {
    Tween::Position(*sheep, sheep->Position() + Vec2{0, 46}, 0.16f)
        .With(Ease::OutQuad)
        .Delay(later)
        .PingPong(3);
    later += 0.07f;
  }
  PlayFanfare();
  // The time that the caller waits: 40 rails need 1.2 + 0.4 = 1.6 seconds, and a short fence still
  // gets a whole one.
  return std::max(delay + 0.4f, 1.f);
}

// ---- Play

PointItem& Game30Node::PointAt(int point) const {
  return board->All<PointItem>()[static_cast<size_t>(point)];
}

void Game30Node::OnDownPoint(int point) {
  curPoint_ = point;
  // Kept apart from the post, since OnLift measures a swipe from where the finger came down and a
  // tap from the post.
  pressPos_ = board->CellsAt(strokes->Finger());
  hasDrawn_ = false;
  PointAt(point).SetSelect(true);
}

void Game30Node::Connect(int next) {
  using Step = Checker::Step;
  hasDrawn_ = true;
  // Asked before the move, because building or taking back a rail changes the last post.
  const bool wasFence = curPoint_ == checker_.LastPoint();
  const Step step = checker_.Connect(curPoint_, next);
  PointAt(curPoint_).SetSelect(false);
  // Moves on even if nothing was built, so that the stroke continues from where the finger is.
  curPoint_ = next;
  if (step != Step::Nothing && step != Step::Back) PlayTempSound("GameClick");
  Draw();
  // The checker's counts are totals for the round, so they replace the old values and aren't
  // added.
  Record().set_move_count(checker_.moveCount);
  Record().set_link_count(checker_.linkCount);
  Record().set_right_count(checker_.rightCount);
  // A fence closed too early gets the text about numbers if a cell is wrong, else the one about
  // crossings.
  SetTask(!checker_.IsClosedTooEarly() ? task
          : checker_.HasWrongCell()    ? "game30.early"
                                       : "game30.crossing");
  if (step == Step::Closed) strokes->Stop();
  // A row of dots that runs into the fence's end doesn't go on as a fence.
  if (!wasFence && next == checker_.LastPoint()) strokes->Stop();
  if (!checker_.IsDone()) return;
  int least = 0;
  // Cells without a number hold a negative one and add nothing: 3, -1 and 2 give 5.
  for (const int number : checker_.ThePuzzle().numbers) least += std::max(number, 0);
  Record().set_min_move_count(least);
  Right(*plate);
}

void Game30Node::OnLift() {
  HOTFIX();
  // The stroke has reached another post, so Connect has dealt with it already.
  if (hasDrawn_) return;
  const Pasture& pasture = checker_.ThePuzzle().pasture;
  const Vec2 finger = board->CellsAt(strokes->Finger());
  const auto side = [&](Vec2 way) {
    // The longer part of the way decides: 0.2 across and -0.7 down gives index 3, a row back. The
    // indexes have to match the order of PointsAround, which gives a negative post beyond the
    // edge.
    const bool isAcross = std::abs(way.x) > std::abs(way.y);
    const int index = isAcross ? (way.x > 0 ? 0 : 2) : (way.y > 0 ? 1 : 3);
    return pasture.PointsAround(curPoint_)[static_cast<size_t>(index)];
  };
  // A short swipe is a rail, too.
  constexpr float kSwipe = 0.5f, kPost = 0.25f;
  if (const Vec2 way = finger - pressPos_; way.Length() >= kSwipe) {
    if (const int next = side(way); next >= 0) Connect(next);
    return;
  }
  // Posts in a row, so it fits the numbering of curPoint_.
  const int columns = board->Columns();
  const Vec2 away = finger - Vec2{static_cast<float>(curPoint_ % columns),
                                  static_cast<float>(curPoint_ / columns)};
  // Further from its line one means the number beside it.
  constexpr float kRail = 0.3f;
  const int next = side(away);
  const float beside = std::min(std::abs(away.x), std::abs(away.y));
  // A tap at 0.4, 0.1 from the post means the line to its right. At 0.4, 0.35 it is too far beside
  // the line, and at 0.1, 0.1 it is on the post itself; both do nothing.
  if (away.Length() < kPost || beside > kRail || next < 0) return;
  if (!checker_.OnClickLine(pasture.LineBetween(curPoint_, next))) return;
  PlayTempSound("GameClick");
  Record().set_move_count(checker_.moveCount);
  // A cut opens the fence again, so a text about closing too early gives way to the task.
  SetTask(task);
  Draw();
}

// Paints everything from checker_ instead of following single changes, as one cut can turn many
// rails into dots and alter several cells.
void Game30Node::Draw() {
  const Pasture& pasture = checker_.ThePuzzle().pasture;
  const auto& route = checker_.Route();
  for (int line = 0; line < pasture.Lines(); ++line) {
    const bool isLast = route.size() > 1 && pasture.EndsOf(line).second == route.back();
    LineAt(line).SetLook(checker_.LookOf(line),
                         !isLast || pasture.EndsOf(line).first == route[route.size() - 2]);
  }
  for (int point = 0; point < pasture.Points(); ++point) {
    using Look = PointItem::Look;
    // The gate is asked for first, since it is also the last post before the first rail and after
    // closing.
    PointAt(point).SetLook(point == checker_.StartPoint()
                               ? (checker_.IsClosedTooEarly() ? Look::WrongGate : Look::Gate)
                           : point == checker_.LastPoint() ? Look::Last
                           : checker_.IsOnRoute(point)     ? Look::Post
                                                           : Look::Free);
  }
  for (int cell = 0; cell < pasture.Cells(); ++cell)
    grids_[static_cast<size_t>(cell)]->SetWrong(checker_.IsWrongCell(cell));
}

// ---- What a finger would do

Gesture Game30Node::Stroke(int point, int next) const {
  return Gesture::Stroke({PointAt(point), PointAt(next)},
                         0.6f * static_cast<float>(board->Columns() - 1));
}

// It may have been begun the other way round.
int Game30Node::MeantAt(size_t step) const {
  const auto& route = checker_.Route();
  const auto& fence = checker_.ThePuzzle().fence;
  // A fence can be walked both ways. If the first rail leads to the fence's last post, steps count
  // from the end: with 8 posts step 1 is post 7, step 3 is post 5, and step 8 wraps to the gate.
  const bool isReversed = route.size() > 1 && route[1] == fence.back();
  const size_t at = step % fence.size();
  return fence[isReversed && at > 0 ? fence.size() - at : at];
}

int Game30Node::WrongTurn() const {
  const int last = checker_.LastPoint();
  // Posts on the route are left out, because going there would take a rail back, close the fence
  // or cross it.
  for (const int other : checker_.ThePuzzle().pasture.PointsAround(last))
    if (other >= 0 && other != MeantAt(checker_.Route().size()) && !checker_.IsOnRoute(other))
      return other;
  return -1;
}

Gesture Game30Node::Answer(bool right) {
  const auto& route = checker_.Route();
  if (checker_.IsDone()) return {};
  if (lesson_ == Lesson::Dots && !IsLearnt()) {
    // Opposite the gate, where the fence hasn't come yet.
    const size_t size = checker_.ThePuzzle().fence.size();
    // Needs two neighbouring posts that are both free, so that the stroke sets dots and doesn't
    // touch the fence. With 8 posts it tries steps 4 to 6; if none fits, the usual answer follows.
    for (size_t step = size / 2; step + 1 < size; ++step)
      if (!checker_.IsOnRoute(MeantAt(step)) && !checker_.IsOnRoute(MeantAt(step + 1)))
        return Gesture::Stroke({PointAt(MeantAt(step)), PointAt(MeantAt(step + 1))});
  }
  if (lesson_ == Lesson::Cut && !IsLearnt()) return Gesture::Tap(LineAt(wrongLine_));
  // Any post that isn't meant has to go first. Each call takes back just the last rail, so a long
  // detour needs several answers.
  for (size_t i = 1; i < route.size(); ++i)
    if (route[i] != MeantAt(i)) return Stroke(route.back(), route[route.size() - 2]);
  // Where no wrong turn is free, even a wrong answer builds the right rail.
  if (const int other = right ? -1 : WrongTurn(); other >= 0) return Stroke(route.back(), other);
  // With every post reached, the step wraps round to the gate and closes the fence.
  return Stroke(route.back(), MeantAt(route.size()));
}

// ---- Lessons

void Game30Node::Begin(Lesson lesson) {
  lesson_ = lesson;
  task = lesson == Lesson::Dots  ? "game30.dots"
         : lesson == Lesson::Cut ? "game30.cut"
                                 : "game30.task";
  SetTask(task);
  if (lesson != Lesson::Cut || checker_.IsDone()) return;
  // A reference to the checker's own route, so the loops below see it shrink and grow with each
  // Connect.
  const auto& route = checker_.Route();
  while (route.size() > 1) checker_.Connect(route.back(), route[route.size() - 2]);
  const size_t most = checker_.ThePuzzle().fence.size() - 1;
  // Builds the meant fence until it has three posts and a wrong turn is free beside the last one,
  // but stops before the fence is nearly complete.
  while (route.size() < most && (route.size() < 3 || WrongTurn() < 0))
    checker_.Connect(route.back(), MeantAt(route.size()));
  const int from = route.back();
  // If no wrong turn turned up, the next meant rail is the one to be cut.
  const int wrong = WrongTurn() < 0 ? MeantAt(route.size()) : WrongTurn();
  wrongLine_ = checker_.ThePuzzle().pasture.LineBetween(from, wrong);
  checker_.Connect(from, wrong);
  Draw();
}

bool Game30Node::IsLearnt() const {
  if (checker_.IsDone()) return true;
  using Look = Checker::Look;
  switch (lesson_) {
    case Lesson::Dots:
      // Dots anywhere will do, not only where Answer shows them.
      return checker_.linkCount > 0;
    case Lesson::Cut:
      // Cutting the wrong rail itself leaves the line empty. A cut further back turns it into
      // dots, and then the lesson isn't learnt yet.
      return checker_.LookOf(wrongLine_) == Look::Normal;
    case Lesson::Fence:
      break;
  }
  // The plain fence has nothing of its own to learn.
  return true;
}

}  // namespace game30
