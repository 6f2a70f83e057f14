/*
 * Spreads messages over the console, a bounded text in memory and an error file that is created
 * with the first error. Log and LogError serve the console and the memory, LogToFile writes the
 * file, and the listener set by Begin leads engine errors there as well. SetUser and Begin supply
 * parts of the file's name; a file begun without a user is renamed once one is known. Begin
 * belongs before the first error, because it fills in the device part of that name.
 */
#include "foundation/LogUtils.h"

#include <execinfo.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <mutex>

#include "engine/services/Log.h"
#include "foundation/ConstantUtils.h"
#include "foundation/DeviceId.h"
#include "foundation/EternalGameObject.h"
#include "foundation/LogFile.h"
#include "foundation/MiscUtils.h"
#include "foundation/Notice.h"
#include "foundation/Upload.h"

namespace fs = std::filesystem;

EXPOSE_RECORD(LogUtils, Log, LogError)

namespace {

constexpr size_t kMostInMemory = 1'048'576;
// A fault that comes back with every frame must not fill the disk.
constexpr int64_t kMostInFile = 1 << 20;
// Network trouble is no fault of the app.
constexpr std::string_view kNoise[] = {"Request timeout",
                                       "Unknown Error",
                                       "Cannot resolve destination host",
                                       "Cannot connect to destination host",
                                       "SSL",
                                       "No Internet Connection",
                                       "HTTP/1.1"};

// One lock for the log in memory and the file; nothing that logs may run under it.
std::mutex faultsLock;
std::string memory;
std::string userId, displayUserId;
std::string device;  // the part of the file's name that tells device, channel and version
fs::path faultsFile;
std::ofstream writer;

bool IsNoise(std::string_view text) {
  return std::ranges::any_of(kNoise, [text](auto part) { return text.find(part) != text.npos; });
}

// The caller holds faultsLock. The limit is checked before appending, so the text can pass it by
// one message; the next message then drops all that was there.
void Remember(std::string_view message) {
  if (memory.size() > kMostInMemory) memory.clear();
  memory.append("\n").append(DateTime::Now().ToString()).append("   ").append(message).append("\n");
}

// Index 2 passes over the innermost frames, which belong to the logging itself. backtrace_symbols
// returns a single block for all names, so one free is enough, and a null block is fine for it.
std::string StackTrace() {
  void* frames[32];
  const int count = backtrace(frames, 32);
  char** const names = backtrace_symbols(frames, count);
  std::string trace;
  for (int i = 2; names && i < count; ++i) trace.append(names[i]).append("\n");
  std::free(names);
  return trace;
}

// The caller holds faultsLock. A name that starts with "_" was made without a user:
// "_dev_shop_v-1_99.log" becomes "42_dev_shop_v-1_99.log" for user 42. Failures come out as
// exceptions.
void RefreshFile() {
  if (faultsFile.empty()) {
    const fs::path folder = ConstantUtils::LogErrorPath();
    fs::create_directories(folder);
    const fs::path path =
        folder / (userId + "_" + device + "_" +
                  std::to_string(MiscUtils::GetTimeStampByDateTime(DateTime::Now())) + ".log");
    writer.open(path, std::ios::binary | std::ios::trunc);
    if (!writer) throw std::runtime_error("cannot open " + path.string());
    // Stored only after the file is open, so a failed attempt is repeated with the next error.
    faultsFile = path;
  } else if (!userId.empty() && faultsFile.filename().string().starts_with("_") &&
             fs::exists(faultsFile)) {
    // The open writer follows the file to its new name.
    const fs::path named = faultsFile.parent_path() / (userId + faultsFile.filename().string());
    fs::rename(faultsFile, named);
    faultsFile = named;
  }
}

}  // namespace

void LogUtils::Log(std::string_view message, bool isAppend) {
  if (EternalGameObject::isDebugLog && !LogFile::Write(message)) engine::Log::Info(message);
  if (!isAppend) return;
  std::lock_guard hold(faultsLock);
  Remember(message);
}

// Noise goes out as a plain message, and LogToFile drops it. Log is called without isAppend there,
// because Remember below would otherwise add the message twice. Without isDebugLog the memory gets
// nothing and only the file is written.
void LogUtils::LogError(std::string_view message, bool containStackTrace) {
  if (EternalGameObject::isDebugLog) {
    if (IsNoise(message))
      Log(message);
    else
      engine::Log::Warning(message);
    std::lock_guard hold(faultsLock);
    Remember(message);
  }
  LogToFile(message, containStackTrace ? StackTrace() : "", "Error");
}

void LogUtils::LogToFile(std::string_view condition, std::string_view stackTrace,
                         std::string_view type) {
  if (condition.empty() || (type != "Error" && type != "Exception")) return;
  if (IsNoise(condition)) return;
  std::lock_guard hold(faultsLock);
  try {
    RefreshFile();
    // Checked before writing, so the last entry may run past the limit; later ones are dropped.
    // RefreshFile has run by then, so even a full file still gets its user's name.
    if (writer.tellp() > kMostInFile) return;
    writer << "\n"
           << DateTime::Now().ToString() << "  ErrorType:" << type << "\n"
           << condition << "\n";
    if (!stackTrace.empty()) writer << stackTrace << "\n";
    if (!writer.flush()) {
      // Without this the stream would stay in its failed state and refuse later errors, too.
      writer.clear();
      throw std::runtime_error("cannot write " + faultsFile.string());
    }
  } catch (const std::exception& failure) {
    // Straight into the memory: LogError would take faultsLock again, and a std::mutex cannot be
    // taken twice by one thread.
    Remember(std::string("创建日志文件失败！原因：") + failure.what());
  }
}

void LogUtils::RefreshOrCreateFile() {
  std::lock_guard hold(faultsLock);
  try {
    RefreshFile();
  } catch (const std::exception& failure) {
    Remember(std::string("创建日志文件失败！原因：") + failure.what());
  }
}

std::string LogUtils::AllLog() {
  std::lock_guard hold(faultsLock);
  return memory;
}

std::string LogUtils::ErrorFile() {
  std::lock_guard hold(faultsLock);
  return faultsFile;
}

// Renames nothing by itself; the next RefreshFile does that.
void LogUtils::SetUser(std::string_view id, std::string_view displayId) {
  std::lock_guard hold(faultsLock);
  userId = id;
  displayUserId = displayId;
}

void LogUtils::Begin() {
  // Put together before the lock is taken, in case one of these calls logs.
  std::string about =
      DeviceId::Mark() + "_" + MiscUtils::GetChannel() + "_v-" + MiscUtils::GetVersionName();
  {
    std::lock_guard hold(faultsLock);
    device = std::move(about);
  }
  // LogError prints with Warning, so its messages do not come back through here as a second entry.
  engine::Log::SetListener([](engine::Log::Level level, std::string_view text) {
    if (level == engine::Log::Level::Error) LogToFile(text, "", "Error");
  });
}

void LogUtils::End() {
  // The listener goes first, or an engine error could open a new file after the reset.
  engine::Log::SetListener({});
  std::lock_guard hold(faultsLock);
  writer.close();
  // Closing a stream that has no file sets its fail bit; this takes it back.
  writer.clear();
  faultsFile.clear();
  memory.clear();
  userId.clear();
  displayUserId.clear();
}

void LogUtils::UploadAllLog() {
  std::string text, key;
  {
    std::lock_guard hold(faultsLock);
    if (userId.empty() || memory.empty()) return;
    text = memory;
    key = userId + "_" + displayUserId;
  }
  key = "ryka/upload_file/errorLog/" + key + "_" + MiscUtils::GetChannel() + "_" +
        DateTime::Now().ToString("yyyyMMddHHmmss") + ".log";
  const size_t sent = text.size();
  // Size and opening are noted before the text is moved into the upload. If 500 bytes were sent
  // and 80 came since, 80 stay. If the memory was emptied meanwhile, its opening no longer matches
  // and nothing is erased.
  const auto done = [sent, begin = text.substr(0, 64)] {
    {
      // What came meanwhile stays.
      std::lock_guard hold(faultsLock);
      if (memory.starts_with(begin)) memory.erase(0, sent);
    }
    Notice::Tip("462700045");
  };
  Upload(std::move(text), key, Bind(&EternalGameObject::Instance(), done), nullptr, "text/plain");
}
