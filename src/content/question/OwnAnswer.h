#pragma once
#include <optional>
#include <string>

#include "engine/scene/Type.h"

// What the user thinks the answer to a question is. It stays on this device, and is shown until the
// day after.
class OwnAnswer {
  RECORD(OwnAnswer)
  static std::optional<std::string> Read(int questionId);
  static void Save(int questionId, const std::string& text);
  // All of this user.
  static void Forget();
};
