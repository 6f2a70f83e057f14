/*
 * Follows one finger over the board and reports the cells it passes through callbacks. `Begin`
 * claims the finger when `onBegin` agrees, `MoveTo` walks from cell to cell, and `Stop` ends the
 * stroke once. `OnFrame` also ends it when the game closes while the finger rests and sends no
 * event.
 */
#include "game/kit/CellStrokes.h"

#include "game/kit/CellBoard.h"
#include "game/kit/SingleGameBase.h"

EXPOSE(CellStrokes, IsDrawing, Finger, Stop)

namespace {
// A finger leaves a cell this far beyond its edge, as a part of the way to the next.
constexpr float kStays = 0.12f;
constexpr float kSample = 0.25f;

// Cells are touched where they are seen, also after their board has turned.
Vec2 SeenAt(const CellBoard& board, Vec2 world) {
  return board.CellAt(board.Ground().ToLocal(world));
}
}  // namespace

bool CellStrokes::IsCounted() const {
  return round_ && Host().GetAbove<SingleGameBase>()->IsOpen();
}

void CellStrokes::OnPointer(PointerEvent& event) {
  if (event.kind == kPress && !IsDrawing()) return Begin(event);
  if (event.finger != finger_) return;
  // `onLift` comes before `Stop`, so the stroke still counts as being drawn while it runs.
  if (event.kind == kRelease && !event.cancelled && IsCounted() && onLift) onLift();
  if (event.kind == kRelease || !IsCounted()) return Stop();
  if (event.kind == kDrag) MoveTo(event.position);
}

void CellStrokes::OnFrame() {
  if (IsDrawing() && !IsCounted()) Stop();
}

void CellStrokes::Begin(const PointerEvent& event) {
  auto& game = *Host().GetAbove<SingleGameBase>();
  const auto& board = *Get<CellBoard>();
  if (!game.IsOpen() || board.Columns() == 0) return;
  const Vec2 cell = SeenAt(board, event.position);
  const int column = static_cast<int>(std::lround(cell.x));
  const int row = static_cast<int>(std::lround(cell.y));
  if (column < 0 || row < 0 || column >= board.Columns() || row >= board.Rows()) return;
  place_ = event.position;
  // `Finger()` already tells the place here, but `IsDrawing()` is still false until the cell is
  // accepted.
  if (!onBegin || !onBegin(row * board.Columns() + column)) return;
  round_ = &game.Round();
  finger_ = event.finger;
  column_ = column;
  row_ = row;
}

void CellStrokes::MoveTo(Vec2 place) {
  const auto& board = *Get<CellBoard>();
  const Vec2 from = SeenAt(board, place_), way = SeenAt(board, place) - from;
  const Vec2 last{static_cast<float>(board.Columns() - 1), static_cast<float>(board.Rows() - 1)};
  place_ = place;
  const int samples = static_cast<int>(std::ceil(way.Length() / kSample));
  for (int i = 1; i <= samples; ++i) {
    Vec2 at = from + way * (static_cast<float>(i) / static_cast<float>(samples));
    // Beside the board the finger counts as on the rim, so the stroke runs along it.
    at = {std::clamp(at.x, 0.f, last.x), std::clamp(at.y, 0.f, last.y)};
    while (true) {
      const Vec2 away = at - Vec2{static_cast<float>(column_), static_cast<float>(row_)};
      const bool isAcross = std::abs(away.x) > std::abs(away.y);
      const float beyond = isAcross ? away.x : away.y;
      // The limit is 0.62 from the middle. Just after a step to the right the finger is at -0.38
      // from the new middle, so a small tremble doesn't lead back.
      if (std::abs(beyond) <= 0.5f + kStays) break;
      (isAcross ? column_ : row_) += beyond > 0 ? 1 : -1;
      if (onEnter) onEnter(row_ * board.Columns() + column_);
      // `onEnter` may have stopped the stroke or closed the game; the remaining samples must not
      // report cells.
      if (!IsDrawing() || !IsCounted()) return;
    }
  }
}

void CellStrokes::Stop() {
  if (!IsDrawing()) return;
  // Cleared before the callback, so a `Stop` from within `onEnd` returns at once.
  finger_ = -1;
  if (onEnd) onEnd();
}
