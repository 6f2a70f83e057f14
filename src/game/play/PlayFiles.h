#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

// The files of `UnsentPlays`. Those that the disk has no room for wait in memory, under the path
// that they shall have, and are read, listed and deleted like the others.
class PlayFiles {
 public:
  // Whether the file is on the disk, if only as it was before.
  bool Write(const std::string& path, std::string bytes);
  // Tries again, as each `Write` does.
  void WriteWaiting();
  std::optional<std::string> Read(const std::string& path) const;
  // The names in a folder, whose path ends with "/".
  std::vector<std::string> List(const std::string& folder) const;
  void Delete(const std::string& path);

 private:
  std::map<std::string, std::string> waiting_;
};
