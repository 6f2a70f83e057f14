#include "game/teaching/GameTeachingNode.h"
#include "game/teaching/TeachingFrame.h"
#include "tests/games/GameTest.h"

namespace {

class Game6TeachingTest : public GameTest {};

TEST_F(Game6TeachingTest, PlaysItselfBeforeAnEvaluation) {
  GameTeachingNode::OpenGameTeaching(6, wire::CHALLENGE, wire::GAME_TYPE_NORMAL, false,
                                     GameTeachingTypeEnum::Eval);
  Frames(3);
  auto* frame = GameTeachingNode::gameTeachingNode->Host().GetBelow<TeachingFrame>();
  for (int i = 0; i < 1000 && !frame->ending->IsActive(); ++i) {
    if (frame->talk->callBack) Tap({540, 200});  // what is read first
    Stage::Frame(0.02);
  }
  EXPECT_TRUE(frame->ending->IsActive());
}

}  // namespace
