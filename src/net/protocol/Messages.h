#pragma once

#include <google/protobuf/message.h>

#include "net/protocol/common.pb.h"

namespace wire {

class Msg_C2S;
class Msg_S2C;

// From the type of a record to its id and its place in the envelope, so that nobody names those.
// Every record type that travels by itself has exactly one id. Two ids need no record: the
// heartbeat SYSTEM_HEART, in both directions, and the push UPGRADE_GAME_CONFIG_S2C.

ProtoId IdOf(const google::protobuf::Descriptor& type);

template <class Record>
ProtoId IdOf() {
  static const ProtoId id = IdOf(*Record::descriptor());
  return id;
}

// An envelope with its id and the record. A request in which nothing is set needs no record.
Msg_C2S Wrap(const google::protobuf::Message& request);
Msg_S2C WrapReply(const google::protobuf::Message& reply);

const google::protobuf::Message* Payload(const Msg_C2S& envelope,
                                         const google::protobuf::Descriptor& type);
const google::protobuf::Message* Payload(const Msg_S2C& envelope,
                                         const google::protobuf::Descriptor& type);

// The record in an envelope, or null when it came without one.
template <class Record, class Envelope>
const Record* Payload(const Envelope& envelope) {
  return static_cast<const Record*>(Payload(envelope, *Record::descriptor()));
}

}  // namespace wire
