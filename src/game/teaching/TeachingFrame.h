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

  bool isNight = false;  // the game's own stage is dark

  void Darken(std::vector<Ref<SceneObject>> lit, std::vector<Ref<SceneObject>> touched = {});
  void Lighten() { veil->Hide(); }
  // Each finger of the gesture, once, after so many seconds. The pieces that it touches are lit at
  // once, and what else is to be seen. That can be touched, too, where a finger does more than tap:
  // there are many ways to draw or to drag.
  Routine Show(Gesture gesture, std::vector<Ref<Component>> seen, double delay);
  void HideFingers();
  void End();

  void OnWake() override;
  void OnStart() override { OnFrame(); }
  // The title can be read on the dark and on the stage, also while one becomes the other.
  void OnFrame() override;

 private:
  std::vector<Ref<FingerTeaching>> others_;  // beside `finger`
};
