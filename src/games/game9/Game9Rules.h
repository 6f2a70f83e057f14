#pragma once
#include <string>
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"

// A card names a colour. Is the word on the card below printed in it? What that word says only
// leads astray.
namespace game9 {

// A row of "Game9PassConfig".
struct Game9RoundConfig : RoundRow {
  OBJECT(Game9RoundConfig, RoundRow)
  int RoundId = 0;
  int ColorCount = 0;  // different colours in the round

  void Read(Columns& row) override;
  std::string Fault() const override;
};

// The colours are numbers here, in the order in which the round has drawn them.
struct Question {
  int named = 0;  // by the upper word
  int ink = 0;    // of the lower word
  int word = 0;   // what the lower word says
  bool answer = false;
};

Question GenQuestion(int colorCount, engine::Random& chance);

}  // namespace game9
