#include "games/game23/Game23Node.h"

#include <algorithm>
#include <cmath>

#include "engine/motion/Tween.h"
#include "game/kit/BoardFlip.h"
#include "game/kit/GamePage.h"
#include "game/kit/GameResult.h"
#include "game/kit/Runner.h"
#include "game/kit/TallScreen.h"
#include "game/play/SingleGameManager.h"
#include "share/RuntimeTool.h"
#include "ui/TipManager.h"

namespace game23 {

EXPOSE(Game23Node, board, lawn, lawnFoot, shadow, operation, map, isPlaying, isMove, isTran, isHelp,
       NowItem, NextItem, Press)

void Game23Node::OnStart() {
  operation->onHold = [this](Vec2 way) { Press(way); };
}

// Arrows grow with the screen and stay under the thumbs; the board has room to turn.
void Game23Node::RefreshAdaptUI() {
  HOTFIX();
  constexpr float kMiddle = 304, kTop = 470, kWidth = 984;
  board->Host().Pin(NAN, NAN, kTop, NAN);
  board->Host().SetWidth(kWidth);
  SceneObject& pad = operation->Host();
  const float scale = Host().Height() / 1920;
  pad.SetScale(scale);
  pad.Pin(NAN, NAN, NAN, kMiddle * scale - pad.Height() / 2);
}

// ---- A round

void Game23Node::LoadRoundScene() {
  HOTFIX();
  maze_ = GetTargetMapData(GetJsonData("Game23MapDataConfig"), Row().RoundId);
  const GameMapModel& size = board->SetMap(Row().MapConfigId);
  if (size.mapColumn != maze_.Width || size.mapRow != maze_.Height)
    throw std::runtime_error("MapData Error!!");
  const auto columns = static_cast<float>(size.mapColumn), rows = static_cast<float>(size.mapRow);
  constexpr float kEdge = 30, kMiddle = 896;
  SceneObject& plate = board->Host();
  board->padding = kEdge * columns / (plate.Width() - 2 * kEdge);
  plate.SetAngles({});
  plate.SetScale(1);
  std::vector<Game23ItemModel> items;
  for (int cell = 0; cell < maze_.Width * maze_.Height; ++cell)
    items.push_back({maze_.TypeOf(cell), cell == maze_.Home()});
  board->Fill<Game23Item>(items);
  lawn->SetSize(Vec2{columns, rows} * board->Step());
  // Its middle stays, so that a turned one has room on both sides.
  plate.SetOffset({plate.Offset().x, -kMiddle - TallScreen::ShiftOf(Host())});
  if (map) map->Host().Destroy();
  map = Make("Game23Map", &board->Ground()).Get<Game23MapManager>();
  map->InitMap(maze_, *board);

  NowItem = NextItem = maze_.TargetPath.front();
  moveDir_ = {};
  TgtIndext_ = 0;
  scene_ = Scene::Ready;
  isHelp = hasTurned_ = false;
  const Vec2 first = maze_.PlaceOf(maze_.TargetPath[1]) - maze_.PlaceOf(NowItem);
  waiting_ = PlaceToWait(first);
  map->Player->Host().SetPosition(board->PlaceOf(NowItem));
  map->Enemy->Host().SetPosition(board->PlaceOf(NowItem) + waiting_);
  for (const auto& figure : {map->Player, map->Enemy}) figure->Face({0, -1});
  operation->Forget();
  if (const float angle = operation->Host().Angles().z; angle != 0)
    TurnBoard(operation->Host(), {0, 0, -angle}, 0.3f);
  StandUpright();
}

// Behind the hare, or on the other side when a hedge is there; in a lane a little way off.
Vec2 Game23Node::PlaceToWait(Vec2 first) const {
  const Vec2 aside = first.x != 0 ? -first : Vec2{1, 0};
  for (const Vec2 side : {aside, -aside})
    if (!maze_.HasHedge(NowItem, side)) return {46 * side.x, 10};
  const float up = maze_.Next(NowItem, -first) < 0 ? -first.y : first.y;
  return {0, 0.8f * up * board->Step()};
}

void Game23Node::RoundStart() {
  HOTFIX();
  scene_ = Scene::Live;
  (void)Start(EnemyMove());
}

Routine Game23Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  if (!isEnter) {
    constexpr float kSeen = 3;
    if (scene_ != Scene::Over) End(false);  // the time was over before anybody was home
    co_await Seconds(static_cast<float>(endedAt_ + kSeen - Clock::Time()));
    PlayTempSound("GameExitScene");
  }
  co_await SingleGameBase::PlaySceneAnimation(isEnter, isSuccess);
}

void Game23Node::RoundOver() {
  HOTFIX();
  if (IsLast()) return;
  if (map) map->Host().Destroy();
  SingleGameBase::RoundOver();
}

// Whatever the hare was doing. The way that the fox has not taken yet is shown.
void Game23Node::End(bool isHareHome) {
  scene_ = Scene::Over;
  endedAt_ = Clock::Time();
  moving_.Stop();
  if (isHareHome) {
    map->Player->Win();
    map->Enemy->Lose();
    Item(maze_.Home()).Lighten();
  } else {
    map->Player->Lose();
  }
  map->WallVanish(false);
  SetTask(task);  // instead of what the mist has said
  float delay = 0.3f;
  for (size_t i = static_cast<size_t>(TgtIndext_) + 1; i < maze_.TargetPath.size(); ++i)
    Item(maze_.TargetPath[i]).ShowRightWay(delay += 0.06f);
}

int Game23Node::GetRightActionScore(int itemId) {
  HOTFIX_RESULT(itemId);
  return static_cast<int>(Model().GetLeftTimeScore());
}

// ---- The hare

// Who presses while the hare moves is heard on the next cell, or after the bump.
void Game23Node::Press(Vec2 way) {
  HOTFIX(way);
  if (IsOpen() && !isMove()) moving_ = Start(PlayerMove(way));
}

Routine Game23Node::PlayerMove(Vec2 way) {
  hasTurned_ = false;
  for (; way.Length() > 0; way = operation->Held()) {
    if (Turn(way).Length() == 0) {
      co_await Delay(way);
      continue;
    }
    co_await Run(map->Player->Host(), board, maze_.PlaceOf(NowItem), way, Row().PlayerGridSpeed,
                 [this](Vec2, Vec2) { return Arrive(); });
    if (NowItem == maze_.Home()) {
      End(true);
      Record().set_right_directions_count(maze_.TurnCount());
      Right(*map->Player);
      co_return;
    }
    co_await Pitfall();
  }
}

Vec2 Game23Node::Turn(Vec2 way) {
  if (way.Length() == 0) return {};
  if (moveDir_.Length() > 0 && way != moveDir_)
    Record().set_select_directions_count(Record().select_directions_count() + 1);
  moveDir_ = way;
  map->Player->Face(Seen(way));
  const int next = maze_.Next(NowItem, way);
  if (next < 0) return {};
  NextItem = next;
  PlayTempSound("GameMove");
  (void)Start(ShowPath(way));
  return way;
}

// The way on from there, if nothing happens first.
Vec2 Game23Node::Arrive() {
  NowItem = NextItem;
  const bool isFree = NowItem != maze_.Home() && maze_.TypeOf(NowItem) == BarrierType::None;
  return isFree ? Turn(operation->Held()) : Vec2{};
}

Routine Game23Node::ShowPath(Vec2 way) {
  const Vec2 from = maze_.PlaceOf(NowItem);
  co_await Seconds(Row().PlayerGridSpeed / 3);
  map->ShowPath(from, way, false);
  co_await Seconds(Row().PlayerGridSpeed / 2);
  map->ShowPath(from, way, true);
}

Routine Game23Node::Delay(Vec2 way) {
  constexpr float kBump = 0.3f;
  operation->Forget();  // one that is only still held would bump for ever
  Record().set_hit_wall_count(Record().hit_wall_count() + 1);
  if (board->Host().Angles().z != 0) GiveHint();
  RuntimeTool::ShakeScreen(false, true, true);
  PlayTempSound("ClickWrong");
  map->Knock(maze_.PlaceOf(NowItem), way);
  SceneObject& hare = map->Player->Host();
  const Vec2 place = board->PlaceOf(NowItem);
  Tween::Position(hare, place + Vec2{way.x, -way.y} * 14, kBump / 3)
      .Then(Tween::Position(hare, place, kBump / 3));
  co_await Seconds(kBump);
}

// ---- What happens on the way

Routine Game23Node::Pitfall() {
  const BarrierType type = maze_.TypeOf(NowItem);
  if (type == BarrierType::None) co_return;
  const int to = type == BarrierType::Transfer ? maze_.TransferNum(NowItem) : 0;
  maze_.Barrier.erase(NowItem);
  Item(NowItem).Spend();
  Record().set_event_count(Record().event_count() + 1);
  operation->Forget();
  PlayTempSound(type < BarrierType::WallVanish ? "GameExitScene" : "Organ");
  if (type == BarrierType::WallVanish) {
    map->WallVanish(true);
    SetTask("game23.mist");
    co_return;
  }
  SetOpen(false);
  if (type == BarrierType::Transfer) {
    co_await Transfer(to);
  } else {
    constexpr float kDegrees[] = {-90, 90, -180};
    const auto kind = static_cast<size_t>(type) - 1;
    co_await PlayTurn(&(kind < 3 ? board->Host() : operation->Host()), kDegrees[kind % 3]);
  }
  SetOpen(true);
}

Routine Game23Node::PlayTurn(Ref<SceneObject> turned, float degrees) {
  // On its side, the maze would touch the task line and the arrows.
  constexpr float kOnItsSide = 0.9f;
  float scale = 0;
  if (turned == &board->Host())
    scale = std::lround((turned->Angles().z + degrees) / 90) % 2 ? kOnItsSide : 1;
  const float seconds = std::abs(degrees) / 180;
  TurnBoard(*turned, {0, 0, degrees}, seconds, scale);
  co_await Tween::Number(0, 1, seconds, Bind(this, [this](float) { StandUpright(); }));
  hasTurned_ = true;
}

// Whoever has fallen comes out again, even when the fox is home meanwhile.
Routine Game23Node::Transfer(int cell) {
  constexpr float kFalling = 0.25f;
  SceneObject &hare = map->Player->Host(), &hole = Make("Game23Hole", map->path.Get());
  const Vec2 size = hare.Scale(), place = board->PlaceOf(cell);
  hole.SetPosition(place);
  hole.SetScale(0);
  co_await Tween::Scale(hare, 0, kFalling)
      .With(Ease::InBack)
      .Then(Bind(&hare, [&hare, place] { hare.SetPosition(place); }))
      .Then(Tween::Scale(hole, size, kFalling).With(Ease::OutBack))
      .Then(Tween::Scale(hare, size, kFalling).With(Ease::OutBack));
  NowItem = NextItem = cell;
  Tween::Scale(hole, 0, kFalling).With(Ease::InBack);
}

void Game23Node::StandUpright() {
  const Affine& seen = board->Host().World();
  const Vec2 down{-seen.b, -seen.d};
  shadow->SetPosition(down * 24);
  lawnFoot->SetPosition(down * 10);
  map->StandUpright();
  for (Game23Item& item : board->All<Game23Item>())
    for (const auto& mark : {item.home, item.mist, item.hole})
      if (mark->IsActive()) ::StandUpright(*mark);
}

Vec2 Game23Node::Seen(Vec2 way) const {
  const Affine& seen = board->Host().World();
  return {seen.a * way.x - seen.c * way.y, seen.b * way.x - seen.d * way.y};
}

// ---- The fox

Routine Game23Node::EnemyMove() {
  // Each maze has its share of the time. In a tutorial he may have to wait at the door.
  constexpr float kLesson = 16;
  const int mazes = Model().IsUnlimitMode()
                        ? 1
                        : Model().gameConfig->commonConfig.allRoundNum - Model().currentRoundIndex;
  const float share =
      currentGamePage ? Model().GetRemainTime() / static_cast<float>(std::max(mazes, 1)) : kLesson;
  const std::vector<int>& way = maze_.TargetPath;
  const int last = static_cast<int>(way.size()) - (isFoxPolite ? 2 : 1);
  const Chase chase(share, Row().EnemyDelayed, way.size());
  SceneObject& fox = map->Enemy->Host();
  // A polite one stays behind the hare, so that both are seen.
  const auto isWaiting = [&](float seconds) {
    return isFoxPolite && chase.CellsAfter(seconds) + 1 >=
                              static_cast<float>(std::ranges::find(way, NowItem) - way.begin());
  };
  for (float seconds = 0; isPlaying();
       seconds += isHelp || isWaiting(seconds) ? 0 : Clock::Delta()) {
    co_await NextFrame();
    const float cells = std::min(chase.CellsAfter(seconds), static_cast<float>(last));
    const int from = std::min(static_cast<int>(cells), last - 1);
    TgtIndext_ = static_cast<int>(cells);
    const Vec2 at = maze_.PlaceOf(way[static_cast<size_t>(from)]);
    const Vec2 step = maze_.PlaceOf(way[static_cast<size_t>(from) + 1]) - at;
    if (cells > 0) map->Enemy->Face(Seen(step));
    // He comes to the start just before he sets off.
    constexpr float kComing = 0.6f;
    const float away = std::clamp((chase.EnemyDelayTime - seconds) / kComing, 0.f, 1.f);
    fox.SetPosition(board->PlaceAt(at + step * (cells - static_cast<float>(from))) +
                    waiting_ * away);
    if (TgtIndext_ < last || isFoxPolite) continue;
    End(false);
    map->Enemy->Win();
    Marks().ShowWrong(map->Enemy->Host());
    if (currentGamePage)
      SingleGameManager::Instance().TimeUpGameOver();
    else
      WrongAction();
  }
}

void Game23Node::RequestHelp() {
  HOTFIX();
  if (!isPlaying() || isHelp) return TipManager::Toast(GetLanguage("450100055"));
  (void)Start(DelayedHelp());
}

Routine Game23Node::DelayedHelp() {
  isHelp = true;
  map->Enemy->help->SetActive(true);
  co_await Seconds(3);
  map->Enemy->help->SetActive(false);
  isHelp = false;
}

// ---- How to play

Gesture Game23Node::Answer(bool right) {
  const float thinking = hasTurned_ ? 1.5f : 0.4f;
  const std::vector<int> way = maze_.WayHome(NextItem);
  if (way.empty()) return Gesture::Wait(*this, [this] { return !isPlaying(); });
  const Vec2 from = maze_.PlaceOf(NextItem), step = maze_.PlaceOf(way[0]) - from;
  if (!right) {
    // Into a hedge, if there is one.
    const int hits = Record().hit_wall_count();
    for (const Vec2 side : {Vec2{0, -1}, Vec2{1, 0}, Vec2{0, 1}, Vec2{-1, 0}})
      if (maze_.Next(NextItem, side) < 0)
        return Gesture::Hold(
            operation->Arrow(side),
            // Nothing comes of it where a tutorial covers the arrow.
            [this, hits, until = 0.0]() mutable {
              if (until == 0) until = Clock::Time() + 1;
              return Record().hit_wall_count() > hits || !IsOpen() || Clock::Time() > until;
            },
            thinking);
  }
  // To the end of the straight or to what happens on it; the finger is lifted during the last step.
  int corner = way[0];
  for (size_t i = 1; i < way.size() && maze_.PlaceOf(way[i]) - maze_.PlaceOf(corner) == step &&
                     maze_.TypeOf(corner) == BarrierType::None;
       ++i)
    corner = way[i];
  // What happens on a cell also ends a press that came a moment before.
  return Gesture::Hold(
      operation->Arrow(step),
      [this, corner, step] { return NextItem == corner || operation->Held() != step; }, thinking);
}

}  // namespace game23
