/*
 * Counts down with one animation per number and then hands over to the caller's action. The end of
 * each timer animation calls TimeAction, which either starts the next number or plays the closing
 * animation, whose end closes the panel and runs the action.
 */
#include "game/top/GameStartCountDownNode.h"

#include "foundation/AudioManager.h"
#include "foundation/MiscUtils.h"
#include "game/play/SingleGameManager.h"
#include "share/Ability.h"
#include "ui/CommonAnimation.h"
#include "ui/NodeManager.h"
#include "ui/UIUtils.h"

EXPOSE(GameStartCountDownNode, text, content, timerAnim, endAnim, countDownTime, OpenCountDown,
       StartCountDown, TimeAction)

void GameStartCountDownNode::OpenCountDown(Action endAction) {
  HOTFIX_STATIC(endAction);
  Ref<GameStartCountDownNode> node = NodeManager::OpenFloatNode<GameStartCountDownNode>();
  if (!node) {
    if (endAction) endAction();
    return;
  }
  node->text->SetColor(SingleGameManager::GetAbility().text);
  AudioManager::Instance().PlayTempSound("GameCountDown");
  node->timerAnim->scaleEndAction = Bind(node.Get(), &GameStartCountDownNode::TimeAction);
  node->endAnim->scaleEndAction = Bind(node.Get(), [node, endAction] {
    node->Close(true);
    if (endAction) endAction();
  });
  node->StartCountDown();
}

void GameStartCountDownNode::StartCountDown() {
  HOTFIX();
  text->SetText(MiscUtils::Format("{0}", countDownTime));
  timerAnim->Play();
}

void GameStartCountDownNode::TimeAction() {
  HOTFIX();
  // Starting from 3 this shows 3, 2 and 1; the third call reaches 0 and goes on to the closing
  // animation.
  if (--countDownTime < 1)
    endAnim->Play();
  else
    StartCountDown();
}
