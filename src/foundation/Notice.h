#pragma once
#include <functional>
#include <string_view>

#include "engine/scene/Event.h"

// What this room has to tell the user. The tips live further down the house and fill in `show`;
// until then messages go to the log.
class Notice {
 public:
  // A short toast.
  static void Tip(std::string_view textId);
  // A message with one button, which tries again where there is something to try.
  static void Alert(std::string_view textId, engine::Action again = nullptr);

  static std::function<void(std::string_view textId, bool isAlert, engine::Action again)> show;
};
