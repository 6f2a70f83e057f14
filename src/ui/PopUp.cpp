#include "ui/PopUp.h"

#include "ui/CommonAnimation.h"
#include "ui/PointerListener.h"
#include "ui/TouchBlocker.h"

EXPOSE(PopUp, CommonAnimation, closeBtn, Open, Close, IsClosing)

::CommonAnimation* PopUp::Animation() const {
  return CommonAnimation ? CommonAnimation.Get() : Get<::CommonAnimation>();
}

void PopUp::OnStart() { BindClose(closeBtn.Get()); }

void PopUp::BindClose(SceneObject* button) {
  PointerListener* listener = PointerListener::Get(button);
  if (!listener) return;
  listener->onClick.Clear();
  listener->onClick.Add(this, [this] { Close(); });
}

void PopUp::Open() {
  OnDisable();  // it may still be closing
  SetActive(true);
  if (::CommonAnimation* animation = Animation()) animation->PlayTo(true, nullptr);
}

void PopUp::Close() {
  if (closing_ || !Host().ActiveSelf()) return;
  closing_ = true;
  TouchBlocker::Cover(Host());
  PlayExit(Bind(this, &PopUp::Hide));
}

void PopUp::PlayExit(Action end) {
  if (::CommonAnimation* animation = Animation())
    animation->PlayTo(false, std::move(end));
  else
    end();
}

void PopUp::Hide() {
  SetActive(false);
  Closed();
}

void PopUp::OnDisable() {
  if (closing_) TouchBlocker::Cover(Host(), false);
  closing_ = false;
}
