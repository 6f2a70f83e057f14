#include "game/kit/TallScreen.h"

#include <algorithm>
#include <cmath>

#include "game/kit/CellBoard.h"

namespace {

// What begins higher belongs to the task line.
constexpr float kDrawnFor = 1920, kTask = 340;

bool Fills(const SceneObject& part) {
  const auto& [left, right, top, bottom] = part.Pinned();
  return top >= kTask && top < kDrawnFor / 2 && !std::isnan(bottom);
}

}  // namespace

float TallScreen::ShiftOf(const SceneObject& game) {
  return std::max(game.Height() - kDrawnFor, 0.f) / 2;
}

void TallScreen::Share(SceneObject& game) {
  const float shift = ShiftOf(game);
  const auto parts = game.Children();
  if (shift == 0 ||
      std::any_of(parts.begin(), parts.end(), [](auto* part) { return Fills(*part); }))
    return;
  for (SceneObject* part : parts) {
    const auto [left, right, top, bottom] = part->Pinned();
    if (!(top >= kTask)) continue;
    if (std::isnan(bottom))
      part->SetOffset(part->Offset() - Vec2{0, shift});
    else
      part->Pin(left, right, top + shift, bottom);
    if (auto* board = part->Get<CellBoard>(); board && board->minHeight < board->maxHeight)
      board->maxHeight += shift;
  }
}
