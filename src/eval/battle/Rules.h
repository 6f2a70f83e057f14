#pragma once
#include <algorithm>
#include <array>
#include <charconv>
#include <deque>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The game of two nets, for the page, the referee and invented players alike; nothing here knows a
// scene. Each player has a net of dots, the second one turned by a quarter and moved by half a
// step, so that every line of one net has a line of the other that crosses it in the middle. In
// turn each joins two neighbours of their own net; lines can't cross. Whoever joins the first row
// of their net to its last has won, and a full board always has exactly one winner.
namespace battle {

struct Dot {
  int row = 0, column = 0;
  bool operator==(const Dot&) const = default;
};

// Between two dots of one net. Its text names both: "0,1|1,1".
struct Line {
  Dot from, to;

  std::string Text() const {
    const auto name = [](const Dot& dot) {
      return std::to_string(dot.row) + "," + std::to_string(dot.column);
    };
    return name(from) + "|" + name(to);
  }
  static std::optional<Line> Read(std::string_view text) {
    Line line;
    int* const numbers[] = {&line.from.row, &line.from.column, &line.to.row, &line.to.column};
    const char* at = text.data();
    const char* const end = at + text.size();
    for (int i = 0; i < 4; ++i) {
      const auto read = std::from_chars(at, end, *numbers[i]);
      if (read.ec != std::errc()) return {};
      at = read.ptr;
      if (i < 3 && (at == end || *at++ != ",|,"[i])) return {};
    }
    return at == end ? std::optional(line) : std::nullopt;
  }
};

class Board {
 public:
  static constexpr int kColumns = 5, kRows = kColumns + 1;

  // The dots lie on one grid of half steps: those of net 0 on even places, those of net 1 on odd
  // ones, counted from the upper left dot of net 0.
  struct Place {
    int x, y;
  };
  static Place PlaceOf(int net, const Dot& dot) {
    if (net == 0) return {2 * dot.column, 2 * dot.row};
    return {2 * dot.row - 1, 2 * (kColumns - dot.column) - 1};
  }

  // Two lines cross exactly when they share their middle, which is a number of its own.
  static size_t Middle(int net, const Line& line) {
    const Place from = PlaceOf(net, line.from), to = PlaceOf(net, line.to);
    return static_cast<size_t>(((from.x + to.x) / 2 + 1) * kSize + (from.y + to.y) / 2);
  }

  static bool IsLine(const Line& line) {
    const auto isDot = [](const Dot& dot) {
      return dot.row >= 0 && dot.row < kRows && dot.column >= 0 && dot.column < kColumns;
    };
    const int far =
        std::abs(line.from.row - line.to.row) + std::abs(line.from.column - line.to.column);
    return isDot(line.from) && isDot(line.to) && far == 1;
  }
  bool CanDraw(int net, const Line& line) const {
    return IsLine(line) && Owner(net, line) == kNobody;
  }
  bool IsDrawn(int net, const Line& line) const { return IsLine(line) && Owner(net, line) == net; }
  void Draw(int net, const Line& line) { owners_[Middle(net, line)] = static_cast<int8_t>(net); }
  void Erase(int net, const Line& line) { owners_[Middle(net, line)] = kNobody; }

  // From the first row to the last with the fewest lines that aren't drawn yet; none when the other
  // has closed them all.
  std::vector<Line> ShortestWay(int net) const {
    constexpr int kDots = kRows * kColumns, kFar = 1 << 20;
    std::array<int, kDots> missing, before;
    missing.fill(kFar);
    before.fill(-1);
    std::deque<int> next;
    for (int i = 0; i < kColumns; ++i) {
      missing[static_cast<size_t>(i)] = 0;
      next.push_back(i);
    }
    const auto dot = [](int i) { return Dot{i / kColumns, i % kColumns}; };
    while (!next.empty()) {
      const int from = next.front();
      next.pop_front();
      if (dot(from).row == kRows - 1) {
        std::vector<Line> way;
        for (int at = from; before[static_cast<size_t>(at)] >= 0;
             at = before[static_cast<size_t>(at)])
          way.push_back({dot(before[static_cast<size_t>(at)]), dot(at)});
        return {way.rbegin(), way.rend()};
      }
      for (const auto& [down, right] : {std::pair{1, 0}, {0, 1}, {0, -1}, {-1, 0}}) {
        const Line line{dot(from), {dot(from).row + down, dot(from).column + right}};
        if (!IsLine(line)) continue;
        const int owner = Owner(net, line), to = from + down * kColumns + right;
        const int sum = missing[static_cast<size_t>(from)] + (owner == kNobody);
        if ((owner != kNobody && owner != net) || sum >= missing[static_cast<size_t>(to)]) continue;
        missing[static_cast<size_t>(to)] = sum;
        before[static_cast<size_t>(to)] = from;
        owner == net ? next.push_front(to) : next.push_back(to);
      }
    }
    return {};
  }
  // Of these those that aren't drawn.
  std::vector<Line> Missing(int net, const std::vector<Line>& way) const {
    std::vector<Line> missing;
    std::ranges::copy_if(way, std::back_inserter(missing),
                         [&](const Line& line) { return CanDraw(net, line); });
    return missing;
  }
  bool HasWon(int net) const {
    const auto way = ShortestWay(net);
    return !way.empty() && Missing(net, way).empty();
  }

  // The line of the other net that crosses this one; between the outer dots of a net there is none.
  static std::optional<Line> Crossing(int net, const Line& line) {
    const Place from = PlaceOf(net, line.from), to = PlaceOf(net, line.to);
    const int x = (from.x + to.x) / 2, y = (from.y + to.y) / 2;
    const int other = 1 - net, across = from.x == to.x, along = 1 - across;
    const Line crossing{DotAt(other, {x - across, y - along}),
                        DotAt(other, {x + across, y + along})};
    return IsLine(crossing) ? std::optional(crossing) : std::nullopt;
  }

  // What somebody does who plays well but not perfectly: goes on with the own way or closes the
  // other's, whichever is shorter, where it helps most. `pick` chooses one of so many; whoever
  // overlooks the other's way draws any line of the own.
  template <class Pick>
  std::optional<Line> Choose(int net, bool overlooks, Pick pick) const {
    const auto own = Missing(net, ShortestWay(net));
    const auto others = Missing(1 - net, ShortestWay(1 - net));
    if (own.empty()) return {};
    if (overlooks) return own[pick(own.size())];
    std::vector<Line> best;
    int most = 0;
    for (const Line& line : own.size() <= others.size() ? own : others) {
      const Line drawn = own.size() <= others.size() ? line : *Crossing(1 - net, line);
      Board after = *this;
      after.Draw(net, drawn);
      const int lead = after.StepsLeft(1 - net) - after.StepsLeft(net);
      if (best.empty() || lead > most) best.clear(), most = lead;
      if (lead == most) best.push_back(drawn);
    }
    return best[pick(best.size())];
  }

 private:
  static constexpr int8_t kNobody = -1;
  static constexpr int kSize = 2 * kColumns + 1;
  static constexpr size_t kLines = size_t{kSize} * kSize;

  static Dot DotAt(int net, const Place& place) {
    if (net == 0) return {place.y / 2, place.x / 2};
    return {(place.x + 1) / 2, (2 * kColumns - 1 - place.y) / 2};
  }
  int StepsLeft(int net) const { return static_cast<int>(Missing(net, ShortestWay(net)).size()); }
  int Owner(int net, const Line& line) const { return owners_[Middle(net, line)]; }

  std::array<int8_t, kLines> owners_ = [] {
    std::array<int8_t, kLines> none;
    none.fill(kNobody);
    return none;
  }();
};

}  // namespace battle
