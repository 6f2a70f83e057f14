/*
 * Draws the questions, works out the swipe that answers them, and converts ways to vectors and
 * back. The switches of a row give the list of calls, from which a question takes one along with a
 * drift and a nose. Tables and casts here follow the order of the enums, so both have to change
 * together.
 */
#include "games/game14/Game14Rules.h"

#include <cmath>

namespace game14 {

EXPOSE(Game14RoundConfig, RoundId, IsMove, IsReverse, IsAntiMove, IsAntiReverse, MoveSpeed,
       NoInputAutoSwitchTime)

MOVETYPE ConvertReverseMoveType(MOVETYPE way) {
  switch (way) {
    case MOVETYPE::UP:
      return MOVETYPE::DOWN;
    case MOVETYPE::DOWN:
      return MOVETYPE::UP;
    case MOVETYPE::LEFT:
      return MOVETYPE::RIGHT;
    case MOVETYPE::RIGHT:
      return MOVETYPE::LEFT;
    case MOVETYPE::COUNT:
      break;
  }
  // `COUNT` has no opposite and comes back as it is.
  return way;
}

engine::Vec2 ConvertMoveType(MOVETYPE way) {
  constexpr engine::Vec2 kWays[] = {{0, 1}, {0, -1}, {-1, 0}, {1, 0}, {0, 0}};
  return kWays[static_cast<size_t>(way)];
}

MOVETYPE SwipeOf(engine::Vec2 way) {
  // The longer part decides: (30, -50) is a swipe down.
  if (std::abs(way.x) > std::abs(way.y)) return way.x > 0 ? MOVETYPE::RIGHT : MOVETYPE::LEFT;
  return way.y > 0 ? MOVETYPE::UP : MOVETYPE::DOWN;
}

void Game14RoundConfig::Read(Columns& row) {
  row("RoundId", RoundId)("IsMove", IsMove)("IsReverse", IsReverse)("IsAntiMove", IsAntiMove);
  row("IsAntiReverse", IsAntiReverse)("MoveSpeed", MoveSpeed);
  row("NoInputAutoSwitchTime", NoInputAutoSwitchTime);
}

std::string Game14RoundConfig::Fault() const {
  constexpr float kLeast = 1.5f;
  // `MakeQuestion` picks from this list and can't do with an empty one.
  if (Calls().empty()) return "there is no call";
  // Planes may stand still if the calls go by the noses alone.
  if (MoveSpeed < 0 || (MoveSpeed == 0 && (IsMove || IsAntiMove)))
    return "nobody can see where planes drift that stand still";
  if (NoInputAutoSwitchTime < kLeast) return "nobody can answer in so short a time";
  return {};
}

std::vector<STATETIPS> Game14RoundConfig::Calls() const {
  std::vector<STATETIPS> calls;
  // In the order of `STATETIPS`, as the index becomes the call: switches 1, 0, 1, 0 give
  // `MOVINGDIR` and `REVERSEMOVINGDIR`.
  const int isOn[] = {IsMove, IsReverse, IsAntiMove, IsAntiReverse};
  for (int i = 0; i < static_cast<int>(STATETIPS::COUNT); ++i)
    if (isOn[i]) calls.push_back(static_cast<STATETIPS>(i));
  return calls;
}

MOVETYPE Question::Answer() const {
  switch (call) {
    case STATETIPS::MOVINGDIR:
      return moving;
    case STATETIPS::FORWARDDIR:
      return forward;
    case STATETIPS::REVERSEMOVINGDIR:
      return ConvertReverseMoveType(moving);
    case STATETIPS::REVERSEFORWARDDIR:
      return ConvertReverseMoveType(forward);
    case STATETIPS::COUNT:
      break;
  }
  return MOVETYPE::COUNT;
}

Question MakeQuestion(const Game14RoundConfig& round, engine::Random& chance) {
  const std::vector<STATETIPS> calls = round.Calls();
  const auto way = [&chance] {
    return static_cast<MOVETYPE>(chance.Range(0, static_cast<int>(MOVETYPE::COUNT)));
  };
  Question question;
  question.call = calls.at(static_cast<size_t>(chance.Range(0, static_cast<int>(calls.size()))));
  // Drawn apart from each other, so drift and nose may agree.
  question.moving = way();
  question.forward = way();
  return question;
}

}  // namespace game14
