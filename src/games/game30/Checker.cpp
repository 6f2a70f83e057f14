/*
 * Keeps the fence as a list of posts and derives the rails from neighbours in that list, so a rail
 * exists just where the route runs. Connect and OnClickLine change the route or the dots; after
 * each change of the route ChangeOperationRouteState judges the board anew and refills the marks
 * that LookOf and IsWrongCell read. Dots have no part in that judgement.
 */
#include "games/game30/Checker.h"

#include <algorithm>

namespace game30 {

// The route starts from puzzle_, not from the moved argument, so puzzle_ has to be declared before
// route_. The fence must not be empty.
Checker::Checker(Puzzle puzzle) : puzzle_(std::move(puzzle)), route_{puzzle_.fence[0]} {
  dotted_.resize(static_cast<size_t>(puzzle_.pasture.Lines()));
  wrongLines_ = dotted_;
  wrongCells_.resize(static_cast<size_t>(puzzle_.pasture.Cells()));
}

int Checker::LineAt(size_t step) const {
  return puzzle_.pasture.LineBetween(route_[step], route_[step + 1]);
}

int Checker::ConnectionNum(int line) const {
  int count = 0;
  for (size_t i = 0; i + 1 < route_.size(); ++i) count += LineAt(i) == line;
  return count;
}

bool Checker::IsOnRoute(int point) const {
  return std::find(route_.begin(), route_.end(), point) != route_.end();
}

Checker::Look Checker::LookOf(int line) const {
  const int count = ConnectionNum(line);
  if (count > 0 && wrongLines_[static_cast<size_t>(line)]) return Look::Wrong;
  if (count > 0) return count > 1 ? Look::MultipleRight : Look::Right;
  return dotted_[static_cast<size_t>(line)] ? Look::Dotted : Look::Normal;
}

bool Checker::HasWrongCell() const { return std::ranges::count(wrongCells_, true) > 0; }

// ---- Moves

Checker::Step Checker::Connect(int point, int next) {
  const int line = puzzle_.pasture.LineBetween(point, next);
  if (point != LastPoint()) {
    if (ConnectionNum(line)) return Step::Nothing;
    ++linkCount;
    dotted_[static_cast<size_t>(line)] = true;
    return Step::Dotted;
  }
  // Has to come before building, else a step back would lay a second rail on the same line. It
  // also makes gate, post, gate a step back and not a closed fence.
  if (route_.size() > 1 && route_[route_.size() - 2] == next) {
    ++moveCount;
    Cut(line);
    ChangeOperationRouteState(false);
    return Step::Back;
  }
  if (dotted_[static_cast<size_t>(line)]) ++rightCount;
  dotted_[static_cast<size_t>(line)] = false;
  route_.push_back(next);
  const bool isClosing = next == StartPoint();
  // The judge stands first because it has to run for an open fence too; the other way round &&
  // would skip it.
  isDone_ = ChangeOperationRouteState(isClosing) && isClosing;
  // Closing too early costs no move.
  if (!isClosing || isDone_) ++moveCount;
  // Only after the judge, which sets isClosing_ and wipes wrongLines_.
  if (IsClosedTooEarly()) wrongLines_[static_cast<size_t>(line)] = true;
  return isClosing ? Step::Closed : Step::Forward;
}

bool Checker::OnClickLine(int line) {
  if (ConnectionNum(line)) {
    ++moveCount;
    Cut(line);
    ChangeOperationRouteState(false);
    return true;
  }
  const bool wasDotted = dotted_[static_cast<size_t>(line)];
  dotted_[static_cast<size_t>(line)] = false;
  return wasDotted;
}

void Checker::Cut(int line) {
  // Searches backwards for the last time the route takes this line. The line has to be on the
  // route, else last would run below 0.
  size_t last = route_.size() - 2;
  while (LineAt(last) != line) --last;
  std::vector<int> gone;
  for (size_t i = last; i + 1 < route_.size(); ++i) gone.push_back(LineAt(i));
  route_.resize(last + 1);
  for (const int old : gone)
    if (!ConnectionNum(old)) dotted_[static_cast<size_t>(old)] = old != line;
}

void Checker::ShowRoute() {
  route_ = puzzle_.fence;
  // The fence names the gate only once, so it is added again to close the round.
  route_.push_back(route_.front());
  isDone_ = ChangeOperationRouteState(true);
}

// ---- The judge

bool Checker::ChangeOperationRouteState(bool circuit) {
  const Pasture& pasture = puzzle_.pasture;
  isClosing_ = circuit;
  bool isRight = true;
  std::fill(wrongLines_.begin(), wrongLines_.end(), false);
  const auto rails = [this](const std::array<int, 4>& around) {
    std::vector<int> found;
    for (const int line : around)
      if (line >= 0 && ConnectionNum(line)) found.push_back(line);
    return found;
  };
  const auto refuse = [&](const std::vector<int>& lines) {
    for (const int line : lines) wrongLines_[static_cast<size_t>(line)] = true;
    isRight = false;
  };
  // A post may join two rails; with a third one the fence touches or crosses itself, and all rails
  // there are marked.
  for (int point = 0; point < pasture.Points(); ++point)
    if (const auto lines = rails(pasture.LinesAround(point)); lines.size() > 2) refuse(lines);
  for (int cell = 0; cell < pasture.Cells(); ++cell) {
    const auto lines = rails(pasture.SidesOf(cell));
    const int count = static_cast<int>(lines.size());
    const int number = puzzle_.numbers[static_cast<size_t>(cell)];
    // A cell without a number allows up to three rails, but not all four.
    if (number < 0) {
      isRight &= count < 4;
      continue;
    }
    if (count > number) refuse(lines);
    isRight &= count == number;
    // What is missing can still come while the fence is open.
    wrongCells_[static_cast<size_t>(cell)] = count > number || (circuit && count < number);
  }
  // Says nothing about whether the fence is closed, so Connect has to ask for that as well.
  return isRight;
}

}  // namespace game30
