#include "games/game12/Game12Rules.h"

#include <algorithm>
#include <cmath>

namespace game12 {

EXPOSE(Game12RoundConfig, CDTime, MoveSpeed, RotateSpeed)

namespace {

School ReadSchool(Columns& row, const char* column) {
  std::vector<float> parts;
  row.Maybe(column, parts);
  if (parts.size() != 3) return {};
  return {std::to_string(static_cast<int>(parts[0])), parts[1], static_cast<int>(parts[2])};
}

}  // namespace

void Game12RoundConfig::Read(Columns& row) {
  GenTarget = ReadSchool(row, "GenTarget");
  GenInterferon = ReadSchool(row, "GenInterferon");
  row("CDTime", CDTime)("MoveSpeed", MoveSpeed)("RotateSpeed", RotateSpeed);
}

std::string Game12RoundConfig::Fault() const {
  if (GenTarget.count < 2 || GenTarget.count > 8) return "there are two to eight fish to feed";
  if (MoveSpeed <= 0 || MoveSpeed > 150) return "no eye can follow fish that are faster than 150";
  if (RotateSpeed < 3 || RotateSpeed > 10) return "a turn is sideways below 3 and a jerk above 10";
  if (CDTime < 0) return "the next shrimp takes no less than no time";
  return {};
}

engine::Vec2 SearchTarget(engine::Vec2 limit, engine::Random& chance) {
  return {chance.Range(-limit.x, limit.x), chance.Range(-limit.y, limit.y)};
}

void Swim(Swimmer& swimmer, float seconds, const Game12RoundConfig& round, engine::Vec2 limit,
          engine::Random& chance) {
  const engine::Vec2 way = swimmer.goal - swimmer.place;
  const float step = round.MoveSpeed * seconds;
  if (way.Length() <= step) {
    swimmer.goal = SearchTarget(limit, chance);
    return;
  }
  const float wanted = engine::AngleOf({way.y, -way.x});
  const float off = std::remainder(wanted - swimmer.angle, 360.f);
  swimmer.angle += off * std::min(seconds * round.RotateSpeed, 1.f);
  swimmer.place += way * (step / way.Length());
}

std::vector<engine::Vec2> Spread(int count, float apart, engine::Vec2 limit,
                                 engine::Random& chance) {
  constexpr int kTries = 50;
  constexpr float kCloser = 0.9f;
  std::vector<engine::Vec2> places;
  for (int tries = 0; static_cast<int>(places.size()) < count; ++tries) {
    const engine::Vec2 place = SearchTarget(limit, chance);
    if (std::ranges::all_of(places,
                            [&](engine::Vec2 other) { return Distance(place, other) >= apart; }))
      places.push_back(place);
    if (tries % kTries == kTries - 1) apart *= kCloser;
  }
  return places;
}

}  // namespace game12
