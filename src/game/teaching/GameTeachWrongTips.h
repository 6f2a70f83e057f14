// Only scripts use this; the app's own tutorials are a `BaseTeaching`.
#pragma once
#include <string>

#include "engine/Engine.h"

class CommonAnimation;
class MultilingualText;

// A hint that grows in, waits for a tap and shrinks away.
class GameTeachWrongTips : public Component {
  COMPONENT(GameTeachWrongTips, Component)
 public:
  Optional<CommonAnimation> ScaleAnim;  // else that of the frame
  Ref<SceneObject> farme;               // as large as its words
  Ref<MultilingualText> txt_content;
  std::string _contrntID;
  bool isInput = false;  // waits for the tap

  // The action runs when the hint has gone.
  void Show(const std::string& id, Action callBack);
  void Show(Action callBack, const std::string& text);
  void ShowEnd(Action callBack);
  void Hide();
  void OnClick();
  void SetContentID(const std::string& id);
  void RefushRectSize();

  void OnWake() override;

 private:
  Action gone_;
};

// Stands at the top of tutorials' templates; they are laid out by themselves.
class GameTeachingTop : public Component {
  COMPONENT(GameTeachingTop, Component)
 public:
  void RestSize() {}
  void OnWake() override { RestSize(); }
};
