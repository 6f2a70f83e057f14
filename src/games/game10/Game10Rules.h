#pragma once
#include <string>
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"
#include "game/kit/BoardFlip.h"

// Parasols open on a beach, one after the other, blue and red in turns. After the beach has turned
// they are found again: the blue ones as they opened, the red ones backwards.
namespace game10 {

// A row of "Game10PassConfig".
struct Game10RoundConfig : RoundRow {
  OBJECT(Game10RoundConfig, RoundRow)
  int passId = 0;
  int AlternateNum = 0;  // changes of colour
  int targetCount = 0;
  int mapConfigId = 0;  // position in "Game10MapSizeConfig"
  int flipCount = 0;
  std::vector<BoardFlip> flipMode;
  int isRandom = 0;
  int startColor = 0;  // 1 blue, 0 either, else red

  void Read(Columns& row) override;
  int TargetCount() const override { return targetCount; }
  std::string Fault() const override;
};

// A cell of the beach. Those with a parasol have a turn: the place in the order of the taps.
struct Game10ItemModel {
  int turn = -1;
  bool isBlue = false;
};

struct Beach {
  std::vector<Game10ItemModel> cells;  // row by row
  std::vector<int> opening;            // the cells with parasols, as these open
};

// Throws when there are more parasols than cells.
Beach MakeBeach(const Game10RoundConfig& round, int cells, engine::Random& chance);

}  // namespace game10
