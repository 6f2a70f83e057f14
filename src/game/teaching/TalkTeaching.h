#pragma once
#include <string>

#include "foundation/MultilingualText.h"

// A speech bubble. It can wait to be tapped away, or stand there for as long as it is needed.
class TalkTeaching : public Component {
  COMPONENT(TalkTeaching, Component)
 public:
  Optional<SceneObject> maskLayer;  // dims what lies behind
  Ref<SceneObject> talkNode;        // the bubble
  Ref<MultilingualText> talkContent;
  Optional<SceneObject> tip, tapTxt;
  Action callBack;

  // Until it is tapped away, wherever; then the action runs, once.
  void ShowTalk(const std::string& id, bool isMask, Action callback);
  void IsShow(bool isShown);
  void SetTalkPos(Vec3 position);
  void SetTalkSize(Vec2 size);
  void OnSkip();

  // These words, with the bubble's tip over the piece, if any; takes no touches. It stands in place
  // of the task line, or right below the piece with `isNear`, above it where there is no room.
  void Say(std::string_view text, SceneObject* piece, bool isNear = false);
  // It takes every touch, and after so many seconds of reading a tap anywhere closes it; soon it
  // says so. What lies behind can be touched from then on with `isOpen`: see `OnTapBehind`.
  void AwaitTap(double reading, bool isOpen, Action callback);
  // A tap that went through the bubble and met nothing.
  void OnTapBehind();

  void OnWake() override;

 private:
  Routine Listen(double reading, bool isOpen, Action callback);
  Routine listening_;
  bool isRead_ = true;
  float up_ = 0;  // from the task line's place
};
