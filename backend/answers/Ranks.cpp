// The ranks: by brain value, by game, and in the weekly match, among all or among friends.
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <map>

#include "backend/Friends.h"
#include "backend/Match.h"
#include "backend/MessageAnswers.h"

namespace backend {
namespace {

double ScoreOf(World& world, Match& match, const wire::RankList_C2S& request, int64_t user) {
  const int id = request.rank_id();
  switch (request.rank_type()) {
    case wire::BRAIN_FRIENDS:
    case wire::BRAIN_WORLD:
      return world.StandingOf(user).ValueIn(static_cast<wire::BRAIN_TYPE>(id));
    case wire::GAME_FRIENDS:
    case wire::GAME_WORLD: {
      const auto& games = world.StandingOf(user).games;
      const auto found = games.find(id);
      return found == games.end() ? 0 : found->second.bestScore;
    }
    // Monday is 1, the Sunday before it 0. Before the week's first match its days are last week's.
    case wire::BRAIN_ACTIVE_TODAY: {
      const bool isLastWeek =
          id >= Match::kFirstDay && Match::WeekdayOf(World::Today()) < Match::kFirstDay;
      const int day = Match::MondayOf(isLastWeek ? 1 : 0) + id - 1;
      return match.ScoreOf(user, day, day);
    }
    case wire::BRAIN_ACTIVE_WEEK: {  // 0 is this one, -1 the last one
      const int monday = Match::MondayOf(-id);
      return match.ScoreOf(user, monday, monday + Match::kWeek - 1);
    }
    default:
      return 0;
  }
}

wire::RankInfo Row(Call& call, int64_t user, int place, double score, bool isWhole) {
  const wire::UserInfo info = call.server.accounts.Info(user);
  wire::RankInfo row;
  row.set_user_id(info.user_id());
  row.set_display_user_id(info.display_user_id());
  row.set_nick(info.nick());
  row.set_head_img_url(info.head_img_url());
  row.set_sex(info.sex());
  row.set_sort(place);
  char text[32];
  std::snprintf(text, sizeof text, isWhole ? "%.0f" : "%.1f", std::floor(score * 10) / 10);
  row.set_num(text);
  return row;
}

// Nobody without a score has a place, but in the match everybody who has played.
wire::RankList_S2C GetRanks(Call& call, const wire::RankList_C2S& request) {
  World& world = call.server.world;
  const auto type = request.rank_type();
  const bool isAmongFriends = type == wire::BRAIN_FRIENDS || type == wire::GAME_FRIENDS;
  const bool isWhole = type != wire::BRAIN_FRIENDS && type != wire::BRAIN_WORLD;
  std::vector<int64_t> friends;
  if (isAmongFriends) friends = Friends(call.server).Of(call.user);
  const bool isMatch = type == wire::BRAIN_ACTIVE_TODAY || type == wire::BRAIN_ACTIVE_WEEK;
  Match match(call.server);
  const auto score = [&](int64_t user) {
    if (isAmongFriends && user != call.user && std::ranges::find(friends, user) == friends.end())
      return 0.0;
    return ScoreOf(world, match, request, user);
  };
  const auto places = world.Ranked(score, isMatch ? Match::kNotPlayed : 0);
  // Alone among friends is no place to be proud of.
  const bool isAlone = isAmongFriends && places.size() == 1 && places[0].user == call.user;

  wire::RankList_S2C reply;
  reply.set_rank_type(type);
  reply.set_rank_id(request.rank_id());
  // In the lists of the match -1 means: hasn't played.
  *reply.mutable_current_user() = Row(call, call.user, isMatch ? -1 : 0, 0, isWhole);
  if (isMatch) reply.mutable_current_user()->set_num("-1");
  const int size = request.page_count(), first = (request.page() - 1) * size;
  for (int i = 0; i < static_cast<int>(places.size()); ++i) {
    const auto& [user, score] = places[static_cast<size_t>(i)];
    const bool isSeen = !isAlone && i >= first && i < first + size;
    if (!isSeen && user != call.user) continue;
    const wire::RankInfo row = Row(call, user, isAlone ? 0 : i + 1, score, isWhole);
    if (isSeen) *reply.add_ranks() = row;
    if (user == call.user) *reply.mutable_current_user() = row;
  }
  return reply;
}

// What the user has played last comes first.
wire::GetGameIdList_S2C GetRankedGames(Call& call, const wire::GetGameIdList_C2S& request) {
  World& world = call.server.world;
  std::vector<int> games;
  for (const Game& game : world.games.All())
    if (!game.isRest) games.push_back(game.id);
  std::map<int, int> lastPlays;
  int number = 0;
  for (const Play& play : world.PlaysOf(call.user, 0, World::Today()))
    lastPlays[play.game] = ++number;
  std::ranges::stable_sort(games, std::greater(), [&](int game) { return lastPlays[game]; });
  wire::GetGameIdList_S2C reply;
  reply.set_rank_type(request.rank_type());
  reply.mutable_game_id_list()->Assign(games.begin(), games.end());
  return reply;
}

const MessageAnswers ranksAnswers{GetRanks, GetRankedGames};
}  // namespace
}  // namespace backend
