#pragma once
#include <string>
#include <vector>

#include "engine/Engine.h"
#include "engine/motion/Tween.h"

// A turn of a whole board, with all that lies on it: over its upright or its level axis, or by a
// quarter in the plane of the screen. Tables name them by their numbers.
enum class BoardFlip {
  None = 0,
  HorizontalFlip = 1,
  VerticalFlip = 2,
  ClockwiseRotate = 3,
  AnticlockwiseRotate = 4
};

// The turns that a round makes after its board was seen: drawn from the list, or in its order,
// which begins with the second one.
std::vector<BoardFlip> PlanFlips(const std::vector<BoardFlip>& kinds, int count, bool isRandom,
                                 Random& chance);
// Why a round can't turn its board like that; empty when it can.
std::string FaultOfFlips(const std::vector<BoardFlip>& kinds, int count);

// Makes them one after the other, each after a second's rest. Cells keep their places on the board
// and are touched where they are seen; it draws in a little, so that no corner leaves its ground.
//
//   co_await FlipBoard(&board->Ground(), PlanFlips(Row().flipMode, Row().flipCount, …));
Routine FlipBoard(Ref<SceneObject> board, std::vector<BoardFlip> flips);

// One such turn at once, by any angles. A board that has less room when it lies on its side ends at
// another `scale`.
Tween TurnBoard(SceneObject& board, Vec3 turn, float seconds, float scale = 0);

// Lets signs and words stand as they are read, on a board that has turned.
void StandUpright(SceneObject& object);
