/*
 * Locks a button while an answer is awaited and puts a ring in place of its words if that takes
 * longer than a moment. WaitFor stores the answer and goes through OnEnable, which starts Turn
 * unless one is running. Turn has ShowRing put up the ring and take it down.
 */
#include "ui/WaitingButton.h"

#include "engine/controls/LayoutGroup.h"
#include "engine/template/Template.h"

EXPOSE(WaitingButton, WaitFor)

namespace {
// Fast answers don't make it flicker.
constexpr double kBeforeRing = 0.3;
constexpr float kLargestRing = 60;
}  // namespace

void WaitingButton::WaitFor(Pending answer) {
  answer_ = std::move(answer);
  OnEnable();
}

void WaitingButton::OnEnable() {
  Super::OnEnable();
  if (!answer_.IsOver() && !turning_.IsRunning()) turning_ = Start(Turn());
}

void WaitingButton::OnDisable() {
  Super::OnDisable();
  ShowRing(false);
}

Routine WaitingButton::Turn() {
  co_await RealSeconds(kBeforeRing);
  // The answer is read from the member after each wait, so a Turn that already runs also serves a
  // later WaitFor.
  ShowRing(!answer_.IsOver());
  co_await Until([this] { return answer_.IsOver(); });
  ShowRing(false);
}

// With the sign beside them, if any, which may be a neighbour in the button's own row.
void WaitingButton::ShowWords(bool isShown) {
  SceneObject* words = label_ ? &label_->Host() : nullptr;
  if (!words) return;
  while (words->Parent() != &Host()) words = words->Parent();
  const bool isRow = Host().Get<LayoutGroup>() != nullptr;
  for (SceneObject* child : Host().Children())
    if (child == words || (isRow && child != ring_.Get()))
      for (Graphic* each : child->GetAllBelow<Graphic>()) each->SetEnabled(isShown);
}

void WaitingButton::ShowRing(bool isShown) {
  // Each call begins from the plain state, without a ring and with the words, so calls may follow
  // each other in any order.
  if (ring_) ring_->Destroy();
  ShowWords(true);
  if (!isShown) return;
  label_ = Host().GetBelow<Text>();
  Graphic* sign = label_.Get();
  for (SceneObject* child : Host().Children())
    if (!sign) sign = child->GetGraphic();
  ring_ = Template::Create("Prefab/Common/WaitingRing", &Host());
  if (!ring_) return;
  // Around a picture, in place of words.
  constexpr float kAround = 0.84f;
  const float height = Host().Size().y;
  // With words a button 100 high gets a ring of 50, and one 160 high gets 60 instead of 80.
  // Without words 100 gives 84.
  const float size = label_ ? std::min(height * 0.5f, kLargestRing) : height * kAround;
  ring_->SetSize({size, size});
  if (sign) ring_->Get<Image>()->SetColor(sign->GetColor());
  if (label_) ShowWords(false);
}
