/*
 * Checks how long the stage lets the loop rest: one frame's length while the scene changes, longer
 * once it is still, and less when something falls due sooner. The second test checks that a job
 * posted by another thread cuts a real wait short.
 */
#include <thread>

#include "engine/input/SystemInput.h"
#include "engine/motion/Tween.h"
#include "engine/services/Jobs.h"
#include "tests/engine/Offscreen.h"
#include "tests/engine/StageTest.h"

namespace engine {
namespace {

class StillScreenTest : public StageTest {
 protected:
  void SetUp() override {
    StageTest::SetUp();
    Stage::Outside().draw = [] { Stage::Drawing().any = false; };
    Stage::Outside().jobs = Jobs::RunPosted;
  }
};

Routine WaitSeconds(double seconds) { co_await Seconds(seconds); }

TEST_F(StillScreenTest, RestsUntilSomethingIsDue) {
  constexpr double kFrame = 1.0 / 60, kStill = 0.05;
  SceneObject* object = Box("object", {0, 0, 100, 100});
  Tween::Scale(*object, 1, 0);  // the first one changes the scene
  const struct {
    const char* what;
    std::function<void()> begin;
  } cases[] = {
      {"a routine", [&] { (void)Routines::Start(WaitSeconds(0.2), *object); }},
      {"a delayed movement", [&] { Tween::Scale(*object, 1, 0.01f).Delay(0.2f); }},
      {"a timed action", [] { Jobs::RunAt(Clock::RealTime() + 0.2, [] {}); }},
  };
  for (const auto& c : cases) {
    // Moving the object makes the scene change, so each case starts from the short rest of a busy
    // screen.
    object->SetOffset(object->Offset() + Vec2{1, 0});
    Frames();
    EXPECT_EQ(Stage::Rest(), kFrame) << c.what;
    Pass(0.6);
    EXPECT_EQ(Stage::Rest(), kStill) << c.what;
    c.begin();
    Pass(0.1);
    EXPECT_EQ(Stage::Rest(), kStill) << c.what;
    Pass(0.06);
    // Of the 0.2 seconds 0.16 have gone, so 0.04 are left, less than the 0.05 of a still screen.
    EXPECT_NEAR(Stage::Rest(), 0.04, 0.001) << c.what;
    // Passes the 0.2 mark, so this case's event is over before the next begins.
    Pass(0.1);
  }
}

TEST_F(StillScreenTest, AFinishedJobEndsTheRest) {
  NeedWindow();
  SystemInput::Install();
  Frames(2);
  using Steady = std::chrono::steady_clock;
  const auto begun = Steady::now();
  std::thread other([] {
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    Jobs::Post([] {});
  });
  SystemInput::Wait(20);
  other.join();
  SystemInput::Wait(20);  // nobody has taken it yet
  // A wait that ran its full 20 seconds would break this bound.
  EXPECT_LT(Steady::now() - begun, std::chrono::seconds(10));
}

}  // namespace
}  // namespace engine
