/*
 * Sends pointer events to a running game and checks that a resting finger neither answers nor
 * blocks the swipe of another, and that a cancelled touch is no answer. A frame follows the events
 * so that the game can handle them.
 */
#include "engine/input/Pointer.h"
#include "games/game14/Game14Node.h"
#include "tests/games/GameTest.h"

namespace game14 {
namespace {

class Game14SwipeTest : public GameTestOf<Game14Node> {};

TEST_F(Game14SwipeTest, AThumbThatRestsOnTheSkyIsNoAnswer) {
  Play(14, 1);
  auto& game = Game();
  const SingleGamePlayer& player = SingleGamePlayerManager::GetSelfPlayer();
  const Vec2 middle{540, 960};
  Pointers::Down(1, {80, 700});
  Stage::Frame(0.02);
  Pointers::Down(2, middle);
  Stage::Frame(0.02);
  // The way is built from the answer itself, so the swipe is right whatever question was drawn.
  Pointers::Up(2, middle + ConvertMoveType(game.question.Answer()) * 300);
  Stage::Frame(0.02);
  EXPECT_EQ(player.currentRightCount, 1);
  Open();  // the next question
  Pointers::Up(1, {80, 700});
  // Nor is a touch that the system takes away.
  Pointers::Down(1, middle);
  Stage::Frame(0.02);
  Pointers::Cancel(1);
  Stage::Frame(0.02);
  EXPECT_EQ(player.CurrentRoundActionCount(), 1);
}

}  // namespace
}  // namespace game14
