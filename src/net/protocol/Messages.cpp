#include "net/protocol/Messages.h"

#include <stdexcept>
#include <unordered_map>

#include "net/protocol/wrappers.pb.h"

namespace wire {
namespace {

using google::protobuf::Descriptor;
using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

const FieldDescriptor& FieldOf(const Descriptor& type) {
  static const auto fields = [] {
    std::unordered_map<const Descriptor*, const FieldDescriptor*> found;
    for (const Descriptor* envelope : {Msg_C2S::descriptor(), Msg_S2C::descriptor()})
      for (int i = 0; i < envelope->field_count(); ++i)
        if (const FieldDescriptor* field = envelope->field(i); field->message_type())
          found.emplace(field->message_type(), field);
    return found;
  }();
  const auto found = fields.find(&type);
  if (found == fields.end())
    throw std::logic_error(type.full_name() + " has no field in wrappers.proto");
  return *found->second;
}

const FieldDescriptor& FieldOf(const Descriptor& type, const Descriptor& envelope) {
  const FieldDescriptor& field = FieldOf(type);
  if (field.containing_type() != &envelope)
    throw std::logic_error(type.full_name() + " doesn't travel in " + envelope.full_name());
  return field;
}

template <class Envelope>
Envelope Put(const Message& record, bool needed) {
  const FieldDescriptor& field = FieldOf(*record.GetDescriptor(), *Envelope::descriptor());
  Envelope envelope;
  envelope.set_proto_id(IdOf(*record.GetDescriptor()));
  if (needed) envelope.GetReflection()->MutableMessage(&envelope, &field)->CopyFrom(record);
  return envelope;
}

template <class Envelope>
const Message* Get(const Envelope& envelope, const Descriptor& type) {
  const FieldDescriptor& field = FieldOf(type, *Envelope::descriptor());
  const auto& access = *envelope.GetReflection();
  return access.HasField(envelope, &field) ? &access.GetMessage(envelope, &field) : nullptr;
}

}  // namespace

ProtoId IdOf(const Descriptor& type) { return FieldOf(type).options().GetExtension(id); }

Msg_C2S Wrap(const Message& request) {
  const bool empty = request.IsInitialized() && request.ByteSizeLong() == 0;
  return Put<Msg_C2S>(request, !empty);
}

Msg_S2C WrapReply(const Message& reply) { return Put<Msg_S2C>(reply, true); }

const Message* Payload(const Msg_C2S& envelope, const Descriptor& type) {
  return Get(envelope, type);
}

const Message* Payload(const Msg_S2C& envelope, const Descriptor& type) {
  return Get(envelope, type);
}

}  // namespace wire
