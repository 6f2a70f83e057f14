/*
 * Keeps the behaviour of the game modes as constant rows and finds the row of a mode. The rows
 * live as long as the program, so a reference to one may be kept, as `GameConfig` does with its
 * pointer. The warm-up's row stands outside the table because it shares its mode with the deep
 * evaluation, and a search by mode could return only one of the two.
 */
#include "game/GameMode.h"

namespace {

using Row = GameModeRow;
using Type = GameConfigType;
using Advance = Row::Advance;
using PassId = Row::PassId;
using Settler = Row::Settler;
using Menu = Row::Menu;

// clang-format off
constexpr Row kModes[] = {
    // mode                        game   rows                   next round          pass id        settled by           panel                  tab menu              again  banner
    {wire::NONE,                   false, Type::All,             Advance::Same,      PassId::Round,  Settler::Server,     "ChallengePnl",         1, Menu::None,       false, true},
    {wire::CHALLENGE,              true,  Type::Challenge,       Advance::Listed,    PassId::Listed, Settler::Server,     "ChallengePnl",         2, Menu::Game,       true,  true},
    {wire::BATTLE,                 false, Type::All,             Advance::Same,      PassId::Round,  Settler::Server,     "ChallengePnl",         2, Menu::Game,       false, true},
    {wire::FRIENDS_BATTLE,         false, Type::All,             Advance::Same,      PassId::Round,  Settler::Server,     "ChallengePnl",         1, Menu::Game,       false, true},
    {wire::TRAINING,               true,  Type::Train,           Advance::UpAndDown, PassId::Round,  Settler::Server,     "TrainSettlePnl",       1, Menu::Game,       true,  true},
    {wire::UN_LIMIT,               true,  Type::BrainActive,     Advance::Ladder,    PassId::Listed, Settler::Server,     "ChallengePnl",         2, Menu::Game,       true,  false},
    {wire::BATTLE_MATCHING,        false, Type::All,             Advance::Same,      PassId::Round,  Settler::Server,     "ChallengePnl",         1, Menu::None,       false, true},
    {wire::BRAIN_ACTIVE,           true,  Type::BrainActive,     Advance::Ladder,    PassId::Index,  Settler::Server,     "MatchActiveSettlePnl", 7, Menu::Game,       true,  false},
    {wire::DEPTH_EVALUATION,       true,  Type::DepthEvaluation, Advance::Listed,    PassId::Round,  Settler::Evaluation, "ChallengePnl",         1, Menu::Evaluation, false, true},
    {wire::SPRING_FESTIVAL_GAME_MODE, true, Type::Challenge,     Advance::Same,      PassId::Round,  Settler::Server,     "ChallengePnl",         1, Menu::Game,       false, true},
    {wire::TEST_GAME,              true,  Type::Challenge,       Advance::Listed,    PassId::Round,  Settler::Nobody,     "TestPnl",              0, Menu::Game,       true,  true},
};
// Differs from the `DEPTH_EVALUATION` row of the table in three things: it draws on all rows
// whatever their scene type, has 0 as its tab, and is bare.
constexpr Row kWarmUp =
    {wire::DEPTH_EVALUATION,       true,  Type::All,             Advance::Listed,    PassId::Round,  Settler::Evaluation, "ChallengePnl",         0, Menu::Evaluation, false, true, true};
// clang-format on

}  // namespace

const GameModeRow& ModeRow(wire::GameMode mode) {
  for (const Row& row : kModes)
    if (row.mode == mode) return row;
  // The first row must remain that of `NONE`, since a mode without a row ends up here: no game,
  // and the same round again. The order of the other rows doesn't matter as long as no mode
  // appears twice.
  return kModes[0];
}

const GameModeRow& WarmUpRow() { return kWarmUp; }
