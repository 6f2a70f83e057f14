/*
 * Runs the stall. Playing keeps adding items until the round's limit is reached, and Place hangs
 * each on a free peg and starts its Stay, which takes it away when its time is up. Tap judges
 * touches through TouchOf. An item can end by a touch, by giving up or by time, and IsJudged keeps
 * Stay from ending it twice.
 */
#include "games/game11/Game11Node.h"

#include <algorithm>

#include "game/SingleGamePlayer.h"
#include "game/kit/GameResult.h"

namespace game11 {

EXPOSE(Game11Node, produceRegion, pegs, GetRightActionScore, GetWrongActionScore, Place, Tap)

namespace {
constexpr float kThinking = 0.6f, kNextTouch = 0.2f;
}  // namespace

void Game11Node::InitGameDataAndPnl() {
  HOTFIX();
  itemConfig = ReadEntities(GetJsonData("Game11EntityConfig"));
}

void Game11Node::LoadRoundScene() {
  HOTFIX();
  // The row alone can't tell whether its ids exist, so it is held against the table before
  // anything is drawn.
  if (const std::string fault = FaultWith(Row(), itemConfig); !fault.empty())
    throw std::runtime_error(fault);
  // Removes what the last round may have left hanging.
  produceRegion->Clear();
}

const Entity& Game11Node::EntityOf(int id) const {
  // Static, because a reference to it is returned for ids that are not in the table.
  static const Entity none;
  const auto found = std::ranges::find(itemConfig, id, &Entity::id);
  return found == itemConfig.end() ? none : *found;
}

// ---- Coming and going

void Game11Node::RoundStart() {
  HOTFIX();
  (void)Start(Playing());
}

Routine Game11Node::Playing() {
  while (true) {
    // Items that are still fading count too, as they still hold their pegs.
    if (static_cast<int>(produceRegion->All<Game11Item>().size()) >= Row().maxElementCount) {
      co_await NextFrame();
      continue;
    }
    const int next = DrawEntity(Row(), Chance());
    co_await Seconds(Row().refreshSpaceTime);
    Place(next);
  }
}

Game11Item& Game11Node::Place(int entityId, int place) {
  std::vector<int> free;
  const auto items = produceRegion->All<Game11Item>();
  // Collected before the new item is added, since that one starts with place 0 and would make the
  // first peg look taken.
  for (int i = 0; i < kPlaces; ++i)
    if (std::ranges::find(items, i, &Game11Item::place) == items.end()) free.push_back(i);
  const Entity& entity = EntityOf(entityId);
  Game11Item& item = produceRegion->Add(entity, &Game11Node::Tap);
  item.place = place < 0 ? Chance().Pick(free) : place;
  SceneObject& peg = *pegs->Child(item.place);
  item.HangOn(peg);
  item.Host().SetWorldPosition(peg.ToWorld(peg.LocalRect().Center()));
  // Only balloons need a touch, so prizes stay out of the count.
  if (entity.IsTarget()) Record().set_need_click_total_count(Record().need_click_total_count() + 1);
  (void)Start(Stay(&item, entity.stayTimeRatio * static_cast<float>(Row().elementStayTime)));
  return item;
}

// A prize that nobody has touched is no mistake. In a tutorial balloons wait for the learner.
Routine Game11Node::Stay(Ref<Game11Item> item, float seconds) {
  if (!currentGamePage && item->entity.IsTarget()) co_return;
  co_await Until([this] { return IsOpen(); });
  co_await Seconds(seconds);
  // During the wait the item may have been destroyed, or judged and now fading.
  if (!item || item->IsJudged()) co_return;
  item->Leave();
  // The item can still be read here, as Leave destroys it only after a delay.
  if (item->entity.IsTarget()) MissingAction(1, item->entity.id);
}

// ---- Touches

void Game11Node::Tap(Game11Item& item) {
  HOTFIX(item);
  // A balloon that takes several touches has to be finished first: touching anything else gives up
  // the one begun.
  for (Game11Item* other : produceRegion->All<Game11Item>())
    if (other != &item && other->IsBegun()) GiveUp(*other);
  // Comes before TouchOf, which expects the present touch to be counted.
  item.Hit();
  switch (TouchOf(item.entity, item.currentClickCount)) {
    case Touch::Burst:
      Record().set_right_count(Record().right_count() + 1);
      RightAction(1, item.entity.id);
      Marks().ShowRight(*item.halo, SingleGamePlayerManager::GetSelfPlayer().Run());
      item.Burst();
      break;
    case Touch::Spoilt:
      Record().set_wrong_count(Record().wrong_count() + 1);
      WrongAction(1, item.entity.id);
      Marks().ShowWrong(*item.halo);
      item.TurnAway();
      break;
    default:
      PlayTempSound("GameHit");
      break;
  }
}

void Game11Node::GiveUp(Game11Item& item) {
  Record().set_wrong_count(Record().wrong_count() + 1);
  WrongAction(1, item.entity.id);
  Marks().ShowWrong(*item.halo);
  // Stays longer than usual so that the mark has something to go round.
  item.Leave(0.8f);
}

int Game11Node::GetRightActionScore(int itemId) {
  HOTFIX_RESULT(itemId);
  return std::max(0, EntityOf(itemId).score);
}

// A balloon that was given up costs its own points, and no more.
int Game11Node::GetWrongActionScore(int itemId) {
  HOTFIX_RESULT(itemId);
  // A prize with score -5 costs 5; a balloon with score 10 takes nothing off.
  return std::max(0, -EntityOf(itemId).score);
}

Gesture Game11Node::Answer(bool right) {
  // A wrong touch needs a prize, so in a round without prizes a balloon is chosen instead.
  const bool isPrize = !right && Row().interfereRatio > 0;
  for (Game11Item* item : produceRegion->All<Game11Item>())
    if (item->IsBegun() && !isPrize) return {*item, kNextTouch};
  for (Game11Item* item : produceRegion->All<Game11Item>())
    if (!item->IsJudged() && item->entity.IsTarget() != isPrize) return {*item, kThinking};
  // Nothing fits at the moment, so it waits until the number of items changes or the round closes.
  const auto count = produceRegion->All<Game11Item>().size();
  return Gesture::Wait(*this, [this, count] {
    return !IsOpen() || produceRegion->All<Game11Item>().size() != count;
  });
}

}  // namespace game11
