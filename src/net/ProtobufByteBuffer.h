#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// Bytes that grow at the end and are read from the front, numbers with the highest byte first. It
// puts the length before each message on the socket. Reading more than was written throws
// std::out_of_range.
class ProtobufByteBuffer {
 public:
  enum class LengthType { BYTE = 0, SHORT = 1, INT = 2 };

  explicit ProtobufByteBuffer(int capacity);
  // All of the bytes can be read.
  explicit ProtobufByteBuffer(std::string bytes);
  static ProtobufByteBuffer Allocate(int capacity) { return ProtobufByteBuffer(capacity); }
  static ProtobufByteBuffer Allocate(std::string bytes) {
    return ProtobufByteBuffer(std::move(bytes));
  }
  // The memory that came back last, or new memory of that capacity.
  static ProtobufByteBuffer GetFromPool(int capacity);
  // Gives the memory back to the pool if it came from there.
  void Dispose();

  void WriteShort(int16_t value) { WriteNumber(value); }
  void WriteUshort(uint16_t value) { WriteNumber(value); }
  void WriteInt(int32_t value) { WriteNumber(value); }
  void WriteUint(uint32_t value) { WriteNumber(value); }
  void WriteLong(int64_t value) { WriteNumber(value); }
  void WriteUlong(uint64_t value) { WriteNumber(value); }
  void WriteFloat(float value) { WriteNumber(value); }
  void WriteDouble(double value) { WriteNumber(value); }
  void WriteChar(char16_t value) { WriteNumber(value); }
  void WriteBoolean(bool value) { WriteNumber(static_cast<uint8_t>(value)); }
  void WriteByte(int value) { WriteNumber(static_cast<uint8_t>(value)); }
  void WriteBytes(std::string_view bytes);
  void WriteBytes(std::string_view bytes, int length) { WriteBytes(bytes, 0, length); }
  // From the start to the end index; nothing when none lie between.
  void WriteBytes(std::string_view bytes, int startIndex, int endIndex);
  void Write(const ProtobufByteBuffer& buffer);

  uint8_t ReadByte() { return ReadNumber<uint8_t>(); }
  int ReadByteToInt() { return ReadByte(); }
  int16_t ReadShort() { return ReadNumber<int16_t>(); }
  uint16_t ReadUshort() { return ReadNumber<uint16_t>(); }
  int32_t ReadInt() { return ReadNumber<int32_t>(); }
  uint32_t ReadUint() { return ReadNumber<uint32_t>(); }
  int64_t ReadLong() { return ReadNumber<int64_t>(); }
  uint64_t ReadUlong() { return ReadNumber<uint64_t>(); }
  float ReadFloat() { return ReadNumber<float>(); }
  double ReadDouble() { return ReadNumber<double>(); }
  char16_t ReadChar() { return ReadNumber<char16_t>(); }
  bool ReadBoolean() { return ReadByte() != 0; }
  // The bytes of a number in the machine's own order.
  std::string Read(int len);
  // As they stand, over those of `disbytes` from `disstart` on.
  void ReadBytes(std::string& disbytes, int disstart, int len);

  // These leave the position where it is.
  std::string Get(int index, int len) const;
  uint8_t GetByte(int index) const { return NumberAt<uint8_t>(index); }
  int16_t GetShort(int index) const { return NumberAt<int16_t>(index); }
  int32_t GetInt(int index) const { return NumberAt<int32_t>(index); }
  int64_t GetLong(int index) const { return NumberAt<int64_t>(index); }
  float GetFloat(int index) const { return NumberAt<float>(index); }
  double GetDouble(int index) const { return NumberAt<double>(index); }

  // A text behind its length in bytes; what the length can't tell is cut off.
  void WriteUTF8String(std::string_view content, LengthType lenType);
  std::string ReadUTF8String(int len);
  std::string ReadUTF8String(LengthType lenType) { return ReadUTF8String(ReadValue(lenType)); }
  void WriteValue(int value, LengthType type);
  int ReadValue(LengthType type);

  // Negative positions are ignored.
  int ReaderIndex() const { return readIndex; }
  void SetReaderIndex(int index);
  int WriterIndex() const { return writeIndex; }
  void SetWriterIndex(int index);
  void MarkReaderIndex() { markReadIndex = readIndex; }
  void MarkWriterIndex() { markWirteIndex = writeIndex; }
  void ResetReaderIndex() { readIndex = markReadIndex; }
  void ResetWriterIndex() { writeIndex = markWirteIndex; }
  int ReadableBytes() const { return writeIndex - readIndex; }
  int GetCapacity() const { return static_cast<int>(buf.size()); }

  std::string ToArray() const { return buf.substr(0, static_cast<size_t>(writeIndex)); }
  // All of the memory, written or not.
  const std::string& GetBytes() const { return buf; }
  ProtobufByteBuffer Copy(int startIndex = 0) const;
  void Clear();
  // Makes room by dropping what has been read.
  void DiscardReadBytes();
  static int FixLength(int length);

 private:
  template <class T>
  void WriteNumber(T value) {
    WriteOrdered(&value, sizeof value);
  }
  template <class T>
  T NumberAt(int index) const {
    T value;
    ReadOrdered(index, &value, sizeof value);
    return value;
  }
  template <class T>
  T ReadNumber() {
    const T value = NumberAt<T>(readIndex);
    readIndex += static_cast<int>(sizeof value);
    return value;
  }
  void WriteOrdered(const void* number, size_t width);
  void ReadOrdered(int index, void* number, size_t width) const;
  std::string_view Written(int index, int len) const;
  // Makes room for that many bytes more and returns where they go.
  char* Grow(size_t more);

  std::string buf;
  int readIndex = 0, writeIndex = 0, markReadIndex = 0, markWirteIndex = 0;
  bool isPool = false;
};
