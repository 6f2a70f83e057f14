#pragma once
#include <vector>

#include "engine/controls/Slider.h"
#include "engine/controls/Toggle.h"
#include "net/protocol/training.pb.h"
#include "ui/Node.h"
#include "ui/Pending.h"

class WaitingButton;

// The training target: two abilities that matter most, and how much to train.
class ResetTrainingTargetNode : public Node {
  COMPONENT(ResetTrainingTargetNode, Node)
 public:
  Ref<WaitingButton> btnSave;
  // From low to high: 1 to 3.
  Ref<Slider> btnSlider;
  Ref<Text> strengthTxt, timePeriodValueTxt, transcendTargetValueTxt;
  // Toggles, each named by the number of its ability.
  Ref<SceneObject> itemParent;

  void Init() override;

 private:
  void ToggleChanged(int ability, bool isOn);
  void RequestUserAttention(const wire::RequestUserAttention_S2C& reply);
  void AskForStrength();
  void RefreshTrainStrength(const wire::RequestTrainStrength_S2C& reply);
  void KeepStrength();
  void SetTrainStrengthData(const wire::TrainStrength& strength);
  void SaveUserAttention();
  void ReportUserAttention(const wire::ReportUserAttention_S2C& reply);
  Toggle* ToggleOf(int ability) const;

  // In the order in which they were chosen.
  std::vector<int> resultAnswer;
  // What the server said last; the slider goes back there when it stays silent.
  wire::TrainStrength known_;
  bool isStrengthChosen_ = false;
  Pending strength_;  // what the last choice means
};
