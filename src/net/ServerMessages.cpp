/*
 * Turns record names and JSON fields from scripts into protobuf messages, and received messages
 * back into JSON, using protobuf's generated descriptors. What goes out passes through `Read` into
 * a new message and on to `MessageProcessor`; what comes in passes through `Heard`, which takes
 * the payload out of the envelope and hands it over as `JsonData`. `ServeScripts` installs the
 * same two conversions for the engine. An unknown record or unfit fields throw `BadValue` before
 * anything is sent.
 */
#include "net/ServerMessages.h"

#include <google/protobuf/util/json_util.h>
#include <google/protobuf/util/type_resolver_util.h>

#include <memory>

#include "net/MessageProcessor.h"
#include "net/protocol/wrappers.pb.h"

EXPOSE_RECORD(ServerMessages, Send, Request, Listen)

namespace {
using google::protobuf::Descriptor;

const Descriptor& TypeOf(const std::string& record) {
  // A script's "Buy_C2S" is looked up as "wire.Buy_C2S". Generated descriptors last as long as the
  // program, which is why `Heard` may keep a reference to one.
  const auto* type =
      google::protobuf::DescriptorPool::generated_pool()->FindMessageTypeByName("wire." + record);
  if (!type) throw BadValue("there is no record " + record);
  return *type;
}

// By way of the bytes, since a message that lacks something counts all the same.
JsonData ToJson(const google::protobuf::Message& record) {
  static const std::unique_ptr<google::protobuf::util::TypeResolver> types(
      google::protobuf::util::NewTypeResolverForDescriptorPool(
          "type", google::protobuf::DescriptorPool::generated_pool()));
  std::string fields;
  (void)google::protobuf::util::BinaryToJsonString(types.get(), "type/" + record.GetTypeName(),
                                                   record.SerializePartialAsString(), &fields);
  return JsonData::Parse(fields);
}

void Read(const std::string& fields, google::protobuf::Message& record) {
  const auto read = google::protobuf::util::JsonStringToMessage(fields, &record);
  if (!read.ok()) throw BadValue(record.GetDescriptor()->name() + ": " + read.ToString());
}

std::unique_ptr<google::protobuf::Message> Read(const std::string& record,
                                                const std::string& fields) {
  // The prototype belongs to the factory and is shared; `New` makes the one that is filled in, and
  // the caller owns it.
  const auto* blank =
      google::protobuf::MessageFactory::generated_factory()->GetPrototype(&TypeOf(record));
  std::unique_ptr<google::protobuf::Message> request(blank->New());
  Read(fields, *request);
  return request;
}

// When the payload isn't of this type the callback still runs, with an empty `JsonData`.
auto Heard(Component* owner, const Descriptor& type, Callback<const JsonData&> heard) {
  if (!owner) throw BadValue("nobody listens");
  return Bind(owner, [&type, heard](const wire::Msg_S2C& msg) {
    const auto* found = wire::Payload(msg, type);
    heard(found ? ToJson(*found) : JsonData());
  });
}
}  // namespace

void ServerMessages::ServeScripts() {
  engine::MessageValues::read = [](const google::protobuf::Message& record) {
    return Value(ToJson(record));
  };
  engine::MessageValues::write = [](const Value& value, google::protobuf::Message& record) {
    const bool isText = std::holds_alternative<std::string>(value.data);
    // Text is taken to be JSON already; a `JsonData` is written out first, so that both meet the
    // same parser.
    Read(isText ? value.AsText() : value.As<JsonData>().ToJson(), record);
  };
}

void ServerMessages::Send(const std::string& record, const std::string& fields, bool isPrevent) {
  MessageProcessor::Send(*Read(record, fields), isPrevent);
}

Pending ServerMessages::Request(Component* owner, const std::string& record,
                                const std::string& fields, const std::string& reply,
                                Callback<const JsonData&> heard, Action none) {
  const Descriptor& type = TypeOf(reply);
  // The arguments are complete before `Ask` runs, so whatever throws here leaves nothing asked.
  return MessageProcessor::Ask(*Read(record, fields), {.owner = owner,
                                                       .reply = wire::IdOf(type),
                                                       .onReply = Heard(owner, type, heard),
                                                       .onNone = Bind(owner, [none] { none(); })});
}

void ServerMessages::Listen(Component* owner, const std::string& record,
                            Callback<const JsonData&> heard) {
  const Descriptor& type = TypeOf(record);
  // Throws for a null owner, before `Host` is called on it below.
  const auto handler = Heard(owner, type, heard);
  MessageEventPoolManager::AddMessageListener(owner->Host(), wire::IdOf(type), handler);
}
