#pragma once
#include "ui/Node.h"

class ApplyInfoPanl;

// A class for the young: what it is, and the way to apply.
class ProgramIntroduceNode : public Node {
  COMPONENT(ProgramIntroduceNode, Node)
 public:
  Ref<SceneObject> jionBtn, appraisalBtn;
  Ref<ApplyInfoPanl> applyInfoPanl;

  void Init() override;
};

// Tells of the class on another page, once: when it has been out of sight it doesn't come back.
class ApplyGuidePanl : public Component {
  COMPONENT(ApplyGuidePanl, Component)
 public:
  Ref<SceneObject> applyBtn, closeBtn;

  void OnWake() override;
  void OnDisable() override;
};
