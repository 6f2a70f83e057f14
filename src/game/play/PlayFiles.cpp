/*
 * Keeps files in memory until the disk takes them. `Write` puts the bytes among the waiting ones
 * first and then tries them all, so earlier failures get another chance.
 */
#include "game/play/PlayFiles.h"

#include <algorithm>

#include "engine/services/Files.h"

using engine::Files;

bool PlayFiles::Write(const std::string& path, std::string bytes) {
  waiting_[path] = std::move(bytes);
  WriteWaiting();
  return Files::Exists(path);
}

void PlayFiles::WriteWaiting() {
  std::erase_if(waiting_, [](const auto& file) { return Files::Write(file.first, file.second); });
}

std::optional<std::string> PlayFiles::Read(const std::string& path) const {
  const auto waiting = waiting_.find(path);
  // Memory goes first: what waits there is newer than a file of that path on the disk.
  return waiting != waiting_.end() ? waiting->second : Files::Read(path);
}

std::vector<std::string> PlayFiles::List(const std::string& folder) const {
  std::vector<std::string> names = Files::List(folder);
  // A waiting file may have an older copy on the disk, whose name is already listed.
  for (const auto& [path, bytes] : waiting_)
    if (path.starts_with(folder) && !Files::Exists(path))
      names.push_back(path.substr(folder.size()));
  return names;
}

void PlayFiles::Delete(const std::string& path) {
  waiting_.erase(path);
  Files::Delete(path);
}
