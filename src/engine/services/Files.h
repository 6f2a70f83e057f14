#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Files and folders by UTF-8 path. Nothing throws: a failure is logged and told by the result.
// Callable from every thread.
class Files {
 public:
  // None when there is no such file.
  static std::optional<std::string> Read(const std::string& path);
  // Written beside and renamed: after a crash the old or the new file is there, never a half one.
  // Missing folders are made. Only the user can read what is written.
  static bool Write(const std::string& path, std::string_view bytes);

  static bool Exists(const std::string& path);
  // Of a file, or of all files in a folder; 0 when there is none.
  static int64_t Size(const std::string& path);
  // A file, or a folder with all it holds. True when nothing is left there.
  static bool Delete(const std::string& path);
  static bool Move(const std::string& from, const std::string& to);
  static bool MakeFolder(const std::string& path);
  // The names in a folder, sorted.
  static std::vector<std::string> List(const std::string& folder);

  // `folder`/`name`, for names that come from outside: none when the result could lie elsewhere.
  static std::optional<std::string> Join(const std::string& folder, std::string_view name);

  // What the app keeps, what it can fetch again, and what came with the program.
  static std::string DataFolder();
  static std::string CacheFolder();
  static std::string PackagedFolder();
  // The cache then lies inside the data folder.
  static void SetDataFolder(const std::string& folder);
  static void SetPackagedFolder(const std::string& folder);
};

}  // namespace engine
