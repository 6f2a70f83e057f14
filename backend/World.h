#pragma once
#include <array>
#include <functional>
#include <map>
#include <vector>

#include "backend/Games.h"
#include "backend/People.h"
#include "backend/Play.h"
#include "net/protocol/games.pb.h"
#include "net/protocol/reports.pb.h"

namespace backend {

class Accounts;
class Store;

// Everybody who uses the app and what they have played: the one source of all values, ranks,
// comparisons and reports, so that these agree and move on every day.
//
//   World& world = call.server.world;
//   world.ValueOf(user);                                // the brain value today
//   world.StandingOf(user, world.Today() - 7).days;     // days trained until a week ago
//   world.Ranked([&](int64_t each) { return world.StandingOf(each).seconds; });
//   world.PlaysOf(user, world.Today(), world.Today());  // today's plays
//
// Users are account numbers, as everywhere; those of `People` are like any other, and their
// profiles come from `Accounts::Info`, too. Whatever else a feature keeps lies in the `Store`.
class World {
 public:
  World(Store& store, Accounts& accounts, const std::string& bundleFolder);

  // Days are counted from 1970. They and their hours are those of this machine, since the app shows
  // them on the device's clock: a day may have 23 hours, or 25.
  static int Today();
  static int DayOf(int64_t unixMillis);
  static int64_t TimeOf(int day, int hour);

  // What has come of a user's plays up to the end of a day.
  struct Standing {
    // At which level plans and programmes play a game next.
    struct InTraining {
      int level = 0, wins = 0, losses = 0;  // the last two in a row
      bool hasLost = false;
    };
    struct InGame {
      int plays = 0, wins = 0, bestScore = 0;
      int lastLevelWon = 0;     // in its levels
      int highestLevelWon = 0;  // there or in a training
      InTraining training;
    };
    std::map<int, InGame> games;                  // by number
    std::map<wire::BRAIN_TYPE, int> lastTrained;  // the last game of each ability
    std::array<double, 6> practice{};             // in the order of `kAbilities`
    int days = 0, seconds = 0, wins = 0;

    // One that is new, or was always won so far, goes on where the last one of its ability stands.
    // The others have their own level, but don't stay too far behind.
    InTraining TrainingOf(const Game& game, const TrainingRule& rule) const;

    // An ability's value, or the total one.
    double ValueIn(wire::BRAIN_TYPE ability) const;
  };
  static constexpr wire::BRAIN_TYPE kAbilities[] = {wire::MEMORY,   wire::CALCULATE, wire::FOCUS,
                                                    wire::REACTION, wire::REASONING, wire::SPATIAL};

  // All users, real and invented, who exist on that day.
  std::vector<int64_t> Everybody(int day = Today());
  Standing StandingOf(int64_t user, int day = Today());
  wire::BrainValue ValueOf(int64_t user, int day = Today());
  // The level at which somebody plays a game next.
  int NextLevel(int64_t user, const Game& game, wire::GameMode mode,
                wire::TrainSchemeEnum scheme = wire::DAILY);
  // How full the bar of an ability with that value is, 0 to 1.
  static float BarOf(double value);
  // Both days included, the oldest play first.
  std::vector<Play> PlaysOf(int64_t user, int firstDay, int lastDay);
  void Add(const Play& play);

  // Everybody with a score above this, the best first.
  struct Place {
    int64_t user;
    double score;
  };
  std::vector<Place> Ranked(const std::function<double(int64_t)>& score, double above = 0);
  // The share of these people who have less than this user: never 1 where the user is one of them.
  static double Surpassed(int64_t user, const std::function<double(int64_t)>& score,
                          const std::vector<int64_t>& people);

  Games games;

 private:
  Store& store_;
  Accounts& accounts_;
  std::map<int64_t, std::map<int, Standing>> invented_;  // by day
};

}  // namespace backend
