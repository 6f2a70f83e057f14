/*
 * Runs the search for an opponent and hands the result to BattleGameManager, where the battle's
 * page picks it up. OpenBattleMatching opens the panel and starts the search; an opponent can
 * arrive as the answer to the request or as a message of its own, and both end in MatchingSuccess.
 * ShowFound switches between searching and found, and the `searching` object doubles as the state
 * that the focus listener checks.
 */
#include "eval/battle/BattleMatchingNode.h"

#include "eval/battle/BattleGameManager.h"
#include "eval/battle/BattleGamePlayer.h"
#include "foundation/EternalGameObject.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "ui/NodeManager.h"

EXPOSE(BattleMatchingNode, player1, player2, titleTxt, searching, OpenBattleMatching, StartMatching)

void BattleMatchingNode::OpenBattleMatching(int gameId) {
  auto* node = NodeManager::OpenFloatNode<BattleMatchingNode>();
  if (!node) return;
  node->player1->Init(nullptr, -1);
  node->StartMatching(gameId);
}

void BattleMatchingNode::StartMatching(int gameId) {
  ShowFound(false);
  // Remembered for the repeat when the app gets the focus back.
  gameId_ = gameId;
  wire::BattleMatching_C2S request;
  request.set_game_id(gameId);
  // A search that was cancelled has no answer: that of the next one comes in its place.
  Request<wire::BattleMatching_S2C>(
      &BattleGameManager::Instance(), request,
      [](const wire::BattleMatching_S2C& found) {
        // The request belongs to the manager, not to this panel, so the panel is looked up when
        // the answer comes and may be gone by then.
        if (auto* node = NodeManager::GetNode<BattleMatchingNode>()) node->MatchingSuccess(found);
      },
      [](const wire::CommonResult_S2C* refusal) {
        if (auto* node = NodeManager::GetNode<BattleMatchingNode>()) node->MatchingRefused(refusal);
      });
}

void BattleMatchingNode::Init() {
  Node::Init();
  BattleGameManager::Instance().hasSearched =
      true;  // made before this panel listens, at the latest
  BindMsgListener();
}

void BattleMatchingNode::BindMsgListener() {
  Listen<wire::BattleMatching_S2C>(this, &BattleMatchingNode::MatchingSuccess);
  Listen<wire::CancelGameMatch_S2C>(this, &BattleMatchingNode::CancelMatching);
  // The server may have given up a search whose line broke.
  EternalGameObject::Instance().onApplicationFocusListener.Add(this, [this](bool isFocus) {
    // Once an opponent is shown, `searching` is inactive and returning to the app must not start
    // over.
    if (isFocus && !IsClosing() && searching->ActiveSelf()) StartMatching(gameId_);
  });
}

// To find somebody takes as long as it takes.
void BattleMatchingNode::MatchingRefused(const wire::CommonResult_S2C* refusal) {
  // Without a refusal to tell, the panel simply goes on searching.
  if (IsClosing() || !refusal) return;
  ServerErrors::Tell(refusal);
  Close();
}

void BattleMatchingNode::MatchingSuccess(const wire::BattleMatching_S2C& found) {
  if (IsClosing()) return;
  BattleGameManager& manager = BattleGameManager::Instance();
  const wire::BattleUserInfo& opponent = found.battle_user_info();
  manager.battleGameModel.gameId = found.game_id();
  // BattleGameTop::InitAllData reads the opponent from the manager, so it has to be stored before
  // the battle's page opens.
  manager.SetOpponent(opponent);
  player1->Init(nullptr, opponent.battle_index() != 1);
  player2->Init(&opponent, -1);
  ShowFound(true);
}

void BattleMatchingNode::CancelMatching(const wire::CancelGameMatch_S2C& cancelled) {
  // Only the opponent now on the card counts; a late cancellation by an earlier one must not end
  // this match.
  if (IsClosing() || cancelled.user_id() != player2->user.user_id()) return;
  StartMatching(-1);
}

void BattleMatchingNode::ShowFound(bool isFound) {
  // Empties the card, so the previous opponent is neither shown nor matched by CancelMatching.
  if (!isFound) player2->Exit();
  player1->Ready(isFound);
  player2->Ready(isFound);
  searching->SetActive(!isFound);
  titleTxt->SetTextId(isFound ? "battle.found" : "battle.searching");
}

void BattleMatchingNode::Close(bool isActiveClose) {
  Node::Close(isActiveClose);
  // Sent on each close through here, also after a refusal.
  wire::CancelGameMatch_C2S request;
  request.set_game_mode(BattleGameManager::Instance().battleGameModel.gameMode);
  MessageProcessor::Send(request);
}
