#pragma once
#include <vector>

#include "engine/Geometry.h"
#include "engine/Random.h"
#include "game/GameRoundConfig.h"

// A drawing is shown for some seconds, loses its colours, and gets them back from memory.
namespace game37 {

// A row of "Game37PassConfig".
struct Game37RoundConfig : RoundRow {
  OBJECT(Game37RoundConfig, RoundRow)
  int RoundId = 0;
  int DataId = 0;             // the drawing
  float DisplayTime = 0;      // seconds that it is seen in its colours
  int SurplusColorCount = 0;  // pots whose colour isn't in the drawing
  void Read(Columns& row) override;
  std::string Fault() const override;
};

using Colors = std::vector<engine::Color>;

// Each colour once, in the order of the drawing.
Colors Distinct(const Colors& drawn);
// A colour for each piece: the drawing decides which ones there are, chance where they go. None is
// left out.
Colors ShareColors(const Colors& drawn, engine::Random& chance);
// The drawing's colours and as many others, mixed.
Colors MixPalette(const Colors& drawn, Colors more, int surplus, engine::Random& chance);

struct Judgement {
  int rightPieces = 0;
  int rightColors = 0;  // that at least one right piece has
};
Judgement Judge(const Colors& painted, const Colors& answer);

}  // namespace game37
