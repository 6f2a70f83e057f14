/*
 * Shows an engine and keeps its cell, direction and station. Move records each new cell, and Bend
 * then shifts the body sideways to round off corners. The shift leaves the host alone, so Part
 * still measures progress along the straight line between cells.
 */
#include "games/game1/ItemActor.h"

#include <algorithm>

#include "engine/motion/Tween.h"
#include "foundation/AchromatopsiaManger.h"
#include "game/kit/CellBoard.h"
#include "game/kit/StepOf.h"
#include "games/game1/TargetGrid.h"

namespace game1 {

EXPOSE(ItemActor, Pic, body, bg, Num, TargetID, Target, Cell, IsMove, SetProperty)

void ItemActor::SetProperty(const Game1Cell& house, int target) {
  HOTFIX(house, target);
  TargetID = house.TargetID;
  Target = target;
  Pic->SetColor(ColorOf(house.Color()));
  Num->SetText(std::to_string(house.Color()));
  bg->SetActive(AchromatopsiaManger::IsAchromatopsia());
}

void ItemActor::Move(int cell, FORWARD on) {
  // Must come before MoveForward changes. An engine that stood still gets the same direction
  // twice, and so no bend.
  came_ = IsMove ? MoveForward : on;
  Cell = cell;
  MoveForward = on;
  IsMove = on != FORWARD::NONE;
}

float ItemActor::Part(const CellBoard& board) const {
  return std::min(Distance(board.CellAt(Host().Position()), Game1Map::PlaceOf(Cell)), 1.f);
}

void ItemActor::Bend(const Game1Map& map, const CellBoard& board) {
  // Largest in the middle of a cell and zero at its border. With a step of 100, a corner shifts
  // the body by 12.5 along both axes at depth 0.5; straight on, the two steps cancel out.
  const auto pull = [&](FORWARD in, FORWARD out, float depth) {
    const Vec2 step = StepOf(out) - StepOf(in);
    return Vec2{step.x, -step.y} * (board.Step() / 2 * depth * depth);
  };
  Vec2 bend;
  const int next = IsMove ? Game1Map::Next(Cell, MoveForward) : -1;
  if (next >= 0) {
    const float part = Part(board);
    const FORWARD on = GetToConterAfterMoveForward(MoveForward, map[next].forward);
    if (part < 0.5f)
      bend = pull(came_, MoveForward, 0.5f - part);
    else if (on != FORWARD::NONE)
      bend = pull(MoveForward, on, part - 0.5f);
  }
  // A disc that turns at the last moment takes it along, not at a jump.
  constexpr float kFastest = 400;
  const Vec2 way = bend - bend_;
  const float most = kFastest * Clock::Delta();
  // The first case also covers a way of length 0, which must not be divided by.
  bend_ = way.Length() <= most ? bend : bend_ + way * (most / way.Length());
  body->SetPosition(bend_);
}

void ItemActor::Grow(bool isLarge, float seconds) {
  Tween::Scale(*body, isLarge ? 1 : 0.66f, seconds).With(isLarge ? Ease::OutQuad : Ease::InQuad);
}

}  // namespace game1
