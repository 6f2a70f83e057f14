/*
 * Keeps the board as one flat list of cells, with the prices in the last column and the last row.
 * Read must come first, as it sets the side and makes room for the stamps' states. Whether a line
 * is right is worked out afresh from PriceOf and SumOf, so no sums have to be kept in step with
 * Tap.
 */
#include "games/game40/Game40Rules.h"

#include <algorithm>
#include <cmath>

#include "foundation/JsonData.h"

namespace game40 {

EXPOSE(Game40RoundConfig, RoundId, DataId)

void Game40RoundConfig::Read(Columns& row) { row("RoundId", RoundId)("DataId", DataId); }

Game40Model Game40Model::Read(const JsonData& row) {
  Game40Model model;
  const auto number = [](const JsonData& value) { return std::stoi(value.Text()); };
  model.mapSizeId = number(row["mapSizeId"]);
  model.mapDateId = number(row["mapDateId"]);
  model.maxGroupNum = number(row["maxGroupNum"]);
  for (const JsonData& digit : row["itemNums"]) model.itemNums.push_back(number(digit));
  for (const JsonData& type : row["itemType"]) model.itemType.push_back(number(type));
  const size_t cells = model.itemNums.size() + 1;
  // Rounds to the nearest side, and the test below squares it back: 16 cells give 4, while 17 also
  // give 4 but fail.
  model.side_ = static_cast<int>(std::lround(std::sqrt(static_cast<double>(cells))));
  if (model.side_ < 2 || static_cast<size_t>(model.side_ * model.side_) != cells ||
      model.itemType.size() + 1 != cells)
    throw std::runtime_error("board " + std::to_string(model.mapDateId) + " isn't whole");
  model.stamps_.resize(cells);
  return model;
}

void Game40Model::Tap(int cell, Stamp choice) {
  Stamp& stamp = stamps_.at(static_cast<size_t>(cell));
  stamp = stamp == choice ? Stamp::Normal : choice;
}

int Game40Model::CountSelected() const {
  return static_cast<int>(std::count(stamps_.begin(), stamps_.end(), Stamp::Selected));
}

int Game40Model::PriceOf(int line) const {
  const int last = side_ - 1;
  return line < last ? line * side_ + last : last * side_ + line - last;
}

int Game40Model::SumOf(int line, bool isAll) const {
  const int last = side_ - 1;
  int sum = 0;
  for (int i = 0; i < last; ++i) {
    const int cell = line < last ? line * side_ + i : i * side_ + line - last;
    if (isAll || StateOf(cell) == Stamp::Selected) sum += itemNums[static_cast<size_t>(cell)];
  }
  return sum;
}

bool Game40Model::IsAnyTooMuch() const {
  for (int line = 0; line < Lines(); ++line)
    if (IsTooMuch(line)) return true;
  return false;
}

// Any choice that meets the prices will do, even if it differs from itemType.
bool Game40Model::IsSolved() const {
  for (int line = 0; line < Lines(); ++line)
    if (!IsRight(line)) return false;
  return true;
}

}  // namespace game40
