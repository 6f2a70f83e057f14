/*
 * Stores the latest reply of each message type as text in the preferences, headed by its user and
 * day. Read takes these lines off in the order in which Keep wrote them and parses the rest.
 * Forget goes through the reply types and deletes what belongs to the current user.
 */
#include "home/LastReply.h"

#include <google/protobuf/text_format.h>

#include "account/UserInfoModel.h"
#include "engine/services/Preferences.h"
#include "foundation/MiscUtils.h"
#include "net/protocol/wrappers.pb.h"

EXPOSE_RECORD(LastReply)

namespace {

std::string KeyOf(const google::protobuf::Descriptor& reply) { return "LastReply." + reply.name(); }

// Here and in China: a server may count by either.
std::string Today() {
  const DateTime inChina = MiscUtils::GetChinaDateTimeByMilliseconds(Clock::UnixMillis());
  return DateTime::Now().ToString("yyyy-MM-dd") + inChina.ToString(" yyyy-MM-dd");
}

}  // namespace

// The user's number, a line break, the day, a line break, the reply.
void LastReply::Keep(const google::protobuf::Message& reply) {
  google::protobuf::TextFormat::Printer printer;
  printer.SetSingleLineMode(true);
  std::string text;
  if (printer.PrintToString(reply, &text))
    Preferences::SetText(KeyOf(*reply.GetDescriptor()),
                         UserInfoModel::Instance().userId + "\n" + Today() + "\n" + text);
}

bool LastReply::Read(google::protobuf::Message& reply, Age age) {
  std::string_view kept;
  // Must outlive the view in kept, which points into it.
  const std::string text = Preferences::GetText(KeyOf(*reply.GetDescriptor()));
  kept = text;
  const auto line = [&kept] {
    const std::string_view found = kept.substr(0, kept.find('\n'));
    // Takes the line and its break off the front. The minimum covers a last line without a break,
    // where size + 1 would reach past the end.
    kept.remove_prefix(std::min(found.size() + 1, kept.size()));
    return found;
  };
  if (line() != UserInfoModel::Instance().userId) return false;
  // line() comes first so that the day is taken off for Age::Any too; otherwise it would stay in
  // front of the reply and spoil the parsing.
  if (line() != Today() && age == Age::Today) return false;
  // An older version's may not fit any more.
  return !kept.empty() && google::protobuf::TextFormat::ParseFromString(std::string(kept), &reply);
}

void LastReply::Forget() {
  // The line break belongs to the prefix: without it, user 12 would also match what user 123 has
  // kept.
  const std::string owner = UserInfoModel::Instance().userId + "\n";
  const google::protobuf::Descriptor& all = *wire::Msg_S2C::descriptor();
  for (int i = 0; i < all.field_count(); ++i) {
    const google::protobuf::Descriptor* reply = all.field(i)->message_type();
    if (reply && Preferences::GetText(KeyOf(*reply)).starts_with(owner))
      Preferences::Delete(KeyOf(*reply));
  }
}
