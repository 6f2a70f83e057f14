#pragma once
#include <string>
#include <string_view>

// The app's log: debug messages on the console, the log in memory that a user can send from the
// feedback page, and this run's error file, which the next start uploads. Callable from every thread.
class LogUtils {
 public:
  // `isAppend` also adds the message to the log in memory.
  static void Log(std::string_view message, bool isAppend = false);
  static void LogError(std::string_view message, bool containStackTrace = false);
  static void LogToFile(std::string_view condition, std::string_view stackTrace,
                        std::string_view type);
  static void RefreshOrCreateFile();
  static void UploadAllLog();
  static std::string AllLog();
};
