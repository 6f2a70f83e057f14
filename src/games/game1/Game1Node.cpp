/*
 * Runs a round in which engines leave their tunnels and are judged at the stations they reach.
 * LoadRoundScene builds the map, the board and one waiting engine for each tunnel; RoundStart
 * gives each of these a Release routine, which sends it off with Drive and makes its successor.
 * Arrive steers a driving engine from cell to cell, and ChangeResult judges it. The map holds how
 * the discs lie: Tap turns them there, and Arrive reads them, so a disc counts as it lies when the
 * engine gets to it.
 */
#include "games/game1/Game1Node.h"

#include <algorithm>

#include "engine/motion/Tween.h"
#include "game/SingleGamePlayer.h"
#include "game/kit/Runner.h"
#include "game/kit/StepOf.h"
#include "games/game1/TargetGrid.h"

namespace game1 {

EXPOSE(Game1Node, board, waitsForWay, Tap, ChangeResult)

namespace {

// Seconds that a steady person needs for a disc.
constexpr float kThinking = 0.8f;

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
  if (actors_) actors_->Destroy();
  actors_ = SceneObject::Create("actors", &board->Ground());
  actors_->SetOpacity(0);
  // Discs and stations exist from here on, since BaseGrid::Show has set them while the board was
  // filled.
  for (const int cell : map_.Search(ITEMTYPE::SWITCH))
    Grid(cell).disc->onTap = [this](GamePiece& disc) { Tap(static_cast<SwitchGrid&>(disc)); };
  // Engines drive into their stations.
  for (const int cell : map_.Search(ITEMTYPE::TARGET)) Grid(cell).Host().Parent()->SetLast();
  // Comes last, because a new engine needs the map for its direction and station, and actors_ as
  // its parent.
  for (const int cell : map_.Search(ITEMTYPE::STARTPOINT)) GenActor(cell);
}

void Game1Node::RoundStart() {
  HOTFIX();
  for (ItemActor* actor : Actors()) (void)Start(Release(actor));
}

Routine Game1Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  if (!isEnter) co_await EndSeen();
  // Not awaited, so the engines fade while the board plays its own animation.
  if (actors_) Tween::Opacity(*actors_, isEnter ? 1 : 0, CellBoard::kLeaving);
  co_await SingleGameBase::PlaySceneAnimation(isEnter, isSuccess);
}

bool Game1Node::IsRoundOver(bool isRightAction) {
  HOTFIX_RESULT(isRightAction);
  const SingleGamePlayer& player = SingleGamePlayerManager::GetSelfPlayer();
  const GameConfig& config = *Model().gameConfig;
  // Who is learning brings all of them home.
  if (!currentGamePage)
    return !isRightAction || player.currentRoundRightCount >= config.roundConfig.targetCount;
  const bool isOfRound = config.Mode().advance == GameModeRow::Advance::UpAndDown;
  const int limit =
      isOfRound ? config.roundConfig.currentRoundMaxWrongCount : config.commonConfig.maxWrongCount;
  const int wrongs = isOfRound ? player.currentRoundWrongCount : player.currentWrongCount;
  // A limit below 0 means none. With a limit of 2 the third mistake ends the round.
  return (limit >= 0 && wrongs > limit) ||
         player.CurrentRoundActionCount() >= config.roundConfig.targetCount;
}

void Game1Node::Tap(SwitchGrid& disc) {
  HOTFIX(disc);
  // The way is open, and who is learning sees the train get home.
  if (waitsForWay && map_.FindUrgent(Engines()) < 0) return;
  const int cell = board->IndexOf(*disc.Host().GetAbove<BaseGrid>());
  PlayTempSound("GameChange");
  Record().set_total_change_track_count(Record().total_change_track_count() + 1);
  // The map turns first, and the disc then shows what the map says.
  map_.Turn(cell);
  disc.SetForward(map_[cell].forward);
}

// ---- Engines

// All engines of a tunnel, beginning with the one that waits there.
Routine Game1Node::Release(Ref<ItemActor> actor) {
  const int start = actor->Cell;
  int left = Row().GenCnt;
  for (const float gap : Row().GenActorGroup(Chance())) {
    co_await Seconds(gap);
    // The pause has passed by now, so in practice the engine leaves as soon as the track leads
    // home.
    if (waitsForWay) co_await Until([this, actor] { return map_.IsWayOpen(EngineOf(*actor)); });
    (void)Start(Drive(actor));
    // The first engine came with the scene. With a GenCnt of 3, successors are made after the
    // first and the second departure, and none after the third.
    if (--left > 0) actor = &GenActor(start);
  }
}

// It shows already where it wants to go.
ItemActor& Game1Node::GenActor(int start) {
  ItemActor& actor = *Make("ItemActor", actors_.Get()).Get<ItemActor>();
  // Puts it behind the older engines, and so before them in the list of Actors. FindUrgent relies
  // on that order when two are equally far away.
  actor.Host().SetFirst();
  actor.Host().SetPosition(board->PlaceOf(start));
  actor.Cell = start;
  actor.MoveForward = map_[start].forward;
  const std::vector<int> houses = map_.Search(ITEMTYPE::TARGET);
  // Position, cell and direction must be set by now, because EngineOf reads them. As the tracks
  // lie, they lead to one station at most, so with two or more stations another pick can end the
  // loop.
  do {
    const int house = Chance().Pick(houses);
    actor.SetProperty(map_[house], house);
    // Who is learning always finds a disc to turn.
  } while (!currentGamePage && houses.size() > 1 && map_.IsWayOpen(EngineOf(actor)));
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
  // Step() over MoveSpeed is the seconds for one cell: a step of 100 at speed 200 takes 0.5.
  co_await Run(actor->Host(), board, Game1Map::PlaceOf(start), StepOf(direction),
               board->Step() / Row().MoveSpeed, wayOn);
  if (map_[actor->Cell].Type == ITEMTYPE::TARGET) ChangeResult(*actor);
}

// Called with the place reached, in columns and rows. Rounding keeps a place of 2.999 from falling
// into the cell before; column 3 in row 2 is cell 17.
Vec2 Game1Node::Arrive(ItemActor& actor, Vec2 at) {
  const int cell =
      static_cast<int>(std::lround(at.y)) * Game1Map::kSize + static_cast<int>(std::lround(at.x));
  const bool isHome = map_[cell].Type == ITEMTYPE::TARGET;
  actor.Move(cell, isHome ? FORWARD::NONE
                          : GetToConterAfterMoveForward(actor.MoveForward, map_[cell].forward));
  const int next = actor.IsMove ? Game1Map::Next(cell, actor.MoveForward) : -1;
  // Shrinks during the last cell, so that the engine is small when it gets to the station.
  if (next >= 0 && map_[next].Type == ITEMTYPE::TARGET)
    actor.Grow(false, board->Step() / Row().MoveSpeed);
  return StepOf(actor.MoveForward);
}

void Game1Node::ChangeResult(ItemActor& actor) {
  HOTFIX(actor);
  TargetGrid& house = *Grid(actor.Cell).station;
  const int home = actor.Target;
  const bool isRight = house.IsHomeOf(actor.TargetID);
  // Both results are taken before this, as the actor must not be read afterwards.
  actor.Host().Destroy();
  if (!isRight) return Wrong(*house.halo, *Grid(home).station->halo);
  Record().set_right_count(Record().right_count() + 1);
  house.Welcome();
  Right(*house.halo);
}

void Game1Node::OnAnimate() {
  for (ItemActor* actor : Actors()) actor->Bend(map_, *board);
}

// ---- Help

void Game1Node::HelpResponse() {
  HOTFIX();
  // Otherwise the earlier help would put the stations back too soon: asked again after 2 seconds,
  // it would leave the new one a single second.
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

Game1Engine Game1Node::EngineOf(const ItemActor& actor) const {
  return {actor.Cell, actor.MoveForward, actor.Target, actor.Part(*board)};
}

std::vector<Game1Engine> Game1Node::Engines() const {
  std::vector<Game1Engine> engines;
  for (const ItemActor* actor : Actors()) engines.push_back(EngineOf(*actor));
  return engines;
}

std::vector<Ref<Component>> Game1Node::WayHome() const {
  // Throws when no engine is there, so a round must be loaded first.
  ItemActor& actor = *Actors().at(0);
  // The station is added by hand, because FindWay stops short of it.
  std::vector<Ref<Component>> seen{&actor, &Grid(actor.Cell), &Grid(actor.Target)};
  for (const Game1Step& step : map_.FindWay(EngineOf(actor))) seen.emplace_back(&Grid(step.cell));
  return seen;
}

// Turns the last disc away from the engine that is nearest to it, and leaves it so.
Gesture Game1Node::LeadAstray() {
  const auto last = map_.FindLastDisc(Engines());
  // All engines may have passed their last one.
  if (!last) return Gesture::Wait(*this, [] { return true; });
  const Game1Step disc = last->step;
  // The disc drops out of the way once the engine has reached its cell, since FindWay begins
  // behind that cell. A closed game or a destroyed engine ends the wait too.
  const auto isPast = [this, disc, victim = Ref<ItemActor>(Actors()[last->engine])] {
    return !IsOpen() || !victim ||
           std::ranges::none_of(map_.FindWay(EngineOf(*victim)),
                                [&](const Game1Step& step) { return step.cell == disc.cell; });
  };
  // It lies wrong already, and another tap might turn it right.
  if (map_[disc.cell].forward != disc.track) return Gesture::Wait(*this, isPast);
  return Gesture::Hold(*Grid(disc.cell).disc, isPast, kThinking);
}

Gesture Game1Node::Answer(bool right) {
  if (!right) return LeadAstray();
  const int disc = map_.FindUrgent(Engines());
  // A tap moves a disc on by one track, so one with three tracks may need two answers.
  if (disc >= 0) return {*Grid(disc).disc, kThinking};
  return Gesture::Wait(*this, [this] { return !IsOpen() || map_.FindUrgent(Engines()) >= 0; });
}

}  // namespace game1
