#include <algorithm>

#include "games/game24/Game24Rules.h"

namespace game24 {

namespace {

// Brings parts home, a few at a time, around those that lie there already.
class Way {
 public:
  explicit Way(Game24Board board) : board_(std::move(board)), isDone_(board_.Now().size()) {
    for (int cell = 0; cell < static_cast<int>(isDone_.size()); ++cell)
      beside_.push_back(board_.Beside(cell));
  }

  // The shortest way that fills these cells; they stay untouched from then on.
  void Fill(const std::vector<int>& cells) {
    // Where the gap is, then the parts that belong there.
    std::vector<int> start{board_.Gap()}, goal;
    for (const int cell : cells) {
      const auto& now = board_.Now();
      const int part = board_.Target()[static_cast<size_t>(cell)];
      if (part == kGap) continue;
      start.push_back(static_cast<int>(std::find(now.begin(), now.end(), part) - now.begin()));
      goal.push_back(cell);
    }
    // The gap goes home, too, with the last ones.
    for (const int cell : Search(start, goal, goal.size() < cells.size())) {
      board_.Slide(cell);
      steps.push_back(cell);
    }
    for (const int cell : cells) isDone_[static_cast<size_t>(cell)] = true;
  }
  // One after the other, but the last two together.
  void FillLine(std::vector<int> line) {
    for (; line.size() > 2; line.erase(line.begin())) Fill({line[0]});
    Fill(line);
  }

  std::vector<int> steps;

 private:
  // The cells to slide until the gap and the parts, which are at `start`, have come to `goal`.
  std::vector<int> Search(const std::vector<int>& start, const std::vector<int>& goal,
                          bool isLast) const {
    // Each state has a number, whose digits are places among the cells that are still free.
    std::vector<int> free, digits(isDone_.size());
    for (size_t cell = 0; cell < isDone_.size(); ++cell) {
      if (isDone_[cell]) continue;
      digits[cell] = static_cast<int>(free.size());
      free.push_back(static_cast<int>(cell));
    }
    const int base = static_cast<int>(free.size());
    std::vector<int> at = start;
    const auto read = [&](int state) {
      for (auto place = at.rbegin(); place != at.rend(); ++place, state /= base)
        *place = free[static_cast<size_t>(state % base)];
    };
    const auto numberOf = [&](const std::vector<int>& places) {
      int state = 0;
      for (const int place : places) state = state * base + digits[static_cast<size_t>(place)];
      return static_cast<size_t>(state);
    };
    size_t states = 1;
    for (size_t i = 0; i < start.size(); ++i) states *= free.size();
    constexpr int kUnseen = -1, kStart = -2;
    std::vector<int> from(states, kUnseen), open{static_cast<int>(numberOf(start))}, then;
    from[numberOf(start)] = kStart;
    for (size_t i = 0; i < open.size(); ++i) {
      read(open[i]);
      if (std::equal(goal.begin(), goal.end(), at.begin() + 1) &&
          (!isLast || board_.Target()[static_cast<size_t>(at[0])] == kGap))
        break;
      for (const int next : beside_[static_cast<size_t>(at[0])]) {
        if (isDone_[static_cast<size_t>(next)]) continue;
        then = at;
        std::replace(then.begin(), then.end(), next, at[0]);
        then[0] = next;
        int& before = from[numberOf(then)];
        if (before != kUnseen) continue;
        before = open[i];
        open.push_back(static_cast<int>(numberOf(then)));
      }
    }
    std::vector<int> slides;
    for (int before; (before = from[numberOf(at)]) != kStart; read(before)) slides.push_back(at[0]);
    std::reverse(slides.begin(), slides.end());
    return slides;
  }

  Game24Board board_;
  std::vector<bool> isDone_;
  std::vector<std::vector<int>> beside_;  // of each cell
};

}  // namespace

std::vector<int> FindWay(Game24Board board) {
  const int columns = board.Columns();
  const auto& target = board.Target();
  const int home = static_cast<int>(std::find(target.begin(), target.end(), kGap) - target.begin());
  int top = 0, bottom = board.Rows() - 1, left = 0, right = columns - 1;
  Way way(board);
  // Lines without the gap's home, from the outside, until four cells are left.
  while (bottom - top > 1) {
    const int row = home / columns == top ? bottom-- : top++;
    std::vector<int> line;
    for (int column = left; column <= right; ++column) line.push_back(row * columns + column);
    way.FillLine(line);
  }
  while (right - left > 1) {
    const int column = home % columns == left ? right-- : left++;
    way.FillLine({top * columns + column, bottom * columns + column});
  }
  way.Fill({top * columns + left, top * columns + right, bottom * columns + left,
            bottom * columns + right});
  return way.steps;
}

}  // namespace game24
