#pragma once
#include <zip.h>

#include <memory>

#include "engine/services/MappedFile.h"

namespace engine {

// Lets the ZIP library read a mapped file, and knows where it read last: that is how the place of
// an unpacked entry is found without a copy.
class ArchiveSource {
 public:
  explicit ArchiveSource(std::shared_ptr<const MappedFile> file);
  ~ArchiveSource();

  zip_source_t* Source() { return source_; }
  const std::shared_ptr<const MappedFile>& File() const { return file_; }
  size_t LastRead() const { return lastRead_; }

 private:
  static zip_int64_t Call(void* self, void* data, zip_uint64_t size, zip_source_cmd_t command);
  zip_int64_t Answer(void* data, zip_uint64_t size, zip_source_cmd_t command);

  std::shared_ptr<const MappedFile> file_;
  zip_error_t error_;
  zip_source_t* source_;
  size_t position_ = 0, lastRead_ = 0;
};

}  // namespace engine
