#pragma once
#include "ui/PopUp.h"

// Says once how much a game needs colours, to those who don't tell them all apart.
class AchromatopsiaTip : public PopUp {
  COMPONENT(AchromatopsiaTip, PopUp)
 public:
  Ref<Text> textCont;

  void Open() override;
};
