/*
 * Runs a round of joining stations: strokes on the board reach Press and Enter, which hand each
 * cell to tracks_, where the rules are kept, and then call Draw to bring the views in line with
 * it. drawn_ and tints_ hold what is shown at the moment, so Draw touches just what differs.
 * LoadRoundScene has to renew solution_, tracks_, drawn_, tints_ and the line views together, as
 * they share line and cell numbers. ShowSolution and HelpDestruction change tracks_ and call Draw
 * in the same way.
 */
#include "games/game21/Game21Node.h"

#include <numeric>

#include "engine/motion/Tween.h"
#include "game/kit/Draws.h"
#include "ui/TipManager.h"

namespace game21 {

EXPOSE(Game21Node, board, strokes, lines, finger, train, HelpFind, HelpDestruction)

namespace {
constexpr float kTrainTime = 0.6f;
}

void Game21Node::OnStart() {
  strokes->onBegin = [this](int cell) { return Press(cell); };
  strokes->onEnter = [this](int cell) { Enter(cell); };
  strokes->onEnd = [this] { tracks_.Release(); };
}

// ---- A round

void Game21Node::LoadRoundScene() {
  HOTFIX();
  const GameMapModel& map = board->SetMap(Row().mapConfigId);
  solution_ = MakeMap(map.mapRow, map.mapColumn, Row().lineCount, Chance());
  tracks_ = {map.mapColumn, solution_};
  // These lines are still empty: with them and tints of -1, the first Draw finds just what has
  // been laid since.
  drawn_ = tracks_.Lines();
  tints_.assign(static_cast<size_t>(map.mapRow * map.mapColumn), -1);
  board->Fill<Game21Item>(tints_);

  lines->DestroyChildren();
  lines->SetLast();
  lineViews_.clear();
  for (const Line& line : solution_) {
    // The size before the push is the line's number, so the view, the solution and the track of a
    // line share one index.
    const int number = static_cast<int>(lineViews_.size());
    lineViews_.push_back(Make("Game21Line", &*lines).Get<Game21Line>());
    LineOf(number).Show(*board, number, line.front(), line.back());
  }
  Record().set_point_type_count(Row().lineCount);
  isThinking_ = true;
}

Routine Game21Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  if (isEnter) {
    co_await SingleGameBase::PlaySceneAnimation(true, isSuccess);
    // The stations open one after the other, in any order.
    constexpr float kOpening = 0.3f;
    float delay = 0;
    for (const int line : DrawNumbers(static_cast<int>(lineViews_.size()), kColors, Chance())) {
      LineOf(line).Come(delay);
      delay += kOpening / static_cast<float>(lineViews_.size());
    }
    co_await Seconds(kOpening);
    co_return;
  }
  if (!isSuccess && !tracks_.IsSolved()) {
    ShowSolution();
    co_await SolutionSeen();
  }
  if (isSuccess && tracks_.IsSolved()) {
    for (const auto& line : lineViews_) (void)line->Start(line->Run(kTrainTime));
    // Read before the tween moves it: the train leaves past the right edge, enters from the
    // mirrored place on the left and stops where it stood. Its 1.1 seconds run on beyond the wait
    // of 0.75 below.
    const Vec2 home = train->Position();
    const Vec2 away{Host().Width() / 2 + train->Width(), home.y};
    Tween::Position(*train, away, 0.4f)
        .With(Ease::InQuad)
        .Then(Tween::Position(*train, home, 0.7f).From(Vec2{-away.x, home.y}).With(Ease::OutQuad));
    co_await Seconds(kTrainTime + 0.15);
  }
  co_await EndSeen();
  for (const auto& line : lineViews_) line->Leave(CellBoard::kLeaving);
  co_await SingleGameBase::PlaySceneAnimation(false, isSuccess);
}

void Game21Node::ShowSolution() {
  strokes->Stop();
  for (const Line& line : solution_) {
    tracks_.Press(line.front());
    // The first cell is the one just pressed and changes nothing; the next one, being a step off a
    // station, drops what the player had drawn of this line.
    for (const int cell : line) tracks_.Enter(cell);
  }
  tracks_.Release();
  Draw();
}

void Game21Node::RoundStart() { isThinking_ = true; }

void Game21Node::OnFrame() {
  if (isThinking_ && IsOpen())
    Record().set_thinking_time(Record().thinking_time() + Clock::Delta());
  finger->SetActive(strokes->IsDrawing());
  if (strokes->IsDrawing()) finger->Host().SetWorldPosition(strokes->Finger());
}

// ---- Drawing

bool Game21Node::Press(int cell) {
  if (!tracks_.Press(cell)) return false;
  isThinking_ = false;
  finger->SetColor(Game21Line::ColorOf(tracks_.Current()).WithAlpha(0.35f));
  LineOf(tracks_.Current()).Ring(cell, *board);
  PlayTempSound("GameClick");
  Draw();
  return true;
}

void Game21Node::Enter(int cell) {
  const Game21Tracks::Step step = tracks_.Enter(cell);
  if (step == Game21Tracks::Step::None) return;
  Draw();
  if (step == Game21Tracks::Step::Overwritten)
    Record().set_repent_count(Record().repent_count() + 1);
  if (step != Game21Tracks::Step::Completed) return;
  strokes->Stop();
  Game21Line& line = LineOf(tracks_.Current());
  line.Ring(cell, *board);
  PlayTempSound("GameClickRight");
  if (tracks_.IsSolved()) return Right();
  (void)line.Start(line.Run(kTrainTime));
  if (!tracks_.IsJoined()) return;
  // Draw has just run, so a tint below 0 marks a cell that no line covers.
  const auto cells = board->All<Game21Item>();
  for (size_t i = 0; i < tints_.size(); ++i)
    if (tints_[i] < 0) cells[i].Blink();
  GiveHint();
}

void Game21Node::Draw() {
  for (size_t i = 0; i < drawn_.size(); ++i) {
    if (drawn_[i] == tracks_.Lines()[i]) continue;
    drawn_[i] = tracks_.Lines()[i];
    lineViews_[i]->Lay(*board, drawn_[i]);
  }
  const auto cells = board->All<Game21Item>();
  for (size_t i = 0; i < tints_.size(); ++i) {
    const int line = tracks_.LineAt(static_cast<int>(i));
    if (std::exchange(tints_[i], line) == line) continue;
    const engine::Color color = Game21Line::ColorOf(std::max(line, 0));
    cells[i].SetLine(line < 0 ? nullptr : &color);
  }
}

void Game21Node::RequestHelp() {
  HOTFIX();
  if (!IsOpen()) TipManager::Toast(GetLanguage("450100055"));
}

Game21Item* Game21Node::HelpFind(Vec2 position) {
  HOTFIX_RESULT(position);
  // x is the row and y the column: with 5 columns, (2, 3) is cell 13.
  const int row = static_cast<int>(position.x), column = static_cast<int>(position.y);
  if (row < 0 || row >= board->Rows() || column < 0 || column >= board->Columns()) return nullptr;
  return &board->All<Game21Item>()[static_cast<size_t>(row * board->Columns() + column)];
}

void Game21Node::HelpDestruction(Vec2 position) {
  HOTFIX(position);
  const Game21Item* found = HelpFind(position);
  if (!found) return;
  const int cell = board->IndexOf(*found), line = tracks_.LineAt(cell);
  if (line < 0 || tracks_.StationOf(cell) >= 0) return;
  // The stroke has to end before the wipe: a further Enter would append cells to a line that no
  // longer starts at a station.
  strokes->Stop();
  tracks_.Wipe(line);
  Draw();
}

Gesture Game21Node::Answer(bool right) {
  const auto cells = board->All<Game21Item>();
  for (size_t i = 0; i < solution_.size(); ++i) {
    Line line = solution_[i];
    const Line& drawn = tracks_.Lines()[i];
    if (drawn == line || drawn == Line(line.rbegin(), line.rend())) continue;
    // A slip on a line of 7 cells draws 4 of them. Next time the line isn't empty any more and is
    // drawn whole, so slips don't hold up the round.
    if (!right && drawn.empty()) line.resize(line.size() / 2 + 1);
    std::vector<Gesture::Place> places;
    for (const int cell : line) places.emplace_back(cells[static_cast<size_t>(cell)]);
    // The larger the map, the longer they look.
    return Gesture::Stroke(std::move(places), 0.1f * static_cast<float>(cells.size()), 0.1f);
  }
  return Gesture::Wait(*this, [this] { return !IsOpen(); });
}

}  // namespace game21
