#pragma once
#include <string>

namespace engine {

// The system's clipboard; without a window one of the app's own.
class Clipboard {
 public:
  static std::string Get();
  static void Set(const std::string& text);
};

}  // namespace engine
