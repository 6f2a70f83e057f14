#pragma once
#include "engine/Engine.h"

// The user's place in the match, and whether it is better than when they last looked. The device
// remembers that until the logout.
class PlaceTeaser : public Component {
  COMPONENT(PlaceTeaser, Component)
 public:
  Ref<Text> placeTxt;
  Ref<SceneObject> up, down;
  std::string key;  // "historyTodayNum"

  void Show(int place);
  // "10+" and "100+" are as exact as it gets.
  static std::string PlaceText(int place);
  static void Forget();
};
