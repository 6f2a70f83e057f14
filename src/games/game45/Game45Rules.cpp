/*
 * Checks a round's settings, builds the plate from a magic square and judges what the player
 * types. Rows of the square become rings and columns become sectors, both in shuffled order, and
 * some answers are then shown as prompts. The board's lists are all indexed by ring * size_ +
 * sector, and typing changes only nums_.
 */
#include "games/game45/Game45Rules.h"

#include <algorithm>
#include <stdexcept>

#include "game/kit/Draws.h"

namespace game45 {

EXPOSE(Game45RoundConfig, RoundId, MapSizeId, NumberOfPromptNumbers, MinimumInitialNumber,
       MaximumInitialNumber, EquivarianceSequenceDifference)

void Game45RoundConfig::Read(Columns& row) {
  row("RoundId", RoundId)("MapSizeId", MapSizeId);
  row("NumberOfPromptNumbers", NumberOfPromptNumbers);
  row("MinimumInitialNumber", MinimumInitialNumber);
  row("MaximumInitialNumber", MaximumInitialNumber);
  row("EquivarianceSequenceDifference", EquivarianceSequenceDifference);
}

// The board relies on these limits: MagicSquare throws below 3, ChoosePrompts would run past its
// list with more prompts than cells, and the smallest answer, 1 plus the added number, must stay
// above kEmpty, which is -1.
std::string Game45RoundConfig::Fault() const {
  if (MapSizeId < 3 || MapSizeId > 4) return "a plate has three or four rings";
  if (NumberOfPromptNumbers < 0 || NumberOfPromptNumbers >= MapSizeId * MapSizeId)
    return "nothing is left to be found";
  if (MinimumInitialNumber < 0) return "no number can be typed below 0";
  if (EquivarianceSequenceDifference < 1) return "all numbers are the same";
  return {};
}

// ---- The square

namespace {

// Up to the right from number to number; where that one is taken, down.
std::vector<int> OddSquare(int size) {
  std::vector<int> square(static_cast<size_t>(size * size));
  int row = 0, column = size / 2;
  for (int num = 1; num <= size * size; ++num) {
    square[static_cast<size_t>(row * size + column)] = num;
    // The next cell is taken after each run of size numbers, so the cells needn't be looked at.
    // Size 3 gives the rows 8 1 6, 3 5 7 and 4 9 2.
    if (num % size == 0) {
      row = (row + 1) % size;
    } else {
      row = (row + size - 1) % size;
      column = (column + 1) % size;
    }
  }
  return square;
}

// In reading order, with half of the numbers counted from the end.
std::vector<int> DoublyEvenSquare(int size) {
  std::vector<int> square;
  const auto isOuter = [](int at) { return at % 4 == 0 || at % 4 == 3; };
  for (int cell = 0; cell < size * size; ++cell) {
    // The first row of size 4 becomes 16 2 3 13, with the sum 34.
    const bool isTurned = isOuter(cell / size) == isOuter(cell % size);
    square.push_back(isTurned ? size * size - cell : cell + 1);
  }
  return square;
}

// Four odd squares, with some cells of the upper ones and those below them exchanged.
std::vector<int> SinglyEvenSquare(int size) {
  const int half = size / 2, few = (size - 2) / 4, quarter = half * half;
  const std::vector<int> odd = OddSquare(half);
  // Chosen by lower, then right half: for size 6, 0 and 18 above, 27 and 9 below. An exchanged
  // cell takes the number of the other half.
  const int more[2][2] = {{0, 2 * quarter}, {3 * quarter, quarter}};
  std::vector<int> square;
  for (int row = 0; row < size; ++row)
    for (int column = 0; column < size; ++column) {
      const int inRow = row % half, inColumn = column % half;
      const bool isLeft = column < half;
      // On the left the middle row exchanges the cells beside those of the other rows.
      const int first = !isLeft ? 2 : inRow == few ? few : 0, last = isLeft ? first + few - 1 : few;
      // For size 6 few is 1, so a left row exchanges one cell, and the right range from 2 to 1 is
      // empty.
      const bool isExchanged = inColumn >= first && inColumn <= last;
      square.push_back(odd[static_cast<size_t>(inRow * half + inColumn)] +
                       more[(row >= half) != isExchanged][!isLeft]);
    }
  return square;
}

}  // namespace

std::vector<int> MagicSquare(int size) {
  if (size < 3) throw std::runtime_error("no square of that size");
  if (size % 2 == 1) return OddSquare(size);
  return size % 4 == 0 ? DoublyEvenSquare(size) : SinglyEvenSquare(size);
}

// ---- The board

Game45Board::Game45Board(const Game45RoundConfig& round, engine::Random& chance)
    : size_(round.MapSizeId) {
  const int more = chance.Range(round.MinimumInitialNumber, round.MaximumInitialNumber);
  // With rings and sectors in any order the sums are the same, and nobody knows the plate by heart.
  const std::vector<int> square = MagicSquare(size_);
  // Drawn once for all rings, because a new order in each would spoil the sector sums.
  const std::vector<int> sectors = DrawNumbers(size_, size_, chance);
  for (const int ring : DrawNumbers(size_, size_, chance))
    for (const int sector : sectors) {
      const int num = square[static_cast<size_t>(ring * size_ + sector)];
      // Equal steps keep the sums equal and the numbers distinct: 5 with difference 2 and 3 added
      // becomes 1 + 4 * 2 + 3 = 12.
      answers_.push_back(1 + (num - 1) * round.EquivarianceSequenceDifference + more);
    }
  for (int ring = 0; ring < size_; ++ring) total_ += AnswerOf(ring * size_);
  // With too few numbers no choice opens it.
  constexpr int kChoices = 100;
  // The first choice is made without asking, as isPrompt_ is still empty. After the last try the
  // choice stands, even if it doesn't open.
  for (int i = 0; i < kChoices && (i == 0 || !OpensStepByStep()); ++i)
    ChoosePrompts(round.NumberOfPromptNumbers, chance);
}

// answers_ copies nums_, which must therefore be declared before it. AnswerOf gives kEmpty for the
// player's cells here.
Game45Board::Game45Board(int size, int total, std::vector<int> nums)
    : size_(size), total_(total), nums_(std::move(nums)), answers_(nums_) {
  for (const int num : nums_) isPrompt_.push_back(num != kEmpty);
}

// As long as there are enough others, two cells of each ring stay open.
void Game45Board::ChoosePrompts(int count, engine::Random& chance) {
  std::vector<int> open, free;
  for (int ring = 0; ring < size_; ++ring) {
    const std::vector<int> order = DrawNumbers(size_, size_, chance);
    for (int i = 0; i < size_; ++i)
      (i < 2 ? open : free).push_back(ring * size_ + order[static_cast<size_t>(i)]);
  }
  chance.Shuffle(open);
  chance.Shuffle(free);
  // The open cells are used last: size 3 has 3 free and 6 open ones, so 5 prompts take 2 of the
  // open.
  free.insert(free.end(), open.begin(), open.end());
  nums_.assign(answers_.size(), kEmpty);
  isPrompt_.assign(answers_.size(), false);
  for (int i = 0; i < count; ++i) {
    const auto cell = static_cast<size_t>(free[static_cast<size_t>(i)]);
    nums_[cell] = answers_[cell];
    isPrompt_[cell] = true;
  }
}

// Plays on a copy and uses sums alone: a line with one unknown cell yields it, which may leave
// just one in a crossing line. It ends when a whole pass finds nothing.
bool Game45Board::OpensStepByStep() const {
  std::vector<bool> isKnown = isPrompt_;
  const auto findLast = [&](int first, int step) {
    int last = -1, open = 0;
    for (int i = 0; i < size_; ++i)
      if (const int cell = first + i * step; !isKnown[static_cast<size_t>(cell)])
        last = cell, ++open;
    if (open == 1) isKnown[static_cast<size_t>(last)] = true;
    return open == 1;
  };
  for (bool isNew = true; isNew;) {
    isNew = false;
    for (int i = 0; i < size_; ++i) {
      isNew |= findLast(i * size_, 1);
      isNew |= findLast(i, size_);
    }
  }
  return std::ranges::count(isKnown, false) == 0;
}

// A digit behind a single 0 takes its place.
bool Game45Board::AddNum(int cell, int digit) {
  int& num = nums_.at(static_cast<size_t>(cell));
  if (num != kEmpty && std::to_string(num).size() >= kMostDigits) return false;
  // Lifts kEmpty to 0, so that typing 7 and 2 gives 7, then 72.
  num = std::max(num, 0) * 10 + digit;
  return true;
}

bool Game45Board::IsRepetition(int cell) const {
  return Num(cell) != kEmpty && std::ranges::count(nums_, Num(cell)) > 1;
}

// Sector 2 of 4 reads cells 2, 6, 10 and 14. A gap gives false as well, so false means a wrong sum
// only for a full line.
bool Game45Board::IsRight(int first, int step) const {
  int sum = 0;
  for (int i = 0; i < size_; ++i) {
    const int num = Num(first + i * step);
    if (num == kEmpty) return false;
    sum += num;
  }
  return sum == total_;
}

bool Game45Board::IsFull() const { return std::ranges::count(nums_, kEmpty) == 0; }

// Goes by the rules and not by answers_, so a different filling that keeps them is solved, too.
bool Game45Board::IsSolved() const {
  for (int i = 0; i < size_; ++i)
    if (!IsRingRight(i) || !IsSectorRight(i)) return false;
  for (int cell = 0; cell < Cells(); ++cell)
    if (IsRepetition(cell)) return false;
  return true;
}

}  // namespace game45
