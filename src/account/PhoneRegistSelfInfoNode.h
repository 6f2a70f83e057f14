#pragma once
#include "engine/controls/Button.h"
#include "engine/controls/TextField.h"
#include "engine/controls/Toggle.h"
#include "net/protocol/common.pb.h"
#include "ui/Node.h"

// What a new user wants to be called, before the first look at the app. Can be left out.
class PhoneRegistSelfInfoNode : public Node {
  COMPONENT(PhoneRegistSelfInfoNode, Node)
 public:
  Ref<TextField> nickName;
  Ref<Toggle> toggleMan, toggleWomen;
  Ref<SceneObject> boyImg, girlImg;
  // Can be pressed once there is a name.
  Ref<Button> finishBtn;
  wire::SEX sex = wire::MALE;
  // The user has closed the panel instead.
  Action skipped;

  // Closes the panel once its answer has been taken.
  static void Finish();

  void Init() override;
  void Close(bool isActiveClose) override;

 private:
  void JudgeSex(wire::SEX chosen);
  void FinishedBtnClick();
};
