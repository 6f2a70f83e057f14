#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <vector>

#include "backend/Server.h"

namespace backend {

// The weekly match: from Wednesday to Sunday one game a day, by day. Everybody may play it three
// times, and once more for sharing it; the best play of each day counts. The animals play, too.
class Match {
 public:
  explicit Match(Server& server);

  static constexpr int kFirstDay = 3, kLastDay = 7, kWeek = 7;  // Monday is 1
  static int WeekdayOf(int day);
  // Of the week that lies so many weeks back.
  static int MondayOf(int weeksAgo);
  struct Game {
    int id = 0;
    int64_t from = 0, until = 0;  // in milliseconds
  };
  Game GameOf(int day);
  // The one that is on now.
  std::optional<Game> Now();
  // The last day whose game has begun.
  int LatestDay();

  // How many rounds of today's game one can still begin.
  int Tickets(int64_t user);
  // A round begins: it takes a ticket, but none when it begins again at once, since the answer may
  // have been lost. Refused without one, and when this game isn't on.
  void Begin(int64_t user, int game);
  // Sharing brings a ticket once a day, and tells the app: for today, or once today's game is over,
  // for the next one.
  void Share(int64_t user);
  bool HasShared(int64_t user);

  // Whether an animal has played that day's game by now.
  static bool HasTakenPart(int64_t animal, int day);
  // Both days included. A round without a point is a play, too.
  static constexpr double kNotPlayed = -1;
  double ScoreOf(int64_t user, int firstDay, int lastDay);
  // Everybody who has played, the best first.
  std::vector<World::Place> Places(int firstDay, int lastDay);
  // 0 for none.
  int PlaceOf(int64_t user, int firstDay, int lastDay);
  static int PlaceIn(const std::vector<World::Place>& places, int64_t user);

 private:
  bool IsOver(int day);
  // For which sharing counts now.
  int NextDay();
  double ScoreOfAnimal(int64_t user, int day);
  Server& server_;
  std::map<int, std::vector<int64_t>> players_;  // animals by day, the lowest value first
};

}  // namespace backend
