#pragma once
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"

// Each plant dyes in a colour of its own, and each slot dyes a region of its own; which ones,
// people find out by trying until their cloth looks like the sample.
namespace game26 {

inline constexpr int kPlants = 8, kColors = 8;
// How many cloths there are with so many regions.
int ClothsOf(int regions);

// A row of "Game26PassConfig".
struct Game26RoundConfig : RoundRow {
  OBJECT(Game26RoundConfig, RoundRow)
  int RoundId = 0;
  int CellAmount = 0;           // regions of the cloth, slots of a row
  int UsingSymbolAmount = 0;    // plants in the sample
  int DisplaySymbolAmount = 0;  // plants on offer
  int PicNum = 0;               // which cloth, from 1; any other: by chance

  void Read(Columns& row) override;
  std::string Fault() const override;
};

struct Puzzle {
  int cloth = 0;                    // from 1
  std::vector<int> palette;         // plants on offer
  std::vector<int> SpriteColor;     // by plant
  std::vector<int> Correspondence;  // the region of each slot
  std::vector<int> TargetSprites;   // the plant of each slot

  // The regions' colours with these plants in the slots.
  std::vector<int> Dye(const std::vector<int>& plants) const;
  std::vector<int> Target() const { return Dye(TargetSprites); }
  // The sample's plants with two of them exchanged: two regions are wrong, none when all are alike.
  std::vector<int> Exchanged() const;
};
Puzzle MakePuzzle(const Game26RoundConfig& round, engine::Random& chance);

}  // namespace game26
