#pragma once
#include <functional>
#include <string_view>

namespace engine {

// One line for the developer: to the error output, and to whoever listens, such as the app's log
// file. Callable from every thread. Tokens, passwords and codes never go here.
class Log {
 public:
  enum class Level { Info, Warning, Error };
  // Called on the thread that logs; what it logs itself goes to the error output only.
  using Listener = std::function<void(Level, std::string_view text)>;

  static void Info(std::string_view text);
  static void Warning(std::string_view text);
  static void Error(std::string_view text);
  // For what is missing wherever it is asked for: the first time in this run, with the place.
  static void WarnOnce(std::string_view what, std::string_view where = {});
  static void SetListener(Listener listener);
};

}  // namespace engine
