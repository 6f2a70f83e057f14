#pragma once
#include <string>
#include <string_view>

#include "foundation/JsonData.h"

// What differs from one deployment to the next: addresses, keys, service ids. They stand in one
// file, settings.json beside the program, and nowhere in the code.
class Settings {
 public:
  // The empty text for what is not set.
  static std::string Get(std::string_view name);
  static bool IsOn(std::string_view name);
  // In place of the file's, for this run: tests and the command line.
  static void Set(std::string_view name, JsonData value);
  // Another file instead; the next read takes it up and forgets what was set.
  static void SetFile(const std::string& path);
};
