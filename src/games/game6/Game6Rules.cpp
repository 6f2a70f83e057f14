/*
 * Reads and checks the rows of game6 and generates a table with a way that is known to end in a
 * pocket. The constructor lays the ring of pockets, picks the start, and lets GenRoute place
 * cushions until the ball can turn as often as asked; GenJmming then adds others off the way. Cell
 * types carry the state between these steps: NAV is still free, ROUTE is passed by the ball,
 * EJECTION holds a cushion. The walks have no bounds check, since the ring stops them.
 */
#include "games/game6/Game6Rules.h"

#include <algorithm>
#include <stdexcept>

#include "game/kit/Draws.h"
#include "game/kit/StepOf.h"

namespace game6 {

EXPOSE(Game6RoundConfig, RoundId, Row, Col, Width, Height, JammingEjection, EjectionTimes,
       ShowEjcTIme, RoundScore)

void Game6RoundConfig::Read(Columns& row) {
  row("passID", RoundId)("Row", Row)("Col", Col)("Width", Width)("Height", Height);
  // Some tables write these two names with a blank at the end.
  for (const char* name : {"JammingEjection", "JammingEjection "}) row.Maybe(name, JammingEjection);
  for (const char* name : {"EjectionTimes", "EjectionTimes "}) row.Maybe(name, EjectionTimes);
  row("ShowEjcTIme", ShowEjcTIme)("RoundScore", RoundScore);
  // Rows without these columns leave the defaults of 0.8 and 0.3 seconds to be used.
  row.Maybe("RisingTime", RisingTime).Maybe("SinkingTime", SinkingTime);
}

std::string Game6RoundConfig::Fault() const {
  constexpr float kTable = 924;
  if (Row < 1 || Col < 1) return "the table has no cells";
  if (Width < 88) return "a finger can't hit pockets that small";
  if (Width != Height) return "the cells aren't square";
  // Width serves for both sides, as Height has just been found equal. The 2 are the pockets at
  // either end: at a Width of 88, 8 cells need 880 and fit, 9 need 968 and don't.
  if (static_cast<float>(std::max(Row, Col) + 2) * Width > kTable) return "the table is too large";
  if (EjectionTimes < 0 || JammingEjection < 0) return "there can't be fewer cushions than none";
  if (ShowEjcTIme < 0.5f) return "nobody can remember the cushions in that time";
  return {};
}

// For any heading the two kinds of cushion turn the ball to opposite sides, which SetEjectionDir
// relies on. Coming from below, LEFTUP sends it right and RIGHTUP left; no cushion leaves the
// heading as it is.
DIR Turn(DIR direction, EJECTIONTYPE cushion) {
  const bool isRising = cushion == EJECTIONTYPE::LEFTUP;
  if (cushion == EJECTIONTYPE::NONE) return direction;
  switch (direction) {
    case DIR::UP:
      return isRising ? DIR::RIGHT : DIR::LEFT;
    case DIR::DOWN:
      return isRising ? DIR::LEFT : DIR::RIGHT;
    case DIR::LEFT:
      return isRising ? DIR::DOWN : DIR::UP;
    case DIR::RIGHT:
      return isRising ? DIR::UP : DIR::DOWN;
    case DIR::NONE:
      break;
  }
  return direction;
}

// The ring adds 2 to both sides: 6 columns and 5 rows become 8 by 7, or 56 cells, numbered row by
// row from the top left.
Game6Pass::Game6Pass(const Game6RoundConfig& row, engine::Random& chance)
    : columns_(row.Col + 2), rows_(row.Row + 2) {
  cells_.resize(static_cast<size_t>(columns_ * rows_));
  for (int y = 0; y < rows_; ++y)
    for (int x = 0; x < columns_; ++x) {
      const bool isEnd = x == 0 || x == columns_ - 1, isEdge = y == 0 || y == rows_ - 1;
      Game6Cell& cell = At(y * columns_ + x);
      if (isEnd && isEdge) cell.Type = CTRLTYPE::NONE;
      // Skips corners, where both are true, and the inner cells, where neither is; those keep
      // their default NAV. What remains are pockets, facing the table.
      if (isEnd == isEdge) continue;
      cell.Type = CTRLTYPE::TARGET;
      if (isEdge) cell.Forward = y == 0 ? DIR::DOWN : DIR::UP;
      if (isEnd) cell.Forward = x == 0 ? DIR::RIGHT : DIR::LEFT;
    }
  const std::vector<int> pockets = SearchContrl(CTRLTYPE::TARGET);
  ShootPoint = pockets[static_cast<size_t>(chance.Range(0, static_cast<int>(pockets.size())))];
  // Marked before the way is made, so that the ball can't end in the pocket that it came from.
  At(ShootPoint).Type = CTRLTYPE::SHOOTPOINT;
  int tries = 100;
  // A try may run into a dead end, and the next one begins afresh. The hundredth failure throws.
  while (!GenRoute(row.EjectionTimes, chance))
    if (--tries == 0) throw std::runtime_error("the ball can't turn that often on this table");
  // Has to follow the finished way, because it takes any cell that is still NAV.
  GenJmming(row.JammingEjection, chance);
}

// On 8 columns, down adds 8, up takes 8 away, right adds 1. The result isn't checked, so callers
// must stop at the ring.
int Game6Pass::Next(int cell, DIR direction) const {
  const engine::Vec2 step = StepOf(direction);
  return cell + static_cast<int>(step.x) + static_cast<int>(step.y) * columns_;
}

DIR Game6Pass::GetEjectionDir(int cell, DIR direction) const {
  const Game6Cell& at = (*this)[cell];
  return at.Type == CTRLTYPE::EJECTION ? Turn(direction, at.EjectionType) : direction;
}

engine::Vec2 Game6Pass::ConvertDir(const Game6Cell& cell) {
  const engine::Vec2 step = StepOf(cell.Forward);
  return {step.x, -step.y};
}

std::vector<int> Game6Pass::SearchContrl(CTRLTYPE type) const {
  std::vector<int> found;
  for (size_t i = 0; i < cells_.size(); ++i)
    if (cells_[i].Type == type) found.push_back(static_cast<int>(i));
  return found;
}

// Where a ball may turn next: not on the way that it has already gone, nor behind a cushion.
std::vector<int> Game6Pass::SearchUseCtrl(int cell, DIR direction) const {
  std::vector<int> found;
  for (int at = Next(cell, direction);; at = Next(at, direction)) {
    const CTRLTYPE type = (*this)[at].Type;
    // A cushion is a place to turn, but also ends the search, as the ball can't go straight
    // through. For NAV, ROUTE, NAV, EJECTION the first, third and fourth cells are found.
    if (type == CTRLTYPE::NAV || type == CTRLTYPE::EJECTION) found.push_back(at);
    if (type != CTRLTYPE::NAV && type != CTRLTYPE::ROUTE) return found;
  }
}

bool Game6Pass::GenRoute(int ejectionTimes, engine::Random& chance) {
  // Clears what a failed try has left. An old EjectionType may stay, since GetEjectionDir looks at
  // the type first.
  for (Game6Cell& cell : cells_)
    if (cell.Type == CTRLTYPE::EJECTION || cell.Type == CTRLTYPE::ROUTE) cell.Type = CTRLTYPE::NAV;
  int at = ShootPoint;
  DIR direction = At(at).Forward;
  for (int i = 0; i < ejectionTimes; ++i) {
    const std::vector<int> places = SearchUseCtrl(at, direction);
    // The ball would reach a pocket too early, so the whole way is given up.
    if (places.empty()) return false;
    const int chosen = chance.Range(0, static_cast<int>(places.size()));
    at = places[static_cast<size_t>(chosen)];
    direction = SetEjectionDir(at, direction);
    // The cells passed before the chosen one are closed to new cushions; one placed there later
    // would divert this earlier leg.
    for (int before = 0; before < chosen; ++before)
      At(places[static_cast<size_t>(before)]).Type = CTRLTYPE::ROUTE;
  }
  return FindTarget(at, direction);
}

// A new cushion turns the ball to where there is more room.
DIR Game6Pass::SetEjectionDir(int cell, DIR direction) {
  Game6Cell& cushion = At(cell);
  // A cushion met again keeps its slant, for the ball has already turned there once.
  if (cushion.Type == CTRLTYPE::EJECTION) return GetEjectionDir(cell, direction);
  const bool isUpright = direction == DIR::UP || direction == DIR::DOWN;
  const DIR first = isUpright ? DIR::LEFT : DIR::UP, second = isUpright ? DIR::RIGHT : DIR::DOWN;
  // Room is the number of places for a further turn; on a tie the ball goes left or up.
  const bool isFirst = SearchUseCtrl(cell, first).size() >= SearchUseCtrl(cell, second).size();
  cushion.Forward = isFirst ? first : second;
  // The slant follows from the wanted side. A ball going up that shall turn left doesn't match
  // LEFTUP, which sends it right, so the cushion becomes RIGHTUP.
  const bool isRising = Turn(direction, EJECTIONTYPE::LEFTUP) == cushion.Forward;
  cushion.EjectionType = isRising ? EJECTIONTYPE::LEFTUP : EJECTIONTYPE::RIGHTUP;
  cushion.Type = CTRLTYPE::EJECTION;
  return cushion.Forward;
}

// Whether the ball gets to a pocket without another turn.
bool Game6Pass::FindTarget(int cell, DIR direction) {
  for (int at = Next(cell, direction);; at = Next(at, direction)) {
    const CTRLTYPE type = At(at).Type;
    if (type == CTRLTYPE::TARGET) TargetGrid = at;
    // Another cushion or the starting pocket ends the walk as a failure, and TargetGrid isn't set
    // by it.
    if (type != CTRLTYPE::NAV && type != CTRLTYPE::ROUTE) return type == CTRLTYPE::TARGET;
    // The last leg is closed as well, or GenJmming could put a cushion in front of the pocket.
    At(at).Type = CTRLTYPE::ROUTE;
  }
}

void Game6Pass::GenJmming(int count, engine::Random& chance) {
  for (const int cell : Draw(SearchContrl(CTRLTYPE::NAV), count, chance)) {
    At(cell).Type = CTRLTYPE::EJECTION;
    // Range leaves out its upper end, so this draws 0 or 1.
    At(cell).EjectionType = chance.Range(0, 2) ? EJECTIONTYPE::RIGHTUP : EJECTIONTYPE::LEFTUP;
  }
}

std::vector<int> Game6Pass::RingAfter(int pocket) const {
  std::vector<int> ring;
  // Each walk begins at a corner and stops short of the next, so no cell comes twice. On 8 by 7
  // they start at 7, 55, 48 and 0. Corners and the starting pocket aren't TARGET and drop out.
  const auto walk = [&](int from, DIR direction, int count) {
    for (int i = 0; i < count; ++i, from = Next(from, direction))
      if ((*this)[from].Type == CTRLTYPE::TARGET) ring.push_back(from);
  };
  const int last = columns_ * rows_ - 1;
  walk(columns_ - 1, DIR::DOWN, rows_ - 1);
  walk(last, DIR::LEFT, columns_ - 1);
  walk(last - columns_ + 1, DIR::UP, rows_ - 1);
  walk(0, DIR::RIGHT, columns_ - 1);
  const auto chosen = std::find(ring.begin(), ring.end(), pocket);
  if (chosen == ring.end()) return ring;
  // Of 10, 20, 30, 40 with 30 given, the rotation makes 30, 40, 10, 20, and erasing the first
  // leaves 40, 10, 20.
  std::rotate(ring.begin(), chosen, ring.end());
  ring.erase(ring.begin());
  return ring;
}

}  // namespace game6
