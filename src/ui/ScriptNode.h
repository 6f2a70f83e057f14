#pragma once
#include "engine/script/ScriptComponent.h"
#include "ui/Node.h"

// The panel behind a script's class: Class("GiftNode", "Node"). What the script doesn't write is
// that of every panel.
class ScriptNode : public Node {
  SCRIPT_BASE(ScriptNode, Node)
 public:
  void Init() override;
  void Open() override;
  void Close(bool isActiveClose = true) override;
};
