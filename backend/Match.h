#pragma once
#include <cstdint>
#include <functional>
#include <optional>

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

  int Tickets(int64_t user);
  bool HasShared(int64_t user);
  // False when there is none.
  bool TakeTicket(int64_t user);
  // Brings a ticket once a day, and tells the app.
  void Share(int64_t user);

  // Both days included.
  double ScoreOf(int64_t user, int firstDay, int lastDay);
  // 0 for none.
  int PlaceOf(int64_t user, int firstDay, int lastDay);

 private:
  Server& server_;
};

}  // namespace backend
