// stand-in
#include "game/top/GameRoundNode.h"

#include "ui/CommonAnimation.h"

EXPOSE(GameRoundNode)
std::function<std::string()> GameRoundNode::evaluationRounds;

void GameRoundNode::Init() { Node::Init(); }
void GameRoundNode::Play(bool, bool, bool, bool) { Close(false); }
