/*
 * Opens and closes a panel with its animation and a fade. Close covers the panel and plays the
 * exit, whose end calls Hide; Hide uncovers it, switches it off and tells `Closed`. `closing_`
 * marks the time between, in which Open can still turn it round.
 */
#include "ui/PopUp.h"

#include "ui/CommonAnimation.h"
#include "ui/PointerListener.h"
#include "ui/TouchBlocker.h"
#include "ui/WhenStill.h"

EXPOSE(PopUp, CommonAnimation, closeBtn, Open, Close, IsClosing, Closed)

::CommonAnimation* PopUp::Animation() const {
  return CommonAnimation ? CommonAnimation.Get() : Get<::CommonAnimation>();
}

void PopUp::OnStart() { BindClose(closeBtn.Get()); }

void PopUp::BindClose(SceneObject* button) {
  PointerListener::SetClick(button, this, [this] { Close(); });
}

void PopUp::Open() {
  if (std::exchange(closing_, false))
    TouchBlocker::Cover(Host(), false);
  else if (Host().ActiveSelf())
    return;
  SetActive(true);
  TouchBlocker::TakeSecondTap();
  PlayEnter();
}

void PopUp::PlayEnter() {
  ::CommonAnimation* animation = Animation();
  if (!animation) return;
  // Reopened in the midst of a fade, it goes on from the opacity it has, without a jump to 0.
  Fade(*animation, fading_.IsRunning() ? Host().Opacity() : 0, 1);
  animation->PlayTo(true, nullptr);
}

void PopUp::Fade(const ::CommonAnimation& animation, float from, float to) {
  // The animation already changes this object's opacity, and a second tween would work against it.
  if (animation.alpha && &animation.Host() == &Host()) return;
  fading_ = Tween::Opacity(Host(), to, animation.LongestTime()).From(from);
}

void PopUp::Close() {
  if (closing_ || !Host().ActiveSelf()) return;
  closing_ = true;
  TouchBlocker::Cover(Host());
  PlayExit(Bind(this, &PopUp::Hide));
}

void PopUp::PlayExit(Action end) {
  ::CommonAnimation* animation = Animation();
  if (!animation) return end();
  Fade(*animation, Host().Opacity(), 0);
  animation->PlayTo(false, end);
  // `end` is handed over twice, so Hide may be called twice; its check of `closing_` makes the
  // second call do nothing.
  WhenStill(animation, std::move(end));
}

// Hidden with the panel around it, it doesn't come back half open.
void PopUp::OnDisable() {
  if (IsActive()) return;  // only the back key is to go without an answer
  ::CommonAnimation* animation = Animation();
  if (closing_)
    Hide();
  else if (animation && animation->IsPlaying())
    animation->PlayTo(true, nullptr);
}

void PopUp::Hide() {
  if (!std::exchange(closing_, false)) return;
  TouchBlocker::Cover(Host(), false);
  SetActive(false);
  // A fade still running would change the opacity after it is put back to 1 for the next opening.
  fading_.Stop();
  Host().SetOpacity(1);
  // Told last, so that a handler finds the panel hidden and may open it again.
  Closed();
}
