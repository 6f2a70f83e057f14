#pragma once
#include <string>
#include <string_view>

// The file that takes the app's everyday messages, so that a terminal shows only what somebody
// needs to see. Until one is open, all goes to the terminal. Callable from every thread.
class LogFile {
 public:
  // The file begins anew.
  static void Open(const std::string& path);
  static void Close();
  // False without a file.
  static bool Write(std::string_view message);
};
