// The plan of the day, the programmes, what they have brought, and the lists of games.
#include <algorithm>
#include <cmath>
#include <set>

#include "backend/Days.h"
#include "backend/MessageAnswers.h"
#include "backend/Plans.h"
#include "engine/Clock.h"

namespace backend {
namespace {

// Answers the app's requests about daily plans, programmes, targets and game lists, working from
// the plans in Plans and the plays and standings in World. Handlers share helpers, so that Header
// gives GetToday and GetPlan the same figures and AllGames feeds both the list and the banners.
// SetTarget is the one handler that saves its request, which GetTarget loads later. AddNextGame
// answers no request of its own: it is registered as an addition and fills in a TrainSettle reply
// whose training type has to be set already.
constexpr int kMinutesPerGame = 2;

// Today's header; its title is a text of the app.
wire::TrainingListItem Header(Call& call, const std::vector<Plans::Entry>& plan) {
  World& world = call.server.world;
  const int day = World::Today(), count = static_cast<int>(plan.size());
  const int done = Plans::DoneIn(plan);
  const auto everybody = world.Everybody();
  wire::TrainingListItem header;
  header.set_id(wire::DAILY);
  header.set_count(count);
  // With 4 games and 1 of them done, this gives 3 left, 8 minutes and a progress of 0.25; the
  // minutes cover the whole plan, done games too.
  header.set_remaining_games(count - done);
  header.set_estimate_time(count * kMinutesPerGame);
  header.set_train_process(count ? static_cast<float>(done) / static_cast<float>(count) : 0);
  header.set_train_people_count(static_cast<int>(std::ranges::count_if(
      everybody, [&](int64_t user) { return !world.PlaysOf(user, day, day).empty(); })));
  header.set_title(700100031);
  header.set_desc(700100034);
  return header;
}

// Days in a row, today or yesterday the last one.
int DaysInARow(World& world, int64_t user) {
  int day = World::Today(), days = 0;
  // A day without a play so far does not end the row yet, so counting starts at yesterday. With
  // today 100 and plays on 98 and 99 but not 97, day becomes 99 and the loop stops at 2.
  if (world.PlaysOf(user, day, day).empty()) --day;
  while (!world.PlaysOf(user, day - days, day - days).empty()) ++days;
  return days;
}

// How much somebody has trained in the seven days until today, 0 to 100; also without the last of
// them, which shows what these have brought. In tenths: the app cuts the value, but not what has
// come to it.
float Vitality(World& world, int64_t user, int lastDay = World::Today()) {
  int seconds = 0;
  // The window starts six days before today whatever lastDay is, so an earlier lastDay leaves out
  // plays at its end and moves nothing at its start.
  for (const Play& play : world.PlaysOf(user, World::Today() - 6, lastDay)) seconds += play.seconds;
  constexpr float kHalfWay = 20 * 60;
  // Rises ever more slowly towards 100: 600 seconds give 33.3, 1200 give 50 and 3600 give 75. No
  // plays give 0, as kHalfWay keeps the divisor above zero.
  return std::round(1000 * static_cast<float>(seconds) / (static_cast<float>(seconds) + kHalfWay)) /
         10;
}

// Whoever has come without a number or a messenger hears that the results are on this phone alone.
void TellVisitor(Call& call) {
  wire::GuestLoginReminder_S2C reminder;
  reminder.set_is_guest(call.server.accounts.Info(call.user).login_channel_enum() == wire::GUEST);
  reminder.set_already_reminder(false);
  call.Send(reminder);
}

wire::TrainInfo_S2C GetFigures(Call& call, const wire::TrainInfo_C2S&) {
  // Goes out as a message of its own before the reply, to users who are no guests as well, with
  // is_guest false.
  TellVisitor(call);
  World& world = call.server.world;
  const auto plan = Plans(call.server).Of(call.user, wire::DAILY);
  wire::TrainInfo_S2C reply;
  reply.set_add_up_days(world.StandingOf(call.user).days);
  reply.set_combo_days(DaysInARow(world, call.user));
  reply.set_remaining_games(static_cast<int>(plan.size()) - Plans::DoneIn(plan));
  const wire::BrainValue value = world.ValueOf(call.user);
  reply.set_surpass_percent(static_cast<int>(std::lround(100 * value.brain_surpass())));
  reply.set_brain_vitality(static_cast<int>(std::lround(Vitality(world, call.user))));
  reply.set_data_time("");
  reply.set_brain_vitality_des("");
  return reply;
}

wire::TodayTrainInfo_S2C GetToday(Call& call, const wire::TodayTrainInfo_C2S&) {
  wire::TodayTrainInfo_S2C reply;
  *reply.mutable_training_info() = Header(call, Plans(call.server).Of(call.user, wire::DAILY));
  return reply;
}

void AddGames(Call& call, wire::TrainSchemeEnum scheme, const std::vector<Plans::Entry>& plan,
              google::protobuf::RepeatedPtrField<wire::TrainItem>& items) {
  World& world = call.server.world;
  for (const Plans::Entry& entry : plan) {
    const Game& game = world.games.Of(entry.game);
    const wire::GameMode mode = Plans::ModeOf(scheme, game);
    const int level = world.NextLevel(call.user, game, mode, scheme);
    wire::TrainItem& item = *items.Add();
    item.set_game_id(entry.game);
    item.set_lv(level);
    // Play without limit belongs to no grade, and 0 says so.
    item.set_grade_id(mode == wire::UN_LIMIT ? 0 : world.games.GradeOf(game, level).id);
    item.set_is_finish(entry.isDone);
  }
}

wire::RequestTrainInfo_S2C GetPlan(Call& call, const wire::RequestTrainInfo_C2S&) {
  // Read once for both header and list, so that their counts agree.
  const auto plan = Plans(call.server).Of(call.user, wire::DAILY);
  wire::RequestTrainInfo_S2C reply;
  reply.set_id(wire::DAILY);
  *reply.mutable_training_info() = Header(call, plan);
  AddGames(call, wire::DAILY, plan, *reply.mutable_train_item_list());
  return reply;
}

wire::RequestMemberTrainInfo_S2C GetProgramme(Call& call,
                                              const wire::RequestMemberTrainInfo_C2S& request) {
  wire::RequestMemberTrainInfo_S2C reply;
  reply.set_id(request.id());
  AddGames(call, request.id(), Plans(call.server).Of(call.user, request.id()),
           *reply.mutable_train_item_list());
  return reply;
}

// The best play of each game of a day's plan since then, and whether it beat all earlier ones.
void AddTrainedGames(Call& call, int day, wire::RequestTrainingReport_S2C& reply) {
  World& world = call.server.world;
  const auto since = world.PlaysOf(call.user, day, World::Today());
  if (since.empty()) return;
  // Ends the day before, so that no play counts both as new and as the record it has to beat.
  const auto before = world.PlaysOf(call.user, 0, day - 1);
  const auto best = [](const std::vector<Play>& plays, int game) {
    // Tells a game without a ranked play from one with a score of 0.
    int score = -1;
    for (const Play& play : plays)
      if (play.game == game && Play::IsRanked(play.mode)) score = std::max(score, play.score);
    return score;
  };
  // The plan of that day, which after midnight is no longer today's.
  for (const Plans::Entry& entry : Plans(call.server).Of(call.user, wire::DAILY, day)) {
    if (!entry.isDone) continue;
    const int score = best(since, entry.game), earlier = best(before, entry.game);
    wire::TrainItemSimpleSettle& item = *reply.add_items();
    item.set_game_id(entry.game);
    item.set_has_play(true);
    item.set_score(score);
    // A first ranked play sets no record, nor does an equal score: 95 after 80 counts, 80 after 80
    // does not.
    item.set_is_new_record(earlier >= 0 && score > earlier);
    item.set_train_type(wire::DAILY);
  }
}

// Of the plan that was trained last, from its day until today: it may have ended after midnight.
wire::RequestTrainingReport_S2C GetResult(Call& call, const wire::RequestTrainingReport_C2S&) {
  World& world = call.server.world;
  const int day = Plans(call.server).CurrentDay(call.user, wire::DAILY);
  // The state at the end of the day before the plan is what the gains are measured against, for
  // the values and the vitality alike.
  const World::Standing before = world.StandingOf(call.user, day - 1);
  const World::Standing after = world.StandingOf(call.user);
  wire::RequestTrainingReport_S2C reply;
  reply.set_old_brain_value(static_cast<float>(before.ValueIn(wire::BRAIN_SUM)));
  reply.set_new_brain_value(static_cast<float>(after.ValueIn(wire::BRAIN_SUM)));
  reply.set_old_brain_vitality(Vitality(world, call.user, day - 1));
  reply.set_new_brain_vitality(Vitality(world, call.user));
  for (const wire::BRAIN_TYPE ability : World::kAbilities) {
    if (after.ValueIn(ability) == before.ValueIn(ability)) continue;
    wire::BrainChangeItem& change = *reply.add_brain_change_items();
    change.set_brain_type(ability);
    change.set_old_value(static_cast<float>(before.ValueIn(ability)));
    change.set_new_value(static_cast<float>(after.ValueIn(ability)));
    change.set_brain_process(World::BarOf(after.ValueIn(ability)));
  }
  for (int each = World::Today() - 6; each <= World::Today(); ++each)
    reply.add_week_record(!world.PlaysOf(call.user, each, each).empty());
  AddTrainedGames(call, day, reply);
  call.Complete(reply);
  return reply;
}

wire::RequestTrainTotalDays_S2C GetDays(Call& call,
                                        const wire::RequestTrainTotalDays_C2S& request) {
  // A set, since several plays on one day count as one day.
  std::set<int> days;
  const int since = DayOfDate(request.start_time());
  for (const Play& play : call.server.world.PlaysOf(call.user, since, World::Today()))
    days.insert(play.day);
  wire::RequestTrainTotalDays_S2C reply;
  reply.set_days(static_cast<int>(days.size()));
  reply.set_flag(request.flag());
  return reply;
}

// What comes after a game of a plan or a programme. Midnight takes nothing away that was begun.
void AddNextGame(Call& call, wire::TrainSettle_S2C& reply) {
  Plans plans(call.server);
  const auto plan =
      plans.Of(call.user, reply.train_type(), plans.CurrentDay(call.user, reply.train_type()));
  // Without a plan the reply keeps its fields as they came.
  if (plan.empty()) return;
  reply.set_next_game_id(Plans::NextIn(plan));
  reply.set_all_game_num(static_cast<int>(plan.size()));
  reply.set_remaining_game_num(Plans::DoneIn(plan));
  // NextIn is below zero once nothing is left to play. A programme is never reported as finished
  // here.
  reply.set_is_train_finish(reply.train_type() == wire::DAILY && Plans::NextIn(plan) < 0);
}

// ---- Target and strength

// Who trains more gets further, sooner. Whoever is there already is led to the next ten percent,
// but never to where nobody can be.
wire::TrainStrength StrengthOf(Call& call, wire::TrainStrengthEnum strength) {
  wire::TrainStrength reply;
  reply.set_train_strength_enum(strength);
  // Values below LOW count as LOW. A step of 1 gives a cycle of 60 and a target from 60 percent
  // up, a step of 2 gives 45 and 70.
  const int step = std::max<int>(strength, wire::TRAIN_STRENGTH_ENUM_LOW);
  reply.set_cycle(75 - 15 * step);
  const float ahead = call.server.world.ValueOf(call.user).brain_surpass();
  // With step 1 and 0.72 of the others behind, tens goes from 6 to 8 and the target is 0.8. With
  // 0.95 it reaches 10, where the loop ends and the cap below turns 1.0 into 0.99.
  int tens = 5 + step;
  while (tens < 10 && 10 * ahead >= static_cast<float>(tens)) ++tens;
  reply.set_target(std::min(static_cast<float>(tens) / 10, 0.99f));
  return reply;
}

wire::RequestUserAttention_S2C GetTarget(Call& call, const wire::RequestUserAttention_C2S&) {
  // The strength is stored, but the target is worked out anew at each request, so it moves as the
  // user gets ahead.
  const auto wanted = call.Load<wire::ReportUserAttention_C2S>();
  wire::RequestUserAttention_S2C reply;
  *reply.mutable_type() = wanted.type();
  *reply.mutable_train_strength() =
      StrengthOf(call, wanted.has_train_strength_enum() ? wanted.train_strength_enum()
                                                        : wire::TRAIN_STRENGTH_ENUM_LOW);
  return reply;
}

wire::ReportUserAttention_S2C SetTarget(Call& call, const wire::ReportUserAttention_C2S& request) {
  wire::ReportUserAttention_S2C reply;
  // Exactly two different types are wanted. Anything else is refused with an error code and leaves
  // the earlier choice in place.
  reply.set_result(request.type_size() == 2 && request.type(0) != request.type(1));
  if (reply.result())
    call.Save(request);
  else
    reply.set_code(wire::ERROR_PARAM);
  return reply;
}

wire::RequestTrainStrength_S2C GetStrength(Call& call,
                                           const wire::RequestTrainStrength_C2S& request) {
  wire::RequestTrainStrength_S2C reply;
  *reply.mutable_train_strength() = StrengthOf(call, request.train_strength_enum());
  return reply;
}

// ---- Lists of games

// The newest games carry a mark until they have been played once.
constexpr size_t kNewGames = 3;

std::vector<wire::GameInfo> AllGames(Call& call) {
  World& world = call.server.world;
  // How many people have played each game: a person counts once for a game, however often it was
  // played.
  std::map<int, int> players;
  for (const int64_t user : world.Everybody())
    for (const auto& [game, standing] : world.StandingOf(user).games) ++players[game];
  const auto& games = world.games.All();
  const World::Standing standing = world.StandingOf(call.user);
  std::vector<wire::GameInfo> infos;
  for (size_t i = 0; i < games.size(); ++i) {
    wire::GameInfo& info = infos.emplace_back();
    info.set_game_id(games[i].id);
    info.set_game_type_id(games[i].ability);
    info.set_unlock(true);
    info.set_play_people_num(players[games[i].id]);
    // Added on the left, because games.size() - kNewGames would wrap in a table of fewer than
    // three. Of 10 games, places 7 to 9 are new.
    info.set_new_game(i + kNewGames >= games.size() && !standing.games.contains(games[i].id));
  }
  return infos;
}

wire::GetGameInfoList_S2C GetGames(Call& call, const wire::GetGameInfoList_C2S&) {
  wire::GetGameInfoList_S2C reply;
  reply.set_is_all_record(true);
  for (const wire::GameInfo& info : AllGames(call)) {
    const bool isRest = call.server.world.games.Of(info.game_id()).isRest;
    *(isRest ? reply.add_relax_game_list() : reply.add_game_info()) = info;
  }
  return reply;
}

// Three games, others every day.
wire::RequestBannerList_S2C GetBanners(Call& call, const wire::RequestBannerList_C2S&) {
  constexpr size_t kBanners = 3;
  const auto games = AllGames(call);
  wire::RequestBannerList_S2C reply;
  // The start moves on by one place a day. With 20 games, day 100 shows places 0, 5 and 10, and
  // day 101 shows 1, 6 and 11. An empty table runs no round, so the remainder is never taken by
  // zero.
  for (size_t i = 0; i < std::min(kBanners, games.size()); ++i) {
    wire::Banner& banner = *reply.add_banners();
    banner.set_type(wire::BANNER_TYPE_GAME);
    *banner.mutable_game() = games[(static_cast<size_t>(World::Today()) + 5 * i) % games.size()];
  }
  return reply;
}

// The invitation of friends goes on for a month after the registration.
wire::RequestActiveInfo_S2C GetActivity(Call& call, const wire::RequestActiveInfo_C2S&) {
  wire::RequestActiveInfo_S2C reply;
  reply.set_end_time(call.server.accounts.Info(call.user).create_time() + 30 * kDay);
  return reply;
}

const MessageAnswers trainingAnswers{GetFigures,  GetToday, GetPlan,    GetProgramme,
                                     GetResult,   GetDays,  GetTarget,  SetTarget,
                                     GetStrength, GetGames, GetBanners, GetActivity};
const Additions trainingAdditions{AddNextGame};
}  // namespace
}  // namespace backend
