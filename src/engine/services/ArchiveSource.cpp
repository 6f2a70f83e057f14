/*
 * Answers the ZIP library's requests for bytes straight from a file mapped in memory. The library
 * calls `Call`, which finds the object again through `self` and hands the request to `Answer`.
 * Opening, reading and seeking move one shared `position_`, and a failure stays in `error_` until
 * the library asks for it.
 */
#include "engine/services/ArchiveSource.h"

#include <algorithm>
#include <cstring>

namespace engine {

ArchiveSource::ArchiveSource(std::shared_ptr<const MappedFile> file) : file_(std::move(file)) {
  zip_error_init(&error_);
  // The library keeps `this` for its later calls, so the object must outlive the source.
  source_ = zip_source_function_create(&ArchiveSource::Call, this, &error_);
}

ArchiveSource::~ArchiveSource() { zip_error_fini(&error_); }

zip_int64_t ArchiveSource::Call(void* self, void* data, zip_uint64_t size,
                                zip_source_cmd_t command) {
  return static_cast<ArchiveSource*>(self)->Answer(data, size, command);
}

zip_int64_t ArchiveSource::Answer(void* data, zip_uint64_t size, zip_source_cmd_t command) {
  const std::string_view bytes = file_->Bytes();
  switch (command) {
    case ZIP_SOURCE_OPEN:
      position_ = 0;
      return 0;
    case ZIP_SOURCE_READ: {
      // Cut at the end of the file: at 90 of 100 bytes, a request for 64 gets 10 and the next one
      // 0, which means the end.
      const size_t count = std::min<size_t>(size, bytes.size() - position_);
      std::memcpy(data, bytes.data() + position_, count);
      lastRead_ = position_;
      position_ += count;
      return static_cast<zip_int64_t>(count);
    }
    case ZIP_SOURCE_SEEK: {
      const zip_int64_t to =
          zip_source_seek_compute_offset(position_, bytes.size(), data, size, &error_);
      if (to < 0) return -1;
      position_ = static_cast<size_t>(to);
      return 0;
    }
    case ZIP_SOURCE_TELL:
      return static_cast<zip_int64_t>(position_);
    case ZIP_SOURCE_STAT: {
      auto* about = static_cast<zip_stat_t*>(data);
      zip_stat_init(about);
      about->size = bytes.size();
      about->valid = ZIP_STAT_SIZE;
      return sizeof *about;
    }
    case ZIP_SOURCE_ERROR:
      return zip_error_to_data(&error_, data, size);
    case ZIP_SOURCE_CLOSE:
    case ZIP_SOURCE_FREE:
      return 0;
    case ZIP_SOURCE_SUPPORTS:
      return ZIP_SOURCE_SUPPORTS_SEEKABLE;
    default:
      zip_error_set(&error_, ZIP_ER_OPNOTSUPP, 0);
      return -1;
  }
}

}  // namespace engine
