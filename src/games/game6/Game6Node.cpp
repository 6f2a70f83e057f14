/*
 * Runs a round in which cushions are shown and sink again, the player taps a pocket, and a ball
 * then rolls to where it really drops. LoadRoundScene builds the table, ShowEjection shows the
 * cushions and opens the round, and Tap starts Shoot. Roll moves a runner and asks Arrive at each
 * cell for the next step. The shot and the lit way for learners share hits_, direction_ and way_,
 * so one has to stop before the other begins.
 */
#include "games/game6/Game6Node.h"

#include <cmath>

#include "engine/motion/Tween.h"
#include "game/kit/GamePage.h"
#include "game/kit/Runner.h"
#include "game/kit/StepOf.h"

namespace game6 {

EXPOSE(Game6Node, board, rail, Tap)

namespace {
constexpr float kAppearing = 0.3f;  // seconds for the ball
}

void Game6Node::LoadRoundScene() {
  HOTFIX();
  pass_ = Game6Pass(Row(), Chance());
  selected_ = -1;
  const int columns = pass_.Columns();
  board->SetColumns(columns);
  const float room = std::min(board->Host().Width(), board->maxHeight);
  // Padding is counted in cells. With 924 of room and a Width of 88, 10.5 cells fit; 8 columns
  // leave 2.5, so 1.25 go to either side.
  board->padding = (room / Row().Width - static_cast<float>(columns)) / 2;
  int index = 0;
  for (DSContrl& cell : board->Fill(pass_.Cells(), &Game6Node::Tap)) {
    // Row plus column gives a chessboard. The parity of the index alone would give stripes
    // whenever the number of columns is even.
    cell.SetShade((index / columns + index % columns) % 2 == 1);
    ++index;
  }
  const Vec2 size{static_cast<float>(Row().Col), static_cast<float>(Row().Row)};
  // Measured without the ring of pockets, so the rail runs between them and the table.
  rail->SetSize(size * board->Step() + Vec2{28, 28});
  if (way_) way_->Destroy();
  way_ = SceneObject::Create("way", &board->Ground());
  SetTask("game6.remember");
}

void Game6Node::RoundStart() {
  HOTFIX();
  SetOpen(false);
  startRoundTime_ = Clock::Time();
  (void)Start(ShowEjection());
}

void Game6Node::HelpResponse() {
  HOTFIX();
  // While the cushions are up the round is closed, so asking again can't start a second showing;
  // after a shot there is nothing left to remember.
  if (!IsOpen() || selected_ >= 0) return;
  SetOpen(false);
  SetTask("game6.remember");
  (void)Start(ShowEjection());
}

Routine Game6Node::ShowEjection() {
  PlayTempSound("Flop");
  ShowCushions(true, Row().RisingTime);
  // The wait includes the rising, so the cushions stand at full size for the whole of ShowEjcTIme.
  co_await Seconds(Row().RisingTime + Row().ShowEjcTIme);
  ShowCushions(false, Row().SinkingTime);
  co_await Seconds(Row().SinkingTime);
  Cell(pass_.ShootPoint).ShowStart(true);
  SetTask(task);
  SetOpen(true);
  if (showsWay) ShowWay();
}

// Raises or sinks the cushions off the way as well as those that the ball will meet.
void Game6Node::ShowCushions(bool isShown, float seconds) {
  for (size_t i = 0; i < pass_.Cells().size(); ++i)
    if (pass_.Cells()[i].Type == CTRLTYPE::EJECTION)
      Cell(static_cast<int>(i)).ShowEjection(isShown, seconds);
}

void Game6Node::Tap(DSContrl& cell) {
  HOTFIX(cell);
  const int index = board->IndexOf(cell);
  // One shot a round. The pocket that the ball starts from is a SHOOTPOINT, not a TARGET, and
  // can't be chosen.
  if (selected_ >= 0 || pass_[index].Type != CTRLTYPE::TARGET) return;
  selected_ = index;
  // Has to come before the shot: a light still rolling would go on changing hits_ and direction_
  // under the ball.
  HideWay();
  SetOpen(false);
  if (currentGamePage) currentGamePage->SetClock(false);
  (void)Start(Shoot(index));
}

// The ball always rolls to TargetGrid, whichever pocket was tapped; the choice decides just the
// verdict after it has dropped.
Routine Game6Node::Shoot(int selected) {
  constexpr float kSecondsACell = 0.14f;
  Cell(selected).SetChosen();
  PlayTempSound("Shoot");
  Cell(pass_.ShootPoint).ShowStart(false);
  SceneObject& ball = Make("DSBullte", way_.Get());
  ball.SetPosition(board->PlaceOf(pass_.ShootPoint));
  co_await Tween::Scale(ball, board->CellScale(), kAppearing).From(0.f).With(Ease::OutBack);
  co_await Roll(ball, kSecondsACell);
  // The pocket shows a ball of its own in Drop, so the rolling one goes first.
  ball.Destroy();
  Cell(pass_.TargetGrid).Drop();
  Cell(pass_.ShootPoint).ShowStart(true);
  ShowCushions(true, 0.2f);
  SetOpen(true);
  DSContrl& target = Cell(pass_.TargetGrid);
  if (selected == pass_.TargetGrid) {
    // The roll has counted every turn, a cushion hit twice counting twice, so hits_ equals
    // EjectionTimes here. A wrong answer writes none of these fields.
    Record().set_right_round_total_item_count(hits_);
    Record().set_max_collision_count(Row().EjectionTimes);
    RecordTime();
    Right(target);
  } else {
    Wrong(Cell(selected), target);
  }
}

// Not a coroutine itself: hits_ and direction_ are reset at the call, and the routine handed back
// is that of Run.
Routine Game6Node::Roll(SceneObject& runner, float secondsACell) {
  const int columns = pass_.Columns(), from = pass_.ShootPoint;
  // Cell 17 on 8 columns is column 1, row 2.
  const Vec2 start{static_cast<float>(from % columns), static_cast<float>(from / columns)};
  hits_ = 0;
  direction_ = pass_[from].Forward;
  std::function<Vec2(Vec2, Vec2)> wayOn = [this](Vec2 at, Vec2 step) { return Arrive(at, step); };
  return Run(runner, board, start, StepOf(direction_), secondsACell, wayOn);
}

void Game6Node::ShowWay() {
  constexpr float kSecondsACell = 0.2f;  // for the eye to follow
  // The light is made inside way_, so that HideWay fades it together with its trail.
  lighting_ = Start(Roll(*SceneObject::Create("light", way_.Get()), kSecondsACell));
}

void Game6Node::HideWay() {
  lighting_.Stop();
  // Without a lit way no cushion has come up, so there is nothing to fade or sink. Otherwise the
  // light has raised the cushions that it hit, and they must go before the shot.
  if (way_->Children().empty()) return;
  for (SceneObject* part : way_->Children()) Tween::Opacity(*part, 0, kAppearing);
  ShowCushions(false, kAppearing);
}

// Called for each cell that the runner reaches. It lays a piece of trail, turns the runner at a
// cushion and returns the next step; a zero step at the target ends the way.
Vec2 Game6Node::Arrive(Vec2 at, Vec2 step) {
  SceneObject& trail = Make("DSNav", way_.Get());
  trail.SetFirst();
  // Half a step back lies between two cells: arriving at (3, 2) with step (1, 0) puts the trail at
  // (2.5, 2).
  trail.SetPosition(board->PlaceAt(at - step * 0.5f));
  trail.SetAngle(step.x != 0 ? 0 : 90);
  trail.SetScale(board->CellScale());
  const int index =
      static_cast<int>(std::lround(at.y)) * pass_.Columns() + static_cast<int>(std::lround(at.x));
  if (index == pass_.TargetGrid) return {};
  if (pass_[index].Type == CTRLTYPE::EJECTION) {
    ++hits_;
    PlayTempSound("GameHit");
    Cell(index).Ejection();
    // Arrive gets mere vectors, so the heading is kept in direction_ from one cell to the next.
    direction_ = pass_.GetEjectionDir(index, direction_);
  }
  return StepOf(direction_);
}

Routine Game6Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  if (!isEnter) {
    const bool isRight = selected_ >= 0 && selected_ == pass_.TargetGrid;
    if (isRight && isSuccess) {
      constexpr float kApart = 0.05f;
      PlayFanfare();
      float delay = 0;
      // The delay grows before it is used: the first pocket flashes after 0.05 seconds, the second
      // after 0.1. RingAfter leaves out the chosen pocket, which glows already.
      for (const int pocket : pass_.RingAfter(selected_)) Cell(pocket).Flash(delay += kApart);
      // A flash takes 0.12 + 0.2 seconds, so 0.4 lets the last one finish.
      co_await Seconds(delay + 0.4f);
    } else if (!isRight && WasOpen()) {
      // After a wrong choice the shot has already shown the solution; it has to be laid out here
      // just when nobody tapped.
      if (selected_ < 0) ShowAnswer();
      co_await SolutionSeen();
    }
    if (isRight) RecordTime();  // the last board goes no further
    co_await EndSeen();
    PlayTempSound("GameExitScene");
    if (way_) Tween::Opacity(*way_, 0, CellBoard::kLeaving);
    co_await SingleGameBase::PlaySceneAnimation(isEnter, isSuccess);
    if (isRight) RecordTime();
    co_return;
  }
  co_await SingleGameBase::PlaySceneAnimation(isEnter, isSuccess);
}

void Game6Node::ShowAnswer() {
  ShowCushions(true, 0.2f);
  Cell(pass_.ShootPoint).ShowStart(true);
  Cell(pass_.TargetGrid).SetChosen();
  Cell(pass_.TargetGrid).Drop();
}

// Until the table is cleared; after the last round it stays.
void Game6Node::RecordTime() {
  const double seconds = Clock::Time() - startRoundTime_;
  // Cut, not rounded, to hundredths: 3.457 becomes 3.45. A later call overwrites the earlier
  // value.
  Record().set_right_round_total_thinking_time(static_cast<float>(std::floor(seconds * 100) / 100));
}

// With 3 cushions on the way and 2 off it, the thinking takes 1 + 1.8 = 2.8 seconds and the doubt
// is 5.
Gesture Game6Node::Answer(bool right) {
  if (selected_ >= 0) return {};
  const float thinking = 1 + 0.6f * static_cast<float>(Row().EjectionTimes);
  // The wrong pocket is the next one clockwise. There always is one: even a single cell has 4
  // pockets, of which the start and the target take two.
  const int pocket = right ? pass_.TargetGrid : pass_.RingAfter(pass_.TargetGrid).front();
  Gesture shot{Cell(pocket), thinking};
  // Each cushion is one more that may be forgotten.
  shot.doubt = static_cast<float>(Row().EjectionTimes + Row().JammingEjection);
  return shot;
}

float Game6Node::GetDepthEvalEfficency() {
  HOTFIX_RESULT();
  // Without play time there is no rate, and the division below would be by zero.
  if (Model().playTime <= 0) return 0;
  return static_cast<float>(Model().Sum().right_round_total_item_count()) / Model().playTime * 277;
}

}  // namespace game6
