#pragma once
#include <cstdint>
#include <functional>
#include <string>

namespace engine {

// The user's small settings and marks, by key, in one file of the data folder. Reading a key that
// is missing or of another kind gives the fallback. A damaged file is set aside; one that can't be
// read at the moment is left as it is, and nothing is saved in that run. Main thread only. Secrets
// go to `SecureStore`.
class Preferences {
 public:
  static std::string GetText(const std::string& key, const std::string& fallback = "");
  static int64_t GetInt(const std::string& key, int64_t fallback = 0);
  static double GetFloat(const std::string& key, double fallback = 0);
  static void SetText(const std::string& key, const std::string& value);
  static void SetInt(const std::string& key, int64_t value);
  static void SetFloat(const std::string& key, double value);
  static bool Has(const std::string& key);
  static void Delete(const std::string& key);
  static void DeleteAll();
  // False when there is a file that can't be read.
  static bool IsReadable();

  // Called by the frame loop once a frame: writes what has changed, on a worker thread.
  static void SaveChanges();
  // Writes at once. For the moments after which no frame may come: exit, and being put aside.
  static void SaveNow();
  // Saves, and reads the file anew at the next use, in a data folder that may be another.
  static void Reload();
  // Called on the main thread when changes could not be saved.
  static std::function<void()> notSaved;
};

}  // namespace engine
