/*
 * Plays step lists, flip books, bursts, press effects and rolling numbers in frames of a fixed
 * length and compares the values seen on the way with ones worked out by hand. The fixture makes
 * one box whose animation has three turning steps with end actions that log a letter, and tests
 * change that setup before they play it. Values and logged letters are checked together, because
 * an animation can look right and still report its end at the wrong time, twice or not at all.
 */
#include "tests/ui/UiTest.h"
#include "ui/ClickAnimation.h"
#include "ui/CommonAnimationNew.h"
#include "ui/GameExplode.h"
#include "ui/SequenceAnimation.h"
#include "ui/TextUtils.h"

namespace {

// Three steps of half a second that turn the object: 0 to 10, 20 to 30, 40 to 50 degrees.
class SequencedAnimationTest : public UiTest {
 protected:
  // Also called by a test in its loop, so it must build everything afresh, the box and its three
  // steps included.
  void SetUp() override {
    UiTest::SetUp();
    object = SceneObject::Create("box", &Stage::Pages());
    animation = object->Add<CommonAnimationNew>();
    animation->angle = true;
    animation->lastEndAction = Say("last");
    for (const int i : {0, 1, 2}) {
      auto& step = animation->angleAnimationList.emplace_back();
      const auto from = static_cast<float>(20 * i);
      step.angleList = {{0, 0, from}, {0, 0, from + 10}};
      step.playTime = 0.5f;
      step.endAction = Say(std::string(1, static_cast<char>('A' + i)));
    }
  }
  // The angle at every quarter of a second.
  std::vector<float> Watch(int quarters) {
    std::vector<float> seen;
    for (int i = 0; i < quarters; ++i) {
      // Four frames of 1/16 second make a quarter. Such fractions are exact in binary, so a step
      // of 0.5 seconds ends precisely on a frame, without rounding that grows over time.
      for (int frame = 0; frame < 4; ++frame) Stage::Frame(0.0625);
      // Stands for an object that was destroyed; none of the steps turns to this angle.
      seen.push_back(object ? object->Angles().z : -1);
    }
    return seen;
  }

  // A Ref and not a plain pointer, since some tests destroy the box while it is watched.
  Ref<SceneObject> object;
  Ref<CommonAnimationNew> animation;
};

TEST_F(SequencedAnimationTest, PlaysItsStepsAsAsked) {
  using Animation = CommonAnimationNew;
  struct Case {
    const char* name;
    std::function<void(Animation&)> play;
    // The angle at each quarter second. The number of values also decides how long the case is
    // watched, so trailing repeats show that nothing moves any more.
    std::vector<float> values;
    Heard heard;
  };
  const auto all = [](Animation& a) { a.PlayAngle(-1); };
  // In "all" the angle is 5 after a quarter and 20 after a half, since the next step sets its
  // first key in the frame in which the last one ends. Backwards and in loops the order of the
  // steps changes, but each still plays its own keys forwards. A step of no time takes up one
  // frame: after four frames the next has run for three, 0.1875 seconds, and stands at 20 + 10 *
  // 0.375 = 23.75.
  const Case cases[] = {
      {"all", all, {5, 20, 25, 40, 45, 50, 50}, {"A", "B", "C", "last"}},
      {"one", [](Animation& a) { a.PlayAngle(1); }, {25, 30, 30}, {"B", "last"}},
      {"none of that number", [](Animation& a) { a.PlayAngle(3); }, {0, 0}, {}},
      {"switched off", [](Animation& a) { a.angle = false, a.PlayAll(); }, {0, 0}, {}},
      {"from the last to the first",
       [&](Animation& a) { a.isFoward = false, all(a); },
       {45, 20, 25, 0, 5, 10},
       {"C", "B", "A", "last"}},
      {"loop there and back",
       [&](Animation& a) { a.isLoop = a.isPingPong = true, all(a); },
       {5, 20, 25, 40, 45, 40, 45, 20, 25, 0, 5, 0, 5, 20},
       {"A", "B", "C", "C", "B", "A", "A"}},
      {"a step that turns round each time",
       [&](Animation& a) {
         a.isLoop = true;
         a.angleAnimationList.resize(1);
         // Here the step itself turns round at each repeat, 0 to 10 and then 10 to 0, and its end
         // action runs after each half second.
         a.angleAnimationList[0].pingPong = true;
         all(a);
       },
       {5, 10, 5, 0, 5},
       {"A", "A"}},
      {"a delay before one step",
       [&](Animation& a) { a.angleAnimationList[1].delayTime = 0.5f, all(a); },
       {5, 10, 10, 20, 25, 40},
       {"A", "B"}},
      {"back to the start",
       [&](Animation& a) { a.isBackInit = true, all(a); },
       {5, 20, 25, 40, 45, 0, 0},
       {"A", "B", "C", "last"}},
      {"a step without keys is left out",
       [&](Animation& a) { a.angleAnimationList[1].angleList.clear(), all(a); },
       {5, 40, 45, 50},
       {"A", "C", "last"}},
      {"only steps without keys",
       [&](Animation& a) {
         // Loops with nothing to play. This must come to rest rather than search for a next step
         // for ever, and no end action is due.
         a.isLoop = true;
         for (auto& step : a.angleAnimationList) step.angleList.clear();
         all(a);
       },
       {0, 0},
       {}},
      {"no time",
       [&](Animation& a) { a.angleAnimationList[0].playTime = 0, all(a); },
       {23.75f},
       {"A"}},
      {"played again in its end action",
       [](Animation& a) {
         // The counter lives in the action: the first end plays step 0 again, the second goes on
         // to step 2. The restart takes the place of the run that was ending, so "last" is heard
         // once, after step 2.
         a.angleAnimationList[0].endAction =
             Bind(&a, [&a, plays = 0]() mutable { a.PlayAngle(plays++ ? 2 : 0); });
         a.PlayAngle(0);
       },
       {5, 0, 5, 40, 45, 50},
       {"C", "last"}},
      {"emptied in its end action",
       [&](Animation& a) {
         // The action empties the very list that is being played. The angle stays at 10, and
         // neither a further step nor "last" follows.
         a.angleAnimationList[0].endAction = Bind(&a, [&a] { a.Clear(); });
         all(a);
       },
       {5, 10, 10},
       {}},
      {"destroyed in its end action",
       [&](Animation& a) {
         // The box goes while its animation is calling the action, and nothing may touch it
         // afterwards.
         a.angleAnimationList[1].endAction = Bind(&a, [&a] { a.Host().Destroy(); });
         all(a);
       },
       {5, 20, 25, -1},
       {"A"}},
      {"hidden at the end",
       [&](Animation& a) {
         a.isDisappear = true;
         a.disType = DisappearType::Disable;
         // Sets one half only if the box is still active, which shows that the last end action
         // runs before the box is hidden. The check stands after the loop, so this case must
         // remain the last.
         a.lastEndAction = Bind(&a, [&a] { a.Host().SetOpacity(a.IsActive() ? 0.5f : 0); });
         a.PlayAngle(0);
       },
       {5, 10},
       {"A"}},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.name);
    // Undoes the SetUp that came before, first the framework's own and then that of the previous
    // case. The log is emptied after it, so nothing logged on the way out counts for the new case.
    TearDown();
    heard.clear();
    SetUp();
    c.play(*animation);
    const auto seen = Watch(static_cast<int>(c.values.size()));
    for (size_t i = 0; i < seen.size(); ++i) EXPECT_NEAR(seen[i], c.values[i], 0.001) << i;
    EXPECT_EQ(heard, c.heard);
  }
  EXPECT_FALSE(object->ActiveSelf());
  EXPECT_EQ(object->Opacity(), 0.5f);
}

TEST_F(SequencedAnimationTest, ChannelsShareTheirLastEndAction) {
  animation->alpha = true;
  auto& fade = animation->alphaAnimationList.emplace_back();
  fade.alphaList = {1, 0};
  fade.playTime = 0.75f;
  // The turn takes 0.5 seconds and the fade 0.75; "last" must wait for the longer of the two.
  animation->PlayAlpha(0)->PlayAngle(0);
  Watch(1);
  animation->Pause();
  Watch(2);
  // A quarter of a second has been played and two more passed in the pause: 1 - 0.25 / 0.75 = 2/3.
  EXPECT_NEAR(object->Opacity(), 2 / 3.0f, 0.001);
  animation->Continue();
  Watch(1);
  EXPECT_EQ(heard, Heard{"A"});
  Watch(1);
  EXPECT_EQ(heard, (Heard{"A", "last"}));
  // Faded out, it stays so until it is hidden: whoever shows it again wants to see it.
  EXPECT_EQ(object->Opacity(), 0);
  object->SetActive(false);
  object->SetActive(true);
  // Hiding the box gives back the opacity that the fade had taken.
  EXPECT_EQ(object->Opacity(), 1);

  // What is stopped or hidden keeps no later end action back.
  animation->PlayAll();
  animation->Stop();
  // One run was stopped and another is cut off by hiding. If either still counted as playing, the
  // "last" of the single step below would be held back.
  animation->PlayAll();
  object->SetActive(false);
  object->SetActive(true);
  heard.clear();
  animation->PlayAngle(2);
  Watch(3);
  EXPECT_EQ(heard, (Heard{"C", "last"}));

  // Goes on while it is hidden, and is not started anew when it is shown.
  heard.clear();
  animation->isPlayOnDisable = animation->isAutoPlay = true;
  animation->PlayAngle(-1);
  object->SetActive(false);
  Watch(3);
  object->SetActive(true);
  // Three quarters hidden and one shown make a full second, the start of the third step. Had the
  // automatic start begun anew, the angle would be 5.
  EXPECT_NEAR(Watch(1)[0], 40, 0.001);
  EXPECT_EQ(heard, (Heard{"A", "B"}));
}

TEST_F(SequencedAnimationTest, ComesFromATemplate) {
  SceneObject* made = Template::CreateFrom(R"(<Image size="100 100"><With>
      <CommonAnimationNew point="true" alpha="true">
        <pointAnimationList>
          <Item pointList="0,0,0 100,50,0" playTime="0.5" caSpace="RectTransformSelf" autoPlay="true"/>
          <Item pointList="0,0,0 900,0,0"/>
        </pointAnimationList>
        <alphaAnimationList><Item alphaList="0 1" playTime="0.5"/></alphaAnimationList>
      </CommonAnimationNew></With></Image>)",
                                           "made", &Stage::Pages());
  ASSERT_TRUE(made);
  object = made;
  Watch(1);
  // Halfway through the first step, which starts by itself.
  EXPECT_EQ(made->Offset(), (Vec2{50, 25}));
  Watch(3);
  // After a full second the box rests at the end of the first step; the second step, which would
  // go on to 900, has not been started.
  EXPECT_EQ(made->Offset(), (Vec2{100, 50}));
  EXPECT_EQ(made->Opacity(), 1);
}

TEST_F(SequencedAnimationTest, ABurstCanBeFiredAgain) {
  auto& way = animation->pointAnimationList.emplace_back();
  // The burst uses this animation as its pattern, and the actions of the pattern must not be
  // called for the pieces.
  way.endAction = Say("never");
  animation->scaleAnimationList.emplace_back();
  animation->alphaAnimationList.emplace_back();
  animation->point = animation->scale = animation->alpha = true;
  animation->angle = false;
  animation->lastEndAction = nullptr;
  object->SetActive(false);

  SceneObject* effect = SceneObject::Create("effect", &Stage::Pages());
  effect->SetActive(false);
  auto* explode = effect->Add<GameExplode>();
  explode->radius = 100;
  explode->playTime = 0.5f;
  explode->itemNum = 4;
  // The pattern is given before the effect is first shown, because showing it fires the burst.
  explode->caIt = animation;
  // The same number twice and then a larger one: the child count must match exactly, so pieces of
  // an earlier burst may neither pile up nor be missing.
  for (const int pieces : {4, 4, 6}) {
    explode->itemNum = pieces;
    effect->SetActive(true);
    ASSERT_EQ(effect->ChildCount(), pieces);
    Watch(1);
    const SceneObject& second = *effect->Child(1);
    // The pieces spread evenly over a circle, so the second of four flies at 90 degrees and the
    // second of six at 60. After half the time it is 50 of the 100 units out, for six pieces at
    // about (25, 43.3).
    const float angle = 2 * 3.14159265f / static_cast<float>(pieces);
    EXPECT_NEAR(second.Position().x, 50 * std::cos(angle), 0.01);
    EXPECT_NEAR(second.Position().y, 50 * std::sin(angle), 0.01);
    EXPECT_NEAR(second.Scale().x, 0.5f, 0.001);
    EXPECT_NEAR(second.Opacity(), 0.5f, 0.001);
    Watch(2);
    // The effect hides itself when it is over, which is what allows the next round to fire it by
    // showing it again.
    EXPECT_FALSE(effect->ActiveSelf());
  }
  EXPECT_EQ(heard, Heard{});
}

// One tick in each of our frames: what it showed, or "." for nothing.
TEST_F(SequencedAnimationTest, AFlipBookTurnsItsFrames) {
  struct Case {
    const char* name;
    std::function<void(SequenceAnimation&)> play;
    std::string seen;
  };
  // "012!" is three pictures and then the end action. With a delay of 0.25 seconds the first
  // picture comes in the third frame of 0.1, hence two dots before it. Going backwards from the
  // first picture ends there without an end action.
  const Case cases[] = {
      {"once", [](auto& s) { s.Play(); }, "012!..."},
      {"loop", [](auto& s) { s.Loop = true, s.Play(); }, "012.012.0"},
      {"there and back", [](auto& s) { s.Loop = s.PingPong = true, s.Play(); }, "012.210.012"},
      {"played twice", [](auto& s) { s.Play(), s.Play(); }, "012!."},
      {"delayed", [](auto& s) { s.delayTime = 0.25f, s.Play(); }, "..012!"},
      {"backwards from the first", [](auto& s) { s.Play(), s.PlayReverse(); }, "0.."},
      {"paused", [](auto& s) { s.Play(), s.Pause(); }, "..."},
      {"no frames", [](auto& s) { s.SpriteFrames.clear(), s.Play(); }, "!.."},
  };
  object->Add<Image>();
  for (const Case& c : cases) {
    SCOPED_TRACE(c.name);
    auto* book = object->Add<SequenceAnimation>();
    std::string seen;
    // Overwrites the dot that the loop below adds before each frame, so a frame in which nothing
    // is called keeps its dot.
    const auto note = [&seen](char what) { return [&seen, what] { seen.back() = what; }; };
    for (const int i : {0, 1, 2}) {
      Sprite frame;
      // Widths of 10, 11 and 12 tell the pictures apart without looking at pixels.
      frame.width = frame.height = static_cast<float>(10 + i);
      book->SpriteFrames.push_back(std::make_shared<Sprite>(frame));
      book->AddActionAtFrame(i, Bind(book, note(static_cast<char>('0' + i))));
    }
    book->onPlayEndCall = Bind(book, note('!'));
    // A picture lasts 1/12 second, a little less than the frame of 0.1, so each frame is long
    // enough for the next one.
    book->FPS = 12;
    c.play(*book);
    for (size_t i = 0; i < c.seen.size(); ++i) {
      seen += '.';
      Stage::Frame(0.1);
      // The dot and the exclamation mark come before the digits in ASCII, so this picks the frames
      // that showed a picture.
      if (seen.back() >= '0') EXPECT_EQ(object->Width(), 10 + seen.back() - '0');
    }
    EXPECT_EQ(seen, c.seen);
    book->Destroy();
  }
}

TEST_F(SequencedAnimationTest, ElementsShrinkUnderTheFinger) {
  object->Add<Image>();
  object->SetPosition({500, 500});
  auto* click = object->Add<ClickAnimation>();
  Frames(1);
  const Vec2 middle = object->WorldRect().Center();
  Pointers::Down(0, middle);
  Frames(1);
  EXPECT_NEAR(object->Scale().x, 0.9f, 0.001);
  object->SetActive(false);  // its panel closes under the finger
  object->SetActive(true);
  EXPECT_EQ(object->Scale().x, 1);
  // The finger is still down from before; it must be lifted before it can press again.
  Pointers::Up(0, middle);
  Frames(1);
  click->isGradient = true;
  Pointers::Down(0, middle);
  Pass(0.06);
  // With a gradual change the box is still on its way to 0.9 after 0.06 seconds; without it, one
  // frame was enough.
  EXPECT_GT(object->Scale().x, 0.91f);
  Pass(0.1);
  EXPECT_NEAR(object->Scale().x, 0.9f, 0.001);
  Pointers::Up(0, middle);
  Pass(0.14);
  EXPECT_EQ(object->Scale().x, 1);
}

TEST_F(SequencedAnimationTest, NumbersRollUp) {
  Ref<Text> text = object->Add<Text>();
  TextUtils::NumRollAnimation(text, 50, "{0:F0}%", Say("first"));
  Pass(0.4);
  EXPECT_EQ(text->GetText(), "24%");
  // The newer one writes; both end.
  TextUtils::NumRollAnimation(text, -2, "{0:F1}", Say("second"));
  // Runs at the same pace as the first roll, which did 24 / 50 = 0.48 of its way in 0.4 seconds:
  // after 0.5 it has done 0.6, and 0.6 * -2 = -1.2. So it began at 0 and not at the 24 written in
  // another format.
  Pass(0.5);
  EXPECT_EQ(text->GetText(), "-1.2");
  EXPECT_EQ(heard, Heard{"first"});
  Pass(0.5);
  // From the number that stands there.
  TextUtils::NumRollAnimation(text, 8, "{0:F1}");
  EXPECT_EQ(text->GetText(), "-2.0");
  Pass(0.43);
  EXPECT_NEAR(std::stof(text->GetText()), 3, 0.3);
  text->SetText("best: 1,250,000");
  TextUtils::NumRollAnimation(text, 1'250'100, "best: {0:N0}");
  // The start is read through the format, past the words before it and the commas inside it, so
  // the text does not jump back to zero.
  EXPECT_EQ(text->GetText(), "best: 1,250,000");
  TextUtils::NumRollAnimation(text, 8, "{0:F1}", Say("second"));
  object->Destroy();
  Pass(0.5);
  // This "second" comes from the roll to -2, which ended earlier. The roll whose text was
  // destroyed adds none.
  EXPECT_EQ(heard, (Heard{"first", "second"}));
  // The text is gone by now, and there is no time to wait for, yet the end action still runs,
  // within the call.
  TextUtils::NumRollAnimation(text, 5, 0.0f, "{0}", Say("at once"));
  EXPECT_EQ(heard.back(), "at once");
}

}  // namespace
