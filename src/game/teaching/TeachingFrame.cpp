#include "game/teaching/TeachingFrame.h"

#include <algorithm>

#include "engine/template/Styles.h"

EXPOSE(TeachingFrame, veil, trail, ending, talk, finger, txt_Tittle, text_Content, endTxt, btn_Skip,
       EndBtn, AgainBtn, HideFingers, End)

void TeachingFrame::Darken(std::vector<Ref<SceneObject>> lit, bool isLitTouched) {
  veil->Show(std::move(lit), isLitTouched);
  txt_Tittle->SetColor({1, 1, 1, 1});
}

void TeachingFrame::Lighten(bool isNight) {
  veil->Hide();
  txt_Tittle->SetColor(isNight ? engine::Color{1, 1, 1, 1} : Styles::ColorOf("ink"));
}

Routine TeachingFrame::Show(Gesture gesture, std::vector<Ref<Component>> seen) {
  std::vector<Ref<SceneObject>> lit;
  for (const auto& each : seen)
    if (each) lit.push_back(&each->Host());
  for (const Gesture::Finger& way : gesture.fingers)
    for (const Gesture::Place& place : way.places)
      if (std::find(lit.begin(), lit.end(), place.object) == lit.end()) lit.push_back(place.object);
  Darken(std::move(lit), true);
  while (others_.size() + 1 < gesture.fingers.size())
    others_.push_back(finger->Host().Clone(&Host())->Get<FingerTeaching>());
  std::vector<Routine> shown;
  for (size_t i = 0; i < gesture.fingers.size(); ++i) {
    FingerTeaching& one = i ? *others_[i - 1] : *finger;
    one.SetActive(true);
    shown.push_back(one.Start(one.Show(gesture.fingers[i], trail)));
  }
  for (Routine& one : shown) co_await one;
}

void TeachingFrame::HideFingers() {
  trail->DestroyChildren();
  finger->Hide();
  for (const auto& one : others_) one->Hide();
}

void TeachingFrame::End() {
  HideFingers();
  talk->IsShow(false);
  Darken({}, false);
  btn_Skip->SetActive(false);
  ending->SetActive(true);
}
