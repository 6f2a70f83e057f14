#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "engine/Engine.h"

// A text in which one id, written as "<L>100100027</L>", stands for its text.
class MultilingualText : public Text {
  COMPONENT(MultilingualText, Text)
 public:
  // Puts the text in place when the element starts.
  bool isAutoConversion = true;
  // Makes the element as wide as its text then.
  bool isAutoAdaptedWidth = false;
  // Asks the running game for the text first.
  bool isUseGameSource = false;

  void SetText(std::string_view value);
  void SetMultilingualID(std::string_view id);
  void RefreshContent();
  void OnStart() override;

  // The running game's own texts, filled in by the game session; false while no game runs.
  static std::function<bool(std::string_view id, std::string& text)> gameSource;
};
