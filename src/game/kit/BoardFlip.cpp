/*
 * Plans turns of a board, checks them and plays them as tweens. FlipBoard translates each kind
 * into angles for TurnBoard, which also moves the pieces' feet at every step. StandUpright cancels
 * a turn for a single object.
 */
#include "game/kit/BoardFlip.h"

#include <cmath>
#include <numbers>

#include "engine/motion/Tween.h"
#include "game/kit/GamePiece.h"

namespace {

constexpr float kRest = 1, kFlipping = 0.6f;

Vec3 Turn(BoardFlip flip) {
  switch (flip) {
    case BoardFlip::HorizontalFlip:
      return {0, 180, 0};
    case BoardFlip::VerticalFlip:
      return {180, 0, 0};
    case BoardFlip::ClockwiseRotate:
      return {0, 0, -90};
    case BoardFlip::AnticlockwiseRotate:
      return {0, 0, 90};
    case BoardFlip::None:
      break;
  }
  return {};
}

float Within360(float degrees) { return degrees - 360 * std::floor(degrees / 360); }

// Feet lie below their pieces as the player sees it, whichever way the board has turned.
void LowerFeet(const SceneObject& board) {
  const Affine& seen = board.World();
  // World already contains the board's scale; dividing by it keeps the feet at their depth while
  // the board draws in. Over the level axis a half turn makes d negative, so the feet move to
  // positive y.
  const Vec2 down = Vec2{-seen.b, -seen.d} / board.Scale().x;
  for (GamePiece* piece : board.GetAllBelow<GamePiece>())
    if (piece->foot) piece->foot->SetPosition(down * piece->depth);
}

}  // namespace

std::vector<BoardFlip> PlanFlips(const std::vector<BoardFlip>& kinds, int count, bool isRandom,
                                 Random& chance) {
  std::vector<BoardFlip> flips;
  const int size = static_cast<int>(kinds.size());
  // In order, three kinds and a count of 4 give the second, third, first and second. Without kinds
  // the plan is empty.
  for (int i = 1; i <= count && size; ++i)
    flips.push_back(kinds[static_cast<size_t>(isRandom ? chance.Range(0, size) : i % size)]);
  return flips;
}

std::string FaultOfFlips(const std::vector<BoardFlip>& kinds, int count) {
  if (count > 0 && kinds.empty()) return "how the board turns is missing";
  // The kinds are checked even when the count is 0, and None is refused.
  for (const BoardFlip flip : kinds)
    if (flip < BoardFlip::HorizontalFlip || flip > BoardFlip::AnticlockwiseRotate)
      return "the board can't turn like that";
  return {};
}

Tween TurnBoard(SceneObject& board, Vec3 turn, float seconds, float scale) {
  const Vec3 at = board.Angles();
  const Vec3 from{Within360(at.x), Within360(at.y), Within360(at.z)};
  const float size = board.Scale().x, change = scale > 0 ? scale - size : 0;
  const float drawnIn = turn.z != 0 ? 0.24f : 0.08f;
  const auto lay = [=, &board](float part) {
    board.SetAngles({from.x + turn.x * part, from.y + turn.y * part, from.z + turn.z * part});
    // The sine is 0 at both ends, so the board draws in only on the way. At size 1 a quarter turn
    // is down to 0.76 halfway.
    board.SetScale((size + change * part) *
                   (1 - drawnIn * std::sin(std::numbers::pi_v<float> * part)));
    // Reads the board's new place in the world, so it comes after the angles and the scale.
    LowerFeet(board);
  };
  return Tween::Number(0, 1, seconds, Bind(&board, lay)).With(Ease::InOutQuad);
}

Routine FlipBoard(Ref<SceneObject> board, std::vector<BoardFlip> flips) {
  for (const BoardFlip flip : flips) {
    co_await Seconds(kRest);
    co_await TurnBoard(*board, Turn(flip), kFlipping);
  }
}

// Of three angles the last one is applied first: a turn in the plane, then the half turn.
void StandUpright(SceneObject& object) {
  // Its own turn is cleared first, so that World shows only what the parents do.
  object.SetAngles({});
  const Affine& seen = object.World();
  const bool isMirrored = seen.Determinant() < 0;
  // A mirrored x axis points the other way and is reversed before measuring. On a board flipped
  // over its upright axis, {-1, 0} becomes {1, 0}: no turn in the plane, just the half turn.
  const float side = isMirrored ? -1 : 1;
  const float turned = AngleOf(Vec2{seen.a, seen.b} * side);
  object.SetAngles({0, isMirrored ? 180.f : 0.f, -turned});
}
