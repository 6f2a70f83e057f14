#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "net/protocol/common.pb.h"

namespace backend {

// As the tables and the app write lists: "21,22,23".
std::vector<int> NumbersIn(const std::string& list);

// A game as the app's own tables describe it.
struct Game {
  int id = 0;
  wire::BRAIN_TYPE ability = wire::MEMORY;
  bool isRest = false;            // nobody wins or loses
  bool isReading = false;         // belongs to the speed reading
  bool hasReadingLevels = false;  // and is played in levels there
  struct Level {
    int number, target;  // the score that passes it
  };
  std::vector<Level> challenge, training, endless;  // in the order of their numbers
  std::vector<int> steps;  // the rounds of an endless play, the easiest first
  // What slow, steady and quick people win in the match; nothing for a game that isn't in it.
  struct MatchPoints {
    int slow, steady, quick;
  };
  std::optional<MatchPoints> match;

  const std::vector<Level>& Levels(wire::GameMode mode) const;
  int LastLevel() const { return challenge.empty() ? 1 : challenge.back().number; }
};

// A difficulty grade of a game: a part of its levels.
struct Grade {
  int id = 0;
  std::string nameId;
  int minLevel = 0, maxLevel = 0;
};

// How the level moves at which a plan or a programme plays a game: a row of the app's table.
struct TrainingRule {
  int scheme = 0, minLevel = 1;
  int losses = 1, down = 0;             // so many in a row lead so many levels down
  int wins = 1, winsLater = 1, up = 0;  // and up; more wins once there was a loss
  int highestStart = 1;                 // of a game that is new to the plan
  int farthest = 0;                     // that a game stays behind the last one of its ability
};

// The games that exist: whoever adds one to the app has added it here. Read from the bundles when
// somebody first asks.
class Games {
 public:
  explicit Games(std::string bundleFolder) : bundleFolder_(std::move(bundleFolder)) {}

  const std::vector<Game>& All();
  // One with a single level when the tables don't know it.
  const Game& Of(int id);
  // From easy to hard; fewer than the table has when there are fewer levels.
  std::vector<Grade> GradesOf(const Game& game);
  Grade GradeOf(const Game& game, int level);
  // The daily plan's for a training that belongs to none.
  const TrainingRule& RuleOf(wire::TrainSchemeEnum scheme);

 private:
  void ReadAll();

  std::string bundleFolder_;
  bool isRead_ = false;
  std::vector<Game> all_;
  std::vector<Grade> grades_;
  std::vector<TrainingRule> rules_;
  std::map<int, Game> unknown_;
};

}  // namespace backend
