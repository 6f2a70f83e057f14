// What somebody's training has brought: brain values, their curves, the place among all users, the
// progress in every game, comparisons. All of it follows from the plays.
#include <algorithm>
#include <cmath>

#include "backend/Days.h"
#include "backend/MessageAnswers.h"
#include "net/protocol/reports.pb.h"

namespace backend {
namespace {

// Works out a user's progress anew for each request, from the standings that the world gives for a
// user and a day. Curves take one user on several days, the distribution takes all users today,
// and comparisons average a group and set it beside the caller. Nothing is stored here. The order
// of this list is also the order of the curves and averages in the replies, and the sum has to
// stay first, because the averages fill in its bar by position.
constexpr wire::BRAIN_TYPE kCurves[] = {wire::BRAIN_SUM, wire::MEMORY,   wire::CALCULATE,
                                        wire::FOCUS,     wire::REACTION, wire::REASONING,
                                        wire::SPATIAL};

// An id that finds nobody means the caller, so these requests always get somebody's values.
// Comparing with a friend doesn't use this, as there an unknown id has to be refused.
int64_t AskedUser(Call& call, const std::string& id) {
  const int64_t asked = call.server.accounts.FindUser(id, "");
  return asked ? asked : call.user;
}

// The smallest of 1, 2, 5, 10, 20, … that isn't less.
int RoundStep(double least) {
  int step = 1;
  // The factors are 2, 2.5 and 2 in turn, written as 4 / 2 and 5 / 2 to stay in whole numbers: 1,
  // 2, 5, 10, 20, 50. A least of 22.5 gives 50; 0 gives 1, so the result can be divided by.
  for (int i = 0; step < least; ++i) step = step * (i % 3 == 1 ? 5 : 4) / 2;
  return step;
}

wire::GetBrainValue_S2C GetBrainValue(Call& call, const wire::GetBrainValue_C2S& request) {
  const int64_t user = AskedUser(call, request.user_id());
  wire::GetBrainValue_S2C reply;
  *reply.mutable_brain_value() = call.server.world.ValueOf(user);
  // The number of the user whose values these are, which is the caller's when the asked id wasn't
  // found.
  reply.set_user_id(std::to_string(user));
  return reply;
}

// Whoever began in between starts there, and not with a row of nothing; from the last point before
// that, where it takes one more for a line.
wire::RequestBrainCurve_S2C GetCurves(Call& call, const wire::RequestBrainCurve_C2S& request) {
  constexpr int kLongest = 366;
  // Any unit other than day and week counts as 30 days.
  const int step = request.unit() == wire::DAY ? 1 : request.unit() == wire::WEEK ? 7 : 30;
  std::vector<World::Standing> points;
  // Counts back in whole steps and always ends today. 30 days in weeks give 30 / 7 = 4, so the
  // points lie 28, 21, 14, 7 and 0 days back.
  for (int back = std::clamp(request.days(), 0, kLongest) / step; back >= 0; --back) {
    const auto standing = call.server.world.StandingOf(call.user, World::Today() - back * step);
    // While there is only an empty point, the next empty one replaces it. Days trained of 0, 0, 3,
    // 4 leave 0, 3, 4, and the check after the loop then drops the 0; 0, 0, 3 leave 0, 3, which
    // stay as the two ends of a line.
    if (points.size() == 1 && standing.days == 0) points.clear();
    points.push_back(standing);
  }
  if (points.size() > 2 && points.front().days == 0) points.erase(points.begin());
  wire::RequestBrainCurve_S2C reply;
  for (const wire::BRAIN_TYPE ability : kCurves) {
    wire::BrainCurve& curve = *reply.add_brain_curves();
    curve.set_unit(request.unit());
    curve.set_brain_type(ability);
    for (const auto& standing : points)
      curve.add_data(static_cast<float>(standing.ValueIn(ability)));
    // Today's value goes out as the current score and is taken off the curve at the end. It has to
    // stay in until then, because the scale must cover it too.
    curve.set_current_score(curve.data(curve.data_size() - 1));
    const auto [least, most] = std::ranges::minmax(curve.data());
    // About four lines between the lowest and the highest value. From 40 to 130 that is 90 / 4 =
    // 22.5, rounded up to 50, and the top becomes (130 / 50 + 1) * 50 = 150, always above the
    // highest value.
    const int line = RoundStep((most - least) / 4);
    curve.set_y_max((static_cast<int>(std::round(most)) / line + 1) * line);
    curve.mutable_data()->RemoveLast();
  }
  return reply;
}

// Twelve bands over the values of all who train, with a label at every third edge.
wire::RequestBrainDistribute_S2C GetDistribution(Call& call,
                                                 const wire::RequestBrainDistribute_C2S&) {
  constexpr int kBands = 12, kBandsToALabel = 3, kRoundTo = 10;
  World& world = call.server.world;
  // Whole, as the curve shows them: here the app would cut them.
  const auto valueOf = [&](int64_t user) {
    return std::round(static_cast<float>(world.StandingOf(user).ValueIn(wire::BRAIN_SUM)));
  };
  std::vector<double> values;
  const double own = valueOf(call.user);
  // People with nothing yet are left out, except the caller, so there is at least one value to
  // take the limits from.
  for (const int64_t user : world.Everybody())
    if (const double value = valueOf(user); value > 0 || user == call.user) values.push_back(value);
  const auto [least, most] = std::ranges::minmax(values);
  int width = 0, start = 0;
  // Widens the bands until the highest value lies below the last edge. For values from 37 to 250,
  // a width of 10 covers 30 to 150, which is too little; 20 covers 20 to 260. The start moves with
  // the width, so it must be worked out again each time.
  do {
    width += kRoundTo;
    start = static_cast<int>(least) / width * width;
  } while (start + kBands * width <= most);

  const auto bandOf = [&](double value) { return (static_cast<int>(value) - start) / width; };
  std::array<int, kBands> people{};
  for (const double value : values) ++people.at(static_cast<size_t>(bandOf(value)));
  wire::RequestBrainDistribute_S2C reply;
  for (int i = 0; i < kBands; ++i) {
    wire::BrainDistribute& band = *reply.add_data();
    band.set_min(static_cast<float>(start + i * width));
    band.set_max(static_cast<float>(start + (i + 1) * width));
    // Relative to the fullest band, which gets 1. That band has at least the caller in it, so this
    // never divides by zero.
    band.set_proportion(static_cast<float>(people.at(static_cast<size_t>(i))) /
                        static_cast<float>(std::ranges::max(people)));
  }
  *reply.mutable_current_user() = reply.data(bandOf(own));
  reply.set_score(static_cast<float>(own));
  // Includes the last edge, hence five labels: 20, 80, 140, 200 and 260 in the example above.
  for (int i = 0; i <= kBands; i += kBandsToALabel) reply.add_x_values(start + i * width);
  return reply;
}

// How far up its levels somebody is in each game. All games are open to everybody.
wire::GameProcess_S2C GetGameProcess(Call& call, const wire::GameProcess_C2S& request) {
  World& world = call.server.world;
  const World::Standing standing = world.StandingOf(AskedUser(call, request.user_id()));
  wire::GameProcess_S2C reply;
  for (const wire::BRAIN_TYPE ability : World::kAbilities)
    for (const Game& game : world.games.All()) {
      // Only games with levels to climb are shown.
      if (game.ability != ability || game.isRest || game.challenge.empty()) continue;
      const auto played = standing.games.find(game.id);
      // Counts levels won, not just played; a game never played is listed with 0.
      const int level = played == standing.games.end() ? 0 : played->second.highestLevelWon;
      wire::GameProcess& progress = *reply.add_game_process_list();
      progress.set_game_id(game.id);
      progress.set_brain_type(ability);
      progress.set_process(
          std::min(1.f, static_cast<float>(level) / static_cast<float>(game.LastLevel())));
      progress.set_is_locked(false);
    }
  return reply;
}

// The average of these users in each ability, and in all.
google::protobuf::RepeatedPtrField<wire::BrainCompare> AverageOf(
    World& world, const std::vector<int64_t>& users) {
  google::protobuf::RepeatedPtrField<wire::BrainCompare> averages;
  // Collects the bars of the single abilities; the sum's own bar is left out, since it is replaced
  // by their average.
  float bars = 0;
  for (const wire::BRAIN_TYPE ability : kCurves) {
    double sum = 0;
    for (const int64_t user : users) sum += world.StandingOf(user).ValueIn(ability);
    // A group with nobody in it gives zeros.
    const double value = users.empty() ? 0 : sum / static_cast<double>(users.size());
    wire::BrainCompare& average = *averages.Add();
    average.set_type(ability);
    average.set_value(static_cast<float>(value));
    average.set_process(World::BarOf(value));
    if (ability != wire::BRAIN_SUM) bars += average.process();
  }
  // For all of them: how far the six bars are on average.
  averages[0].set_process(bars / std::size(World::kAbilities));
  return averages;
}

wire::RequestBrainProgress_S2C GetProgress(Call& call,
                                           const wire::RequestBrainProgress_C2S& request) {
  wire::RequestBrainProgress_S2C reply;
  *reply.mutable_data() = AverageOf(call.server.world, {AskedUser(call, request.user_id())});
  return reply;
}

// The age groups begin with these ages; the table of groups has a name for each.
constexpr int kAges[] = {0, 18, 25, 35, 45, 55};

int AgeGroupOf(int64_t birthday) {
  constexpr double kDaysInYear = 365.2425;
  const int age = static_cast<int>((World::Today() - DayOfDate(birthday)) / kDaysInYear);
  // Groups count from 1, as this is the number of starting ages not above the age: 24 gives 2, 25
  // gives 3. A birthday in the future counts as age 0, so the result is never 0.
  return static_cast<int>(std::ranges::upper_bound(kAges, std::max(0, age)) - std::begin(kAges));
}

wire::BrainCompare_S2C Compare(Call& call, const wire::BrainCompare_C2S& request) {
  World& world = call.server.world;
  std::vector<int64_t> group;
  if (request.brain_compare_type() == wire::FRIEND_COMPARE) {
    const int64_t other = call.server.accounts.FindUser(request.friend_id(), "");
    if (!other) throw Refusal{wire::ERROR_PARAM};
    group.push_back(other);
  } else {
    for (const int64_t user : world.Everybody()) {
      const wire::UserInfo info = call.server.accounts.Info(user);
      // Whoever gave no birthday is in no age group. Every type besides friend and age compares by
      // profession.
      const bool isInGroup =
          request.brain_compare_type() == wire::AGE
              ? info.birthday() && AgeGroupOf(info.birthday()) == request.age_id()
              : info.job() == People::Profession(request.professional());
      // The caller stays out of the group, so that nobody is compared with themselves.
      if (user != call.user && isInGroup) group.push_back(user);
    }
  }
  wire::BrainCompare_S2C reply;
  reply.set_brain_compare_type(request.brain_compare_type());
  *reply.mutable_brain_compare_user() = AverageOf(world, {call.user});
  *reply.mutable_brain_compare_all() = AverageOf(world, group);
  return reply;
}

const MessageAnswers growthAnswers{GetBrainValue,  GetCurves,   GetDistribution,
                                   GetGameProcess, GetProgress, Compare};
}  // namespace
}  // namespace backend
