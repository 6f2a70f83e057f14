#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/Engine.h"

// Lets a number in a text count up instead of appearing at once: from the one that stands there in
// the same format, else from 0.
//
//   TextUtils::NumRollAnimation(scoreTxt, 1250, "{0:F0}");
//
// Of two rolls on one text the newer one writes. The end action runs even when the text is gone.
class TextUtils : public Component {
  COMPONENT(TextUtils, Component)
 public:
  static constexpr float RollTime = 0.85f;
  // In `RollTime` seconds of real time.
  static void NumRollAnimation(const Ref<Text>& text, float num, std::string_view format,
                               Action endAction = nullptr);
  // In that time of the game.
  static void NumRollAnimation(const Ref<Text>& text, float num, float time,
                               std::string_view format, Action endAction = nullptr);
  void OnAnimate() override;

 private:
  struct Roll {
    Ref<Text> text;
    float num = 0;
    float time = 0, passed = 0, from = 0;
    bool isRealTime = false;
    std::string format;
    Action end;
  };
  static void Begin(Roll roll);
  static float Shown(const Roll& roll);

  std::vector<Roll> rolls_;
};
