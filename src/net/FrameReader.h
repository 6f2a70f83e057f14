#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "net/ProtobufByteBuffer.h"

// Messages travel as frames: four bytes with the length, then the message. The reader takes the
// bytes as they come in, whatever they are cut into, and gives the messages back one by one.
class FrameReader {
 public:
  static constexpr int kLongest = 8 << 20;

  void Add(std::string_view bytes);
  // The next whole message, or none yet. Throws std::runtime_error at a length that can't be one:
  // nothing after it can be trusted.
  std::optional<std::string> Next();

 private:
  ProtobufByteBuffer buffer_{0};
};
