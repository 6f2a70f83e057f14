#include "foundation/LogFile.h"

#include <fstream>
#include <mutex>

namespace {
std::mutex lock;
std::ofstream file;
}  // namespace

void LogFile::Open(const std::string& path) {
  std::lock_guard hold(lock);
  file = std::ofstream(path, std::ios::binary | std::ios::trunc);
}

void LogFile::Close() {
  std::lock_guard hold(lock);
  file = {};
}

bool LogFile::Write(std::string_view message) {
  std::lock_guard hold(lock);
  if (!file.is_open()) return false;
  file << message << std::endl;  // a crash leaves no line behind
  return true;
}
