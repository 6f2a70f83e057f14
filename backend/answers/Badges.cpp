// The badges: the wall, the news of a new one, and where else they are shown.
#include "backend/Badges.h"

#include <algorithm>

#include "backend/GameServer.h"
#include "backend/MessageAnswers.h"
#include "backend/Plans.h"
#include "net/protocol/Messages.h"
#include "net/protocol/accounts.pb.h"
#include "net/protocol/games.pb.h"
#include "net/protocol/training.pb.h"
#include "net/protocol/wrappers.pb.h"

namespace backend {
namespace {

// Lists every badge of the requested type, earned or not: one that isn't among the user's own goes
// out with day 0. A user id that isn't found falls back to the caller, so asking for oneself needs
// no id.
wire::AchievementInfoList_S2C GetBadges(Call& call, const wire::AchievementInfoList_C2S& request) {
  const int64_t user = call.server.accounts.FindUser(std::to_string(request.user_id()), "");
  Badges badges(call.server);
  const auto earned = badges.Of(user ? user : call.user);
  wire::AchievementInfoList_S2C reply;
  reply.set_emblem_type_enum(request.emblem_type_enum());
  for (const int id : Badges::All(request.emblem_type_enum())) {
    const auto own = std::ranges::find(earned, id, &Badges::Earned::id);
    *reply.add_achievement_infos() = badges.Info(id, own == earned.end() ? 0 : own->day);
  }
  return reply;
}

// A play has been settled: whatever it brought is told.
void TellNew(Call& call) {
  // The wire message doubles as the stored record of what this user has been told already, kept
  // under a name of its own.
  const std::string name = "badges";
  auto known = call.Load<wire::AchievementInfoList_S2C>(name);
  Badges badges(call.server);
  for (const Badges::Earned& each : badges.Of(call.user)) {
    // Compared by id alone, so a badge is told once, even if its day comes out different later.
    if (std::ranges::find(known.achievement_infos(), each.id, &wire::AchievementInfo::emblem_id) !=
        known.achievement_infos().end())
      continue;
    wire::UnlockAchievement_S2C push;
    *push.mutable_achievement_info() = badges.Info(each.id, each.day);
    *known.add_achievement_infos() = push.achievement_info();
    call.server.game->Push(wire::WrapReply(push), call.user);
  }
  known.set_emblem_type_enum(wire::EMBLEM_TYPE_UNKNOWN);
  // Without this save, the next settled play would announce the same badges again.
  call.Save(known, name);
}

void AfterGame(Call& call, wire::Settle_S2C&) { TellNew(call); }
void AfterTraining(Call& call, wire::TrainSettle_S2C&) { TellNew(call); }

// What has come since the day of the plan.
void AddToResult(Call& call, wire::RequestTrainingReport_S2C& reply) {
  Badges badges(call.server);
  const int day = Plans(call.server).CurrentDay(call.user, wire::DAILY);
  // The day of the plan itself counts too: with a plan of day 100, badges of days 100 and 101 are
  // added and one of day 99 isn't.
  for (const Badges::Earned& each : badges.Of(call.user))
    if (each.day >= day) *reply.add_achievement_infos() = badges.Info(each.id, each.day);
}

// The newest first.
void AddToProfile(Call& call, wire::UserInfo& info) {
  constexpr int kShown = 5;
  Badges badges(call.server);
  // Walking backwards gives the newest first only as long as `Of` lists the oldest first. Once
  // five are in the message, the rest of the walk adds nothing.
  const auto earned = badges.Of(call.server.accounts.FindUser(info.user_id(), ""));
  for (auto each = earned.rbegin(); each != earned.rend(); ++each)
    if (info.achievement_infos_size() < kShown)
      *info.add_achievement_infos() = badges.Info(each->id, each->day);
}

const MessageAnswers badgesAnswers{GetBadges};
const Additions badgesAdditions{AfterGame, AfterTraining, AddToResult, AddToProfile};
}  // namespace
}  // namespace backend
