#include "games/game52/Game52Rules.h"

#include <algorithm>
#include <numeric>
#include <optional>

#include "game/kit/SameShape.h"

namespace game52 {

EXPOSE(Game52RoundConfig, passID, mapDataID)

void Game52RoundConfig::Read(Columns& row) { row("PassID", passID)("MapDataID", mapDataID); }

std::string Game52RoundConfig::Fault() const { return mapDataID < 1 ? "there is no house" : ""; }

// ---- A row of the table

namespace {

// "4,6"; also decimals.
std::pair<float, float> Pair(const JsonData& text) {
  char* rest = nullptr;
  const float first = std::strtof(text.Text().c_str(), &rest);
  if (*rest != ',') throw std::runtime_error("these are no two numbers: " + text.Text());
  return {first, std::strtof(rest + 1, nullptr)};
}

Cell ReadCell(const JsonData& text) {
  const auto [row, column] = Pair(text);
  return {static_cast<int>(row), static_cast<int>(column)};
}

int Number(const JsonData& value) { return std::atoi(value.Text().c_str()); }

}  // namespace

House::House(const JsonData& row) : center(ReadCell(row["Center"])) {
  for (size_t i = 0; i < row["PosList"].Size(); ++i) {
    Biscuit& biscuit = biscuits.emplace_back();
    const auto [width, height] = Pair(row["SizeList"][i]);
    biscuit.width = static_cast<int>(width);
    biscuit.height = static_cast<int>(height);
    biscuit.place = ReadCell(row["PosList"][i]);
    biscuit.kind = static_cast<int>(i);
    for (size_t j = 0; j < row["ImageIds"][i].Size(); ++j) {
      Biscuit::Picture& picture = biscuit.pictures.emplace_back();
      picture.sprite = Number(row["ImageIds"][i][j]);
      std::tie(picture.width, picture.height) = Pair(row["ImageSizes"][i][j]);
      std::tie(picture.x, picture.y) = Pair(row["ImagePos"][i][j]);
      picture.angle = static_cast<float>(Number(row["ImageAngles"][i][j]));
    }
  }
  for (const JsonData& group : row["Sames"])
    for (const JsonData& one : group)
      biscuits.at(static_cast<size_t>(Number(one))).kind = Number(group[0]);
}

// ---- On the board

std::vector<Cell> House::FirstLayout() const {
  std::vector<size_t> order(biscuits.size());
  std::iota(order.begin(), order.end(), size_t{0});
  const auto area = [this](size_t i) { return biscuits[i].width * biscuits[i].height; };
  std::ranges::stable_sort(order, std::greater<>(), area);

  // In bands: one free row below the first, none below the others.
  std::vector<Cell> places(biscuits.size());
  Cell next{0, 0};
  int band = 1, high = 0;
  for (const size_t i : order) {
    const Biscuit& biscuit = biscuits[i];
    if (kSide - next.column >= biscuit.width) {
      high = std::max(high, biscuit.height + 1);
    } else if (kSide - next.row >= biscuit.height) {
      next = {next.row + high - (++band > 2 ? 1 : 0), 0};
      high = biscuit.height + 1;
    }
    places[i] = next;
    next.column += biscuit.width + 1;
  }
  return places;
}

bool House::IsBuilt(const std::vector<Cell>& places) const {
  std::vector<Placed> built, wanted;
  for (size_t i = 0; i < biscuits.size(); ++i) {
    if (places[i] == Cell{}) return false;
    built.push_back({places[i].column, places[i].row, biscuits[i].kind});
    wanted.push_back({biscuits[i].place.column, biscuits[i].place.row, biscuits[i].kind});
  }
  return IsOnlyMoved(std::move(built), std::move(wanted));
}

bool House::AreTogether(const std::vector<Cell>& places) const {
  // Side by side for at least a cell, or on each other.
  const auto touch = [&](size_t one, size_t other) {
    const auto gap = [](int from, int size, int start, int length) {
      return std::max(from, start) - std::min(from + size, start + length);
    };
    const Cell &a = places[one], &b = places[other];
    const int across = gap(a.column, biscuits[one].width, b.column, biscuits[other].width);
    const int along = gap(a.row, biscuits[one].height, b.row, biscuits[other].height);
    return across <= 0 && along <= 0 && across + along < 0;
  };
  std::vector<size_t> joined{0};
  for (size_t next = 0; next < joined.size(); ++next)
    for (size_t i = 0; i < biscuits.size(); ++i)
      if (std::ranges::find(joined, i) == joined.end() && touch(joined[next], i))
        joined.push_back(i);
  return joined.size() == biscuits.size() && std::ranges::find(places, Cell{}) == places.end();
}

std::vector<House::Move> House::MovesTo(Cell corner, const std::vector<Cell>& places) const {
  std::vector<bool> isUsed(biscuits.size());
  const auto find = [&](const Biscuit& wanted, const Cell* at) {
    for (size_t i = 0; i < biscuits.size(); ++i)
      if (!isUsed[i] && biscuits[i].kind == wanted.kind && (!at || places[i] == *at)) return i;
    return biscuits.size();
  };
  // Those that lie right stay; the others fill what is free.
  std::vector<std::pair<const Biscuit*, Cell>> free;
  for (const Biscuit& wanted : biscuits) {
    const Cell to{wanted.place.row + corner.row, wanted.place.column + corner.column};
    const size_t there = find(wanted, &to);
    if (there < biscuits.size())
      isUsed[there] = true;
    else
      free.emplace_back(&wanted, to);
  }
  std::vector<Move> moves;
  for (const auto& [wanted, to] : free) {
    moves.push_back({find(*wanted, nullptr), to});
    isUsed[moves.back().biscuit] = true;
  }
  return moves;
}

std::vector<House::Move> House::Missing(const std::vector<Cell>& places) const {
  Cell low{kSide, kSide}, high{0, 0};
  for (const Biscuit& biscuit : biscuits) {
    low = {std::min(low.row, biscuit.place.row), std::min(low.column, biscuit.place.column)};
    high = {std::max(high.row, biscuit.place.row + biscuit.height),
            std::max(high.column, biscuit.place.column + biscuit.width)};
  }
  std::optional<std::vector<Move>> fewest;
  for (int row = -low.row; row <= kSide - high.row; ++row)
    for (int column = -low.column; column <= kSide - high.column; ++column)
      if (auto moves = MovesTo({row, column}, places); !fewest || moves.size() < fewest->size())
        fewest = std::move(moves);
  const auto area = [this](const Move& move) {
    return biscuits[move.biscuit].width * biscuits[move.biscuit].height;
  };
  std::ranges::stable_sort(*fewest, std::less<>(), area);
  return *fewest;
}

}  // namespace game52
