/*
 * Reads a round and works out how fish swim, without touching the scene. Spread gives the places
 * at the start, SearchTarget picks a goal that keeps clear of the others, and Swim goes there
 * until it returns false and a new goal is due. Places are measured from the middle of the water.
 */
#include "games/game12/Game12Rules.h"

#include <algorithm>
#include <cmath>

namespace game12 {

using engine::Vec2;

EXPOSE(Game12RoundConfig, CDTime, MoveSpeed, RotateSpeed)

namespace {

School ReadSchool(Columns& row, const char* column) {
  std::vector<float> parts;
  row.Maybe(column, parts);
  // Anything but three parts makes an empty school. "1,1.2,5" gives actor "1", scale 1.2 and five
  // fish.
  if (parts.size() != 3) return {};
  return {std::to_string(static_cast<int>(parts[0])), parts[1], static_cast<int>(parts[2])};
}

// How far the nearest point of a line is from zero.
float FromZero(Vec2 begin, Vec2 end) {
  const Vec2 way = end - begin, back = way * begin;
  const float squared = way.Length() * way.Length();
  // The point nearest to zero, kept between the ends: from (-3, 4) to (3, 4) part is 18 / 36 = 0.5
  // and the distance 4. Two equal ends give part 0.
  const float part = squared > 0 ? std::clamp(-(back.x + back.y) / squared, 0.f, 1.f) : 0;
  return (begin + way * part).Length();
}

// How near these two come to each other, until both are at their goals. All are equally fast.
float Nearest(const Swimmer& one, const Swimmer& other) {
  const auto after = [](const Swimmer& swimmer, float way) {
    const float whole = Distance(swimmer.place, swimmer.goal);
    return whole <= way ? swimmer.goal : Lerp(swimmer.place, swimmer.goal, way / whole);
  };
  const auto apart = [&](float way) { return after(other, way) - after(one, way); };
  // Seen from one, the other moves along a straight line until the first arrives, and along a
  // second until the last does. Ways of 100 and 300 give the pieces 0 to 100 and 100 to 300.
  const auto [first, last] =
      std::minmax({Distance(one.place, one.goal), Distance(other.place, other.goal)});
  return std::min(FromZero(apart(0), apart(first)), FromZero(apart(first), apart(last)));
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

Vec2 DrawPlace(Vec2 limit, engine::Random& chance) {
  return {chance.Range(-limit.x, limit.x), chance.Range(-limit.y, limit.y)};
}

Vec2 SearchTarget(const Swimmer& swimmer, const std::vector<Swimmer>& others, Vec2 limit,
                  engine::Random& chance) {
  constexpr int kTries = 40;
  constexpr float kClear = 200, kLeastWay = 170;
  Swimmer best{swimmer.place, DrawPlace(limit, chance)};
  // Below zero, so that even a goal without clearance replaces the first draw. That one is kept
  // only if all 40 are too near.
  float clearest = -1;
  for (int tries = 0; tries < kTries && clearest < kClear; ++tries) {
    const Swimmer next{swimmer.place, DrawPlace(limit, chance)};
    if (Distance(next.place, next.goal) < kLeastWay) continue;
    // Clearance above this isn't worth more: with 120, 90 and 250 the first is taken, the second
    // skipped, and the third ends the search.
    float clear = kClear;
    for (const Swimmer& other : others) clear = std::min(clear, Nearest(next, other));
    if (clear <= clearest) continue;
    clearest = clear;
    best = next;
  }
  return best.goal;
}

bool Swim(Swimmer& swimmer, float seconds, const Game12RoundConfig& round) {
  const Vec2 way = swimmer.goal - swimmer.place;
  const float step = round.MoveSpeed * seconds;
  // Also catches a way of zero, by which the last step would divide.
  if (way.Length() <= step) return false;
  const float wanted = engine::AngleOf({way.y, -way.x});
  // The short way round: from 350 to 10 it is 20, not -340. The angle is only for the eye; the
  // place moves straight to the goal.
  const float off = std::remainder(wanted - swimmer.angle, 360.f);
  swimmer.angle += off * std::min(seconds * round.RotateSpeed, 1.f);
  swimmer.place += way * (step / way.Length());
  return true;
}

std::vector<Vec2> Spread(int count, float apart, Vec2 limit, engine::Random& chance) {
  constexpr int kTries = 50;
  constexpr float kCloser = 0.9f;
  std::vector<Vec2> places;
  for (int tries = 0; static_cast<int>(places.size()) < count; ++tries) {
    const Vec2 place = DrawPlace(limit, chance);
    if (std::ranges::all_of(places, [&](Vec2 other) { return Distance(place, other) >= apart; }))
      places.push_back(place);
    // Lets the loop end in crowded water: 200 becomes 180 after 50 draws and 162 after 100.
    if (tries % kTries == kTries - 1) apart *= kCloser;
  }
  return places;
}

}  // namespace game12
