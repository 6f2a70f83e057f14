/*
 * Puts `HOTFIX` ahead of the `Node` method in each override, handing it `Close`'s argument.
 */
#include "ui/ScriptNode.h"

EXPOSE(ScriptNode, Init, Open, Close)

void ScriptNode::Init() {
  HOTFIX();
  Node::Init();
}

void ScriptNode::Open() {
  HOTFIX();
  Node::Open();
}

void ScriptNode::Close(bool isActiveClose) {
  HOTFIX(isActiveClose);
  Node::Close(isActiveClose);
}
