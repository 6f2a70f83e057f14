/*
 * Moves the parts of a page down on screens taller than the design, judging each by the edges it
 * is pinned to. An edge that isn't pinned is NaN, and so fails each comparison. `Share` and
 * `Lower` add to the present offsets, so a second call on the same page would move it twice.
 */
#include "game/kit/TallScreen.h"

#include <algorithm>
#include <cmath>

#include "game/kit/CellBoard.h"

namespace {

// What begins higher belongs to the task line.
constexpr float kDrawnFor = 1920, kTask = 340, kAbove = 300;

bool Fills(const SceneObject& part) {
  const auto& [left, right, top, bottom] = part.Pinned();
  return top >= kTask && top < kDrawnFor / 2 && !std::isnan(bottom);
}

}  // namespace

float TallScreen::ShiftOf(const SceneObject& game) {
  // A height of 2220 gives (2220 - 1920) / 2 = 150; at 1920 or less nothing moves.
  return std::max(game.Height() - kDrawnFor, 0.f) / 2;
}

bool TallScreen::IsShared(const SceneObject& game) {
  const auto parts = game.Children();
  return ShiftOf(game) > 0 &&
         std::none_of(parts.begin(), parts.end(), [](auto* part) { return Fills(*part); }) &&
         std::any_of(parts.begin(), parts.end(),
                     [](auto* part) { return part->Pinned().top >= kTask; });
}

void TallScreen::Share(SceneObject& game) {
  if (!IsShared(game)) return;
  const float shift = ShiftOf(game);
  for (SceneObject* part : game.Children()) {
    const auto [left, right, top, bottom] = part->Pinned();
    // What a game has in the place of the task line hangs where that would: half-way.
    if (top >= kAbove && top < kTask && std::isnan(bottom))
      part->SetOffset(part->Offset() - Vec2{0, shift / 2});
    // Written as a negation so that a NaN top is skipped, too; `top < kTask` would let it through.
    if (!(top >= kTask)) continue;
    if (std::isnan(bottom))
      part->SetOffset(part->Offset() - Vec2{0, shift});
    else
      part->Pin(left, right, top + shift, bottom);
    // The upper edge went down by one half of the spare height, so the board may grow by the
    // other.
    if (auto* board = part->Get<CellBoard>(); board && board->minHeight < board->maxHeight)
      board->maxHeight += shift;
  }
}

void TallScreen::Lower(SceneObject& page) {
  const float shift = ShiftOf(page);
  for (SceneObject* part : page.Children()) {
    const auto& [left, right, top, bottom] = part->Pinned();
    if (!std::isnan(top) && std::isnan(bottom)) part->SetOffset(part->Offset() - Vec2{0, shift});
  }
}
