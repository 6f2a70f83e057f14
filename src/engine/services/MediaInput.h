#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "engine/services/Archive.h"

namespace engine {

// Where a decoder gets its bytes: from memory, or from an address that is still loading. Made on
// the main thread, read on any one other.
class MediaInput {
 public:
  static std::shared_ptr<MediaInput> Of(Bytes bytes);
  // None, with a log line, when there is no such file.
  static std::shared_ptr<MediaInput> Open(const std::string& pathOrUrl);
  virtual ~MediaInput() = default;

  // Waits for bytes that are still to come; 0 at the end, less when loading has failed.
  virtual int Read(int64_t at, uint8_t* to, int size) = 0;
  // -1 as long as it is unknown.
  virtual int64_t Size() const = 0;
  // Whether the next second can be read from there without waiting.
  virtual bool IsReady(int64_t at) const = 0;
  virtual bool IsComplete() const = 0;
  // What is missing will not come.
  virtual bool HasFailed() const { return false; }
  // Called once on the main thread, at once when all bytes are there.
  virtual void WhenComplete(std::function<void()> action) = 0;
  // Nobody waits in `Read` any more.
  virtual void Abort() = 0;
};

}  // namespace engine
