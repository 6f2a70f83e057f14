/*
 * Cuts the incoming bytes into messages: Add appends them, and each call of Next takes out one
 * message or leaves an unfinished one in the buffer.
 */
#include "net/FrameReader.h"

#include <stdexcept>

void FrameReader::Add(std::string_view bytes) {
  // The memory of a long message isn't kept for the short ones.
  if (buffer_.ReadableBytes() == 0) buffer_ = ProtobufByteBuffer(static_cast<int>(bytes.size()));
  buffer_.DiscardReadBytes();
  buffer_.WriteBytes(bytes);
}

std::optional<std::string> FrameReader::Next() {
  while (buffer_.ReadableBytes() >= 4) {
    const int length = buffer_.GetInt(buffer_.ReaderIndex());
    if (length < 0 || length > kLongest)
      throw std::runtime_error("a frame of " + std::to_string(length) + " bytes");
    // The length was only looked at, not consumed, so the next call finds the frame whole.
    if (buffer_.ReadableBytes() < 4 + length) return {};
    buffer_.ReadInt();
    // Empty frames are skipped.
    if (length > 0) return buffer_.ReadUTF8String(length);
  }
  return {};
}
