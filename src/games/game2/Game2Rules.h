#pragma once
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"

// One icon of a screen is alone: no other has its picture, its colour and its way of turning.
namespace game2 {

// Pictures and colours are numbers here; the scene knows how they look. Those of a group are alike.
inline const std::vector<std::vector<int>> kPictureGroups{{0, 1, 2}, {3, 4, 5}, {6, 7, 8}};
inline const std::vector<std::vector<int>> kColorGroups{{0, 1, 2}, {3, 4, 5}};

// A row of "Game2PassConfig".
struct Game2RoundConfig : RoundRow {
  OBJECT(Game2RoundConfig, RoundRow)
  int passId = 0;
  int colorCount = 0, spriteCount = 0, elementTypeCount = 0;  // at most
  int elementCount = 0, clockwiseCount = 0, anticlockwise = 0;
  std::vector<int> elementGroupIndex, colorGroupIndex;

  int StillCount() const { return elementCount - clockwiseCount - anticlockwise; }
  void Read(Columns& row) override;
  std::string Fault() const override;
};

enum class Game2ItemRotateType { None = 0, Clockwise = 1, Anticlockwise = 2 };

// An icon; `num` counts how many like it the screen shows.
struct Game2ItemModel {
  int sprite = 0, color = 0;
  Game2ItemRotateType rotateType = Game2ItemRotateType::None;
  int num = 0;
};

// All icons of a new screen, in random order.
std::vector<Game2ItemModel> MakeScreen(const Game2RoundConfig& round, engine::Random& chance);

}  // namespace game2
