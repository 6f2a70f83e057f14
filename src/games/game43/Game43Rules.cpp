/*
 * Deals the garments in waves and finds places for them. A picture lies either in the current wave
 * or in the pool of washed or unwashed ones; Take moves it into the wave, and Refresh puts the
 * whole wave back before it draws the next. Spread works from a count alone and knows nothing of
 * the garments.
 */
#include "games/game43/Game43Rules.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "game/kit/Draws.h"

namespace game43 {

EXPOSE(Game43RoundConfig, RoundId, ClickCount, RightClickCountAtLeast)

void Game43RoundConfig::Read(Columns& row) {
  row("RoundId", RoundId)("ClickCount", ClickCount);
  row("RightClickCountAtLeast", RightClickCountAtLeast);
}

std::string Game43RoundConfig::Fault() const {
  // The first wave holds two garments more than are to be washed, so ClickCount can be at most 33.
  if (ClickCount < 1 || ClickCount + 2 > kMostInSight) return "the first wave can't be washed";
  if (RightClickCountAtLeast < ClickCount) return "later waves can't be finished";
  return {};
}

// ---- Waves

Laundry::Laundry(const Game43RoundConfig& round, engine::Random& chance)
    : unused_(kGarments),
      need_(round.ClickCount),
      fresh_(round.RightClickCountAtLeast),
      inSight_(round.ClickCount + 2) {
  std::iota(unused_.begin(), unused_.end(), 0);
  Take(unused_, false, inSight_, chance);
}

void Laundry::Take(std::vector<int>& from, bool isWashed, int count, engine::Random& chance) {
  for (const int picture : Draw(from, count, chance)) {
    wave_.push_back({picture, isWashed});
    std::erase(from, picture);
  }
}

bool Laundry::Wash(int index) {
  Garment& garment = wave_.at(static_cast<size_t>(index));
  if (garment.isWashed) return false;
  garment.isWashed = true;
  ++washed_;
  return true;
}

bool Laundry::IsAllDone() const {
  const auto left = std::ranges::count(wave_, false, &Garment::isWashed);
  // Garments left unwashed in the wave go back to the pool, so they count too: with ClickCount 5,
  // 2 left and 2 unused are too few.
  return IsWaveDone() && static_cast<int>(unused_.size()) + static_cast<int>(left) < need_;
}

void Laundry::Refresh(engine::Random& chance) {
  for (const Garment& garment : wave_)
    (garment.isWashed ? used_ : unused_).push_back(garment.picture);
  wave_.clear();
  washed_ = 0;
  inSight_ = std::min(inSight_ + 1, kMostInSight);
  const int unused = static_cast<int>(unused_.size()), used = static_cast<int>(used_.size());
  // Fresh ones also fill in where too few washed ones exist. After a first wave of 7 with 5 washed
  // and fresh_ at 6, 8 are due: max(6, 8 - 5) gives 6 fresh, and 2 washed ones join them.
  const int fresh = std::min(std::max(fresh_, inSight_ - used), unused);
  Take(used_, true, inSight_ - fresh, chance);
  Take(unused_, false, fresh, chance);
  chance.Shuffle(wave_);
}

// ---- Places

Heap Spread(int count, engine::Vec2 room, engine::Random& chance) {
  constexpr float kLargest = 300, kSmallest = 130, kLoose = 0.9f;
  int columns = 1;
  const auto cellOf = [&](int wide) {
    const int high = (count + wide - 1) / wide;
    return std::min(room.x / static_cast<float>(wide), room.y / static_cast<float>(high));
  };
  // The number of columns with the largest cell wins: 7 garments in 900 by 600 get 4, with cells
  // of 225 by 300 and a size of 202.5.
  for (int wide = 2; wide <= count; ++wide)
    if (cellOf(wide) > cellOf(columns)) columns = wide;
  const int rows = (count + columns - 1) / columns;
  Heap heap{std::clamp(cellOf(columns) * kLoose, kSmallest, kLargest), {}};
  const engine::Vec2 cell{room.x / static_cast<float>(columns), room.y / static_cast<float>(rows)};
  const engine::Vec2 loose{std::max(cell.x - heap.size, 0.f), std::max(cell.y - heap.size, 0.f)};
  for (int i = 0; i < count; ++i) {
    // A last row that isn't full is centred by its own count: 3 garments get x of -1, 0 and 1.
    const int row = i / columns, inRow = std::min(columns, count - row * columns);
    const float x = static_cast<float>(i % columns) - static_cast<float>(inRow - 1) / 2;
    const float y = static_cast<float>(rows - 1) / 2 - static_cast<float>(row);
    heap.places.push_back({x * cell.x + chance.Range(-0.5f, 0.5f) * loose.x * 0.7f,
                           y * cell.y + chance.Range(-0.5f, 0.5f) * loose.y * 0.7f});
  }
  return heap;
}

}  // namespace game43
