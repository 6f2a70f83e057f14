/*
 * Runs a round in which rocks are shown and hidden, the board may turn, and the player draws a
 * course over the sea. Observe opens the round after the last turn; strokes then feed cells
 * through Enter into course_, which holds the rules of the course. Draw brings tiles and buoys in
 * line with course_ and has to follow each change to it. When the course is complete, Judge
 * reveals the sea and decides.
 */
#include "games/game7/Game7Node.h"

#include <cmath>

#include "engine/motion/Tween.h"
#include "game/kit/GameResult.h"
#include "ui/TipManager.h"

namespace game7 {

EXPOSE(Game7Node, board, strokes)

void Game7Node::OnStart() {
  // Returning false refuses a stroke that begins where the course can't be taken up.
  strokes->onBegin = [this](int cell) {
    if (!course_.Press(cell)) return false;
    PlayTempSound("GameClick");
    Draw();
    return true;
  };
  strokes->onEnter = [this](int cell) { Enter(cell); };
  strokes->onEnd = [this] {
    course_.Release();
    Draw();
  };
}

// ---- A round

void Game7Node::LoadRoundScene() {
  HOTFIX();
  // The map comes first, as its size decides which seas can be picked.
  const GameMapModel& map = board->SetMap(Row().mapConfigId);
  const int cells = map.mapRow * map.mapColumn;
  sea_ = PickSea(GetJsonData("Game7MapDataConfig"), Row(), static_cast<size_t>(cells), Chance());
  course_ = {sea_, map.mapColumn};
  board->Fill<Game7Item>(sea_);
  // The buoys are children of this object and go with it, so legs_ is just cleared below.
  if (buoys_) buoys_->Destroy();
  buoys_ = SceneObject::Create("buoys", &board->Ground());
  legs_.clear();
  drawn_.clear();
  isTurning_ = false;
  // Counts the rocks really laid in this sea, not the number in the row.
  Record().set_bomb_count(static_cast<int>(std::count(sea_.begin(), sea_.end(), Cell::Rock)));
  Record().set_rotate_count(Row().flipCount);
  SetTask("game7.remember");
}

void Game7Node::RoundStart() {
  HOTFIX();
  SetOpen(false);
  (void)Start(Observe());
}

Routine Game7Node::Observe() {
  for (Game7Item& item : board->All<Game7Item>())
    if (item.isBomb) item.Flip(true);
  PlayTempSound("Flop");
  co_await Seconds(Game7Item::kTurning + Row().observeTime);
  // The islands turn along with the rocks: Flip(false) hides a rock and shows an island.
  for (Game7Item& item : board->All<Game7Item>())
    if (item.isBomb || item.isTarget) item.Flip(false);
  co_await Seconds(Game7Item::kTurning);
  if (Row().flipCount > 0) {
    SetTask("game7.watch");
    isTurning_ = true;
    for (const BoardFlip flip :
         PlanFlips(Row().flipMode, Row().flipCount, Row().isRandom == 1, Chance())) {
      (void)Start(SoundTurn());
      // The turns run one after another, since each is awaited; only the sound runs beside its
      // turn.
      co_await FlipBoard(&board->Ground(), {flip});
    }
    isTurning_ = false;
    // OnFrame stops with the flag, so the final position needs one more pass.
    StandAllUpright();
  }
  SetTask(task);
  SetOpen(true);
}

Routine Game7Node::SoundTurn() {
  co_await Seconds(1);  // the board rests before it turns
  PlayTempSound("GameExitScene");
}

void Game7Node::OnFrame() {
  if (isTurning_) StandAllUpright();
}

// Turns the pictures against the board, so that they stay upright while it moves. Rocks are hidden
// then and are righted in Reveal.
void Game7Node::StandAllUpright() {
  for (Game7Item& item : board->All<Game7Item>()) {
    StandUpright(*item.waves);
    if (item.isTarget) StandUpright(*item.isle);
  }
}

Routine Game7Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  if (!isEnter) {
    // A round that never opened gets no solution, as the player had no chance to answer.
    if (!HasArrived() && WasOpen()) {
      ShowAnswer();
      co_await SolutionSeen();
    } else if (isSuccess) {
      // The buoys bob one after the other.
      constexpr float kApart = 0.05f, kBob = 0.12f;
      float delay = 0;
      for (const auto& leg : legs_) {
        for (const auto& buoy : leg) {
          // The size is read before the first tween starts, so that the buoy returns to it. Buoys
          // of one leg move together; with 4 legs the last starts after 0.15 seconds and ends at
          // 0.39, within the wait of 0.44.
          const Vec2 size = buoy->Scale();
          Tween::Scale(*buoy, size * 1.5f, kBob).Delay(delay).Then(Tween::Scale(*buoy, size, kBob));
        }
        delay += kApart;
      }
      co_await Seconds(delay + 2 * kBob);
    }
    co_await EndSeen();
    PlayTempSound("GameExitScene");
    if (buoys_) Tween::Opacity(*buoys_, 0, CellBoard::kLeaving);
  }
  co_await SingleGameBase::PlaySceneAnimation(isEnter, isSuccess);
}

// A course is complete even when it crosses rocks, so both have to be checked.
bool Game7Node::HasArrived() const {
  return course_.IsComplete() && std::ranges::none_of(course_.Cells(), [this](int cell) {
           return sea_[static_cast<size_t>(cell)] == Cell::Rock;
         });
}

void Game7Node::ShowAnswer() {
  course_ = {sea_, board->Columns()};
  for (Game7Item& item : board->All<Game7Item>()) item.Reveal();
  const std::vector<int> safe = FindCourse(sea_, board->Columns());
  // Without a course to show, the sea is still revealed and the player's own buoys stay.
  if (safe.empty()) return;
  // Draw compares legs by number alone. Without clearing first, old buoys would be kept for the
  // new course and lie on the wrong cells.
  Draw();  // the player's own goes first
  course_.Press(safe.front());
  for (const int cell : safe) course_.Enter(cell);
  Draw();
}

void Game7Node::RoundOver() {
  HOTFIX();
  isTurning_ = false;
  legs_.clear();
  drawn_.clear();
  course_ = {};
  // After the last round the sea stays in view, and the course with it.
  if (buoys_ && !IsLast()) buoys_->Destroy();
  SingleGameBase::RoundOver();
}

// ---- Drawing

void Game7Node::Enter(int cell) {
  if (IsPassed(cell)) return;
  const Game7Course::Step step = course_.Enter(cell);
  if (step == Game7Course::Step::None) return;
  PlayTempSound("chaidanhuadong");
  // Must come before Judge, which looks up the buoys of the finished course.
  Draw();
  if (step == Game7Course::Step::Changed) return;
  // Any step that does more than change the course ends the stroke, but only a completed one is
  // judged.
  strokes->Stop();
  if (step == Game7Course::Step::Completed) Judge();
}

// The stroke leads over one of the two cells beside the corner, whether it was touched or not.
bool Game7Node::IsPassed(int cell) const {
  if (sea_[static_cast<size_t>(cell)] != Cell::Rock || course_.Cells().empty()) return false;
  const int columns = board->Columns(), head = course_.Cells().back();
  const Vec2 finger = board->CellAt(board->Ground().ToLocal(strokes->Finger()));
  // The finger may have left the board, so its cell is held within the edges before it is used as
  // an index.
  const int column = std::clamp(static_cast<int>(std::lround(finger.x)), 0, columns - 1);
  const int row = std::clamp(static_cast<int>(std::lround(finger.y)), 0, board->Rows() - 1);
  return sea_[static_cast<size_t>(row * columns + column)] == Cell::Island &&
         std::abs(column - head % columns) == 1 && std::abs(row - head / columns) == 1;
}

void Game7Node::Draw() {
  const std::vector<int>& cells = course_.Cells();
  if (cells == drawn_) return;
  const auto items = board->All<Game7Item>();
  if (items.size() == 0) return;
  // All old tiles are released before the new ones are marked; the other way round, tiles in both
  // courses would lose their colour.
  for (const int cell : drawn_) items[static_cast<size_t>(cell)].SetSelected(false);
  for (const int cell : cells) items[static_cast<size_t>(cell)].SetSelected(true);
  drawn_ = cells;
  // Four cells make three legs. Surplus legs are taken from the end, so a course that is drawn
  // back loses its latest buoys first.
  const size_t legs = cells.empty() ? 0 : cells.size() - 1;
  for (; legs_.size() > legs; legs_.pop_back())
    for (const auto& buoy : legs_.back()) buoy->Destroy();
  while (legs_.size() < legs) LayBuoys(legs_.size());
}

// From 0 to 100 a middle leg gets buoys at 25, 50, 75 and 100. The first leg starts at 50 and the
// arriving one ends there, which keeps both islands free. In any other leg the last buoy lies in
// the middle of the cell reached.
void Game7Node::LayBuoys(size_t leg) {
  const std::vector<int>& cells = course_.Cells();
  const Vec2 from = board->PlaceOf(cells[leg]), to = board->PlaceOf(cells[leg + 1]);
  const bool isArrival = course_.IsComplete() && leg + 2 == cells.size();
  auto& buoys = legs_.emplace_back();
  // A quarter of the way apart; none lies on an island.
  for (int i = leg == 0 ? 2 : 1; i <= (isArrival ? 2 : 4); ++i) {
    SceneObject& buoy = Make("Game7Buoy", &*buoys_);
    buoy.SetPosition(from + (to - from) * (static_cast<float>(i) / 4));
    Tween::Scale(buoy, board->CellScale(), 0.12f).From(0.f).With(Ease::OutBack);
    buoys.emplace_back(&buoy);
  }
}

void Game7Node::Judge() {
  const auto items = board->All<Game7Item>();
  const std::vector<int>& cells = course_.Cells();
  Game7Item* struck = nullptr;
  int count = 0;
  for (size_t i = 0; i < cells.size(); ++i) {
    Game7Item& item = items[static_cast<size_t>(cells[i])];
    if (!item.isBomb) continue;
    if (!struck) struck = &item;
    ++count;
    // The last buoy of the leg leading here lies in the middle of this cell. The index relies on
    // the first cell of a course never being a rock.
    legs_[i - 1].back()->SetActive(false);  // the rock is there now
  }
  for (Game7Item& item : items) {
    item.Reveal();
    // Comes after the course was coloured, so the struck colour replaces that of the course.
    if (item.isBomb && std::ranges::count(cells, board->IndexOf(item))) item.SetStruck();
  }
  if (!struck) return Right(items[static_cast<size_t>(cells.back())]);
  // All rocks on the course are counted, but the mark goes to the first one that the ship meets.
  WrongAction(count);
  Marks().ShowWrong(struck->Host());
}

void Game7Node::RequestHelp() {
  HOTFIX();
  if (!IsOpen()) TipManager::Toast(GetLanguage("450100055"));
}

Gesture Game7Node::Answer(bool right) {
  // A wrong answer takes its cells from FindWreck. If no cells are found, the gesture is empty.
  const std::vector<int> cells =
      right ? FindCourse(sea_, board->Columns()) : FindWreck(sea_, board->Columns());
  const auto items = board->All<Game7Item>();
  std::vector<Gesture::Place> places;
  for (const int cell : cells) places.emplace_back(items[static_cast<size_t>(cell)]);
  if (places.empty()) return {};
  // Each turn has to be followed, and moves all rocks.
  const auto turns = static_cast<float>(Row().flipCount);
  // Two turns give 1.5 + 1 = 2.5 seconds before the stroke; with 6 rocks the doubt below is 6 / 3
  // * 3 = 6.
  Gesture course = Gesture::Stroke(std::move(places), 1.5f + 0.5f * turns, 0.15f);
  course.doubt = static_cast<float>(Row().bombNum) / 3 * (1 + turns);
  return course;
}

}  // namespace game7
