#pragma once
#include <string>
#include <string_view>

#include "engine/scene/Type.h"

// The app's log: debug messages on the console, the log in memory that a user can send from the
// feedback page, and this run's error file, which the next start uploads. Callable from every
// thread, except where noted.
class LogUtils {
  RECORD(LogUtils)

  // `isAppend` also adds the message to the log in memory.
  static void Log(std::string_view message, bool isAppend = false);
  static void LogError(std::string_view message, bool containStackTrace = false);
  static void LogToFile(std::string_view condition, std::string_view stackTrace,
                        std::string_view type);
  static void RefreshOrCreateFile();
  // Main thread.
  static void UploadAllLog();
  static std::string AllLog();

  // Who is logged in, told by the account's room; without an id nobody is.
  static void SetUser(std::string_view userId, std::string_view displayUserId);
  // From now on what the engine reports as an error goes to the file, too. Main thread.
  static void Begin();
  static void End();
  // The error file of this run, or the empty text.
  static std::string ErrorFile();
};
