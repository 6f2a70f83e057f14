/*
 * Writes values into a growing buffer, reads them back in the same order, and checks that the pool
 * hands memory out again.
 */
#include <gtest/gtest.h>

#include <stdexcept>

#include "net/ProtobufByteBuffer.h"

namespace {

using Buffer = ProtobufByteBuffer;

TEST(ByteBuffer, NumbersAndTextsComeBack) {
  auto buffer = Buffer::Allocate(10);
  buffer.WriteInt(300);
  EXPECT_EQ(buffer.ToArray(), std::string("\0\0\1\x2c", 4));
  buffer.WriteLong(-2);
  // Twelve bytes need 16, and twice that is 32.
  EXPECT_EQ(buffer.GetCapacity(), 32);
  buffer.WriteDouble(0.1);
  buffer.WriteChar(u'脑');
  buffer.WriteUTF8String(std::string(300, 'a'), Buffer::LengthType::BYTE);
  EXPECT_EQ(buffer.GetCapacity(), 1024) << "twice the power of two that holds it";

  EXPECT_EQ(buffer.GetInt(0), 300);
  EXPECT_EQ(buffer.ReadInt(), 300);
  buffer.MarkReaderIndex();
  EXPECT_EQ(buffer.ReadLong(), -2);
  buffer.DiscardReadBytes();
  EXPECT_EQ(buffer.ReadDouble(), 0.1);
  EXPECT_EQ(buffer.ReadChar(), u'脑');
  // A length of one byte holds at most 255, so the text of 300 was cut when written and nothing is
  // left after it.
  EXPECT_EQ(buffer.ReadUTF8String(Buffer::LengthType::BYTE), std::string(255, 'a'));
  EXPECT_THROW(buffer.ReadByte(), std::out_of_range);
  EXPECT_THROW(buffer.Get(0, -1), std::out_of_range);
  // The mark stood at 4, but 12 bytes have been discarded since, so it ends at 0.
  buffer.ResetReaderIndex();
  EXPECT_EQ(buffer.ReaderIndex(), 0);
}

TEST(ByteBuffer, ThePoolKeepsMemory) {
  Buffer first = Buffer::GetFromPool(100);
  first.WriteInt(1);
  first.Dispose();
  Buffer second = Buffer::GetFromPool(5);
  EXPECT_EQ(second.GetCapacity(), 100);
  EXPECT_EQ(second.ReadableBytes(), 0);
  second.WriteShort(7);
  EXPECT_EQ(second.ReadShort(), 7);
}

}  // namespace
