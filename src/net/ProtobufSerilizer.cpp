/*
 * Turns the codec's exceptions into a logged error and an empty or false result, so callers check
 * what they get instead of catching.
 */
#include "net/ProtobufSerilizer.h"

#include <stdexcept>

#include "foundation/LogUtils.h"
#include "net/protocol/Codec.h"

std::optional<std::string> ProtobufSerilizer::Serialize(const google::protobuf::Message& model) {
  try {
    return wire::Encode(model);
  } catch (const std::exception& failure) {
    LogUtils::LogError(std::string("序列化失败: ") + failure.what());
    return {};
  }
}

bool ProtobufSerilizer::DeSerialize(std::string_view msg, google::protobuf::Message& model) {
  try {
    // Thrown so that empty input is logged the same way as a decoding failure.
    if (msg.empty()) throw std::runtime_error("no bytes");
    wire::Decode(msg, model);
    return true;
  } catch (const std::exception& failure) {
    LogUtils::LogError(std::string("反序列化失败: ") + failure.what());
    return false;
  }
}
