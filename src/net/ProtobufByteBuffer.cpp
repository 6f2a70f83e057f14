/*
 * A byte buffer over one std::string whose size is the capacity, with a read and a write position.
 * Writes get their place from Grow, which moves the write position and enlarges the string when
 * needed; reads get theirs from Written, which refuses what lies beyond the write position.
 * Numbers pass through CopyOrdered both ways, while texts and raw bytes keep their order. The pool
 * of spare memory is shared under one lock.
 */
#include "net/ProtobufByteBuffer.h"

#include <algorithm>
#include <bit>
#include <climits>
#include <cstring>
#include <mutex>
#include <stdexcept>
#include <utility>
#include <vector>

namespace {
constexpr size_t kPoolMaxCount = 200;
std::mutex lock;
std::vector<std::string> pool;

size_t Checked(int length) {
  if (length < 0) throw std::out_of_range("a negative length");
  return static_cast<size_t>(length);
}

// From the order of the buffer to that of this machine, and back.
void CopyOrdered(const char* from, size_t width, char* to) {
  // On a little-endian machine the int 1 lies as 01 00 00 00 and goes into the buffer as 00 00 00
  // 01; reversing once more gives it back.
  if constexpr (std::endian::native == std::endian::little)
    std::reverse_copy(from, from + width, to);
  else
    std::copy_n(from, width, to);
}
}  // namespace

ProtobufByteBuffer::ProtobufByteBuffer(int capacity) : buf(Checked(capacity), '\0') {}

ProtobufByteBuffer::ProtobufByteBuffer(std::string bytes) : buf(std::move(bytes)) {
  if (buf.size() > INT_MAX) throw std::length_error("too many bytes");
  writeIndex = GetCapacity();
}

ProtobufByteBuffer ProtobufByteBuffer::GetFromPool(int capacity) {
  std::unique_lock hold(lock);
  ProtobufByteBuffer buffer(0);
  if (pool.empty()) {
    // Allocating needs no lock, so others needn't wait for it.
    hold.unlock();
    buffer = ProtobufByteBuffer(capacity);
  } else {
    // Spare memory keeps its old size whatever capacity was asked for; Grow enlarges it on demand.
    buffer.buf = std::move(pool.back());
    pool.pop_back();
  }
  buffer.isPool = true;
  return buffer;
}

void ProtobufByteBuffer::Dispose() {
  readIndex = writeIndex = markReadIndex = markWirteIndex = 0;
  std::string memory = std::exchange(buf, {});
  // The flag is cleared here, so a second call puts nothing into the pool.
  if (!std::exchange(isPool, false)) return;
  std::lock_guard hold(lock);
  if (pool.size() < kPoolMaxCount) pool.push_back(std::move(memory));
}

// ---- Writing

int ProtobufByteBuffer::FixLength(int length) {
  // Up to 2 gives 2, 5 gives 8, 9 gives 16. Counted in 64 bits, as doubling 2^30 would overflow an
  // int.
  int64_t fixed = length <= 2 ? 2 : 8;
  while (fixed < length) fixed *= 2;
  return static_cast<int>(std::min<int64_t>(fixed, INT_MAX));
}

char* ProtobufByteBuffer::Grow(size_t more) {
  const size_t start = static_cast<size_t>(writeIndex), end = start + more;
  if (end > INT_MAX) throw std::length_error("too many bytes");
  if (end > buf.size()) {
    // Twice the rounded capacity, or twice the rounded need if that isn't enough: 2 bytes more on
    // a full 4 give 16, while 20 bytes into an empty buffer give 64.
    size_t capacity = size_t{2} * static_cast<size_t>(FixLength(GetCapacity()));
    if (capacity < end)
      capacity = size_t{2} * static_cast<size_t>(FixLength(static_cast<int>(end)));
    buf.resize(std::min<size_t>(capacity, INT_MAX));
  }
  writeIndex = static_cast<int>(end);
  return buf.data() + start;
}

void ProtobufByteBuffer::WriteOrdered(const void* number, size_t width) {
  CopyOrdered(static_cast<const char*>(number), width, Grow(width));
}

void ProtobufByteBuffer::WriteBytes(std::string_view bytes) {
  if (!bytes.empty()) std::memcpy(Grow(bytes.size()), bytes.data(), bytes.size());
}

void ProtobufByteBuffer::WriteBytes(std::string_view bytes, int startIndex, int endIndex) {
  // Comes before the range check, so an empty range doesn't throw, wherever it lies.
  if (endIndex <= startIndex) return;
  if (startIndex < 0 || static_cast<size_t>(endIndex) > bytes.size())
    throw std::out_of_range("not within the bytes");
  WriteBytes(
      bytes.substr(static_cast<size_t>(startIndex), static_cast<size_t>(endIndex - startIndex)));
}

void ProtobufByteBuffer::Write(const ProtobufByteBuffer& buffer) {
  // ToArray copies from position 0, so bytes already read go along, and a buffer can be written to
  // itself.
  if (buffer.ReadableBytes() > 0) WriteBytes(buffer.ToArray());
}

void ProtobufByteBuffer::WriteValue(int value, LengthType type) {
  if (type == LengthType::BYTE) return WriteByte(value);
  if (type == LengthType::SHORT) return WriteShort(static_cast<int16_t>(value));
  WriteInt(value);
}

void ProtobufByteBuffer::WriteUTF8String(std::string_view content, LengthType lenType) {
  // A SHORT length is read back signed, hence 32767 at most; with BYTE a text of 300 bytes is cut
  // to 255.
  const size_t most = lenType == LengthType::BYTE    ? UINT8_MAX
                      : lenType == LengthType::SHORT ? INT16_MAX
                                                     : INT32_MAX;
  content = content.substr(0, most);
  WriteValue(static_cast<int>(content.size()), lenType);
  WriteBytes(content);
}

// ---- Reading

std::string_view ProtobufByteBuffer::Written(int index, int len) const {
  // Subtracted, because index + len could overflow an int.
  if (index < 0 || len < 0 || len > writeIndex - index)
    throw std::out_of_range("more is read than was written");
  return std::string_view(buf).substr(static_cast<size_t>(index), static_cast<size_t>(len));
}

void ProtobufByteBuffer::ReadOrdered(int index, void* number, size_t width) const {
  CopyOrdered(Written(index, static_cast<int>(width)).data(), width, static_cast<char*>(number));
}

std::string ProtobufByteBuffer::Get(int index, int len) const {
  const std::string_view bytes = Written(index, len);
  std::string number(bytes.size(), '\0');
  CopyOrdered(bytes.data(), bytes.size(), number.data());
  return number;
}

std::string ProtobufByteBuffer::Read(int len) {
  std::string bytes = Get(readIndex, len);
  readIndex += len;
  return bytes;
}

void ProtobufByteBuffer::ReadBytes(std::string& disbytes, int disstart, int len) {
  const std::string_view bytes = Written(readIndex, len);
  // Checked before anything is copied: the target keeps its size, and a failure leaves the
  // position alone.
  if (disstart < 0 || static_cast<size_t>(disstart) + bytes.size() > disbytes.size())
    throw std::out_of_range("no room for the bytes");
  bytes.copy(disbytes.data() + disstart, bytes.size());
  readIndex += len;
}

std::string ProtobufByteBuffer::ReadUTF8String(int len) {
  std::string text(Written(readIndex, len));
  readIndex += len;
  return text;
}

int ProtobufByteBuffer::ReadValue(LengthType type) {
  if (type == LengthType::BYTE) return ReadByte();
  return type == LengthType::SHORT ? ReadShort() : ReadInt();
}

// ---- The whole buffer

void ProtobufByteBuffer::SetReaderIndex(int index) {
  if (index >= 0) readIndex = index;
}

void ProtobufByteBuffer::SetWriterIndex(int index) {
  if (index > GetCapacity()) throw std::out_of_range("beyond the buffer");
  if (index >= 0) writeIndex = index;
}

ProtobufByteBuffer ProtobufByteBuffer::Copy(int startIndex) const {
  if (buf.empty()) return ProtobufByteBuffer(16);
  // Everything from startIndex on counts as written in the copy, the unused rest of the memory
  // too.
  return ProtobufByteBuffer(buf.substr(Checked(startIndex)));
}

void ProtobufByteBuffer::Clear() {
  buf.assign(buf.size(), '\0');
  readIndex = writeIndex = markReadIndex = markWirteIndex = 0;
}

void ProtobufByteBuffer::DiscardReadBytes() {
  const int dropped = std::min(readIndex, GetCapacity());
  if (dropped <= 0) return;
  buf.erase(0, static_cast<size_t>(dropped));
  readIndex = 0;
  writeIndex = std::max(writeIndex - dropped, 0);
  markReadIndex = std::max(markReadIndex - dropped, 0);
  // With 4 bytes dropped, the write position now 6 and the read mark 0, a write mark of 8 becomes
  // 4, while one of 0 would be -4 and is set to 6.
  markWirteIndex -= dropped;
  if (markWirteIndex < markReadIndex) markWirteIndex = writeIndex;
}
