/*
 * Checks the rules of a question without a running game: which swipe answers a call, how the way
 * of a finger is read as a swipe, which calls a round makes and which rounds are faulty.
 */
#include <gtest/gtest.h>

#include "games/game14/Game14Rules.h"

namespace game14 {
namespace {

using enum MOVETYPE;

// Drift and nose point in different directions in each case, so an answer taken from the wrong one
// of them is noticed. The reversed calls ask for the opposite: a nose to the left wants a swipe to
// the right.
TEST(Game14RulesTest, ACallDriftAndNosesAskForOneSwipe) {
  const struct {
    STATETIPS call;
    MOVETYPE moving, forward, answer;
  } cases[] = {{STATETIPS::MOVINGDIR, UP, LEFT, UP},
               {STATETIPS::FORWARDDIR, UP, LEFT, LEFT},
               {STATETIPS::REVERSEMOVINGDIR, UP, LEFT, DOWN},
               {STATETIPS::REVERSEFORWARDDIR, UP, LEFT, RIGHT},
               {STATETIPS::REVERSEMOVINGDIR, RIGHT, DOWN, LEFT},
               {STATETIPS::REVERSEFORWARDDIR, RIGHT, DOWN, UP}};
  for (const auto& [call, moving, forward, answer] : cases)
    EXPECT_EQ((Question{call, moving, forward}.Answer()), answer);

  // A swipe is sideways only if that part is the larger one: 90 against 89 is LEFT, while 50
  // against 50 goes to UP or DOWN. No way at all reads as DOWN, so SwipeOf can't tell a resting
  // finger from a swipe.
  const std::pair<engine::Vec2, MOVETYPE> swipes[] = {{{90, 20}, RIGHT}, {{-90, 89}, LEFT},
                                                      {{50, 50}, UP},    {{-50, 50}, UP},
                                                      {{50, -50}, DOWN}, {{0, 0}, DOWN}};
  for (const auto& [way, swipe] : swipes) EXPECT_EQ(SwipeOf(way), swipe) << way.x << " " << way.y;
}

TEST(Game14RulesTest, OnlyCallsOfTheRoundAreMade) {
  engine::Random chance(1);
  Game14RoundConfig round;
  // IsReverse allows the plain call for the nose, not a reversed one; IsAntiMove allows the
  // reversed call for the drift.
  round.IsReverse = round.IsAntiMove = 1;
  int nose = 0;
  for (int i = 0; i < 200; ++i) {
    const Question question = MakeQuestion(round, chance);
    ASSERT_TRUE(question.call == STATETIPS::FORWARDDIR ||
                question.call == STATETIPS::REVERSEMOVINGDIR);
    nose += question.call == STATETIPS::FORWARDDIR;
  }
  EXPECT_NEAR(nose, 100, 40);
}

TEST(Game14RulesTest, PlanesMayStandStillWhereOnlyNosesCount) {
  Game14RoundConfig round;
  round.NoInputAutoSwitchTime = 4;
  round.IsReverse = round.IsAntiReverse = 1;
  EXPECT_EQ(round.Fault(), "");
  for (int Game14RoundConfig::* drift :
       {&Game14RoundConfig::IsMove, &Game14RoundConfig::IsAntiMove}) {
    round.*drift = 1;
    EXPECT_NE(round.Fault(), "");
    // Set back so that each drift flag is tested alone; either one is enough to make this round
    // faulty.
    round.*drift = 0;
  }
}

}  // namespace
}  // namespace game14
