/*
 * Maps a regular file read-only and remembers its device and inode numbers, by which it can later
 * tell whether the path still leads to the same file. The mapping belongs to the object and is
 * undone with it, so views of its bytes must not outlive it.
 */
#include "engine/services/MappedFile.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

namespace engine {

std::shared_ptr<const MappedFile> MappedFile::Open(const std::string& path) {
  const int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) return {};
  struct stat about{};
  void* start = MAP_FAILED;
  // A length of zero can't be mapped, so an empty file gives none, like a missing one.
  if (::fstat(file, &about) == 0 && S_ISREG(about.st_mode) && about.st_size > 0)
    start = ::mmap(nullptr, static_cast<size_t>(about.st_size), PROT_READ, MAP_PRIVATE, file, 0);
  ::close(file);
  // The mapping holds without the descriptor, which is closed by now on success and failure alike.
  if (start == MAP_FAILED) return {};
  std::shared_ptr<MappedFile> mapped(new MappedFile);
  mapped->path_ = path;
  mapped->bytes_ = {static_cast<const char*>(start), static_cast<size_t>(about.st_size)};
  mapped->device_ = about.st_dev;
  mapped->number_ = about.st_ino;
  return mapped;
}

// A number is not used again while its file is mapped.
bool MappedFile::IsCurrent() const {
  struct stat about{};
  return ::stat(path_.c_str(), &about) == 0 && about.st_dev == device_ && about.st_ino == number_;
}

MappedFile::~MappedFile() { ::munmap(const_cast<char*>(bytes_.data()), bytes_.size()); }

}  // namespace engine
