#include "engine/services/FolderLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>

#include "engine/services/Files.h"

namespace engine {
namespace {
int held = -1;

// Other users of this machine read nothing there. A folder for everybody, such as /tmp, stays one.
int OpenPrivate(const std::string& path) {
  Files::MakeFolder(path);
  const int folder = ::open(path.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  struct stat about{};
  if (folder >= 0 && ::fstat(folder, &about) == 0 && !(about.st_mode & S_ISVTX))
    ::fchmod(folder, 0700);
  return folder;
}
}  // namespace

bool FolderLock::Take() {
  Release();
  // The folder itself is locked, so that a full disk or a read-only one is no hindrance.
  const int folder = OpenPrivate(Files::DataFolder());
  if (folder >= 0 && ::flock(folder, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
    ::close(folder);
    return false;
  }
  held = folder;
  if (const int cache = OpenPrivate(Files::CacheFolder()); cache >= 0) ::close(cache);
  return true;
}

void FolderLock::Release() {
  if (held >= 0) ::close(held);
  held = -1;
}

}  // namespace engine
