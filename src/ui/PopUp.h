#pragma once
#include "engine/Engine.h"
#include "engine/motion/Tween.h"

class CommonAnimation;

// The base of windows inside a panel, hidden until they are needed: the animation runs forwards to
// open and backwards to close, and the back key or the close button closes this window alone. All
// of it fades meanwhile, the ground behind it included.
//
//   exchangeDetailPanl->Open();
class PopUp : public Component {
  COMPONENT(PopUp, Component)
 public:
  // Without one set: that of its own object, if any.
  Optional<::CommonAnimation> CommonAnimation;
  Optional<SceneObject> closeBtn;

  // Nothing while it is open.
  virtual void Open();
  virtual void Close();
  // Otherwise the key goes on to the panel. While this component is switched off, nothing does.
  virtual bool AnswersBackKey() const { return true; }
  bool IsClosing() const { return closing_; }

  void OnStart() override;
  void OnDisable() override;

 protected:
  virtual void PlayEnter();
  virtual void PlayExit(Action end);
  // It is hidden.
  virtual void Closed() {}
  void BindClose(SceneObject* button);

 private:
  ::CommonAnimation* Animation() const;
  void Hide();
  void Fade(const ::CommonAnimation& animation, float from, float to);

  bool closing_ = false;
  Tween fading_;
};
