/*
 * Show turns one gesture into a lit scene: it collects the pieces to light and those that can be
 * touched, darkens the rest, waits, and then moves one finger for each in the gesture until all
 * are through. Further fingers are clones of the first, kept for later gestures. HideFingers
 * clears fingers and trail, and End puts everything away for the closing words.
 */
#include "game/teaching/TeachingFrame.h"

#include <algorithm>

#include "engine/template/Styles.h"
#include "ui/PointerListener.h"

EXPOSE(TeachingFrame, veil, trail, ending, talk, finger, txt_Tittle, text_Content, endTxt, btn_Skip,
       EndBtn, AgainBtn, HideFingers, End)

void TeachingFrame::OnWake() {
  PointerListener::SetClick(veil, talk.Get(), &TalkTeaching::OnTapBehind);
}

void TeachingFrame::OnFrame() {
  constexpr float kDark = 0.4f;
  const bool isDark = isNight || (veil->IsActive() && veil->Host().Opacity() > kDark);
  txt_Tittle->SetColor(isDark ? engine::Color{1, 1, 1, 1} : Styles::ColorOf("ink"));
}

void TeachingFrame::Darken(std::vector<Ref<SceneObject>> lit,
                           std::vector<Ref<SceneObject>> touched) {
  veil->Show(std::move(lit), std::move(touched));
}

Routine TeachingFrame::Show(Gesture gesture, std::vector<Ref<Component>> seen, double delay) {
  std::vector<Ref<SceneObject>> lit, touched;
  const auto add = [](std::vector<Ref<SceneObject>>& list, const Ref<SceneObject>& object) {
    if (object && std::find(list.begin(), list.end(), object) == list.end()) list.push_back(object);
  };
  bool isTap = true;
  for (const Gesture::Finger& way : gesture.fingers) {
    for (const Gesture::Place& place : way.places) add(touched, place.object);
    // Stays true only if every finger has a single place and no `until`; one finger with two
    // places is enough to make the seen pieces touchable too.
    isTap = isTap && way.places.size() == 1 && !way.until;
  }
  for (const auto& each : seen) {
    if (!each) continue;
    add(lit, &each->Host());
    if (!isTap) add(touched, &each->Host());
  }
  // Whatever can be touched is also lit; `add` drops those already in the list.
  for (const auto& object : touched) add(lit, object);
  Darken(std::move(lit), std::move(touched));
  co_await Seconds(delay);
  // Three fingers need two clones; those made earlier are reused.
  while (others_.size() + 1 < gesture.fingers.size())
    others_.push_back(finger->Host().Clone(&Host())->Get<FingerTeaching>());
  std::vector<Routine> shown;
  for (size_t i = 0; i < gesture.fingers.size(); ++i) {
    FingerTeaching& one = i ? *others_[i - 1] : *finger;
    one.SetActive(true);
    shown.push_back(one.Start(one.Show(gesture.fingers[i], trail)));
  }
  // All were started before the first wait, so they move together and this ends with the slowest.
  for (Routine& one : shown) co_await one;
}

void TeachingFrame::HideFingers() {
  trail->DestroyChildren();
  finger->Hide();
  // Every clone, since a smaller gesture leaves the surplus ones as they were.
  for (const auto& one : others_) one->Hide();
}

void TeachingFrame::End() {
  HideFingers();
  talk->IsShow(false);
  Darken({});
  btn_Skip->SetActive(false);
  ending->SetActive(true);
}
