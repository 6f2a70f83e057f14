/*
 * Reads, writes, lists and moves files with system calls and `std::filesystem`, taking error codes
 * in place of exceptions. `Write` fills a neighbouring `.part` file, locked by `OpenBeside`, and
 * renames it over the target once its bytes are on disk. The data, cache and packaged folders are
 * worked out on first request and kept behind `foldersLock`, unless a setter has filled them
 * before.
 */
#include "engine/services/Files.h"

#include <fcntl.h>
#include <pwd.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <mutex>

#include "engine/services/Log.h"

namespace engine {
namespace {
namespace fs = std::filesystem;

std::mutex foldersLock;
// Empty means not determined yet.
std::string dataFolder, cacheFolder, packagedFolder;

bool Failed(const char* what, const std::string& path, const std::string& why) {
  Log::Error(std::string(what) + " " + path + ": " + why);
  return false;
}
// Reads `errno`, so it must come right after the call that failed, before another one can change
// it.
bool Failed(const char* what, const std::string& path) {
  return Failed(what, path, std::strerror(errno));
}

bool WriteAll(int file, std::string_view bytes) {
  // `write` may take only a part: when 6 of 10 bytes go out, the next round offers the other 4. An
  // interruption by a signal is no failure, and the same bytes are tried again.
  while (!bytes.empty()) {
    const ssize_t written = ::write(file, bytes.data(), bytes.size());
    if (written < 0 && errno == EINTR) continue;
    if (written < 0) return false;
    bytes.remove_prefix(static_cast<size_t>(written));
  }
  return true;
}

// Two writers of one file take turns, also when they are two processes. Whoever waited may hold
// the file that the other has renamed meanwhile, and opens a new one.
int OpenBeside(const std::string& beside) {
  while (true) {
    const int file = ::open(beside.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0600);
    if (file < 0) return file;
    struct stat mine{}, there{};
    // The lock belongs to the open file, not to its path. Differing inode numbers mean that the
    // path now leads to another file, and this lock would not keep its writers away.
    if (::flock(file, LOCK_EX) == 0 && ::fstat(file, &mine) == 0 &&
        ::stat(beside.c_str(), &there) == 0 && mine.st_ino == there.st_ino) {
      return file;
    }
    ::close(file);
  }
}

void MakeFolderOf(const std::string& path) {
  const std::string folder = fs::path(path).parent_path().string();
  if (!folder.empty() && !Files::Exists(folder)) Files::MakeFolder(folder);
}

std::string HomeFolder() {
  if (const char* home = std::getenv("HOME"); home && *home) return home;
  // The result lies in memory that the next such call may overwrite; both ways to here hold
  // `foldersLock`.
  const passwd* user = ::getpwuid(::getuid());
  return user && user->pw_dir && *user->pw_dir ? user->pw_dir : "/tmp";
}

std::string UserFolder(const char* variable, const char* underHome) {
  const char* given = std::getenv(variable);
  // A relative value is ignored: "/x/data" gives "/x/data/tessel", while "data" falls back to the
  // folder under home.
  if (given && *given == '/') return std::string(given) + "/tessel";
  return HomeFolder() + underHome + "/tessel";
}
}  // namespace

std::optional<std::string> Files::Read(const std::string& path) {
  const int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) {
    // A missing file is an ordinary answer and is not logged.
    if (errno != ENOENT) Failed("Cannot read", path);
    return {};
  }
  std::string bytes;
  struct stat about{};
  // Only a first guess: the file may grow or shrink while it is read, and files in /proc report 0.
  if (::fstat(file, &about) == 0) bytes.resize(static_cast<size_t>(about.st_size));
  size_t size = 0;
  while (true) {
    // There must be room left to see the end, since a read into no room returns 0 as well. A file
    // of 10 bytes is read whole, the buffer grows to 4106, the next read gets 0, and the buffer is
    // cut back to 10.
    if (size == bytes.size()) bytes.resize(size + 4096);
    const ssize_t got = ::read(file, bytes.data() + size, bytes.size() - size);
    if (got < 0 && errno == EINTR) continue;
    if (got < 0) Failed("Cannot read", path);
    if (got <= 0) {
      ::close(file);
      if (got < 0) return {};
      bytes.resize(size);
      return bytes;
    }
    size += static_cast<size_t>(got);
  }
}

bool Files::Write(const std::string& path, std::string_view bytes) {
  MakeFolderOf(path);
  const std::string beside = path + ".part";
  const int file = OpenBeside(beside);
  if (file < 0) return Failed("Cannot write", path);
  // Emptied only under the lock, as truncating on opening would wipe what another writer is busy
  // with. Synced before the rename, or a crash could leave the new name on incomplete bytes.
  bool good = ::ftruncate(file, 0) == 0 && WriteAll(file, bytes) && ::fdatasync(file) == 0 &&
              ::rename(beside.c_str(), path.c_str()) == 0;
  // The lock is held until the file is closed, so the file removed here is not one that another
  // `Write` is filling.
  if (!good) {
    Failed("Cannot write", path);
    ::unlink(beside.c_str());
  }
  ::close(file);
  return good;
}

bool Files::Exists(const std::string& path) {
  std::error_code error;
  return fs::exists(path, error);
}

int64_t Files::Size(const std::string& path) {
  std::error_code error;
  if (!fs::is_directory(path, error)) {
    const auto size = fs::file_size(path, error);
    return error ? 0 : static_cast<int64_t>(size);
  }
  int64_t sum = 0;
  fs::recursive_directory_iterator each(path, error), end;
  for (; !error && each != end; each.increment(error)) {
    // A file that vanishes during the walk is passed over; with the shared `error` it would end
    // the loop and cut the sum short.
    std::error_code gone;
    if (!each->is_regular_file(gone)) continue;
    const auto size = each->file_size(gone);
    if (!gone) sum += static_cast<int64_t>(size);
  }
  return sum;
}

bool Files::Delete(const std::string& path) {
  std::error_code error;
  // A path that does not exist is no error here, so deleting twice succeeds.
  fs::remove_all(path, error);
  return !error || Failed("Cannot delete", path, error.message());
}

bool Files::Move(const std::string& from, const std::string& to) {
  MakeFolderOf(to);
  // Replaces a file that is already at `to`, and fails when the two paths lie on different file
  // systems.
  return ::rename(from.c_str(), to.c_str()) == 0 || Failed("Cannot move", from);
}

bool Files::MakeFolder(const std::string& path) {
  std::error_code error;
  fs::create_directories(path, error);
  return !error || Failed("Cannot make the folder", path, error.message());
}

std::vector<std::string> Files::List(const std::string& folder) {
  std::vector<std::string> names;
  std::error_code error;
  fs::directory_iterator each(folder, error), end;
  for (; !error && each != end; each.increment(error))
    names.push_back(each->path().filename().string());
  std::ranges::sort(names);
  return names;
}

std::optional<std::string> Files::Join(const std::string& folder, std::string_view name) {
  const fs::path path(name);
  // System calls end a path at a zero byte, so they would use a shorter name than the one checked
  // here.
  if (name.empty() || path.is_absolute() || name.find('\0') != name.npos) return {};
  // Compares whole parts of the path: "a/../b" is refused, "a..b" is accepted.
  if (std::ranges::find(path, fs::path("..")) != path.end()) return {};
  return folder + "/" + std::string(name);
}

std::string Files::DataFolder() {
  std::lock_guard hold(foldersLock);
  if (dataFolder.empty()) dataFolder = UserFolder("XDG_DATA_HOME", "/.local/share");
  return dataFolder;
}

std::string Files::CacheFolder() {
  std::lock_guard hold(foldersLock);
  if (cacheFolder.empty()) cacheFolder = UserFolder("XDG_CACHE_HOME", "/.cache");
  return cacheFolder;
}

std::string Files::PackagedFolder() {
  std::lock_guard hold(foldersLock);
  if (packagedFolder.empty()) {
    std::error_code error;
    // A program at /usr/bin/app looks for /usr/share/tessel, and without that folder takes
    // /usr/bin/bundles, as when it runs from where it was built.
    const fs::path program = fs::read_symlink("/proc/self/exe", error).parent_path();
    const fs::path installed = program.parent_path() / "share/tessel";
    packagedFolder =
        fs::is_directory(installed, error) ? installed.string() : (program / "bundles").string();
  }
  return packagedFolder;
}

void Files::SetDataFolder(const std::string& folder) {
  std::lock_guard hold(foldersLock);
  dataFolder = folder;
  cacheFolder = folder + "/cache";
}

void Files::SetPackagedFolder(const std::string& folder) {
  std::lock_guard hold(foldersLock);
  packagedFolder = folder;
}

}  // namespace engine
