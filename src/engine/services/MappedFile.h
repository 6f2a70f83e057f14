#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

namespace engine {

// A file that is read in place, without a copy in memory. Files that are replaced by renaming stay
// readable here as they were.
class MappedFile {
 public:
  // None when there is no such file or it cannot be read.
  static std::shared_ptr<const MappedFile> Open(const std::string& path);
  ~MappedFile();
  MappedFile(const MappedFile&) = delete;
  MappedFile& operator=(const MappedFile&) = delete;

  std::string_view Bytes() const { return bytes_; }
  // Whether this file still lies at its path and no other has taken its place.
  bool IsCurrent() const;

 private:
  MappedFile() = default;
  std::string path_;
  std::string_view bytes_;
  uint64_t device_ = 0, number_ = 0;
};

}  // namespace engine
