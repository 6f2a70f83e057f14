#pragma once
#include <google/protobuf/message.h>

#include <optional>
#include <string>
#include <string_view>

// Records as bytes and back, for those who go on without them: a failure is logged and gives none.
class ProtobufSerilizer {
 public:
  static std::optional<std::string> Serialize(const google::protobuf::Message& model);

  template <class T>
  static std::optional<T> DeSerialize(std::string_view msg) {
    std::optional<T> model(std::in_place);
    if (!DeSerialize(msg, *model)) model.reset();
    return model;
  }
  static bool DeSerialize(std::string_view msg, google::protobuf::Message& model);
};
