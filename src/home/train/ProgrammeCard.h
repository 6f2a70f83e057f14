#pragma once
#include "engine/Engine.h"

// The entry into a training programme.
class ProgrammeCard : public Component {
  COMPONENT(ProgrammeCard, Component)
 public:
  Ref<Image> picture;
  Ref<Text> titleTxt, subTitleTxt;

  void Show(int scheme);
  void OnWake() override;

 private:
  int scheme_ = 0;
};
