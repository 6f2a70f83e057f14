/*
 * Draws a puzzle from a configured round and works out which colours a row of plants gives.
 * MakePuzzle fixes the two hidden mappings, plant to colour and slot to region, along with the
 * plants of the solution. Dye sends plants through both mappings, for the sample as well as for
 * tries, so equal results mean a solved cloth.
 */
#include "games/game26/Game26Rules.h"

#include "game/kit/Draws.h"

namespace game26 {

EXPOSE(Game26RoundConfig, RoundId, CellAmount, UsingSymbolAmount, DisplaySymbolAmount, PicNum)

int ClothsOf(int regions) { return regions >= 3 && regions <= 6 ? 2 : 0; }

void Game26RoundConfig::Read(Columns& row) {
  row("RoundId", RoundId)("CellAmount", CellAmount)("UsingSymbolAmount", UsingSymbolAmount);
  row("DisplaySymbolAmount", DisplaySymbolAmount).Maybe("PicNum", PicNum);
}

std::string Game26RoundConfig::Fault() const {
  if (!ClothsOf(CellAmount)) return "there is no cloth with so many regions";
  if (UsingSymbolAmount < 1) return "a sample has a plant";
  if (DisplaySymbolAmount < UsingSymbolAmount) return "the sample needs more plants than there are";
  return DisplaySymbolAmount > 6 ? "6 plants fit beside the sample" : "";
}

std::vector<int> Puzzle::Dye(const std::vector<int>& plants) const {
  std::vector<int> colors(plants.size());
  // Plants 5, 5, 3 with regions 2, 0, 1 and colours 1 for plant 5 and 6 for plant 3 give 1, 6, 1.
  // There must be no more plants than slots in Correspondence.
  for (size_t slot = 0; slot < plants.size(); ++slot)
    colors.at(static_cast<size_t>(Correspondence[slot])) =
        SpriteColor.at(static_cast<size_t>(plants[slot]));
  return colors;
}

std::vector<int> Puzzle::Exchanged() const {
  std::vector<int> plants = TargetSprites;
  for (size_t slot = 1; slot < plants.size(); ++slot) {
    // The first plant that differs from slot 0 changes places with it: 4, 4, 7, 2 becomes 7, 4, 4,
    // 2.
    if (plants[slot] == plants[0]) continue;
    std::swap(plants[slot], plants[0]);
    break;
  }
  return plants;
}

Puzzle MakePuzzle(const Game26RoundConfig& round, engine::Random& chance) {
  Puzzle puzzle;
  const int cloths = ClothsOf(round.CellAmount);
  const bool isChosen = round.PicNum >= 1 && round.PicNum <= cloths;
  puzzle.cloth = isChosen ? round.PicNum : chance.Range(1, cloths + 1);
  puzzle.palette = DrawNumbers(kPlants, round.DisplaySymbolAmount, chance);
  puzzle.SpriteColor = DrawNumbers(kColors, kPlants, chance);
  puzzle.Correspondence = DrawNumbers(round.CellAmount, round.CellAmount, chance);
  // Each of them once, then any of them again.
  const std::vector<int> used = Draw(puzzle.palette, round.UsingSymbolAmount, chance);
  puzzle.TargetSprites = used;
  while (static_cast<int>(puzzle.TargetSprites.size()) < round.CellAmount)
    puzzle.TargetSprites.push_back(chance.Pick(used));
  // This cuts the list when more plants are used than there are regions; otherwise the loop has
  // already made it long enough.
  puzzle.TargetSprites.resize(static_cast<size_t>(round.CellAmount));
  return puzzle;
}

}  // namespace game26
