#include "games/game1/Game1Node.h"

#include <algorithm>
#include <map>

#include "engine/motion/Tween.h"
#include "game/kit/Runner.h"
#include "games/game1/TargetGrid.h"

namespace game1 {

EXPOSE(Game1Node, board, waitsForWay)

namespace {

Vec2 PlaceOf(int cell) {
  return {static_cast<float>(cell % Game1Map::kSize), static_cast<float>(cell / Game1Map::kSize)};
}

}  // namespace

// ---- A round

void Game1Node::InitGameDataAndPnl() {
  HOTFIX();
  mapConfig = GetJsonData("Game1MapDataConfig");
}

void Game1Node::LoadRoundScene() {
  HOTFIX();
  const JsonData& row = mapConfig.FindRow("MapID", Row().MapID);
  if (!row) throw std::runtime_error("there is no map " + Row().MapID);
  map_ = Game1Map(row);
  board->SetColumns(Game1Map::kSize);
  board->Fill<BaseGrid>(map_.Cells());
  actors_ = SceneObject::Create("actors", &board->Ground());
  for (const int cell : map_.Search(ITEMTYPE::SWITCH))
    Grid(cell).disc->onTap = [this](GamePiece& disc) { Tap(static_cast<SwitchGrid&>(disc)); };
  // Engines drive into their stations.
  for (const int cell : map_.Search(ITEMTYPE::TARGET)) Grid(cell).Host().Parent()->SetLast();
}

void Game1Node::RoundStart() {
  HOTFIX();
  (void)Start(Release());
}

Routine Game1Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  if (!isEnter && actors_) Tween::Opacity(*actors_, 0, CellBoard::kLeaving);
  co_await SingleGameBase::PlaySceneAnimation(isEnter, isSuccess);
}

void Game1Node::RoundOver() {
  HOTFIX();
  if (actors_) actors_->Destroy();
  SingleGameBase::RoundOver();
}

void Game1Node::Tap(SwitchGrid& disc) {
  HOTFIX(disc);
  const int cell = board->IndexOf(*disc.Host().GetAbove<BaseGrid>());
  PlayTempSound("GameChange");
  Record().set_total_change_track_count(Record().total_change_track_count() + 1);
  map_.Turn(cell);
  disc.SetForward(map_[cell].forward);
}

// ---- Engines

Routine Game1Node::Release() {
  for (const float gap : Row().GenActorGroup(Chance())) {
    const Ref<ItemActor> actor = &GenActor();
    co_await Seconds(gap);
    if (waitsForWay) co_await Until([this, actor] { return !actor || IsWayOpen(*actor); });
    (void)Start(Drive(actor));
  }
}

// It waits in the tunnel, and shows already where it wants to go.
ItemActor& Game1Node::GenActor() {
  const int start = map_.Search(ITEMTYPE::STARTPOINT).at(0);
  ItemActor& actor = *Make("ItemActor", actors_.Get()).Get<ItemActor>();
  actor.Host().SetFirst();
  actor.Host().SetPosition(board->PlaceOf(start));
  actor.Cell = start;
  actor.MoveForward = map_[start].forward;
  std::vector<int> houses = map_.Search(ITEMTYPE::TARGET);
  do {
    const int house = Chance().Pick(houses);
    actor.SetProperty(map_[house], house);
  } while (waitsForWay && IsWayOpen(actor));
  actor.Grow(false, 0);
  // The one before it is still leaving.
  Tween::Scale(actor.Host(), board->CellScale(), 0.2f).From(0.f).Delay(0.2f).With(Ease::OutBack);
  return actor;
}

Routine Game1Node::Drive(Ref<ItemActor> actor) {
  const int start = actor->Cell;
  const FORWARD direction = actor->MoveForward;
  actor->Move(start, direction);
  actor->Grow(true, 0.3f);
  PlayTempSound("GameSlide");
  std::function<Vec2(Vec2, Vec2)> wayOn = [this, actor](Vec2 at, Vec2) {
    return Arrive(*actor, at);
  };
  co_await Run(actor->Host(), board, PlaceOf(start), StepOf(direction),
               board->Step() / Row().MoveSpeed, wayOn);
  if (map_[actor->Cell].Type == ITEMTYPE::TARGET) ChangeResult(*actor);
}

Vec2 Game1Node::Arrive(ItemActor& actor, Vec2 at) {
  const int cell =
      static_cast<int>(std::lround(at.y)) * Game1Map::kSize + static_cast<int>(std::lround(at.x));
  const bool isHome = map_[cell].Type == ITEMTYPE::TARGET;
  actor.Move(cell, isHome ? FORWARD::NONE
                          : GetToConterAfterMoveForward(actor.MoveForward, map_[cell].forward));
  const int next = actor.IsMove ? Game1Map::Next(cell, actor.MoveForward) : -1;
  if (next >= 0 && map_[next].Type == ITEMTYPE::TARGET)
    actor.Grow(false, board->Step() / Row().MoveSpeed);
  return StepOf(actor.MoveForward);
}

void Game1Node::ChangeResult(ItemActor& actor) {
  HOTFIX(actor);
  TargetGrid& house = *Grid(actor.Cell).station;
  const int home = actor.Target;
  const bool isRight = house.IsHomeOf(actor.TargetID);
  actor.Host().Destroy();
  if (!isRight) return Wrong(house, *Grid(home).station);
  Record().set_right_count(Record().right_count() + 1);
  house.Welcome();
  Right(house);
}

void Game1Node::OnAnimate() {
  for (ItemActor* actor : Actors()) actor->Bend(map_, *board);
}

// ---- Help

void Game1Node::HelpResponse() {
  HOTFIX();
  helping_.Stop();
  helping_ = Start(Help());
}

Routine Game1Node::Help() {
  for (const int cell : map_.Search(ITEMTYPE::TARGET))
    Grid(cell).station->RepState(STATETYPE::UNIVERSAL);
  co_await Seconds(3);
  for (const int cell : map_.Search(ITEMTYPE::TARGET))
    Grid(cell).station->RepState(STATETYPE::NORMAL);
}

// ---- Answers

std::vector<ItemActor*> Game1Node::Actors() const {
  return actors_ ? actors_->GetAllBelow<ItemActor>() : std::vector<ItemActor*>();
}

std::optional<std::vector<Game1Turn>> Game1Node::WayOf(const ItemActor& actor) const {
  return map_.FindWay(actor.Cell, actor.MoveForward, actor.Target);
}

bool Game1Node::IsWayOpen(const ItemActor& actor) const {
  const auto way = WayOf(actor);
  return way && std::all_of(way->begin(), way->end(), [this](const Game1Turn& turn) {
           return map_[turn.cell].forward == turn.track;
         });
}

SwitchGrid* Game1Node::Urgent() const {
  struct Need {
    float away = 0;
    FORWARD track = FORWARD::NONE;
  };
  std::map<int, Need> first;  // of each disc, what the next engine there needs
  for (const ItemActor* actor : Actors()) {
    const auto way = WayOf(*actor);
    if (!way) continue;
    for (const Game1Turn& turn : *way) {
      const float away = static_cast<float>(turn.away) - actor->Part(*board);
      Need& need = first[turn.cell];
      if (need.track == FORWARD::NONE || away < need.away) need = {away, turn.track};
    }
  }
  const std::pair<const int, Need>* urgent = nullptr;
  for (const auto& each : first)
    if (map_[each.first].forward != each.second.track &&
        (!urgent || each.second.away < urgent->second.away))
      urgent = &each;
  return urgent ? Grid(urgent->first).disc.Get() : nullptr;
}

// Turns the last disc away from the engine that is nearest to it, and leaves it so.
Gesture Game1Node::LeadAstray() {
  ItemActor* victim = nullptr;
  Game1Turn last;
  for (ItemActor* actor : Actors()) {
    const auto way = WayOf(*actor);
    if (!way || way->empty() || (victim && way->back().away >= last.away)) continue;
    victim = actor;
    last = way->back();
  }
  if (!victim) return Gesture::Wait(*this, [this] { return !IsOpen() || !Actors().empty(); });
  const auto isPast = [this, actor = Ref<ItemActor>(victim)] {
    if (!IsOpen() || !actor) return true;
    const auto way = WayOf(*actor);
    return !way || way->empty();
  };
  if (map_[last.cell].forward != last.track) return Gesture::Wait(*this, isPast);
  return Gesture::Hold(*Grid(last.cell).disc, isPast, 0.8f);
}

Gesture Game1Node::Answer(bool right) {
  if (!right) return LeadAstray();
  if (SwitchGrid* disc = Urgent()) return {*disc, 0.8f};
  return Gesture::Wait(*this, [this] { return !IsOpen() || Urgent(); });
}

}  // namespace game1
