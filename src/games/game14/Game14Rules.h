#pragma once
#include <string>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Random.h"
#include "game/GameRoundConfig.h"

// A flight of planes drifts one way while its noses point another. Its colour is that of a call,
// which says what the swipe goes by: the drift or the noses, with them or against them.
namespace game14 {

enum class STATETIPS { MOVINGDIR, FORWARDDIR, REVERSEMOVINGDIR, REVERSEFORWARDDIR, COUNT };
enum class MOVETYPE { UP, DOWN, LEFT, RIGHT, COUNT };

MOVETYPE ConvertReverseMoveType(MOVETYPE way);
engine::Vec2 ConvertMoveType(MOVETYPE way);
// Up or down where both ways are as long; down for a tap.
MOVETYPE SwipeOf(engine::Vec2 way);

// A row of "Game14PassConfig".
struct Game14RoundConfig : RoundRow {
  OBJECT(Game14RoundConfig, RoundRow)
  int RoundId = 0;
  int IsMove = 0, IsReverse = 0, IsAntiMove = 0, IsAntiReverse = 0;  // the calls, in their order
  float MoveSpeed = 0;                                               // units a second
  float NoInputAutoSwitchTime = 0;  // seconds until it is too late to answer

  void Read(Columns& row) override;
  std::string Fault() const override;
  std::vector<STATETIPS> Calls() const;
};

struct Question {
  STATETIPS call = STATETIPS::MOVINGDIR;
  MOVETYPE moving = MOVETYPE::UP, forward = MOVETYPE::UP;
  MOVETYPE Answer() const;
};

Question MakeQuestion(const Game14RoundConfig& round, engine::Random& chance);

}  // namespace game14
