#pragma once
#include <cstdint>
#include <vector>

#include "backend/Server.h"
#include "net/protocol/reports.pb.h"

namespace backend {

// Who has earned which badge, and when: all of it follows from the plays.
class Badges {
 public:
  explicit Badges(Server& server) : server_(server) {}

  struct Earned {
    int id = 0, day = 0;
  };
  // In the order in which they were earned.
  std::vector<Earned> Of(int64_t user);
  // As the app gets it; `day` 0: not earned.
  wire::AchievementInfo Info(int id, int day);
  // Those of a kind, by their numbers.
  static std::vector<int> All(wire::EmblemTypeEnum kind);

 private:
  // The part of all users who have it.
  float ShareOf(int id);
  Server& server_;
};

}  // namespace backend
