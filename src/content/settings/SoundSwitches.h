#pragma once
#include "ui/PopUp.h"
#include "ui/RadioButton.h"

// Switch music and sounds off and on, and keep that.
void BindSoundSwitches(RadioButton& music, RadioButton& sound);

// A small window with these two switches, each with a word that says how it stands.
class VoiceWindow : public PopUp {
  COMPONENT(VoiceWindow, PopUp)
 public:
  Ref<RadioButton> radioBtnM, radioBtnS;
  Ref<Text> musicOpenOrCloseTxt, soundOpenOrCloseTxt;

  void OnStart() override;

 private:
  void Refresh();
};
