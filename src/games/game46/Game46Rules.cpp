/*
 * Builds a bar that is known to have a solution, and keeps and judges the player's cuts of it.
 * MakeBar works backwards: it draws share lengths, walks ways of those lengths over the cells, and
 * writes a formula along each; the first formula sets the target and the others aim at it. A step
 * that fails returns nothing, and MakeBar draws afresh. Game46Cuts takes a stroke as Press and
 * Enter, or as Erase, and then needs Release, which alone can call a share right. A cut is never
 * left empty, and no cell lies in two of them.
 */
#include "games/game46/Game46Rules.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <optional>
#include <stdexcept>

namespace game46 {

EXPOSE(Game46RoundConfig, RoundId, MapSizeId, MinimumLength, MaximumLength, OperationalStructure,
       NumberOfDigits)

void Game46RoundConfig::Read(Columns& row) {
  row("RoundId", RoundId)("MapSizeId", MapSizeId)("MinimumLength", MinimumLength);
  row("MaximumLength", MaximumLength)("OperationalStructure", OperationalStructure);
  row("NumberOfDigits", NumberOfDigits);
}

std::string Game46RoundConfig::Fault() const {
  // Number, sign, number. Answer in the node also counts on a second piece in each share.
  if (MinimumLength < 3) return "a formula takes three pieces";
  if (MaximumLength < MinimumLength) return "the longest share is shorter than the shortest";
  if (NumberOfDigits < 1 || NumberOfDigits > 2) return "numbers have one digit or two";
  return {};
}

namespace {

// Goes by rows and columns, not by cell numbers: with 6 columns, 5 and 6 follow each other but are
// 5 columns and a row apart.
bool AreNeighbours(int one, int other, int columns) {
  const int across = std::abs(one % columns - other % columns);
  return across + std::abs(one / columns - other / columns) == 1;
}

// ---- Ways over the bar

// Adds up to all cells: what is left over makes some shares longer.
std::vector<int> DrawSizes(int cells, int shortest, int longest, engine::Random& chance) {
  // 20 cells with lengths of 3 to 5 may give 5, 4, 5 and 3. If 4 is drawn next, the 3 cells left
  // go one by one to random shares, which can grow past the longest. Empty if the first length
  // doesn't fit.
  std::vector<int> sizes;
  for (int size = chance.Range(shortest, longest + 1); cells >= size;
       size = chance.Range(shortest, longest + 1)) {
    sizes.push_back(size);
    cells -= size;
  }
  for (; !sizes.empty() && cells > 0; --cells) ++chance.Pick(sizes);
  return sizes;
}

// Each way begins where it is narrowest; empty when some cell was shut in.
std::vector<Share> Walk(int cells, int columns, const std::vector<int>& sizes,
                        engine::Random& chance) {
  std::vector<bool> isFree(static_cast<size_t>(cells), true);
  const auto beside = [&](int cell) {
    std::vector<int> free;
    for (int next = 0; next < cells; ++next)
      if (isFree[static_cast<size_t>(next)] && AreNeighbours(cell, next, columns))
        free.push_back(next);
    return free;
  };
  std::vector<Share> shares;
  for (const int size : sizes) {
    int start = -1;
    for (int cell = 0; cell < cells; ++cell) {
      if (!isFree[static_cast<size_t>(cell)]) continue;
      const size_t ways = beside(cell).size();
      // No share could reach this cell, and the sizes add up to all cells.
      if (ways == 0) return {};
      if (start < 0) start = cell;
      // A cell with one free neighbour can only be the end of a way, so one starts here before
      // another shuts it in.
      if (ways == 1) {
        start = cell;
        break;
      }
    }
    Share share;
    // A random walk may run into a dead end; then its cells are freed and it starts over, with ten
    // tries in all.
    for (int pass = 0; pass < 10 && static_cast<int>(share.size()) < size; ++pass) {
      for (const int cell : share) isFree[static_cast<size_t>(cell)] = true;
      share.clear();
      for (std::vector<int> next{start}; !next.empty() && static_cast<int>(share.size()) < size;
           next = beside(share.back())) {
        share.push_back(chance.Pick(next));
        isFree[static_cast<size_t>(share.back())] = false;
      }
    }
    if (static_cast<int>(share.size()) < size) return {};
    shares.push_back(share);
  }
  return shares;
}

// ---- Formulas

// A sum of numbers, until one of them is spread.
struct Formula {
  std::vector<int> numbers;
  // signs[i] stands between numbers[i] and numbers[i + 1], so there is one less of them.
  std::vector<Operator> signs;
  int sum = 0;

  // The first sign isn't kept but still counts in the sum, so the first number has to come with
  // Add.
  void Append(Operator sign, int number) {
    if (!numbers.empty()) signs.push_back(sign);
    numbers.push_back(number);
    sum += sign == Operator::Add ? number : -number;
  }
};

// What it is worth becomes the target.
Formula DrawFirst(int count, int digits, engine::Random& chance) {
  // Range leaves out its upper end: one digit gives 2 to 8.
  const int least = digits == 1 ? 2 : 11, most = digits == 1 ? 9 : 99;
  Formula made;
  for (int i = 1; i < count; ++i)
    made.Append(i == 1 ? Operator::Add : static_cast<Operator>(chance.Range(0, 2)),
                chance.Range(least, most));
  // After a sum of -3 the last number is at least 6, which lifts the target to 3 or more.
  made.Append(Operator::Add, chance.Range(made.sum < 0 ? -2 * made.sum : least, most));
  return made;
}

// Up from less than half of the target, else down; the last number makes it whole.
Formula DrawNext(int count, int target, int largest, engine::Random& chance) {
  const auto draw = [&](int end) {
    const int number = chance.Range(1, end);
    return number % 10 == 7 ? number - 1 : number;  // sevens are hard
  };
  Formula made;
  made.Append(Operator::Add, draw(largest));
  // With a target of 20, a sum of 14 loses 1 to 6, while a sum of 8 gains 1 to 10 and so stays
  // below the target.
  for (int i = 2; i < count; ++i)
    if (made.sum > target / 2)
      made.Append(Operator::Subtract, draw(2 * made.sum - target));
    else
      made.Append(Operator::Add, draw(target - made.sum - 1));
  // From 14 to 20 this adds 6. It may also come out as 0, which MakeFormula turns down.
  made.Append(made.sum < target ? Operator::Add : Operator::Subtract, std::abs(target - made.sum));
  return made;
}

// A number becomes a product or a quotient of the same value; false: by 1, which says nothing.
bool Spread(Formula& made, int largest, engine::Random& chance) {
  const int at = chance.Range(0, static_cast<int>(made.numbers.size()));
  int& number = made.numbers[static_cast<size_t>(at)];
  const bool isProduct = chance.Range(0, 2) == 0;
  // A product takes the largest divisor up to 10 that isn't the number itself: 12 becomes 2 × 6, 8
  // becomes 2 × 4, and 13 has none. A quotient keeps within largest: with 9, a 3 may become 6 ÷ 2
  // or 9 ÷ 3.
  int part = isProduct ? 10 : chance.Range(1, largest / number + 1);
  while (isProduct && part > 1 && (number % part != 0 || number == part)) --part;
  if (part == 1) return false;
  // Has to be written before the inserts, which may move the numbers and leave this reference
  // dangling.
  number = isProduct ? number / part : number * part;
  made.numbers.insert(made.numbers.begin() + at + 1, part);
  made.signs.insert(made.signs.begin() + at, isProduct ? Operator::Multiply : Operator::Divide);
  return true;
}

// So many numbers, a product or a quotient among them if wanted, that are worth the target; without
// one they make it. None: draw again.
std::optional<Formula> MakeFormula(int count, bool isSpread, int target, int digits,
                                   engine::Random& chance) {
  constexpr int kLeast = 5;  // of a target
  const int largest = digits == 1 ? 9 : 99, plain = count - (isSpread ? 1 : 0);
  // A target of 0 stands for the first formula; a real one is at least kLeast.
  Formula made =
      target ? DrawNext(plain, target, largest, chance) : DrawFirst(plain, digits, chance);
  // The check for 0 has to come before Spread, which may divide by the number it picks.
  if (made.sum < kLeast || made.numbers.back() == 0) return {};
  if (isSpread && !Spread(made, largest, chance)) return {};
  // A number that is worth the target alone would be a share, and the rest of its formula none.
  if (std::ranges::find(made.numbers, made.sum) != made.numbers.end()) return {};
  return made;
}

// Whether in some row and in some column only one or two of them end.
bool EndApart(const std::vector<Share>& shares, int columns) {
  // Lines in which no share ends aren't in the maps and don't count as few. Without any shares the
  // answer is false, and that makes MakeBar try again after a failed Walk.
  std::map<int, int> inRow, inColumn;
  for (const Share& share : shares) {
    ++inRow[share.back() / columns];
    ++inColumn[share.back() % columns];
  }
  const auto isFew = [](const auto& line) { return line.second <= 2; };
  return std::ranges::any_of(inRow, isFew) && std::ranges::any_of(inColumn, isFew);
}

}  // namespace

Bar MakeBar(const Game46RoundConfig& row, int rows, int columns, engine::Random& chance) {
  const bool areSpread = row.OperationalStructure == 1;
  // An attempt that fails at any step starts over with new lengths.
  for (int attempt = 0; attempt < 1000; ++attempt) {
    const auto sizes = DrawSizes(rows * columns, row.MinimumLength, row.MaximumLength, chance);
    const std::vector<Share> shares = Walk(rows * columns, columns, sizes, chance);
    if (!EndApart(shares, columns)) continue;
    Bar bar{columns, 0, {}, {}};
    bar.pieces.resize(static_cast<size_t>(rows * columns));
    for (Share share : shares) {
      if (share.size() % 2 == 0) {  // a sign that no formula needs
        // An odd length lets a number sit at both ends: of 4 pieces the first becomes a loose
        // sign, and the other 3 make the formula.
        Piece& spare = bar.pieces[static_cast<size_t>(share.front())];
        spare.sign = static_cast<Operator>(chance.Range(0, areSpread ? 4 : 2));
        share.erase(share.begin());
      }
      std::optional<Formula> formula;
      // 5 pieces take 3 numbers and 2 signs. If a hundred draws bring nothing, the whole attempt
      // is dropped.
      for (int draw = 0; draw < 100 && !formula; ++draw)
        formula =
            MakeFormula(static_cast<int>(share.size() + 1) / 2, areSpread && share.size() >= 5,
                        bar.target, row.NumberOfDigits, chance);
      if (!formula) break;
      bar.target = formula->sum;
      for (size_t i = 0; i < share.size(); ++i) {
        Piece& piece = bar.pieces[static_cast<size_t>(share[i])];
        piece.isNumber = i % 2 == 0;
        if (piece.isNumber)
          piece.number = formula->numbers[i / 2];
        else
          piece.sign = formula->signs[i / 2];
      }
      bar.shares.push_back(share);
    }
    if (!sizes.empty() && bar.shares.size() == sizes.size()) return bar;
  }
  throw std::runtime_error("the bar can't be cut like that");
}

// ---- The player's cuts

int Game46Cuts::Find(int cell) const {
  for (size_t i = 0; i < cuts_.size(); ++i)
    if (std::find(cuts_[i].cells.begin(), cuts_[i].cells.end(), cell) != cuts_[i].cells.end())
      return static_cast<int>(i);
  return -1;
}

// The pointer leads into cuts_, so it holds only until a cut is added or removed.
const Game46Cuts::Cut* Game46Cuts::CutAt(int cell) const {
  const int found = Find(cell);
  return found < 0 ? nullptr : &cuts_[static_cast<size_t>(found)];
}

// Null also when this stroke has erased its whole share: current_ then still names an id that no
// cut has.
const Game46Cuts::Cut* Game46Cuts::Current() const {
  for (const Cut& cut : cuts_)
    if (cut.id == current_) return &cut;
  return nullptr;
}

bool Game46Cuts::Press(int cell) {
  const Cut* there = CutAt(cell);
  if (there && there->cells.back() != cell) return false;
  if (there) {
    current_ = there->id;
  } else {
    // The lowest colour not in use: with 0 and 2 on the bar it is 1.
    int color = 0;
    while (
        std::any_of(cuts_.begin(), cuts_.end(), [&](const Cut& cut) { return cut.color == color; }))
      ++color;
    current_ = ++lastId_;
    cuts_.push_back({current_, color, {cell}});
  }
  // Searched anew, since push_back may have moved the cuts. The verdict stays open until Release.
  cuts_[static_cast<size_t>(Find(cell))].isRight = false;
  return true;
}

bool Game46Cuts::Enter(int cell) {
  const Cut* now = Current();
  if (!now) return false;
  Share& cells = cuts_[static_cast<size_t>(Find(now->cells.front()))].cells;
  const auto there = std::find(cells.begin(), cells.end(), cell);
  if (there != cells.end()) {  // back along the share
    if (there + 1 == cells.end()) return false;
    // {4, 5, 6} with the finger back on 4 becomes {4}.
    cells.erase(there + 1, cells.end());
    return true;
  }
  // After a skipped cell nothing is added until the finger is beside the end again.
  if (CutAt(cell) || !AreNeighbours(cells.back(), cell, bar_.columns)) return false;
  cells.push_back(cell);
  return true;
}

bool Game46Cuts::Erase(int cell) {
  const int found = Find(cell);
  if (found < 0) return false;
  Cut& cut = cuts_[static_cast<size_t>(found)];
  // The first share touched owns the stroke, so sliding on into another one erases nothing there.
  // That holds even once the first is gone, until Release.
  if (!current_) current_ = cut.id;
  if (cut.id != current_) return false;
  cut.isRight = false;
  const auto at = std::find(cut.cells.begin(), cut.cells.end(), cell);
  // From {4, 5, 6, 7}, erasing 6 leaves {4, 5}, but erasing 4 leaves {5, 6, 7}.
  cut.cells.erase(at, at == cut.cells.begin() ? at + 1 : cut.cells.end());
  // front() and back() are called on cuts without a check, so an empty one mustn't stay.
  if (cut.cells.empty()) cuts_.erase(cuts_.begin() + found);
  return true;
}

// A right share begins with a number. A sign before it can't start a formula, and a number before
// it makes two in a row, so WorthOf gives nothing either way.
int Game46Cuts::Spoil() {
  for (Cut& cut : cuts_)
    for (int cell = 0; cut.isRight && cell < static_cast<int>(bar_.pieces.size()); ++cell) {
      if (CutAt(cell) || !AreNeighbours(cell, cut.cells.front(), bar_.columns)) continue;
      cut.cells.insert(cut.cells.begin(), cell);
      cut.isRight = false;
      return cell;
    }
  return -1;
}

void Game46Cuts::Release() {
  // Has to be fetched before current_ is cleared, or the share would go unjudged.
  const Cut* now = Current();
  current_ = 0;
  if (!now) return;
  const int at = Find(now->cells.front());
  // A lone number that equals the target is right, and so is 6 + 6 × for 12. Quotients are
  // reckoned in doubles, hence the tolerance of 0.1 below.
  const auto worth = WorthOf(now->cells);
  if (std::ranges::none_of(now->cells, [this](int cell) { return IsNumber(cell); }))
    cuts_.erase(cuts_.begin() + at);
  else
    cuts_[static_cast<size_t>(at)].isRight = worth && std::abs(*worth - bar_.target) < 0.1;
}

std::optional<double> Game46Cuts::WorthOf(const Share& cells) const {
  std::vector<int> numbers;
  std::vector<Operator> signs;
  for (size_t i = 0; i < cells.size(); ++i) {
    const Piece& piece = bar_.pieces[static_cast<size_t>(cells[i])];
    // Numbers belong at places 0, 2, 4 and signs between them; a break in that turn makes it no
    // formula.
    if (piece.isNumber != (i % 2 == 0)) return {};
    if (piece.isNumber)
      numbers.push_back(piece.number);
    else
      signs.push_back(piece.sign);
  }
  // 6 + 3 − is worth 9. The cells mustn't be empty: both counts would be 0, with no sign to take
  // away.
  if (signs.size() == numbers.size()) signs.pop_back();  // one at the end says nothing
  return ValueOf(numbers, signs);
}

std::string Game46Cuts::FaultOf(const Cut& cut) const {
  if (cut.isRight) return "";
  // Asked before WorthOf, which turns down a leading sign as well and would lead to the other
  // text.
  if (!IsNumber(cut.cells.front())) return "game46.first";
  if (!WorthOf(cut.cells)) return "game46.turns";
  return cut.cells.size() > 1 && IsNumber(cut.cells.back()) ? "462600040" : "";
}

// Doesn't look at bar_.shares, so a different cutting solves the bar too. A loose sign may stay
// free or end a right share.
bool Game46Cuts::IsSolved() const {
  for (size_t cell = 0; cell < bar_.pieces.size(); ++cell) {
    const Cut* cut = CutAt(static_cast<int>(cell));
    if (cut ? !cut->isRight : bar_.pieces[cell].isNumber) return false;
  }
  return true;
}

}  // namespace game46
