/*
 * Makes and judges boards where each row and column is a calculation with fixed signs and its
 * result at the end. Draw fills the cells at random, mends lines that don't work out, and drops
 * the attempt if one still fails; the constructor allows 1000 of them, then turns some cells into
 * hints. Play changes TmpNumber alone, so the drawn solution stays in Number for Next and for
 * showing it at the end.
 */
#include "games/game44/Game44Rules.h"

#include <algorithm>
#include <cmath>

#include "game/kit/Draws.h"

namespace game44 {

EXPOSE(Game44RoundConfig, MapSizeId, NumberOfPromptNumbers, SelectableNumber)

namespace {

using Type = Game44ItemNumberType;

// The signs of a line of so many numbers.
const std::vector<Operator>& SignsOf(int length) {
  using enum Operator;
  // Three numbers read a * b + c, four a * b + c - d, five a * b * c / d + e. Other lengths would
  // read outside the table; the constructor refuses them.
  static const std::vector<Operator> signs[] = {
      {Multiply, Add}, {Multiply, Add, Subtract}, {Multiply, Multiply, Divide, Add}};
  return signs[length - 3];
}

// Different ones from 2 to 8. Of even ones, which divide and add up too easily, there are at most
// two.
std::vector<int> DrawOffered(int count, engine::Random& chance) {
  std::vector<int> offered;
  int evens = 0;
  for (const int index : DrawNumbers(7, 7, chance)) {
    const int number = index + 2;
    if (static_cast<int>(offered.size()) == count) break;
    // Evens are counted only when one comes up. Three odd numbers and two evens make five, the
    // most that can be asked for.
    if (number % 2 == 1 || ++evens <= 2) offered.push_back(number);
  }
  std::ranges::sort(offered);
  return offered;
}

bool IsOpen(const Game44ItemModel& item) {
  return item.NumType == Type::BlankNumber && item.TmpNumber == 0;
}

}  // namespace

void Game44RoundConfig::Read(Columns& row) {
  row("MapSizeId", MapSizeId)("NumberOfPromptNumbers", NumberOfPromptNumbers);
  row("SelectableNumber", SelectableNumber);
}

std::string Game44RoundConfig::Fault() const {
  if (SelectableNumber < 3 || SelectableNumber > 5) return "three to five numbers can be offered";
  if (NumberOfPromptNumbers < 0) return "the number of hints is below 0";
  return {};
}

Game44Map::Game44Map(int rows, int columns, const Game44RoundConfig& round, engine::Random& chance)
    : rows_(rows), columns_(columns) {
  if (std::min(rows, columns) < 3 || std::max(rows, columns) > 5)
    throw std::runtime_error("a line has three to five numbers");
  if (round.NumberOfPromptNumbers >= rows * columns) throw std::runtime_error("no blank is left");
  offered_ = DrawOffered(round.SelectableNumber, chance);
  items_.resize(static_cast<size_t>((rows + 1) * (columns + 1)));
  const auto signAfter = [](int length, int index) {
    return index + 1 < length ? SignOf(SignsOf(length)[static_cast<size_t>(index)]) : "=";
  };
  for (int row = 0; row < rows; ++row)
    for (int column = 0; column < columns; ++column) {
      Game44ItemModel& item = items_[static_cast<size_t>(At(row, column))];
      item.NumType = Type::BlankNumber;
      item.rowSign = signAfter(columns, column);
      item.columnSign = signAfter(rows, row);
    }
  constexpr int kTries = 1000;
  int tries = 0;
  while (!Draw(chance))
    if (++tries == kTries) throw std::runtime_error("no such board was found");
  // Places are drawn among the inner cells, without the results: on a 3 by 3 board 5 means row 1,
  // column 2.
  for (const int number : DrawNumbers(rows * columns, round.NumberOfPromptNumbers, chance))
    items_[static_cast<size_t>(At(number / columns, number % columns))].NumType = Type::FixedNumber;
}

bool Game44Map::Draw(engine::Random& chance) {
  const auto number = [this](int item) -> int& { return items_[static_cast<size_t>(item)].Number; };
  std::vector<int> divisors = offered_;  // 5 and 7 would hardly ever come out
  // At least three different numbers are offered, so one besides 5 and 7 remains to divide by.
  std::erase_if(divisors, [](int each) { return each == 5 || each == 7; });
  const auto choices = [&](int item) -> const std::vector<int>& {
    const bool divides =
        (columns_ == 5 && item % Columns() == 3) || (rows_ == 5 && item / Columns() == 3);
    return divides ? divisors : offered_;
  };
  const auto draw = [&](int item) { number(item) = chance.Pick(choices(item)); };
  std::vector<int> results;
  for (int row = 0; row < rows_; ++row) {
    for (int column = 0; column < columns_; ++column) draw(At(row, column));
    results.push_back(At(row, columns_));
  }
  for (int column = 0; column < columns_; ++column) results.push_back(At(rows_, column));

  const auto takesMore = [&](const std::vector<int>& line) {  // than it has just added
    return line.size() == 4 && number(line[3]) > number(line[2]);
  };
  for (const int result : results) {
    const std::vector<int> line = LineOf(result);
    // The lists are sorted, so front is the smallest: with 3, 5 and 7 offered, adding 3 and taking
    // 7 becomes taking 3.
    if (takesMore(line)) number(line[3]) = choices(line[3]).front();
    // 3 * 5 * 7 can't be divided by 4, so the third number is drawn again; a 4 there gives 60 / 4
    // = 15. A fitting one can come up, as the divisor is itself among the third number's choices.
    if (line.size() == 5)
      while (number(line[0]) * number(line[1]) * number(line[2]) % number(line[3])) draw(line[2]);
  }
  // Mending a column may have spoilt a row.
  return std::ranges::all_of(results, [&](int result) {
    const std::vector<int> line = LineOf(result);
    std::vector<int> numbers;
    for (const int item : line) numbers.push_back(number(item));
    const auto value = ValueOf(numbers, SignsOf(static_cast<int>(numbers.size())));
    // A quotient must be whole, as the result is kept as an int. One bad line drops the whole
    // attempt.
    if (takesMore(line) || !value || *value != std::floor(*value)) return false;
    number(result) = static_cast<int>(*value);
    items_[static_cast<size_t>(result)].NumType = Type::ResultNumber;
    return true;
  });
}

std::vector<int> Game44Map::LineOf(int result) const {
  // On a 3 by 3 board cells lie 4 to a row: 7 is row 1, column 3, the result of a row; 13 is row
  // 3, column 1, the result of a column.
  const int row = result / (columns_ + 1), column = result % (columns_ + 1);
  std::vector<int> line;
  if (column == columns_)
    for (int i = 0; i < columns_; ++i) line.push_back(At(row, i));
  else
    for (int i = 0; i < rows_; ++i) line.push_back(At(i, column));
  return line;
}

int Game44Map::Blanks() const {
  return static_cast<int>(std::ranges::count(items_, Type::BlankNumber, &Game44ItemModel::NumType));
}

bool Game44Map::HasDivision() const { return std::max(rows_, columns_) == 5; }

void Game44Map::Fill(int item, int number) {
  items_.at(static_cast<size_t>(item)).TmpNumber = number;
}

bool Game44Map::IsRight(int result) const {
  std::vector<int> numbers;
  for (const int index : LineOf(result)) {
    const Game44ItemModel& item = items_[static_cast<size_t>(index)];
    numbers.push_back(item.NumType == Type::BlankNumber ? item.TmpNumber : item.Number);
    if (numbers.back() == 0) return false;
  }
  // ValueOf may give no value, and an empty optional equals no number.
  return ValueOf(numbers, SignsOf(static_cast<int>(numbers.size()))) ==
         items_[static_cast<size_t>(result)].Number;
}

bool Game44Map::IsWrong(int result) const {
  // A line with an empty blank is neither right nor wrong, which leaves its label plain.
  return !IsRight(result) && std::ranges::none_of(LineOf(result), [this](int index) {
    return IsOpen(items_[static_cast<size_t>(index)]);
  });
}

bool Game44Map::IsFull() const { return std::ranges::none_of(items_, IsOpen); }

bool Game44Map::IsSolved() const {
  for (size_t i = 0; i < items_.size(); ++i)
    if (items_[i].NumType == Type::ResultNumber && !IsRight(static_cast<int>(i))) return false;
  // A map without cells has no false line, but isn't solved either.
  return !items_.empty();
}

std::optional<Game44Map::Move> Game44Map::Next() const {
  // Unlike IsOpen above, this also counts a blank with another number than the drawn one, so Next
  // leads back to the drawn solution.
  const auto isOpen = [this](int index) {
    const Game44ItemModel& item = items_[static_cast<size_t>(index)];
    return item.NumType == Type::BlankNumber && item.TmpNumber != item.Number;
  };
  std::optional<Move> next;
  for (int i = 0; i < static_cast<int>(items_.size()); ++i) {
    if (!isOpen(i)) continue;
    const auto row = LineOf(At(i / Columns(), columns_)), column = LineOf(At(rows_, i % Columns()));
    // A blank that is the last open one of its row or column can be worked out, and wins over the
    // first open one. On a 3 by 3 board with 0, 1, 4, 5 and 6 open, 6 is chosen, being alone in
    // its column.
    const bool isPlain =
        std::ranges::count_if(row, isOpen) == 1 || std::ranges::count_if(column, isOpen) == 1;
    if (!next || isPlain) next = Move{i, items_[static_cast<size_t>(i)].Number};
    if (isPlain) break;
  }
  return next;
}

}  // namespace game44
