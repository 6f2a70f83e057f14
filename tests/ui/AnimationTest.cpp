/*
 * Plays CommonAnimation and UISwitchAnimation on one box and checks where the box is as time is
 * stepped by hand. SetUp gives the box an opacity channel and end actions whose names land in
 * heard, so a test can compare both the values on the way and the calls at the end. The switch in
 * the last test writes its keys into the CommonAnimation already on the box.
 */
#include "tests/ui/UiTest.h"
#include "ui/CommonAnimation.h"
#include "ui/UISwitchAnimation.h"

namespace {

// Plays a row of opacity keys, one second for the whole way, and notes every quarter of a second.
class AnimationTest : public UiTest {
 protected:
  void SetUp() override {
    UiTest::SetUp();
    object = SceneObject::Create("box", &Stage::Pages());
    animation = object->Add<CommonAnimation>();
    animation->alpha = true;
    animation->alphaList = {0, 0.5f, 1};
    animation->alphaEndAction = Say("alpha");
    animation->lastEndAction = Say("last");
  }
  std::vector<float> Watch(int quarters) {
    std::vector<float> seen;
    for (int i = 0; i < quarters; ++i) {
      // Four frames of 0.0625 s make a quarter; a sixteenth is exact in binary, so no rounding
      // error piles up.
      for (int frame = 0; frame < 4; ++frame) Stage::Frame(0.0625);
      seen.push_back(object->Opacity());
    }
    return seen;
  }

  Ref<SceneObject> object;
  Ref<CommonAnimation> animation;
};

TEST_F(AnimationTest, PlaysItsKeysAsAsked) {
  struct Case {
    const char* name;
    std::function<void(CommonAnimation&)> set;
    std::vector<float> values;
    Heard heard;
  };
  // The first value is taken at 0.25 s. With ping-pong and a 0.5 s delay the box keeps its own
  // opacity 1 at first, takes key 0 at 0.5 s, reaches 1 at 1.5 s, waits there until 2 s and is
  // back at 0.75 at 2.25 s.
  const Case cases[] = {
      {"forwards", [](auto&) {}, {0.25f, 0.5f, 0.75f, 1, 1}, {"alpha", "last"}},
      {"backwards",
       [](auto& a) { a.isFoward = false; },
       {0.75f, 0.5f, 0.25f, 0, 0},
       {"alpha", "last"}},
      {"loop", [](auto& a) { a.isLoop = true; }, {0.25f, 0.5f, 0.75f, 1, 0.25f, 0.5f}, {}},
      {"backward loop",
       [](auto& a) { a.isLoop = true, a.isFoward = false; },
       {0.75f, 0.5f, 0.25f, 0, 0.75f},
       {}},
      {"ping-pong with a delay before each pass",
       [](auto& a) { a.isLoop = a.isPingPong = true, a.alphaDelayTime = 0.5f; },
       {1, 0, 0.25f, 0.5f, 0.75f, 1, 1, 1, 0.75f},
       {}},
      {"back to the start in the end",
       [](auto& a) { a.isBackInit = true; },
       {0.25f, 0.5f, 0.75f, 0, 0},
       {"alpha", "last"}},
      {"no time", [](auto& a) { a.alphaTime = 0; }, {1, 1}, {"alpha", "last"}},
      {"equal keys don't play", [](auto& a) { a.alphaList = {0.5f, 0.5f}; }, {1, 1}, {}},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.name);
    // The framework has already called SetUp and will call TearDown after the test, so tearing
    // down first keeps the calls in pairs.
    TearDown();
    heard.clear();
    SetUp();
    c.set(*animation);
    animation->Play();
    const auto seen = Watch(static_cast<int>(c.values.size()));
    for (size_t i = 0; i < seen.size(); ++i) EXPECT_NEAR(seen[i], c.values[i], 0.001) << i;
    EXPECT_EQ(heard, c.heard);
  }
}

TEST_F(AnimationTest, ANewPlayEndsTheOneThatRuns) {
  animation->Play();
  Watch(2);
  animation->Play();
  EXPECT_EQ(object->Opacity(), 0);
  EXPECT_NEAR(Watch(1)[0], 0.25f, 0.001);
  EXPECT_EQ(heard, Heard{});
  Watch(4);
  EXPECT_EQ(heard, (Heard{"alpha", "last"}));

  // One that plays again in its end action goes on; the last end action waits for the last play.
  heard.clear();
  // Ends come at 1, 2 and 3 s. The first two start a new play; the third finds plays at 3 and lets
  // it end.
  int plays = 0;
  animation->alphaEndAction = Bind(animation.Get(), [&] {
    heard.push_back("again");
    if (++plays < 3) animation->Play();
  });
  animation->Play();
  Watch(20);
  EXPECT_EQ(heard, (Heard{"again", "again", "again", "last"}));
}

TEST_F(AnimationTest, StopsWithItsObject) {
  animation->Play();
  Watch(1);
  object->SetActive(false);
  object->SetActive(true);
  EXPECT_NEAR(Watch(8).back(), 0.25f, 0.001);  // frozen, without a call
  EXPECT_EQ(heard, Heard{});

  animation->isPlayOnDisable = true;
  animation->Play();
  object->SetActive(false);
  EXPECT_NEAR(Watch(2).back(), 0.5f, 0.001);
  object->SetActive(true);
  Watch(3);
  EXPECT_EQ(heard, (Heard{"alpha", "last"}));

  // Two channels end in one frame; the first end action destroys the object.
  heard.clear();
  animation->scale = true;
  animation->scaleList = {{0, 0, 0}, {1, 1, 1}};
  animation->scaleEndAction = Bind(animation.Get(), [this] { object->Destroy(); });
  animation->Play();
  // Watch would read the opacity of a destroyed box, so the frames are run without it.
  Frames(20, 0.0625);
  EXPECT_FALSE(object);
  EXPECT_EQ(heard, Heard{});
}

TEST_F(AnimationTest, PauseHoldsAndStopReturnsToTheStart) {
  animation->scale = true;
  animation->scaleList = {{1, 1, 1}, {2, 2, 2}};
  animation->Play();
  Watch(2);
  animation->Pause();
  EXPECT_NEAR(Watch(3).back(), 0.5f, 0.001);
  animation->Continue();
  EXPECT_NEAR(Watch(1).back(), 0.75f, 0.001);
  // Stop goes to the first keys, so opacity becomes 0 and not the 1 the box had before any play.
  animation->Stop();
  EXPECT_EQ(Watch(2).back(), 0);
  EXPECT_EQ(object->Scale(), (Vec2{1, 1}));
  EXPECT_EQ(heard, Heard{});
}

TEST_F(AnimationTest, SwitchesStartAwayFromWhereTheObjectRests) {
  object->SetOffset({0, -300});
  auto* change = object->Add<UISwitchAnimation>();
  change->enterAnimationType = NodeSwitchAnimationType::MoveFromRight;
  change->exitAnimationType = NodeSwitchAnimationType::MoveFromDown;
  change->elasticAnimation = true;
  EXPECT_TRUE(change->PlayEnterAnimation(Say("entered")));
  ASSERT_EQ(animation->pointList.size(), 3u);
  // The entry starts at 1080 on the right, swings past the goal by 3% of that way, 1080 * -0.03 =
  // -32.4, and ends at rest. Each key keeps the box's own y.
  for (const auto& [key, x] : {std::pair{0, 1080.0f}, {1, -32.4f}, {2, 0.0f}}) {
    EXPECT_FLOAT_EQ(animation->pointList[static_cast<size_t>(key)].x, x);
    EXPECT_EQ(animation->pointList[static_cast<size_t>(key)].y, -300);
  }
  EXPECT_FALSE(change->PlayExitAnimation(Say("never")));
  change->WhenIdle(Bind(change, [&] { change->PlayExitAnimation(Say("left")); }));
  Watch(6);
  EXPECT_EQ(heard, Heard{"entered"});
  Watch(4);
  EXPECT_EQ(heard, (Heard{"entered", "left"}));
  // The exit goes down by 1920 from the resting place: -300 - 1920 = -2220.
  EXPECT_EQ(object->Offset(), (Vec2{0, -2220}));

  // What can't be seen can't move: the end comes at once.
  object->SetActive(false);
  // The box stood at -2220 and still comes back to -300, so the resting place must outlive an
  // exit.
  EXPECT_TRUE(change->PlayEnterAnimation(Say("hidden")));
  EXPECT_EQ(heard.back(), "hidden");
  EXPECT_EQ(object->Offset(), (Vec2{0, -300}));
  EXPECT_FALSE(change->IsPlaying());
}

}  // namespace
