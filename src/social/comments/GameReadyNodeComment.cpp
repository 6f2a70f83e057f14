/*
 * Puts a heart, a comment button and an invitation on the ready page. Connect hooks into the
 * game's events, creates the part from its prefab when a page is filled, and hands each model to
 * Refresh. Relax games take another path than the rest: their heart is kept on the device, and
 * their comment count is asked for separately.
 */
#include "social/comments/GameReadyNodeComment.h"

#include "account/OwnMarks.h"
#include "engine/services/Preferences.h"
#include "engine/template/Template.h"
#include "game/GameEvents.h"
#include "game/ready/GameReadyNode.h"
#include "net/MessageProcessor.h"
#include "social/comments/GameCommentNode.h"
#include "social/comments/GameReadyCommentTip.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"

EXPOSE(GameReadyNodeComment, likeRadio, gameCommentBtn, commentNum, completeCommentTip, Refresh,
       OnLikeGame, GameCommentBtnClick)

using Tip = GameReadyCommentTip::TipConditionEnum;

namespace {
std::string HeartOf(int gameId) { return OwnMarks::likedGame + std::to_string(gameId); }
}  // namespace

void GameReadyNodeComment::Connect() {
  GameEvents::readyPageFilled.Add(&Stage::Lasting(), [](const GameReadyDataModel& model) {
    auto* page = NodeManager::GetNode<GameReadyNode>();
    if (!page) return;
    SceneObject& place = *page->readyNodeComment;
    // Created only while the place is empty; later fills of the same page reuse child 0.
    if (!place.ChildCount()) Template::Create("Prefab/Social/ReadyComment", &place);
    place.Child(0)->Get<GameReadyNodeComment>()->Refresh(model);
  });
  GameEvents::lastLevelPassed.Add(&Stage::Lasting(), [](int gameId) {
    GameReadyCommentTip::SetTipCondition(Tip::Meet, gameId);
  });
}

void GameReadyNodeComment::OnWake() {
  PointerListener::Get(likeRadio)->onClick.Add(this, &GameReadyNodeComment::OnLikeGame);
  PointerListener::Get(gameCommentBtn)
      ->onClick.Add(this, &GameReadyNodeComment::GameCommentBtnClick);
}

void GameReadyNodeComment::Refresh(const GameReadyDataModel& model) {
  HOTFIX(model);
  gameId_ = model.gameId;
  isRelaxGame_ = model.gameType == wire::GAME_TYPE_RELAX_GAME;
  // For a relax game the heart comes from what OnLikeGame has stored, for others from the model.
  likeRadio->SetValue(isRelaxGame_ ? Preferences::GetInt(HeartOf(gameId_)) != 0 : model.isLike);
  const bool hasComments = model.gameMode != wire::BRAIN_ACTIVE &&
                           model.gameType != wire::GAME_TYPE_SPEED_READING_TRAINING;
  gameCommentBtn->SetActive(hasComments);
  // The invitation points to the comments, so it is hidden where the button is.
  completeCommentTip->SetActive(hasComments && GameReadyCommentTip::GetTipCondition(gameId_));
  if (!isRelaxGame_) return ShowCount(model.commentNum);
  wire::RequestGameCommentCount_C2S request;
  request.set_game_id(gameId_);
  Request<wire::RequestGameCommentCount_S2C>(
      this, request,
      [this, game = gameId_](const wire::RequestGameCommentCount_S2C& reply) {
        // The page may have been refreshed for another game meanwhile: a reply for game 5 is
        // dropped when game 8 is shown.
        if (game == gameId_) ShowCount(reply.count());
      },
      UntilAnswered());
}

void GameReadyNodeComment::ShowCount(int count) {
  constexpr int kMost = 99;
  // 99 is still shown as it is; from 100 on it is "99+".
  commentNum->SetText(count > kMost ? "99+" : std::to_string(count));
}

// Not answered; the page shows the heart when it is opened again.
void GameReadyNodeComment::OnLikeGame() {
  HOTFIX();
  wire::GameLike_C2S request;
  request.set_game_id(gameId_);
  request.set_is_like(likeRadio->IsTrue());
  MessageProcessor::Send(request);
  // Refresh reads a relax game's heart from here, so without this it would be lost on the next
  // opening.
  if (isRelaxGame_) Preferences::SetInt(HeartOf(gameId_), likeRadio->IsTrue());
}

void GameReadyNodeComment::GameCommentBtnClick() {
  HOTFIX();
  // Once the game is starting, a tap no longer opens the comments, and the invitation isn't used
  // up.
  if (const auto* page = NodeManager::GetNode<GameReadyNode>(); page && page->IsStartGame()) return;
  GameCommentNode::OpenGameCommentNode(gameId_);
  GameReadyCommentTip::SetTipCondition(Tip::Tipped, gameId_);
  completeCommentTip->SetActive(false);
}
