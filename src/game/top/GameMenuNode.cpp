// stand-in
#include "game/top/GameMenuNode.h"

#include "ui/RadioButton.h"

EXPOSE(GameMenuNode)

void GameMenuNode::Init() { Node::Init(); }
