#include <algorithm>
#include <map>
#include <queue>

#include "games/game24/Game24Rules.h"

namespace game24 {

namespace {

// Brings parts home, a few at a time, around those that lie there already.
class Way {
 public:
  explicit Way(Game24Board board) : board_(std::move(board)), isDone_(board_.Now().size()) {}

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
    const bool isLast = goal.size() < cells.size();  // the gap goes home, too
    std::map<std::vector<int>, std::vector<int>> from{{start, {}}};
    std::queue<std::vector<int>> open({start});
    std::vector<int> at = start;
    for (; !open.empty(); open.pop()) {
      at = open.front();
      if (std::equal(goal.begin(), goal.end(), at.begin() + 1) &&
          (!isLast || board_.Target()[static_cast<size_t>(at[0])] == kGap))
        break;
      for (const int next : board_.Beside(at[0])) {
        if (isDone_[static_cast<size_t>(next)]) continue;
        std::vector<int> then = at;
        for (int& place : then)
          if (place == next) place = at[0];
        then[0] = next;
        if (from.emplace(then, at).second) open.push(then);
      }
    }
    std::vector<int> slides;
    for (; at != start; at = from[at]) slides.push_back(at[0]);
    for (auto slide = slides.rbegin(); slide != slides.rend(); ++slide) {
      board_.Slide(*slide);
      steps.push_back(*slide);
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
  Game24Board board_;
  std::vector<bool> isDone_;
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
