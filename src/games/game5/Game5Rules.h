#pragma once
#include <string>
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"
#include "game/kit/BoardFlip.h"

// Some leaves of a pond bloom for a moment. They are to be found again, after the pond has turned.
namespace game5 {

// A row of "Game5PassConfig".
struct Game5RoundConfig : RoundRow {
  OBJECT(Game5RoundConfig, RoundRow)
  int passId = 0;
  float observeTime = 0;  // seconds that the blossoms can be seen
  int targetCount = 0;
  int mapConfigId = 0;  // position in "Game5MapSizeConfig"
  int flipCount = 0;
  std::vector<BoardFlip> flipMode;
  int isRandom = 0;

  void Read(Columns& row) override;
  int TargetCount() const override { return targetCount; }
  std::string Fault() const override;
};

struct Game5ItemModel {
  bool isTarget = false;
};

// All leaves, row by row; throws when more are to bloom than there are.
std::vector<Game5ItemModel> MakePond(int leaves, int blossoms, engine::Random& chance);

}  // namespace game5
