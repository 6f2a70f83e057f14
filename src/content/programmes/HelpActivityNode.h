#pragma once
#include "ui/Node.h"

// A game on the web in which friends help: its page is shared with the user's number.
class HelpActivityNode : public Node {
  COMPONENT(HelpActivityNode, Node)
 public:
  Ref<SceneObject> exprienceBtn;

  void Init() override;
  void ExprienceBtnClick();
};

// Tells of it on another page, once.
class HelpActivityTipPanl : public Component {
  COMPONENT(HelpActivityTipPanl, Component)
 public:
  Ref<SceneObject> closeBtn, detailBtn;

  void OnWake() override;
  void OnFrame() override;
};
