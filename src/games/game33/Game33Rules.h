#pragma once
#include <string>
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"

// On each page two cards show a true couplet; all others show one of its lines twice.
namespace game33 {

// A row of "Game33PassConfig"; the size is a row of "Game33MapSizeConfig".
struct Game33RoundConfig : RoundRow {
  OBJECT(Game33RoundConfig, RoundRow)
  int RoundId = 0, MapId = 0;
  void Read(Columns& row) override;
  std::string Fault() const override;
};

// A couplet, and a card: upper and lower line.
struct Game33ItemModel {
  std::string up, down;
  friend bool operator==(const Game33ItemModel&, const Game33ItemModel&) = default;
};

// Deals pages. A couplet isn't seen again before all others have been, and one that was to be found
// stays away even longer.
class Game33Dealer {
 public:
  explicit Game33Dealer(std::vector<Game33ItemModel> all = {}) : all_(std::move(all)) {}
  // As many cards; throws when there are fewer couplets.
  std::vector<Game33ItemModel> Deal(int cards, engine::Random& chance);

 private:
  std::vector<Game33ItemModel> all_, waiting_, found_;
};

}  // namespace game33
