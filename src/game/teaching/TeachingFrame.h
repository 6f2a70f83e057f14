#pragma once
#include <vector>

#include "game/kit/Gesture.h"
#include "game/teaching/FingerTeaching.h"
#include "game/teaching/TalkTeaching.h"
#include "game/teaching/TeachingVeil.h"
#include "ui/WaitingButton.h"

// What lies over a practised game: title and skip, the dark with its lit pieces, bubble, finger,
// and the closing words. It shows what the tutorial says, and decides nothing.
class TeachingFrame : public Component {
  COMPONENT(TeachingFrame, Component)
 public:
  Ref<TeachingVeil> veil;
  Ref<SceneObject> trail, ending;
  Ref<TalkTeaching> talk;
  Ref<FingerTeaching> finger;
  Ref<MultilingualText> txt_Tittle, text_Content;
  Ref<Text> endTxt;
  Ref<SceneObject> btn_Skip, EndBtn, AgainBtn;

  // The title stands on the dark, or on the game's own stage.
  void Darken(std::vector<Ref<SceneObject>> lit, bool isLitTouched);
  void Lighten(bool isNight);
  // Each finger of the gesture, once; the pieces that it touches are lit, and what else is to be
  // seen.
  Routine Show(Gesture gesture, std::vector<Ref<Component>> seen);
  void HideFingers();
  void End();

 private:
  std::vector<Ref<FingerTeaching>> others_;  // beside `finger`
};
