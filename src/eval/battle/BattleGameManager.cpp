/*
 * Leads the user into a battle, either right after a search or back into one that still goes on
 * after signing in. In the first case the load message opens the page at once. In the second,
 * `Hold` collects the messages and `GoOnWithGame` waits for the main page, opens the battle and
 * hands the messages on in the order in which they came.
 */
#include "eval/battle/BattleGameManager.h"

#include "eval/battle/BattleGamePageBase.h"
#include "eval/battle/BattleMatchingNode.h"
#include "home/MainPage.h"
#include "net/MessageProcessor.h"
#include "net/protocol/wrappers.pb.h"
#include "share/RuntimeTool.h"
#include "ui/PageManager.h"
#include "ui/TipManager.h"

EXPOSE(BattleGameManager, Instance, IsPlaying, hasSearched)

bool BattleGameManager::IsPlaying() {
  const auto* page = dynamic_cast<BattleGamePageBase*>(PageManager::Instance().currentPage.Get());
  return page && page->gameRunning;
}

void BattleGameManager::OnWake() {
  const auto listen = [this](wire::ProtoId id, auto handler) {
    MessageEventPoolManager::AddMessageListener(Host(), id, Bind(this, handler));
  };
  listen(wire::BATTLE_GAME_START_LOAD_S2C, &BattleGameManager::LoadBattleGame);
  for (const wire::ProtoId id :
       {wire::BATTLE_MATCHING_S2C, wire::BATTLE_GAME_START_S2C, wire::BATTLE_ACTION_S2C,
        wire::BATTLE_ROUND_CHANGE_S2C, wire::BATTLE_GAME_COUNT_OVER_S2C, wire::BATTLE_GAME_OVER_S2C,
        wire::BATTLE_GAME_DATA_RECOVERY_S2C, wire::BATTLE_GAME_GAVE_UP_S2C})
    listen(id, &BattleGameManager::Hold);
  // Whoever signs in next may have a battle that goes on.
  RuntimeTool::forgetUser.Add(this, [this](bool) {
    // Stopped along with the rest, or it would open the battle of the former user for the next
    // one.
    goingOn_.Stop();
    held_.clear();
    hasSearched = false;
    opponentUserInfo.Clear();
  });
}

// Whoever has left meanwhile stays where they are; the server knows of it.
void BattleGameManager::LoadBattleGame(const wire::Msg_S2C& msg) {
  // Only a user who still has the matching node open is taken to the page at once.
  NodeManager::GetNode<BattleMatchingNode>() ? OpenGame() : Hold(msg);
}

void BattleGameManager::OpenGame() {
  PageManager::Instance().OpenPage("BattleGame/BattleGame" +
                                   std::to_string(battleGameModel.gameId) + "Page");
}

void BattleGameManager::Hold(const wire::Msg_S2C& msg) {
  if (hasSearched) return;
  // A copy, as the message is needed long after this call.
  held_.push_back(std::make_shared<const wire::Msg_S2C>(msg));
  const bool isEnough = msg.proto_id() == wire::BATTLE_GAME_START_LOAD_S2C ||
                        msg.proto_id() == wire::BATTLE_GAME_GAVE_UP_S2C;
  // The other kinds are kept but start nothing. One routine is enough: it takes the list only
  // after its wait, and so gets what is added until then.
  if (isEnough && !goingOn_.IsRunning()) goingOn_ = Start(GoOnWithGame());
}

// The login still leads to the main page, which would take the battle's place.
Routine BattleGameManager::GoOnWithGame() {
  co_await Until(
      [] { return dynamic_cast<MainPage*>(PageManager::Instance().currentPage.Get()) != nullptr; });
  co_await NextFrame();
  // Taken out before the walk, since handing a message on can lead back to `Hold`, which would
  // lengthen the list under the loop.
  const auto held = std::exchange(held_, {});
  bool isRunning = false, isAway = false;
  for (const auto& msg : held) {
    if (const auto* found = wire::Payload<wire::BattleMatching_S2C>(*msg)) {
      // Has to be known before `OpenGame`, which builds the page's name from it: 1 gives
      // "BattleGame/BattleGame1Page".
      battleGameModel.gameId = found->game_id();
      SetOpponent(found->battle_user_info());
    }
    isRunning |= msg->proto_id() == wire::BATTLE_GAME_START_LOAD_S2C;
    isAway |= msg->proto_id() == wire::BATTLE_GAME_GAVE_UP_S2C;
  }
  if (isAway) TipManager::OpenTip(TipType::AlertTip, "battle.away");
  // Giving up outweighs a load message in the same list: the user sees the tip, and no page is
  // opened.
  if (isAway || !isRunning) co_return;
  // The page comes first, as the messages below are meant for it. The matching has been read
  // above, and the load message would only ask for the page again.
  OpenGame();
  for (const auto& msg : held)
    if (msg->proto_id() != wire::BATTLE_GAME_START_LOAD_S2C &&
        msg->proto_id() != wire::BATTLE_MATCHING_S2C)
      MessageEventPoolManager::ExecuteTargetListener(*msg);
}
