/*
 * Drives two karts along their runways, scoring distance and cups and stopping for a while at
 * tyres. RoundStart starts Drive, which moves the road each frame unless it is paused or waits in
 * a lesson; Move slides the runways, which lay new rows, and then looks for collisions. Crash
 * pauses the driving, waits, empties the road and lets it go on. A lesson replaces the drawn rows
 * through NextLanes, and ToChange tells both IsWaiting and Answer which kart should change lanes.
 */
#include "games/game18/Game18Node.h"

#include "engine/motion/Tween.h"
#include "game/SingleGamePlayer.h"
#include "game/kit/GameResult.h"
#include "share/RuntimeTool.h"

namespace game18 {

EXPOSE(Game18Node, runways, GetRightActionScore, ChangeMoveStatu, Tap, Move)

namespace {
constexpr float kThinking = 0.5f;
constexpr float kRolling = 0.5f;  // seconds of the karts' coming and leaving
// Where a lesson stops in front of a row.
constexpr float kLessonAhead = 400;
}  // namespace

void Game18Node::InitGameDataAndPnl() {
  HOTFIX();
  for (size_t i = 0; i < runways.size(); ++i) {
    Game18Runway& runway = *runways[i];
    runway.car->body->SetSprite(GetSpriteByDefaultAB("kart" + std::to_string(i + 1)));
    runway.onTap = [this](GamePiece& piece) { Tap(static_cast<Game18Runway&>(piece)); };
    runway.road->onLeave = [this](SceneObject& row) {
      const Lanes& lanes = row.Get<Game18ObstacleGroup>()->lanes;
      // Tyres on either lane make it a row to avoid; free rows and lone cups don't count.
      if (IsBad(lanes, 0) || IsBad(lanes, 1))
        Record().set_avoidance_count(Record().avoidance_count() + 1);
    };
  }
}

void Game18Node::LoadRoundScene() {
  HOTFIX();
  taught_ = {};
  for (auto& runway : runways) {
    runway->Clear();
    runway->car->Init();
  }
}

Routine Game18Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  for (auto& runway : runways) runway->car->Roll(isEnter, kRolling);
  co_await Seconds(kRolling);
}

void Game18Node::RoundStart() {
  HOTFIX();
  // isPause_ starts out true, so Drive would move nothing without this.
  ChangeMoveStatu(false);
  (void)Start(Drive());
}

void Game18Node::ChangeMoveStatu(bool isPause) {
  HOTFIX(isPause);
  isPause_ = isPause;
  for (auto& runway : runways) runway->car->SetDriving(!isPause);
}

void Game18Node::Tap(Game18Runway& runway) {
  HOTFIX(runway);
  runway.car->ChangeLane();
}

// ---- Driving

Routine Game18Node::Drive() {
  while (true) {
    co_await NextFrame();
    if (!isPause_ && !IsWaiting()) Move(Row().MoveSpeed() * Clock::Delta());
  }
}

void Game18Node::Move(float distance) {
  HOTFIX(distance);
  Record().set_total_mileage(Record().total_mileage() + distance);
  AddScore(distance * Row().DistanceScore());
  for (size_t i = 0; i < runways.size(); ++i)
    runways[i]->Slide(distance, [this, i] { return NextLanes(i); }, Row(), Chance());
  // After the slide, so that it sees where the rows are now.
  Collide();
}

Lanes Game18Node::NextLanes(size_t runway) {
  if (lesson.empty()) return DrawLanes(Chance());
  // Counted for each runway on its own; past the lesson's end the road stays free.
  const size_t next = taught_.at(runway)++;
  Lanes row = next < lesson.size() ? lesson[next].at(runway) : Lanes{};
  // The lesson puts the kart's own lane first: {tyres, nothing} becomes {nothing, tyres} for a
  // kart on the right.
  if (runways[runway]->car->lane == 1) std::swap(row[0], row[1]);
  return row;
}

void Game18Node::Collide() {
  // Both karts may hit tyres in the same frame, which counts as one crash.
  bool isCrash = false;
  for (auto& runway : runways)
    for (Game18Item* item : runway->Touched()) {
      // What isn't a cup here is tyres, since Touched leaves out inactive items.
      if (item->obstacleType == Game18ObstacleType::Gold) {
        Take(*runway, *item);
        continue;
      }
      runway->car->Blink(static_cast<float>(Row().CollisonTime));
      isCrash = true;
    }
  if (isCrash) (void)Start(Crash());
}

// It shines, and shrinks into the kart.
void Game18Node::Take(Game18Runway& runway, Game18Item& cup) {
  SceneObject& car = runway.car->Host();
  SceneObject& burst = Make("Game18Burst", &car);
  burst.SetWorldPosition(cup.Host().WorldPosition());
  const auto remove = [](Tween last, SceneObject& object) {
    last.Then(Bind(&object, [gone = Ref<SceneObject>(&object)] { gone->Destroy(); }));
  };
  Tween::Scale(burst, 1.15f, 0.2f).From(0.6f).With(Ease::OutQuad);
  remove(Tween::Opacity(burst, 0, 0.15f).Delay(0.15f), burst);
  SceneObject& shine = cup.Host();
  cup.obstacleType = Game18ObstacleType::Null;
  // Away from the road, where Touched would find it again in the next frame.
  shine.SetParent(&car, true);
  Tween::Position(shine, {}, 0.2f);
  remove(Tween::Scale(shine, 0, 0.2f).With(Ease::InQuad), shine);
  RightAction();
  const int run = SingleGamePlayerManager::GetSelfPlayer().Run();
  // The factor rises with the run: 5 gives 1.2, and from 10 on it stays 1.4.
  PlayTempSound("Plus", 1 + 0.04f * static_cast<float>(std::min(run, 10)));
}

// All stands still; then the road is empty and begins anew.
Routine Game18Node::Crash() {
  PlayTempSound("ClickWrong");
  RuntimeTool::ShakeScreen(true, true, true);
  ChangeMoveStatu(true);
  SetOpen(false);
  // Done after 0.6 s, before Clear makes the road visible again, as a crash takes at least 1 s.
  for (auto& runway : runways) Tween::Opacity(*runway->road->load, 0, 0.3f).Delay(0.3f);
  const float seconds = static_cast<float>(Row().CollisonTime);
  WrongAction();
  co_await Seconds(seconds);
  if (!currentGamePage) {  // learners read the hint first
    co_await Until([this] { return Marks().IsSeen(); });
    referee->WillAsk();
  }
  taught_ = {};
  // Before driving goes on, or the same tyres would be hit again.
  for (auto& runway : runways) runway->Clear();
  ChangeMoveStatu(false);
  SetOpen(true);
}

int Game18Node::GetRightActionScore(int itemId) {
  HOTFIX_RESULT(itemId);
  return Row().PerPlusScore;
}

// ---- What a finger would do

Game18Runway* Game18Node::ToChange(bool right) const {
  Game18Runway* first = nullptr;
  float nearest = 0;
  for (const auto& runway : runways) {
    const Game18ObstacleGroup* row = runway->NextRow();
    if (!row) continue;
    const int lane = runway->car->lane;
    // For a right move this skips karts that are well placed. For a wrong one it skips those with
    // no tyres beside them, as changing lanes wouldn't crash them.
    if (right ? IsGood(row->lanes, lane) || row->lanes == Lanes{} : !IsBad(row->lanes, 1 - lane))
      continue;
    const float ahead = runway->Ahead(*row);
    if (!first || ahead < nearest) {
      first = runway.Get();
      nearest = ahead;
    }
  }
  return first;
}

bool Game18Node::IsWaiting() const {
  if (!isPatient) return false;
  const Game18Runway* runway = ToChange(true);
  return runway && runway->Ahead(*runway->NextRow()) < kLessonAhead;
}

Gesture Game18Node::Answer(bool right) {
  const auto place = [](Game18Runway& runway) {
    constexpr float kHand = 350;  // needs so much room below its finger
    return Gesture::Place(runway, {runway.pad->Position().x, kHand - runway.Host().Height() / 2});
  };
  // A patient road stands still until the right tap comes, so a wrong answer isn't played there.
  if (right || isPatient) {
    Game18Runway* runway = ToChange(true);
    if (runway && (!isPatient || IsWaiting())) return Gesture::Tap(place(*runway), kThinking);
    return Gesture::Wait(*this, [this] {
      return !IsOpen() || (isPatient ? IsWaiting() : ToChange(true) != nullptr);
    });
  }
  // The count is kept now, so the hold ends with the next wrong action.
  const auto isOver = [this, wrongs = SingleGamePlayerManager::GetSelfPlayer().currentWrongCount] {
    return !IsOpen() || SingleGamePlayerManager::GetSelfPlayer().currentWrongCount > wrongs;
  };
  // Who does nothing drives into tyres soon.
  Game18Runway* runway = ToChange(false);
  return runway ? Gesture::Hold(place(*runway), isOver, 0.1f) : Gesture::Wait(*this, isOver);
}

}  // namespace game18
