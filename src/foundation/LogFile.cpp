/*
 * Keeps one output stream for the whole process behind a mutex, which opening, closing and writing
 * each take, so that lines from several threads cannot mix.
 */
#include "foundation/LogFile.h"

#include <fstream>
#include <mutex>

namespace {
std::mutex logFileLock;
std::ofstream logFile;
}  // namespace

void LogFile::Open(const std::string& path) {
  std::lock_guard hold(logFileLock);
  logFile = std::ofstream(path, std::ios::binary | std::ios::trunc);
}

void LogFile::Close() {
  std::lock_guard hold(logFileLock);
  logFile = {};
}

bool LogFile::Write(std::string_view message) {
  std::lock_guard hold(logFileLock);
  if (!logFile.is_open()) return false;
  logFile << message << std::endl;  // a crash leaves no line behind
  return true;
}
