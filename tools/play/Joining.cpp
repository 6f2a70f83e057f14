/*
 * Solves a map of stations by marking the borders between neighbouring cells as crossed or not.
 * Reason makes forced moves; where there are none, Tries splits the riddle into two copies that
 * differ in one border. After each such change RuleOut has to run, since it strikes out impossible
 * borders and sets isStuck_, on which Now and the next step rely.
 */
#include "tools/play/Joining.h"

#include <algorithm>
#include <cstdlib>
#include <numeric>

Joining::Joining(std::vector<int> stations, int columns)
    : columns_(columns), stations_(std::move(stations)) {
  // Cells are numbered row by row, and each border is listed once, from its left or upper cell.
  // With 3 columns and 6 cells, cell 2 ends its row and gets only the border {2, 5}.
  for (int cell = 0; cell < Cells(); ++cell) {
    if ((cell + 1) % columns) borders_.push_back({cell, cell + 1});
    if (cell + columns < Cells()) borders_.push_back({cell, cell + columns});
  }
  RuleOut();
}

int Joining::Answers() const { return *std::ranges::max_element(stations_) + 1; }

// Stuck goes first, as a stuck map may have no open border either. Once none is open, RuleOut has
// checked that each cell has as many crossed borders as it needs.
Riddle::State Joining::Now() const {
  if (isStuck_) return State::Stuck;
  const bool isOpen = std::ranges::count(borders_, Crossed::Open, &Border::is) > 0;
  return isOpen ? State::Open : State::Solved;
}

// Settles one cell per call. A corner without a station needs 2 and has just 2 borders, so both
// are crossed at once. Cells with nothing open are passed over: finished ones would fit the sum
// too and be reported as progress again and again.
bool Joining::Reason(Effort& effort) {
  constexpr float kForced = 0.7f;
  for (int cell = 0; cell < Cells(); ++cell) {
    const int open = Count(cell, Crossed::Open);
    if (open == 0 || Count(cell, Crossed::Yes) + open != Need(cell)) continue;
    for (Border& border : borders_)
      if (border.IsOf(cell) && border.is == Crossed::Open) border.is = Crossed::Yes;
    effort.thinking += kForced;
    RuleOut();
    return true;
  }
  return false;
}

// Expects an open riddle in which each colour has two stations. The stations are shuffled, so
// chance decides between lines with equally few ways on.
std::vector<std::unique_ptr<Riddle>> Joining::Tries(Effort& effort, engine::Random& chance) const {
  constexpr float kTry = 2;
  effort.thinking += kTry;
  std::vector<int> order;
  for (int cell = 0; cell < Cells(); ++cell)
    if (StationOf(cell) >= 0) order.push_back(cell);
  chance.Shuffle(order);
  std::vector<size_t> fewest;
  int from = 0, home = 0;
  for (const int station : order) {
    const int end = EndOf(station);
    std::vector<size_t> ways;
    for (size_t i = 0; i < borders_.size(); ++i)
      if (borders_[i].IsOf(end) && borders_[i].is == Crossed::Open) ways.push_back(i);
    // A joined line ends at its other station, whose borders are ruled out already, so it has no
    // ways and is skipped.
    if (ways.empty() || (!fewest.empty() && ways.size() >= fewest.size())) continue;
    fewest = std::move(ways);
    from = end;
    home = *std::ranges::find_if(order, [&](int other) {
      return other != station && StationOf(other) == StationOf(station);
    });
  }
  // All lines are joined, but something is left over.
  if (fewest.empty()) {
    const auto open = std::ranges::find(borders_, Crossed::Open, &Border::is);
    fewest.push_back(static_cast<size_t>(open - borders_.begin()));
  }
  // Of the ways on, takes the one whose next cell is nearest to the other station.
  const size_t best = *std::ranges::min_element(
      fewest, {}, [&](size_t i) { return Distance(borders_[i].Beyond(from), home); });
  std::vector<std::unique_ptr<Riddle>> ways;
  // Crossed and not crossed together cover both cases, so no solution is lost by the choice. The
  // likelier one comes first.
  for (const Crossed is : {Crossed::Yes, Crossed::No}) {
    auto way = std::make_unique<Joining>(*this);
    way->borders_[best].is = is;
    way->RuleOut();
    ways.push_back(std::move(way));
  }
  return ways;
}

int Joining::Count(int cell, Crossed is) const {
  return static_cast<int>(std::ranges::count_if(
      borders_, [&](const Border& border) { return border.IsOf(cell) && border.is == is; }));
}

// Follows crossed borders without turning back: with 0-1 and 1-4 crossed, it goes from 0 over 1 to
// 4. A station without a line is its own end.
int Joining::EndOf(int station) const {
  for (int at = station, before = -1;;) {
    const auto on = std::ranges::find_if(borders_, [&](const Border& border) {
      return border.is == Crossed::Yes && border.IsOf(at) && border.Beyond(at) != before;
    });
    if (on == borders_.end()) return at;
    before = std::exchange(at, on->Beyond(at));
  }
}

// Steps along rows and columns: with 5 columns, cells 3 and 11 are 2 rows and 2 columns apart,
// which makes 4.
int Joining::Distance(int one, int other) const {
  return std::abs(one / columns_ - other / columns_) + std::abs(one % columns_ - other % columns_);
}

std::vector<int> Joining::Lines() const {
  std::vector<int> lines(stations_.size());
  std::iota(lines.begin(), lines.end(), 0);
  // Each crossed border renames one line to the other's number: {0, 1} and then {1, 4} leave 0, 1
  // and 4 with the number 4. The int{} copies matter, as replace takes references and would
  // otherwise overwrite the value it is searching for.
  for (const Border& border : borders_)
    if (border.is == Crossed::Yes)
      std::ranges::replace(lines, int{lines[static_cast<size_t>(border.one)]},
                           int{lines[static_cast<size_t>(border.other)]});
  return lines;
}

void Joining::RuleOut() {
  for (bool isNew = true; isNew && !isStuck_;) {
    isNew = false;
    const std::vector<int> lines = Lines();
    const auto lineOf = [&](int cell) {
      return static_cast<size_t>(lines[static_cast<size_t>(cell)]);
    };
    // The colour of each line, by its number from Lines; -1 while it has no station. A second
    // station of another colour on the same line means stuck.
    std::vector<int> colors(stations_.size(), -1);
    for (int cell = 0; cell < Cells(); ++cell) {
      if (StationOf(cell) < 0) continue;
      const int before = std::exchange(colors[lineOf(cell)], StationOf(cell));
      isStuck_ = isStuck_ || (before >= 0 && before != StationOf(cell));
    }
    for (Border& border : borders_) {
      if (border.is != Crossed::Open) continue;
      const auto isFull = [this](int cell) { return Count(cell, Crossed::Yes) == Need(cell); };
      const size_t one = lineOf(border.one), other = lineOf(border.other);
      const bool joinsColors =
          colors[one] >= 0 && colors[other] >= 0 && colors[one] != colors[other];
      if (one != other && !joinsColors && !isFull(border.one) && !isFull(border.other)) continue;
      // Ruling out a border joins nothing, so `lines` and `colors` stay valid for the rest of the
      // pass.
      border.is = Crossed::No;
      isNew = true;
    }
    // Comes after the ruling out, as it needs the new counts. A cell without a station that has 1
    // crossed and 0 open borders can't reach 2, so the map is stuck. isStuck_ isn't taken back,
    // and copies inherit it.
    for (int cell = 0; cell < Cells(); ++cell) {
      const int on = Count(cell, Crossed::Yes), open = Count(cell, Crossed::Open);
      isStuck_ = isStuck_ || on > Need(cell) || on + open < Need(cell);
    }
  }
}
