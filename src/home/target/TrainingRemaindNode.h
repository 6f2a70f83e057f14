#pragma once
#include "engine/controls/TextField.h"
#include "net/protocol/training.pb.h"
#include "ui/DataContral.h"
#include "ui/Node.h"
#include "ui/PopUp.h"
#include "ui/RadioButton.h"
#include "ui/ScrollRectChildCenter.h"

class WaitingButton;
namespace wire {
class ResetUserInfo_S2C;
}

// The user's own words for the reminder.
class CustomPanl : public PopUp {
  COMPONENT(CustomPanl, PopUp)
 public:
  Ref<WaitingButton> saveBtn;
  Ref<TextField> inputContent;
  Ref<Text> ramainWords;

  void OnStart() override;
  void OpenDetialPanl();

 private:
  void ShowRoom();
  void SaveBtnClick();
  void Saved(const wire::ResetUserInfo_S2C& reply);
};

// When the user wants to be reminded: a time, some days, or not at all.
class TrainingRemaindNode : public Node {
  COMPONENT(TrainingRemaindNode, Node)
 public:
  Ref<WaitingButton> confirmBnt;
  Ref<SceneObject> customBtn;
  Ref<RadioButton> radioBtn;
  // The toggles of the weekdays, named from 0 (Sunday) to 6.
  Ref<SceneObject> OptionNode;
  Ref<DataContral> hourContral, mimuteContral;
  Ref<ScrollRectChildCenter> hourCenter, munitumCenter;
  Ref<CustomPanl> customPanl;

  void Init() override;
  void Open() override;
  // "07:30".
  std::string Time() const;

 private:
  void ShowReminder();
  void OpenOrClose();
  bool IsComplete() const;
  void OnConfirm();
  void ChangeTrainingRemainder(const wire::ChangeTrainingReminder_S2C& reply);

  wire::ChangeTrainingReminder_C2S sent_;
};
