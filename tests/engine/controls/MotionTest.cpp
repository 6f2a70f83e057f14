/*
 * Checks movements over time, the routines that wait for them, and the calls that overlapping
 * boxes receive. Frames have fixed lengths, so the state after a number of them can be worked out
 * exactly. A small component serves as the witness: its routines and overlap calls append to one
 * string, whose order the tests compare.
 */
#include "engine/input/Overlap.h"
#include "engine/motion/Tween.h"
#include "tests/engine/StageTest.h"

namespace engine {
namespace {

class Mover : public Component {
  COMPONENT(Mover, Component)
 public:
  std::string heard;
  float number = 0;

  Routine Dance(Ref<SceneObject> partner) {
    co_await Tween::Scale(*partner, 2, 0.1f);
    heard += "2";
    // The wait covers the whole chain, so the "1" comes after the fade and not after the scaling.
    co_await Tween::Scale(*partner, 1, 0.1f).Then(Tween::Opacity(*partner, 0.5f, 0.1f));
    heard += "1";
  }
  Routine Jump(Ref<SceneObject> partner) {
    // Replaced at once by the next movement of the same property, which must still reach its own
    // end.
    Tween::Position(*partner, {10, 0}, 0);
    co_await Tween::Position(*partner, {50, 0}, 0.1f);
  }
  Routine FadeAndReturn(Ref<SceneObject> partner, Ref<SceneObject> other) {
    // Both fades last equally long and end in the same frame, in which the routine then sets the
    // opacity to 1.
    Tween::Opacity(*partner, 0, 0.1f);
    co_await Tween::Opacity(*other, 0, 0.1f);
    partner->SetOpacity(1);
    heard += "!";
  }
  // Runs within the overlap call, so a test can move or switch objects while overlaps are being
  // reported.
  std::function<void()> then;
  void OnOverlapEnter(SceneObject& other) override {
    heard += "+" + other.Name();
    if (then) then();
  }
  void OnOverlapExit(SceneObject& other) override { heard += "-" + other.Name(); }
};
EXPOSE(Mover)

class MotionTest : public StageTest {
 protected:
  static Mover* Make(const char* name, Rect box) { return Box(name, box)->Add<Mover>(); }
};

TEST_F(MotionTest, EasingsBeginAndEndWhereTheyShould) {
  // InOutBounce bounds the loop, so an easing listed after it would not be checked. Behind the
  // first entry they come in threes, In, Out and InOut, which is why multiples of 3 are the InOut
  // ones.
  for (int i = 0; i <= static_cast<int>(Ease::InOutBounce); ++i) {
    const auto ease = static_cast<Ease>(i);
    EXPECT_NEAR(Eased(ease, 0.0001f), 0, 0.002f) << i;
    EXPECT_NEAR(Eased(ease, 0.9999f), 1, 0.002f) << i;
    // The first half of an `InOut` mirrors the second; an `Out` mirrors its `In`.
    if (i % 3 == 0 && i > 0) {
      EXPECT_NEAR(Eased(ease, 0.3f) + Eased(ease, 0.7f), 1, 0.0001f) << i;
      EXPECT_NEAR(Eased(static_cast<Ease>(i - 2), 0.3f) + Eased(static_cast<Ease>(i - 1), 0.7f), 1,
                  0.0001f)
          << i;
    }
  }
}

TEST_F(MotionTest, ATweenRunsFromWhereTheObjectIs) {
  SceneObject* box = Box("box", {0, 0, 100, 100});
  Frames();
  std::string order;
  box->SetPosition({100, 0});
  Tween::Position(*box, {200, 50}, 0.1f).With(Ease::Linear).Then(Bind(box, [&] { order += "a"; }));
  Tween::Opacity(*box, 1, 0.1f).From(0).Delay(0.04f).With(Ease::Linear);
  // From takes effect at once and does not wait for the delay.
  EXPECT_EQ(box->Opacity(), 0);
  Frames(3, 0.02);
  // 0.06 of 0.1 s have passed: 100 + 0.6 * 100 = 160. The fade began 0.04 s later and is at 0.02 /
  // 0.1 = 0.2.
  EXPECT_NEAR(box->Position().x, 160, 0.01f);
  EXPECT_NEAR(box->Opacity(), 0.2f, 0.001f);
  // The newer one of a property wins, and what was to follow the older does not.
  Tween::Position(*box, {0, 0}, 0.04f).Then(Bind(box, [&] { order += "b"; }));
  Frames(10, 0.02);
  EXPECT_EQ(box->Position(), (Vec2{0, 0}));
  EXPECT_EQ(box->Opacity(), 1);
  EXPECT_EQ(order, "b");
  // Also where the older would have ended before the newer has moved.
  Tween::Opacity(*box, 0, 0.06f).Then(Bind(box, [&] { order += "c"; }));
  // The fade out lasts three frames and is replaced after two, so its "c" must not come.
  Frames(2, 0.02);
  Tween::Opacity(*box, 1, 0.06f);
  Frames(5, 0.02);
  EXPECT_EQ(box->Opacity(), 1);
  EXPECT_EQ(order, "b");
  Mover* mover = box->Add<Mover>();
  (void)mover->Start(mover->Jump(box));
  Frames(10, 0.02);
  EXPECT_EQ(box->Position(), (Vec2{50, 0}));

  Tween swing = Tween::Angles(*box, {0, 0, 90}, 0.1f).With(Ease::Linear).PingPong();
  Frames(13, 0.02);
  // 0.26 s are one way there, one back and 0.06 s of the third: 0.6 * 90 = 54.
  EXPECT_NEAR(box->Angles().z, 54, 0.01f);
  box->SetActive(false);  // hidden, it stands still
  Frames(2, 0.02);
  box->SetActive(true);
  Frames(1, 0.02);
  // The two hidden frames do not count; one more frame makes it 0.8 * 90 = 72.
  EXPECT_NEAR(box->Angles().z, 72, 0.01f);
  swing.Stop();
  Frames(3, 0.02);
  EXPECT_NEAR(box->Angles().z, 72, 0.01f);

  Clock::SetScale(0);
  Tween::Scale(*box, 3, 0.1f);
  Tween::Size(*box, {50, 50}, 0.1f).RealTime();
  // While the clock's scale is 0, the movement in real time finishes and the ordinary one stays at
  // its start.
  Frames(10, 0.02);
  Clock::SetScale(1);
  EXPECT_EQ(box->Size(), (Vec2{50, 50}));
  EXPECT_EQ(box->Scale().x, 1);
}

TEST_F(MotionTest, ATweenEndsWithItsObject) {
  Mover* mover = Make("mover", {0, 0, 10, 10});
  Mover* other = Make("other", {0, 0, 10, 10});
  bool ended = false;
  Tween::Number(0, 1, 1, Bind(mover, [&](float n) { other->number = n; }))
      .With(Ease::Linear)
      .Then(Bind(other, [&] { ended = true; }));
  Tween chain = Tween::Scale(mover->Host(), 2, 0.1f).Then(Tween::Scale(other->Host(), 2, 0.1f));
  (void)other->Start(other->Dance(&mover->Host()));
  Frames(3);
  const float reached = other->number;
  EXPECT_GT(reached, 0);
  mover->Host().Destroy();
  // 1.2 s would be enough for the number to reach 1 if it went on without its owner.
  Frames(60);
  EXPECT_EQ(other->number, reached);
  EXPECT_EQ(other->Host().Scale().x, 1);
  // The call at the end is bound to an object that still lives, yet it does not come, because the
  // movement was cut off.
  EXPECT_FALSE(ended || chain.IsRunning());
}

TEST_F(MotionTest, ARoutineGoesOnWithTheLastValueInPlace) {
  Mover* mover = Make("mover", {0, 0, 10, 10});
  (void)mover->Start(mover->Dance(&mover->Host()));
  // Four frames of 0.025 s are exactly the first movement. The routine goes on in that same frame
  // and finds the full scale of 2.
  Frames(4, 0.025);
  EXPECT_EQ(mover->heard, "2");
  EXPECT_EQ(mover->Host().Scale().x, 2);
  Frames(8, 0.025);
  EXPECT_EQ(mover->heard, "21");
  EXPECT_EQ(mover->Host().Opacity(), 0.5f);
}

// A routine that goes on in the frame in which a movement ends has the last word; and it goes on
// also when nobody can see the movement.
TEST_F(MotionTest, WhatARoutineSetsAfterAMovementStands) {
  Mover* mover = Make("mover", {0, 0, 10, 10});
  SceneObject* shown = Box("shown", {0, 0, 10, 10});
  SceneObject* hidden = Box("hidden", {0, 0, 10, 10});
  SceneObject* forgotten = Box("forgotten", {0, 0, 10, 10});
  for (SceneObject* object : {hidden, forgotten}) object->SetActive(false);
  for (SceneObject* other : {shown, hidden}) {
    mover->heard.clear();
    (void)mover->Start(mover->FadeAndReturn(shown == other ? forgotten : shown, other));
    Frames(4, 0.025);
    EXPECT_EQ(mover->heard, "!") << other->Name();
    EXPECT_EQ(other->Opacity(), 0) << other->Name();
  }
  // The first round faded it to 0. In the second it was the partner, so the routine put it back to
  // 1.
  EXPECT_EQ(shown->Opacity(), 1);
  const Tween first = Tween::Opacity(*forgotten, 0, 0.1f);
  const Tween second = Tween::Opacity(*forgotten, 0.5f, 0.1f);
  Frames(8, 0.025);
  EXPECT_EQ(forgotten->Opacity(), 1);  // nobody waits: it stands still
  // The newer movement of a property replaces the older even while the object is hidden and
  // neither advances.
  EXPECT_FALSE(first.IsRunning());     // but they don't pile up
  EXPECT_TRUE(second.IsRunning());
}

TEST_F(MotionTest, BoxesNoticeEachOther) {
  Mover* bullet = Make("b", {0, 0, 20, 20});
  Mover* wall = Make("w", {100, 0, 20, 100});
  Mover* next = Make("n", {120, 0, 20, 100});  // only touches the wall
  for (Mover* mover : {bullet, wall, next}) mover->Host().Add<Overlap>();
  const auto go = [&](Vec2 to) {
    bullet->Host().SetWorldPosition(to);
    Frames();
    // Hands over what was heard and empties it, so a call returns the news of its own move.
    return std::exchange(bullet->heard, {});
  };
  // The bullet reaches 10 to either side: at 89 it ends at 99, short of the wall at 100, and at 91
  // it ends at 101.
  EXPECT_EQ(go({89, 50}), "");
  EXPECT_EQ(go({91, 50}), "+w");
  // The neighbour shares the edge at 120 with the wall, and touching does not count as
  // overlapping.
  EXPECT_EQ(wall->heard, "+b");
  EXPECT_EQ(go({120, 50}), "+n");
  EXPECT_EQ(go({141, 50}), "-w");
  EXPECT_EQ(go({300, 50}), "-n");
  // Turned by 45°, its corner reaches further than its side, and the box around it further still.
  bullet->Host().SetAngle(45);
  // Half the diagonal is about 14.1, so the corner reaches 101.1; unturned, the side would end at
  // 97.
  EXPECT_EQ(go({87, 50}), "+w");
  // The box around the turned bullet still covers the wall's corner at (100, 100), but the bullet
  // does not: 8 + 12 = 20 is more than 14.1.
  EXPECT_EQ(go({92, 112}), "-w");
  EXPECT_EQ(go({87, 50}), "+w");
  wall->SetActive(false);
  // Switching the wall off ends the overlap without a call, and once it is on again the bullet
  // enters anew.
  EXPECT_EQ(go({300, 50}), "");
  wall->SetActive(true);
  EXPECT_EQ(go({87, 50}), "+w");
  wall->Host().Destroy();
  EXPECT_EQ(go({300, 50}), "");

  // A bullet that its first target takes back hits no second one, also when it flies again at once.
  Mover* first = Make("1", {500, 0, 20, 100});
  Mover* second = Make("2", {510, 0, 20, 100});
  for (Mover* mover : {first, second}) mover->Host().Add<Overlap>();
  Frames();
  first->heard = second->heard = "";
  first->then = [&] {
    bullet->SetActive(false);
    bullet->Host().SetWorldPosition({800, 50});
    bullet->SetActive(true);
  };
  // At 515 the bullet lies on both targets. The first moves it away during the call, so the second
  // is not reported, nor is an exit from the first.
  EXPECT_EQ(go({515, 50}), "+1");
  EXPECT_EQ(first->heard + second->heard, "+b");
}

}  // namespace
}  // namespace engine
