/*
 * Checks the protocol's tables, the bytes written and read, and the choice of envelope, without
 * any connection. Most cases start from text: FromText builds a record by its type name, Encode
 * turns it into bytes, and ToHex makes those readable in a failure. Reading goes the other way,
 * from FromHex through Decode, and compares the result with a record built from text. Records may
 * be incomplete when built here, because refusing them is the job of Encode and Decode.
 */
#include <google/protobuf/text_format.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <memory>

#include "net/protocol/Codec.h"
#include "net/protocol/Messages.h"
#include "net/protocol/wrappers.pb.h"

namespace {

using google::protobuf::Message;

std::unique_ptr<Message> New(const std::string& type) {
  // Looks among the records compiled into the program, so a mistyped name in a table gives null
  // and the exception below instead of an empty record.
  const auto* found =
      google::protobuf::DescriptorPool::generated_pool()->FindMessageTypeByName("wire." + type);
  if (!found) throw std::logic_error("no record " + type);
  // The prototype belongs to the factory; New makes a separate record, which the caller owns.
  const auto* blank = google::protobuf::MessageFactory::generated_factory()->GetPrototype(found);
  return std::unique_ptr<Message>(blank->New());
}

std::unique_ptr<Message> FromText(const std::string& type, const std::string& text) {
  auto record = New(type);
  google::protobuf::TextFormat::Parser parser;
  // Without this the parser would refuse text that lacks required fields, and the cases about
  // missing ones could not be built.
  parser.AllowPartialMessage(true);
  if (!parser.ParseFromString(text, record.get())) throw std::logic_error("bad text: " + text);
  return record;
}

std::string ToHex(const std::string& bytes) {
  std::string hex;
  for (const unsigned char byte : bytes) {
    // Two digits, a space and the terminator.
    char two[4];
    snprintf(two, sizeof two, "%02x ", byte);
    hex += two;
  }
  // Cuts the last space. The condition counts as 1 or 0, so an empty string isn't shortened below
  // nothing.
  return hex.substr(0, hex.size() - !hex.empty());
}

std::string FromHex(const std::string& hex) {
  std::string bytes;
  // Steps over two digits and one space, so "08 01" is read at 0 and 3. The pairs must be
  // separated by exactly one space.
  for (size_t i = 0; i < hex.size(); i += 3)
    bytes += char(std::stoi(hex.substr(i, 2), nullptr, 16));
  return bytes;
}

// A name without underscores and in lower case: what ids, fields and records have in common.
std::string Plain(std::string name) {
  // GET_USER_INFO_C2S becomes getuserinfoc2s, for example, just like a record called
  // GetUserInfo_C2S.
  std::erase(name, '_');
  std::transform(name.begin(), name.end(), name.begin(), ::tolower);
  return name;
}

TEST(Protocol, EveryIdHasItsFieldAndRecord) {
  // One map for both envelopes, so an id used in each of them is noticed as well.
  std::map<int, const google::protobuf::FieldDescriptor*> fields;
  for (const auto* envelope : {wire::Msg_C2S::descriptor(), wire::Msg_S2C::descriptor()})
    for (int i = 0; i < envelope->field_count(); ++i) {
      const auto* field = envelope->field(i);
      // Plain fields such as the token and the id itself carry no record.
      if (!field->message_type()) continue;
      const auto id = field->options().GetExtension(wire::id);
      EXPECT_TRUE(fields.emplace(id, field).second) << field->full_name();
      // Leaves "_C2S" or "_S2C" of the envelope's name, with which the id's name must end. The
      // heartbeat is exempt.
      const std::string direction = envelope->name().substr(3);
      EXPECT_TRUE(id == wire::SYSTEM_HEART || wire::ProtoId_Name(id).ends_with(direction))
          << field->full_name();
      EXPECT_EQ(Plain(wire::ProtoId_Name(id)), Plain(field->message_type()->name()));
      EXPECT_EQ(Plain(field->json_name()), Plain(field->message_type()->name()));
      EXPECT_EQ(wire::IdOf(*field->message_type()), id) << "one record type under two ids";
    }

  const auto* ids = wire::ProtoId_descriptor();
  EXPECT_GE(ids->value_count(), 306);  // none is lost, new ones may come
  // The comparison gives 1 or 0: an id must have a field, except for UPGRADE_GAME_CONFIG_S2C,
  // which must have none.
  for (int i = 0; i < ids->value_count(); ++i)
    EXPECT_EQ(fields.count(ids->value(i)->number()),
              ids->value(i)->number() != wire::UPGRADE_GAME_CONFIG_S2C)
        << ids->value(i)->name();
}

TEST(Protocol, WritesWhatTheOtherEndExpects) {
  const struct {
    const char *type, *text, *bytes;
  } cases[] = {
      // The version comes last, under tag 999.
      {"Msg_C2S", "version: '1.0' token: 't' proto_id: GET_USER_INFO_C2S",
       "08 9a 4e 12 01 74 ba 3e 03 31 2e 30"},
      // Optional values that equal their defaults are left out, in nested records, too.
      {"ReportPlayGameGuide_S2C", "result: true code: ERROR_TOKEN", "08 01"},
      {"ReportContact_C2S",
       "items { phone_num: '1' nick_name: 'a' status: CONTACT_REGISTERED_FRIEND logo_url: '' "
       "sex: DEFAULT }",
       "0a 06 0a 01 31 12 01 61"},
      {"ContactItem", "sex: MALE", "28 00"},
      // Required numbers are always there, required texts only when set.
      {"RemoveHome_C2S", "", "10 00 18 00"},
      {"RequestGameDetail_C2S", "", "08 00 10 00 18 00"},
      {"UnlockGameHardPopup_S2C", "date {}", "0a 05 1d 00 00 00 00"},
      {"BattleMatching_C2S", "game_id: -1", "08 ff ff ff ff ff ff ff ff ff 01"},
      {"NoviceGuideFinish_C2S", "guid: [GUID_TRAINING, GUID_PLAY_GAME]", "08 01 08 03"},
      {"GameDepthData", "game40_depth_data {}", nullptr},
  };
  for (const auto& [type, text, bytes] : cases) {
    const std::string written = ToHex(wire::Encode(*FromText(type, text)));
    // Without expected bytes only the beginning is compared: five characters are two bytes and the
    // space between them.
    if (bytes)
      EXPECT_EQ(written, bytes) << type << " " << text;
    else
      EXPECT_EQ(written.substr(0, 5), "b2 02") << "game 40 travels under tag 38";
  }
}

TEST(Protocol, RefusesToWriteWhatNobodyCouldRead) {
  // An envelope without an id can't be assigned to anything, even if it has a token.
  EXPECT_THROW(wire::Encode(*FromText("Msg_C2S", "token: 't'")), std::runtime_error);
  EXPECT_THROW(wire::Encode(*FromText("RequestActiveInfo_C2S", "")), std::runtime_error);

  wire::ReportContact_C2S contacts;
  auto* contact = contacts.add_items();
  // Reflection accepts a plain number where the typed setter wants a value of the enum. One such
  // contact is enough for the whole list to be refused.
  contact->GetReflection()->SetEnumValue(contact, contact->GetDescriptor()->FindFieldByName("sex"),
                                         7);
  EXPECT_THROW(wire::Encode(contacts), std::runtime_error);
}

TEST(Protocol, ReadsLenientlyButDropsUnknownValues) {
  const struct {
    const char *bytes, *meaning;  // no meaning: the whole message is dropped
  } cases[] = {
      {"08 92 4e", "proto_id: SYSTEM_ERROR_S2C"},
      {"12 03 08 88 27", nullptr},                 // no id
      {"08 01", nullptr},                          // an id that doesn't exist
      {"08 92 4e 12 02 08 07", nullptr},           // an error code that doesn't exist
      {"08 a4 50 aa 09 02 10 01", nullptr},        // a result that names no request
      {"08 a4 50 aa 09 05 08 01 10 01", nullptr},  // ... or one that doesn't exist
      {"08 92 4e 12 03 08 88", nullptr},           // cut off
      {"08 92 4e 12 00", "proto_id: SYSTEM_ERROR_S2C system_error_s2c {}"},
      {"08 af 4e 7a 00", "proto_id: ACHIEVEMENT_INFO_LIST_S2C achievement_info_list_s2c {}"},
  };
  for (const auto& [bytes, meaning] : cases) {
    // Decode has to throw for the whole message, not return it without the part it can't use.
    if (!meaning) {
      EXPECT_THROW(wire::Decode<wire::Msg_S2C>(FromHex(bytes)), std::runtime_error) << bytes;
      continue;
    }
    const auto message = wire::Decode<wire::Msg_S2C>(FromHex(bytes));
    // The text shows an empty record as "{}" and leaves out a missing one, so the comparison tells
    // the two apart.
    EXPECT_EQ(message.ShortDebugString(), FromText("Msg_S2C", meaning)->ShortDebugString());
  }

  // What a record doesn't know survives being read and written again.
  const std::string newer = FromHex("08 01 9a 06 01 78");
  EXPECT_EQ(wire::Encode(wire::Decode<wire::Feedback_S2C>(newer)), newer);
}

TEST(Protocol, FindsTheEnvelopeByTheRecord) {
  wire::RankList_C2S request;
  request.set_page(1);
  const wire::Msg_C2S sent = wire::Wrap(request);
  EXPECT_EQ(sent.proto_id(), wire::RANK_LIST_C2S);
  EXPECT_EQ(sent.rank_list_c2s().page(), 1);
  // The same address, not just equal content: Payload points into the envelope and is valid only
  // as long as that is.
  EXPECT_EQ(wire::Payload<wire::RankList_C2S>(sent), &sent.rank_list_c2s());

  // A request in which nothing is set and nothing is required travels as its id alone.
  EXPECT_FALSE(wire::Wrap(wire::GetBrainValue_C2S()).has_get_brain_value_c2s());
  EXPECT_TRUE(wire::Wrap(wire::GameJoin_C2S()).has_game_join_c2s()) << "has a required number";

  // A reply keeps even an empty record, unlike a request, so a listener can tell it from an
  // envelope without one.
  const wire::Msg_S2C reply = wire::WrapReply(wire::GameUseHelp_S2C());
  EXPECT_NE(wire::Payload<wire::GameUseHelp_S2C>(reply), nullptr);
  EXPECT_EQ(wire::Payload<wire::Settle_S2C>(reply), nullptr);
  // Settle_S2C belongs to the other direction, and Gift has no place in an envelope of its own.
  // Both are a logic_error, while content that can't be written is a runtime_error.
  EXPECT_THROW(wire::Wrap(wire::Settle_S2C()), std::logic_error);
  EXPECT_THROW(wire::Wrap(wire::Gift()), std::logic_error);
}

}  // namespace
