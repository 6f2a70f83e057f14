// The weekly match: its games, the tickets, and who may join.
#include "backend/Match.h"

#include "backend/MessageAnswers.h"
#include "engine/Clock.h"
#include "net/protocol/training.pb.h"

namespace backend {
namespace {

// Reports the games of this week with the user's tickets and places, and decides whether the user
// may join now. Each answer builds a Match on the server and asks it afresh, so nothing is kept
// here between calls. TellStatus does not answer a message itself but adds the state of the match
// to a page that is passed in.
wire::RequestActiveDetail_S2C GetMatch(Call& call, const wire::RequestActiveDetail_C2S&) {
  Match match(call.server);
  const int today = World::Today(), monday = Match::MondayOf(0);
  const int64_t now = engine::Clock::UnixMillis();
  wire::RequestActiveDetail_S2C reply;
  for (int weekday = Match::kFirstDay; weekday <= Match::kLastDay; ++weekday) {
    // Weekday 1 is the Monday itself, so weekday 3 is the day monday + 2.
    const Match::Game game = match.GameOf(monday + weekday - 1);
    wire::ActiveGame& row = *reply.add_game_list();
    row.set_game_id(game.id);
    row.set_start_time(game.from);
    row.set_end_time(game.until);
    // The start belongs to the game and the end does not: at exactly game.until it is finished.
    row.set_status(now < game.from    ? wire::ACTIVE_GAME_STATUS_NOT_START
                   : now < game.until ? wire::ACTIVE_GAME_STATUS_START
                                      : wire::ACTIVE_GAME_STATUS_FINISH);
  }
  reply.set_ticket_num(match.Tickets(call.user));
  reply.set_top_today(match.PlaceOf(call.user, today, today));
  // The same question as for today, but over the days from Monday up to now.
  reply.set_top_week(match.PlaceOf(call.user, monday, today));
  reply.set_finish_share(match.HasShared(call.user));
  reply.set_enable(true);
  return reply;
}

wire::RequestJoinActive_S2C Join(Call& call, const wire::RequestJoinActive_C2S&) {
  Match match(call.server);
  const auto game = match.Now();
  wire::RequestJoinActive_S2C reply;
  reply.set_result(game && match.Tickets(call.user));
  reply.set_finish_share(match.HasShared(call.user));
  // The game is read only when there is one, since result is false without it. Otherwise the code
  // tells the two reasons apart: a game without tickets left, or no game at all.
  if (reply.result())
    reply.set_game_id(game->id);
  else
    reply.set_code(game ? wire::ERROR_ACTIVE_TICKET_COUNT : wire::ERROR_ACTIVE_GAME_ERROR);
  return reply;
}

void TellStatus(Call& call, wire::RequestFindPageInfo_S2C& page) {
  page.set_status(Match(call.server).Now() ? wire::ACTIVE_STATUS_PLAYING
                                           : wire::ACTIVE_STATUS_UN_PLAYING);
}
const Additions matchAdditions{TellStatus};

const MessageAnswers matchAnswers{GetMatch, Join};
}  // namespace
}  // namespace backend
