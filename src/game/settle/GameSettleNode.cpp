// stand-in
#include "game/settle/GameSettleNode.h"

#include "game/SingleGameRootNode.h"

EXPOSE(GameSettleNode)

GameSettleNode* GameSettleNode::OpenSettle(std::shared_ptr<const wire::Msg_S2C>) { return nullptr; }
void GameSettleNode::ShowDepthData(const wire::ReportGameDepthData_S2C&) {}
void GameSettleNode::OpenSettelPnl() {}
void GameSettleNode::Close(bool isActiveClose) { Node::Close(isActiveClose); }
