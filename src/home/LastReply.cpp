#include "home/LastReply.h"

#include <google/protobuf/text_format.h>

#include "account/UserInfoModel.h"
#include "engine/services/Preferences.h"
#include "foundation/MiscUtils.h"

EXPOSE_RECORD(LastReply)

namespace {

std::string KeyOf(const google::protobuf::Message& reply) {
  return "LastReply." + reply.GetDescriptor()->name();
}

std::string Today() {
  return MiscUtils::GetChinaDateTimeByMilliseconds(Clock::UnixMillis()).ToString("yyyy-MM-dd");
}

}  // namespace

// The user's number, a line break, the day, a line break, the reply.
void LastReply::Keep(const google::protobuf::Message& reply) {
  google::protobuf::TextFormat::Printer printer;
  printer.SetSingleLineMode(true);
  std::string text;
  if (printer.PrintToString(reply, &text))
    Preferences::SetText(KeyOf(reply),
                         UserInfoModel::Instance().userId + "\n" + Today() + "\n" + text);
}

bool LastReply::Read(google::protobuf::Message& reply, Age age) {
  std::string_view kept;
  const std::string text = Preferences::GetText(KeyOf(reply));
  kept = text;
  const auto line = [&kept] {
    const std::string_view found = kept.substr(0, kept.find('\n'));
    kept.remove_prefix(std::min(found.size() + 1, kept.size()));
    return found;
  };
  if (line() != UserInfoModel::Instance().userId) return false;
  if (line() != Today() && age == Age::Today) return false;
  // An older version's may not fit any more.
  return !kept.empty() && google::protobuf::TextFormat::ParseFromString(std::string(kept), &reply);
}
