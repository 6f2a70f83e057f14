#pragma once
#include "ui/PopUp.h"

// What one should know before the first play of some games: opens by itself once, later by its
// link.
class SpecialRead : public PopUp {
  COMPONENT(SpecialRead, PopUp)
 public:
  Ref<Text> noteTxt;

  void OpenAnim();
  void CloseClick() { Close(); }
};
