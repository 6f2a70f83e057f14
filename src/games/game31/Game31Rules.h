#pragma once
#include <string>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"

// A number is shown for a moment and then typed from memory.
namespace game31 {

// A row of "Game31PassConfig".
struct Game31RoundConfig : RoundRow {
  OBJECT(Game31RoundConfig, RoundRow)
  int RoundId = 0, NumLength = 0;
  float StayTime = 0;              // seconds
  float OcclusionProbability = 0;  // of slats in front of the number

  void Read(Columns& row) override;
  std::string Fault() const override;
};

struct Game31Lock {
  std::string target, typed;
  bool isCovered = false;

  Game31Lock() = default;
  Game31Lock(const Game31RoundConfig& round, engine::Random& chance);

  void Type(char digit) {
    if (!IsFull()) typed += digit;
  }
  void Back() {
    if (!typed.empty()) typed.pop_back();
  }
  bool IsFull() const { return typed.size() >= target.size(); }
  bool IsRight() const { return typed == target; }
  // Right as far as it goes.
  bool IsOnTheWay() const { return target.compare(0, typed.size(), typed) == 0; }
};

}  // namespace game31
