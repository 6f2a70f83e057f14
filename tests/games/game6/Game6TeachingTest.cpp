/*
 * Follows the lesson of the ball game: it must come to its end by itself before an evaluation, and
 * the trail must be seen at the right moments. Trail counts the visible parts, and the second test
 * compares this number before the tap, while the ball rolls and after the round.
 */
#include "games/game6/Game6Node.h"
#include "tests/games/LessonTest.h"

namespace game6 {
namespace {

class Game6TeachingTest : public LessonTest<Game6Node> {
 protected:
  // The parts of the trail that can be seen.
  static int Trail() {
    int parts = 0;
    // A part that is still fading has an opacity below 1 and isn't counted.
    for (const SceneObject* part : Game().board->Ground().Need("way").Children())
      parts += part->GetGraphic() && part->Opacity() == 1;
    return parts;
  }
};

TEST_F(Game6TeachingTest, PlaysItselfBeforeAnEvaluation) {
  OpenLesson(6, GameTeachingTypeEnum::Eval);
  Await([] { return Frame().ending->IsActive(); });
}

TEST_F(Game6TeachingTest, TheWayIsSeenBeforeTheFingerComesAndGoesWhenTheBallRolls) {
  // Once the player waits for the finger, once the tap comes as soon as the trail's two parts can
  // be seen.
  for (const bool waits : {true, false}) {
    OpenLesson(6);
    Await([waits] { return waits ? Frame().finger->IsActive() : Game().IsOpen() && Trail() == 2; });
    const int way = Trail();
    Pass(waits ? 1 : 0);
    EXPECT_EQ(Trail(), way) << "the finger came too early";
    Tap(Game().Answer(true).fingers[0].places[0].Now());
    Pass(0.32);
    EXPECT_LE(Trail(), 1) << "the ball alone";
    const wire::Game6DepthData& record = Game().Record();
    // The record is filled only when the ball has arrived.
    Await([&record] { return record.right_round_total_item_count() > 0; });
    EXPECT_EQ(record.right_round_total_item_count(), Game().Row().EjectionTimes);
    if (waits) EXPECT_EQ(Trail(), way);
    // The lesson has to be closed before the next pass opens it again.
    GameTeachingNode::CloseGameTeaching(true);
    Frames(3);
  }
}

}  // namespace
}  // namespace game6
