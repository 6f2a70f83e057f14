/*
 * Makes a fence puzzle and counts how many fences fit it. GenRoute walks a random ring over the
 * posts of a Pasture, counts the rails beside its cells and shows some of those counts, then has
 * CountFences judge each draw of numbers. CountFences runs a Solver, which settles what the
 * numbers force and tries both ways for one open line when nothing more follows. The first post of
 * the fence is the gate, and the solver takes it as lying on the fence it looks for.
 */
#include "games/game30/Game30Rules.h"

#include <algorithm>
#include <stdexcept>

#include "game/kit/Draws.h"

namespace game30 {

EXPOSE(Game30RoundConfig, RoundId, MapId, CountofThree, CountofOthers, CountofZero)

using engine::Random;

namespace {

constexpr int kTries = 1000, kDraws = 10;
constexpr size_t kSingleCell = 4;  // posts of a fence round one cell, which shows no number

// Walks at random until it comes back to where it began. Posts from which it had to go back are
// never entered again.
std::vector<int> Walk(const Pasture& pasture, Random& chance) {
  // The ways not yet tried from each post. A step erases the way it takes, so the walk ends even
  // if it finds no ring; the route is then empty.
  std::vector<std::vector<int>> open(static_cast<size_t>(pasture.Points()));
  for (size_t i = 0; i < open.size(); ++i)
    for (const int next : pasture.PointsAround(static_cast<int>(i)))
      if (next >= 0) open[i].push_back(next);
  std::vector<bool> isUsed(open.size());
  std::vector<int> route{chance.Range(0, pasture.Points())};
  isUsed[static_cast<size_t>(route[0])] = true;
  while (!route.empty()) {
    std::vector<int>& ways = open[static_cast<size_t>(route.back())];
    if (ways.empty()) {
      route.pop_back();
      continue;
    }
    const int index = chance.Range(0, static_cast<int>(ways.size()));
    const int next = ways[static_cast<size_t>(index)];
    ways.erase(ways.begin() + index);
    // The size test keeps the second post from stepping straight back, as 0, 1, 0 is no ring. The
    // first post isn't repeated at the end: a ring of six rails has six posts.
    if (next == route[0] && route.size() > 2) return route;
    if (isUsed[static_cast<size_t>(next)]) continue;
    isUsed[static_cast<size_t>(next)] = true;
    route.push_back(next);
  }
  return route;
}

std::vector<int> CountSides(const Pasture& pasture, const std::vector<int>& fence) {
  std::vector<bool> isRail(static_cast<size_t>(pasture.Lines()));
  // The modulo joins the last post to the first; without it the closing rail would be missing from
  // the cells beside it.
  for (size_t i = 0; i < fence.size(); ++i)
    isRail[static_cast<size_t>(pasture.LineBetween(fence[i], fence[(i + 1) % fence.size()]))] =
        true;
  std::vector<int> sides(static_cast<size_t>(pasture.Cells()));
  for (size_t cell = 0; cell < sides.size(); ++cell)
    for (const int line : pasture.SidesOf(static_cast<int>(cell)))
      sides[cell] += isRail[static_cast<size_t>(line)];
  return sides;
}

// Draws conclusions until there are none, then tries both ways for one more rail.
class Solver {
 public:
  Solver(const Puzzle& puzzle, int most) : puzzle_(puzzle), most_(most) {}
  int Count() {
    Try(Lines(static_cast<size_t>(puzzle_.pasture.Lines()), Open));
    return found_;
  }

 private:
  enum Line : char { Open, Rail, None };
  using Lines = std::vector<Line>;

  // False: that can't be. Whatever is left open around a post or a cell becomes what it must.
  bool Settle(Lines& lines, const std::array<int, 4>& around, int least, int most, bool isPost) {
    int rails = 0, open = 0;
    for (const int line : around) {
      if (line < 0) continue;
      rails += lines[static_cast<size_t>(line)] == Rail;
      open += lines[static_cast<size_t>(line)] == Open;
    }
    // A post on the fence has two rails. With one it needs a second; with fewer than two places
    // left it can have none, which fails at once if a rail is there already or the post is the
    // gate.
    if (isPost && rails == 1) least = 2;
    if (isPost && rails + open < 2) most = 0;
    if (rails > most || rails + open < least) return false;
    // Nothing is forced while there is room both ways. A cell with a 3 and one side ruled out has
    // 0 rails and 3 open, which is its least, so all three become rails. A 2 with two rails has
    // its most, so the rest become None.
    if (open == 0 || (rails < most && rails + open > least)) return true;
    for (const int line : around)
      if (line >= 0 && lines[static_cast<size_t>(line)] == Open)
        lines[static_cast<size_t>(line)] = rails == most ? None : Rail;
    isChanged_ = true;
    return true;
  }

  bool Conclude(Lines& lines) {
    const Pasture& pasture = puzzle_.pasture;
    // A line settled for one post or cell may force another one, so the passes repeat until one
    // changes nothing. On failure the lines stay half settled and are of no more use.
    do {
      isChanged_ = false;
      for (int point = 0; point < pasture.Points(); ++point)
        if (!Settle(lines, pasture.LinesAround(point), point == puzzle_.fence[0] ? 2 : 0, 2, true))
          return false;
      for (int cell = 0; cell < pasture.Cells(); ++cell) {
        // A cell without a number may have up to 3 rails: four would be a fence round that cell
        // alone, which GenRoute skips.
        const int number = puzzle_.numbers[static_cast<size_t>(cell)];
        if (!Settle(lines, pasture.SidesOf(cell), std::max(number, 0), number < 0 ? 3 : number,
                    false))
          return false;
      }
    } while (isChanged_);
    return true;
  }

  // Follows the rails from the gate: where they end, or the gate itself.
  int End(const Lines& lines, int& length) const {
    // Needs lines that Conclude has accepted: with at most two rails at a post there is just one
    // way on. The gate is returned both for a closed ring and when it has no rail yet; only the
    // length, 0 in the second case, tells them apart.
    const int gate = puzzle_.fence[0];
    int at = gate, before = -1;
    for (length = 0;; ++length) {
      int next = -1;
      for (const int point : puzzle_.pasture.PointsAround(at))
        if (point >= 0 && point != before && next < 0 &&
            lines[static_cast<size_t>(puzzle_.pasture.LineBetween(at, point))] == Rail)
          next = point;
      if (next < 0) return at;
      before = at;
      at = next;
      if (at == gate) return ++length, gate;
    }
  }

  // Takes a copy, so that what follows from a rail doesn't reach the try without it. No fence fits
  // both tries, so none is counted twice.
  void Try(Lines lines) {
    if (found_ >= most_ || !Conclude(lines)) return;
    int length = 0;
    const int end = End(lines, length);
    if (end == puzzle_.fence[0] && length > 0) {
      // It is closed: nothing else may stand.
      if (std::count(lines.begin(), lines.end(), Rail) != length) return;
      // Once the ring is closed, no open line can be a rail; the last Conclude checks that the
      // numbers still come out.
      std::replace(lines.begin(), lines.end(), Open, None);
      found_ += Conclude(lines);
      return;
    }
    // An accepted end has an open line: a last one would have been settled already. Rail and None
    // cover both cases, so the first open line is enough.
    for (const int line : puzzle_.pasture.LinesAround(end)) {
      if (line < 0 || lines[static_cast<size_t>(line)] != Open) continue;
      for (const Line tried : {Rail, None}) {
        lines[static_cast<size_t>(line)] = tried;
        Try(lines);
      }
      return;
    }
  }

  const Puzzle& puzzle_;
  const int most_;
  int found_ = 0;
  bool isChanged_ = false;
};

}  // namespace

void Game30RoundConfig::Read(Columns& row) {
  row("RoundId", RoundId)("MapId", MapId);
  row("CountofThree", CountofThree)("CountofZero", CountofZero)("CountofOthers", CountofOthers);
}

std::string Game30RoundConfig::Fault() const {
  return CountofThree < 1 ? "without a 3 nobody knows where to begin" : "";
}

int CountFences(const Puzzle& puzzle, int most) { return Solver(puzzle, most).Count(); }

Puzzle GenRoute(const Game30RoundConfig& row, int rows, int columns, Random& chance) {
  Puzzle made;
  made.pasture = {rows, columns};
  for (int tried = 0; tried < kTries; ++tried) {
    made.fence = Walk(made.pasture, chance);
    // This also skips the empty route of a walk that found no ring.
    if (made.fence.size() <= kSingleCell) continue;
    const std::vector<int> sides = CountSides(made.pasture, made.fence);
    std::vector<int> threes, others, zeros;
    for (int cell = 0; cell < made.pasture.Cells(); ++cell) {
      const int count = sides[static_cast<size_t>(cell)];
      (count == 3 ? threes : count == 0 ? zeros : others).push_back(cell);
    }
    const auto has = [](const std::vector<int>& cells, int count) {
      return static_cast<int>(cells.size()) >= count;
    };
    if (!has(threes, row.CountofThree) || !has(others, row.CountofOthers) ||
        !has(zeros, row.CountofZero))
      continue;

    // The fence fits its own numbers, so a count is at least 1, and at 1 the drawing stops. As the
    // limit of the next count, this breaks off draws that can't be better.
    int fewest = 100;
    std::vector<int> best;
    for (int draw = 0; draw < kDraws && fewest > 1; ++draw) {
      made.numbers.assign(sides.size(), -1);
      for (const auto& [cells, count] : {std::pair{&threes, row.CountofThree},
                                         {&others, row.CountofOthers},
                                         {&zeros, row.CountofZero}})
        for (const int cell : Draw(*cells, count, chance))
          made.numbers[static_cast<size_t>(cell)] = sides[static_cast<size_t>(cell)];
      const int fences = CountFences(made, fewest);
      // The first draw is kept whatever its count, so there are numbers to show even if the count
      // reaches 100.
      if (fences >= fewest && !best.empty()) continue;
      fewest = fences;
      best = made.numbers;
    }
    made.numbers = std::move(best);
    return made;
  }
  throw std::runtime_error("no fence has the numbers of round " + std::to_string(row.RoundId));
}

}  // namespace game30
