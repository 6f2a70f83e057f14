/*
 * Works on statistics records through protobuf reflection, so that one compiled copy serves every
 * record type. Records are added up field by field, given their play time, and copied into the
 * container's field of the same message type. Add takes every field that isn't int32 to be a
 * float.
 */
#include "game/kit/RoundModel.h"

#include <cmath>

#include "engine/Engine.h"
#include "net/protocol/statistics.pb.h"

using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

void DepthRecords::Add(Message& sum, const Message& record) {
  const auto& type = *record.GetDescriptor();
  const auto& values = *record.GetReflection();
  for (int i = 0; i < type.field_count(); ++i) {
    const FieldDescriptor* field = type.field(i);
    const bool isWhole = field->cpp_type() == FieldDescriptor::CPPTYPE_INT32;
    // Repeated fields are appended, not added place by place: {1, 2} and {3} give {1, 2, 3}.
    if (field->is_repeated()) {
      for (int at = 0; at < values.FieldSize(record, field); ++at)
        if (isWhole)
          values.AddInt32(&sum, field, values.GetRepeatedInt32(record, field, at));
        else
          values.AddFloat(&sum, field, values.GetRepeatedFloat(record, field, at));
    } else if (isWhole) {
      values.SetInt32(&sum, field, values.GetInt32(sum, field) + values.GetInt32(record, field));
    } else {
      values.SetFloat(&sum, field, values.GetFloat(sum, field) + values.GetFloat(record, field));
    }
  }
}

// A whole-second field rounds up, 12.3 to 13; a float one goes to the nearest hundredth, 12.346 to
// 12.35.
void DepthRecords::SetPlayTime(Message& record, float seconds) {
  const FieldDescriptor* field = record.GetDescriptor()->FindFieldByName("play_time");
  if (!field) return;
  // Some records have whole seconds, the last one begun.
  if (field->cpp_type() == FieldDescriptor::CPPTYPE_INT32)
    record.GetReflection()->SetInt32(&record, field, static_cast<int>(std::ceil(seconds)));
  else
    record.GetReflection()->SetFloat(&record, field, std::nearbyint(seconds * 100) / 100);
}

float DepthRecords::Put(wire::GameDepthData& data, const Message& record) {
  const auto& type = *data.GetDescriptor();
  const auto& fields = *record.GetDescriptor();
  int at = 0;
  while (at < type.field_count() && type.field(at)->message_type() != &fields) ++at;
  // Without a match nothing is copied, but the charted value is still returned.
  if (at < type.field_count())
    data.GetReflection()->MutableMessage(&data, type.field(at))->CopyFrom(record);
  else
    Log::WarnOnce("there is no field for " + fields.name(), type.name());
  // The field declared last must be a single float.
  return record.GetReflection()->GetFloat(record, fields.field(fields.field_count() - 1));
}
