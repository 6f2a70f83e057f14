// stand-in
#include "game/top/GameStartCountDownNode.h"

#include "ui/CommonAnimation.h"
#include "ui/NodeManager.h"
#include "ui/UIUtils.h"

EXPOSE(GameStartCountDownNode, text, content, timerAnim, endAnim, countDownTime)

void GameStartCountDownNode::OpenCountDown(Action endAction) {
  auto* node = NodeManager::OpenFloatNode<GameStartCountDownNode>();
  if (!node) return endAction();
  node->StartCountDown();
  node->text->SetText("3");
  (void)UIUtils::DelayExecuteAction(1, Bind(node, [node, endAction] {
                                      node->Close(false);
                                      endAction();
                                    }));
}
void GameStartCountDownNode::StartCountDown() {}
void GameStartCountDownNode::TimeAction() {}
