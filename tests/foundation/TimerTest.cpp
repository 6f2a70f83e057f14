/*
 * Drives timers frame by frame and compares what they write into a Text, and which actions they
 * run, with expected strings. The fixture puts the text on the object that the timers are then
 * made on, and a test advances the stage in small frames or in one long one. What a timer did is
 * read from the text, or from a string that its actions append to.
 */
#include "foundation/Timer.h"
#include "tests/foundation/FoundationTest.h"

class TimerTest : public FoundationTest {
 protected:
  void SetUp() override {
    FoundationTest::SetUp();
    object = SceneObject::Create("clock", &Stage::Pages());
    text = object->Add<Text>();
  }
  // What the text shows, each value once, and "|" where the end action runs.
  std::string Watch(Timer& timer, double seconds) {
    std::string shown, last;
    // An end action the caller has set is kept. The bar is added during the frame and the text is
    // read after it, so "|" comes before the text of the same frame, as in "01 |00".
    if (!timer.endAction) timer.endAction = Bind(&timer, [&shown] { shown += "|"; });
    for (double time = 0; time < seconds; time += 0.1) {
      Stage::Frame(0.1);
      if (text->GetText() != last) shown += (last = text->GetText()) + " ";
    }
    // The action refers to a local string, so it must be gone before this returns.
    timer.endAction = nullptr;
    return shown;
  }

  SceneObject* object = nullptr;
  Text* text = nullptr;
};

TEST_F(TimerTest, CountsShowsAndEnds) {
  struct Case {
    float length, step;
    TimeFormat format;
    bool once;
    double watch;
    const char* shown;
  };
  // In the third case a repeating timer of 2 seconds is watched for 5: its 0 is never seen, as the
  // new run writes 2 in the same frame. Stepping by 2 from 62 shows 60 and 58 after 2 and 4
  // seconds.
  for (const Case& c : {Case{3, -1, TimeFormat::SS, true, 5, "03 02 01 |00 "},
                        {3, 1, TimeFormat::SS, true, 5, "00 01 02 |03 "},
                        {2, -1, TimeFormat::S, false, 5, "2 1 |2 1 |2 1 "},
                        {0.5f, -1, TimeFormat::S, true, 2, "1 |0 "},
                        {62, -2, TimeFormat::MMSS, true, 4.5, "01:02 01:00 00:58 "},
                        {3, -1, TimeFormat::MMSS, true, 5, "00:03 00:02 00:01 |00:00 "}}) {
    Timer* timer = Timer::CreateTimer(object, c.length, c.format, c.step, c.once, nullptr);
    timer->ResetTimer(true);
    EXPECT_EQ(Watch(*timer, c.watch), c.shown) << c.length << " by " << c.step;
    timer->DestroyTimer();
  }
}

TEST_F(TimerTest, RunsActionsAtTheirMomentsAndStopsWhenTold) {
  std::string heard;
  const auto say = [&](const char* word) { return Bind(text, [&heard, word] { heard += word; }); };
  Timer* timer = Timer::CreateTimer(object, 3, TimeFormat::SS, -1, false, say("end "));
  timer->InsertActionFromTime(0, say("0 "));
  timer->InsertActionFromTime(2, say("2 "));
  timer->InsertActionFromTime(2.05f, say("2.05 "));
  timer->StartTime(3);
  timer->InsertActionFromTime(1, say("late "));
  Run(3.1);
  // Moments are seconds left, so 2.05 comes before 2 although it was added later, and 0 still
  // comes before the end action. What is added during a run waits for the next one.
  EXPECT_EQ(heard, "2.05 2 0 end ");
  Run(3.1);
  EXPECT_EQ(heard, "2.05 2 0 end 2.05 2 late 0 end ") << "once a run";

  // Closed in its end action it does not start over, and an action that closes it ends the count.
  heard.clear();
  timer->endAction = Bind(timer, [&] {
    heard += "closed ";
    timer->CloseTimer();
  });
  timer->ResetTimer(true, 1.5f);
  Run(5);
  // Starting from 1.5, the count never passes 2.05 or 2, so those two stay silent.
  EXPECT_EQ(heard, "late 0 closed ");
  heard.clear();
  timer->InsertActionFromTime(0, Bind(timer, &Timer::CloseTimer));
  timer->ResetTimer(true, 1.5f);
  Run(5);
  EXPECT_EQ(heard, "late ");

  // Destroyed in its action.
  timer->InsertActionFromTime(0, Bind(timer, [&] { object->Destroy(); }));
  timer->ResetTimer(true, 1.5f);
  Run(2);
  EXPECT_EQ(heard, "late late ");
}

TEST_F(TimerTest, StartsRightInOddMoments) {
  // As it was made, without a length.
  Timer* timer = Timer::CreateTimer(object, 2, TimeFormat::S, -1, true, nullptr);
  timer->StartTime();
  EXPECT_EQ(Watch(*timer, 3), "2 1 |0 ");
  // Being shown starts it, too; the length that was asked for counts.
  timer->isAutoPlay = true;
  object->SetActive(false);
  timer->ResetTimer(true, 3);
  EXPECT_EQ(Watch(*timer, 5), "3 2 1 |0 ");
  // The time left is over already.
  timer->StartTime(-20);
  EXPECT_EQ(Watch(*timer, 1), "|0 ");
}

TEST_F(TimerTest, GoesByTheClockWhileTheAppSleeps) {
  Timer* timer = Timer::CreateTimer(object, 60, TimeFormat::S, -1, true, nullptr);
  timer->isByClock = true;
  Run(5);
  timer->StartTime(60);
  Stage::Frame(20);
  // The 5 seconds before the start do not count: 60 less 20 is 40.
  EXPECT_EQ(text->GetText(), "40");
  Stage::Frame(36'000);
  EXPECT_EQ(text->GetText(), "0");
  EXPECT_FALSE(timer->isTiming);
}

TEST_F(TimerTest, WritesTimes) {
  Timer* timer = Timer::CreateTimer(object, true, nullptr);
  struct Case {
    float time;
    TimeFormat format;
    const char* text;
  };
  // 3725.4 seconds are 1 hour, 2 minutes and 5.4 seconds. Seconds are rounded to the nearest, and
  // without hours the minutes run past 59.
  for (const Case& c : {Case{3725.4f, TimeFormat::HHMMSS, "01:02:05"},
                        {3725.4f, TimeFormat::MMSS, "62:05"},
                        {8.6f, TimeFormat::SS, "09"},
                        {8.6f, TimeFormat::S, "9"},
                        {9.6f, TimeFormat::SS, "10"}})
    EXPECT_EQ(timer->GetTimerText(c.time, c.format), c.text);
  timer->timeTxtFormat = "{0} s";
  timer->InitTimer(7);
  EXPECT_EQ(text->GetText(), "07 s");
  object->SetActive(false);
  timer->StartTime(7);
  EXPECT_FALSE(timer->isTiming);
  timer->ResetTimer(true);
  Run(1);
  EXPECT_TRUE(timer->isTiming) << "a reset shows the object first";
}
