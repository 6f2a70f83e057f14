/*
 * Turns the board a game shows into a riddle, searches it without knowing the answer, and returns
 * the time that took. The game's number picks the builder.
 */
#include "tools/play/WorkOut.h"

#include <map>

#include "games/game15/Game15Node.h"
#include "games/game21/Game21Node.h"
#include "games/game54/Game54Node.h"
#include "tools/play/Joining.h"
#include "tools/play/Packing.h"

namespace {

using engine::Random;

template <class Game>
std::unique_ptr<Riddle> Pack(const SingleGameBase& game, Random& chance) {
  const auto& table = *static_cast<const Game&>(game).table;
  return std::make_unique<Packing>(table.Checker().Grids(), chance);
}

std::unique_ptr<Riddle> Join(const SingleGameBase& game, Random&) {
  const auto& map = static_cast<const game21::Game21Node&>(game);
  std::vector<int> stations;
  for (size_t cell = 0; cell < map.board->All<game21::Game21Item>().size(); ++cell)
    stations.push_back(map.Tracks().StationOf(static_cast<int>(cell)));
  return std::make_unique<Joining>(std::move(stations), map.board->Columns());
}

// Each number must match its builder's class, as the casts there are unchecked.
const std::map<int, std::unique_ptr<Riddle> (*)(const SingleGameBase&, Random&)> riddles{
    {15, Pack<game15::Game15Node>}, {21, Join}, {54, Pack<game54::Game54Node>}};

}  // namespace

bool IsSearched(int game) { return riddles.contains(game); }

Person::Work WorkOut(int number, const SingleGameBase& game, Random& chance) {
  const auto see = riddles.find(number);
  // With zero answers, Person::Ponder keeps the gesture's own thinking time.
  if (see == riddles.end()) return {};
  const auto riddle = see->second(game, chance);
  // Counted before the search, because Reason may advance this riddle in place.
  const int answers = riddle->Answers();
  Riddle::Effort effort;
  // The result is dropped: effort counts even when nothing was solved.
  riddle->Search(effort, chance);
  return {effort.thinking, effort.hands, answers};
}
