#pragma once
#include <map>
#include <string>
#include <vector>

#include "net/protocol/common.pb.h"

namespace backend {

// A game as the app's own tables describe it.
struct Game {
  int id = 0;
  wire::BRAIN_TYPE ability = wire::MEMORY;
  bool isRest = false;     // nobody wins or loses
  bool isReading = false;  // belongs to the speed reading
  struct Level {
    int number, target;  // the score that passes it
  };
  std::vector<Level> challenge, training, endless;  // in the order of their numbers

  const std::vector<Level>& Levels(wire::GameMode mode) const;
  int LastLevel() const { return challenge.empty() ? 1 : challenge.back().number; }
};

// A difficulty grade of a game: a part of its levels.
struct Grade {
  int id = 0;
  std::string nameId;
  int minLevel = 0, maxLevel = 0;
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

 private:
  void ReadAll();

  std::string bundleFolder_;
  bool isRead_ = false;
  std::vector<Game> all_;
  std::vector<Grade> grades_;
  std::map<int, Game> unknown_;
};

}  // namespace backend
