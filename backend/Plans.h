#pragma once
#include <cstdint>
#include <map>
#include <vector>

#include "backend/Server.h"
#include "net/protocol/training.pb.h"

namespace backend {

// The games that somebody is to train: each day's plan, the two abilities that matter to them
// first, and the programmes. A settled training play ticks its game.
class Plans {
 public:
  explicit Plans(Server& server);

  struct Entry {
    int game = 0;
    bool isDone = false;
  };
  std::vector<Entry> Of(int64_t user, wire::TrainSchemeEnum scheme, int day = World::Today());
  static int DoneIn(const std::vector<Entry>& plan);
  // How a plan or a programme plays a game: the logic training and some of the reading games in
  // levels, the other reading games as long as somebody reads.
  static wire::GameMode ModeOf(wire::TrainSchemeEnum scheme, const Game& game);
  // -1 when all are done.
  static int NextIn(const std::vector<Entry>& plan);
  // The day of the plan to which a game belongs that somebody has begun on this one: who was still
  // in an older plan, or had its page open, goes on with it.
  int DayOf(int64_t user, wire::TrainSchemeEnum scheme, int game, int day);
  // The day of the plan that somebody was in last, up to this day.
  int CurrentDay(int64_t user, wire::TrainSchemeEnum scheme, int day = World::Today());

 private:
  // The plays that count for daily plans, or for the programme, by the days on which they were.
  std::vector<Play> PlaysIn(int64_t user, wire::TrainSchemeEnum scheme, int firstDay, int lastDay);
  std::vector<int> Draw(int64_t user, int day);
  // As it was first drawn, once it is begun.
  std::vector<int> GamesOf(int64_t user, wire::TrainSchemeEnum scheme, int day, bool isBegun);
  std::vector<int> ProgrammeGames(int64_t user, wire::TrainSchemeEnum scheme, int day);
  // From the weakest to the strongest.
  std::vector<wire::BRAIN_TYPE> Abilities(int64_t user, int day);
  // Of each of these abilities the game that has waited longest, as it was yesterday.
  std::vector<int> Pick(int64_t user, const std::vector<wire::BRAIN_TYPE>& abilities, size_t count,
                        int day);
  // The last day on which each game came.
  std::map<int, int> LastCame(int64_t user, int day);

  Server& server_;
};

}  // namespace backend
