// Rest: everything may be used, and whoever stays for hours is reminded of a break.
#include "backend/GameServer.h"
#include "backend/Loop.h"
#include "backend/MessageAnswers.h"
#include "net/protocol/Messages.h"
#include "net/protocol/accounts.pb.h"
#include "net/protocol/content.pb.h"
#include "net/protocol/wrappers.pb.h"

namespace backend {
namespace {

wire::RequestRestGameIsUse_S2C Use(Call&, const wire::RequestRestGameIsUse_C2S& request) {
  wire::RequestRestGameIsUse_S2C reply;
  reply.set_type(request.type());
  reply.set_rest_parent_id(request.rest_parent_id());
  reply.set_rest_child_id(request.rest_child_id());
  reply.set_is_use(true);
  return reply;
}

// Until the user begins another connection, which has another number.
void RemindLater(Server& server, int64_t user, int connection, int hours) {
  constexpr double kHour = 3600;
  constexpr int kMinutes = 60;
  server.loop.After(kHour, [&server, user, connection, hours] {
    if (server.connections[user] != connection) return;
    wire::RequestUserRestReminder_S2C reminder;
    reminder.set_minutes(hours * kMinutes);
    server.game->Push(wire::WrapReply(reminder), user);
    RemindLater(server, user, connection, hours + 1);
  });
}

// Comes once, at the beginning of each connection.
void ReportAppInfo(Call& call, const wire::ReportAppInfo_C2S& request) {
  call.Save(request);
  RemindLater(call.server, call.user, ++call.server.connections[call.user], 1);
}

const MessageAnswers restAnswers{Use, ReportAppInfo};
}  // namespace
}  // namespace backend
