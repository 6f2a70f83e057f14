#include "net/protocol/Codec.h"

#include <climits>
#include <memory>
#include <stdexcept>

#include "net/protocol/common.pb.h"

namespace wire {
namespace {

using google::protobuf::FieldDescriptor;
using google::protobuf::Message;
using google::protobuf::UnknownField;

[[noreturn]] void Refuse(const FieldDescriptor& field, const std::string& why) {
  throw std::runtime_error(field.full_name() + " " + why);
}

void CheckEnum(const FieldDescriptor& field, int value) {
  if (!field.enum_type()->FindValueByNumber(value))
    Refuse(field, "has no value " + std::to_string(value));
}

// The library keeps numbers that an enumeration doesn't know among the unknown fields.
void CheckUnknown(const Message& record) {
  const auto& unknown = record.GetReflection()->GetUnknownFields(record);
  for (int i = 0; i < unknown.field_count(); ++i) {
    const UnknownField& entry = unknown.field(i);
    const FieldDescriptor* field = record.GetDescriptor()->FindFieldByNumber(entry.number());
    if (field && field->enum_type() && entry.type() == UnknownField::TYPE_VARINT)
      CheckEnum(*field, static_cast<int>(entry.varint()));
  }
}

void CheckReceived(const Message& record) {
  CheckUnknown(record);
  const auto& type = *record.GetDescriptor();
  const auto& access = *record.GetReflection();
  for (int i = 0; i < type.field_count(); ++i) {
    const FieldDescriptor& field = *type.field(i);
    const bool nested = field.message_type();
    if (nested && field.is_repeated()) {
      for (int n = 0; n < access.FieldSize(record, &field); ++n)
        CheckReceived(access.GetRepeatedMessage(record, &field, n));
    } else if (nested && access.HasField(record, &field)) {
      CheckReceived(access.GetMessage(record, &field));
    } else if (field.is_required() && field.enum_type() == ProtoId_descriptor() &&
               !access.HasField(record, &field)) {
      Refuse(field, "is missing");
    }
  }
}

bool EqualsDefault(const Message& record, const FieldDescriptor& field) {
  const auto& access = *record.GetReflection();
  switch (field.cpp_type()) {
    case FieldDescriptor::CPPTYPE_INT32:
      return access.GetInt32(record, &field) == field.default_value_int32();
    case FieldDescriptor::CPPTYPE_INT64:
      return access.GetInt64(record, &field) == field.default_value_int64();
    case FieldDescriptor::CPPTYPE_FLOAT:
      return access.GetFloat(record, &field) == field.default_value_float();
    case FieldDescriptor::CPPTYPE_DOUBLE:
      return access.GetDouble(record, &field) == field.default_value_double();
    case FieldDescriptor::CPPTYPE_BOOL:
      return access.GetBool(record, &field) == field.default_value_bool();
    case FieldDescriptor::CPPTYPE_ENUM:
      return access.GetEnumValue(record, &field) == field.default_value_enum()->number();
    case FieldDescriptor::CPPTYPE_STRING: {
      std::string scratch;
      return access.GetStringReference(record, &field, &scratch) == field.default_value_string();
    }
    default:
      return false;
  }
}

// A number that nobody set is 0. A text that nobody set stays absent.
void SetToZero(Message& record, const FieldDescriptor& field) {
  const auto& access = *record.GetReflection();
  switch (field.cpp_type()) {
    case FieldDescriptor::CPPTYPE_INT32:
      return access.SetInt32(&record, &field, 0);
    case FieldDescriptor::CPPTYPE_INT64:
      return access.SetInt64(&record, &field, 0);
    case FieldDescriptor::CPPTYPE_FLOAT:
      return access.SetFloat(&record, &field, 0);
    case FieldDescriptor::CPPTYPE_DOUBLE:
      return access.SetDouble(&record, &field, 0);
    case FieldDescriptor::CPPTYPE_BOOL:
      return access.SetBool(&record, &field, false);
    case FieldDescriptor::CPPTYPE_ENUM:
      if (!field.enum_type()->FindValueByNumber(0)) Refuse(field, "was never set");
      return access.SetEnumValue(&record, &field, 0);
    default:
      return;
  }
}

void Prepare(Message& record) {
  CheckUnknown(record);
  const auto& type = *record.GetDescriptor();
  const auto& access = *record.GetReflection();
  for (int i = 0; i < type.field_count(); ++i) {
    const FieldDescriptor& field = *type.field(i);
    if (field.is_repeated()) {
      for (int n = 0; n < access.FieldSize(record, &field); ++n)
        if (field.message_type())
          Prepare(*access.MutableRepeatedMessage(&record, &field, n));
        else if (field.enum_type())
          CheckEnum(field, access.GetRepeatedEnumValue(record, &field, n));
    } else if (!access.HasField(record, &field)) {
      if (field.is_required()) SetToZero(record, field);
    } else if (field.message_type()) {
      Prepare(*access.MutableMessage(&record, &field));
    } else if (field.is_optional() && EqualsDefault(record, field)) {
      access.ClearField(&record, &field);
    } else if (field.enum_type()) {
      CheckEnum(field, access.GetEnumValue(record, &field));
    }
  }
}

}  // namespace

std::string Encode(const Message& record) {
  std::unique_ptr<Message> copy(record.New());
  copy->CopyFrom(record);
  Prepare(*copy);
  std::string bytes;
  if (!copy->SerializePartialToString(&bytes))
    throw std::runtime_error(record.GetTypeName() + " is too long");
  return bytes;
}

void Decode(std::string_view bytes, Message& record) {
  if (bytes.size() > INT_MAX || !record.ParsePartialFromArray(bytes.data(), int(bytes.size())))
    throw std::runtime_error("not a " + record.GetTypeName());
  CheckReceived(record);
}

}  // namespace wire
