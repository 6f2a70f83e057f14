// The message centre: lists, what a message says, reading, deleting, gifts, and which kinds the
// user wants to get.
#include "backend/Messages.h"

#include <algorithm>

#include "backend/MessageAnswers.h"
#include "net/protocol/content.pb.h"

namespace backend {
namespace {

// Lists, opens, marks and deletes a user's messages, pays out their gifts and keeps which kinds
// are switched off. The messages are reached through a Messages object made for each call; a
// change reads the whole message, alters it and saves it again. Lists and the unread count look
// only at the types that the request names. The points of gifts go into a record that the
// invitations also read.
wire::SystemMessageList_S2C GetMessages(Call& call, const wire::SystemMessageList_C2S& request) {
  const auto& types = request.message_type();
  wire::SystemMessageList_S2C reply;
  *reply.mutable_message_type() = types;
  // How many matching messages lie before the page: page 3 with 20 on each skips 40. A page below
  // 1 counts as the first.
  int before = (std::max(1, request.page()) - 1) * request.page_count();
  for (const auto& message : Messages(call.server).Of(call.user)) {
    const wire::SystemMessage& head = message.system_message();
    // The type is tested first, so only messages of the wanted types use up the number to skip.
    // With 40 to skip, the 41st match is the first one kept.
    if (std::ranges::find(types, head.system_message_type()) == types.end() || before-- > 0)
      continue;
    // Tested before adding, so a page_count of 0 gives an empty list.
    if (reply.system_message_list_size() == request.page_count()) break;
    *reply.add_system_message_list() = head;
  }
  return reply;
}

wire::SystemMessageDetail_S2C GetMessage(Call& call, const wire::SystemMessageDetail_C2S& request) {
  return Messages(call.server).Get(call.user, request.message_id());
}

wire::DelSystemMessage_S2C DeleteMessage(Call& call, const wire::DelSystemMessage_C2S& request) {
  wire::DelSystemMessage_S2C reply;
  reply.set_is_success(Messages(call.server).Delete(call.user, request.message_id()));
  return reply;
}

wire::FinishReadMessage_S2C ReadMessage(Call& call, const wire::FinishReadMessage_C2S& request) {
  Messages messages(call.server);
  wire::SystemMessageDetail_S2C message = messages.Get(call.user, request.id());
  // CountUnread looks at this same flag, so the message leaves the count once it is saved.
  message.mutable_system_message()->set_is_read(true);
  messages.Save(call.user, message);
  wire::FinishReadMessage_S2C reply;
  reply.set_is_success(true);
  return reply;
}

wire::RequestUnLookSystemMessageCount_S2C CountUnread(
    Call& call, const wire::RequestUnLookSystemMessageCount_C2S& request) {
  const auto& types = request.message_type();
  wire::RequestUnLookSystemMessageCount_S2C reply;
  *reply.mutable_message_type() = types;
  const auto all = Messages(call.server).Of(call.user);
  reply.set_count(static_cast<int>(std::ranges::count_if(all, [&](const auto& message) {
    const wire::SystemMessage& head = message.system_message();
    return !head.is_read() && std::ranges::find(types, head.system_message_type()) != types.end();
  })));
  return reply;
}

// Each once, and in time. Their points go to those that can be exchanged for prizes.
wire::ReceiveGifts_S2C TakeGifts(Call& call, const wire::ReceiveGifts_C2S& request) {
  Messages messages(call.server);
  wire::SystemMessageDetail_S2C message = messages.Get(call.user, request.system_message_id());
  wire::ReceiveGifts_S2C reply;
  reply.set_system_message_id(request.system_message_id());
  // A message without gifts, one already emptied and one that is too old are all refused, and
  // nothing is saved then.
  reply.set_result(message.gifts_size() > 0 && !message.received() && !message.expired());
  if (!reply.result()) {
    reply.set_code(wire::ERROR_PARAM);
    return reply;
  }
  // The record that PointsOf reads; its other fields are not used for the balance.
  auto points = call.Load<wire::RequestInvitePointsDetails_S2C>();
  // The first parameter of a gift is its number of points, written as text. With 30 points so far,
  // gifts of 50 and 20 make 100.
  for (const wire::Gift& gift : message.gifts())
    points.set_points_value(points.points_value() + std::stoi(gift.language_params(0)));
  call.Save(points);
  // This mark is what makes a second request for the same gifts fail above.
  message.set_received(true);
  messages.Save(call.user, message);
  return reply;
}

// Everything is switched on until the user says otherwise; kept is what was switched off.
wire::RequestMessageListChannel_S2C GetSwitches(
    Call& call, const wire::RequestMessageListChannel_C2S& request) {
  const auto off = call.Load<wire::ResetMessageListChannel_C2S>().close_list();
  wire::RequestMessageListChannel_S2C reply;
  *reply.mutable_list() = request.list();
  // One answer for each type asked, in the same order: with 3 switched off, a request for 2 and 3
  // gets true and false.
  for (const int type : request.list())
    reply.add_status_list(std::ranges::find(off, type) == off.end());
  return reply;
}

wire::ResetMessageListChannel_S2C SetSwitches(Call& call,
                                              const wire::ResetMessageListChannel_C2S& request) {
  // The request may name only some types, so what was off before is carried over unless it is
  // mentioned. With 2 and 5 off, opening 5 and closing 3 leaves 3 and 2 off.
  const auto before = call.Load<wire::ResetMessageListChannel_C2S>();
  wire::ResetMessageListChannel_C2S off;
  *off.mutable_close_list() = request.close_list();
  const auto isIn = [](const auto& list, int type) {
    return std::ranges::find(list, type) != list.end();
  };
  // A type in open_list is left out because it is now on, and one in close_list because it is
  // already copied and would be there twice. A type in both ends up off.
  for (const int type : before.close_list())
    if (!isIn(request.open_list(), type) && !isIn(request.close_list(), type))
      off.mutable_close_list()->Add(type);
  call.Save(off);
  wire::ResetMessageListChannel_S2C reply;
  reply.set_result(true);
  return reply;
}

const MessageAnswers messagesAnswers{GetMessages, GetMessage, DeleteMessage, ReadMessage,
                                     CountUnread, TakeGifts,  GetSwitches,   SetSwitches};
}  // namespace
}  // namespace backend
