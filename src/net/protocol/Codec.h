#pragma once

#include <google/protobuf/message.h>

#include <string>
#include <string_view>

namespace wire {

// Records as bytes, by the habits that both ends share: an optional value that equals its default
// is left out, a required number is always there, and a number that an enumeration doesn't know
// makes the whole message worthless. Both functions throw std::runtime_error with the reason.

std::string Encode(const google::protobuf::Message& record);

// Forgives missing fields, except for the id of a message.
void Decode(std::string_view bytes, google::protobuf::Message& record);

template <class Record>
Record Decode(std::string_view bytes) {
  Record record;
  Decode(bytes, record);
  return record;
}

}  // namespace wire
