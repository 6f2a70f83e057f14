/*
 * Checks how Jobs runs work on other threads and hands results back on the main thread. Work
 * starts with Run, and RunPosted waits for it and calls the results in the order of the
 * beginnings, along with posted and timed actions.
 */
#include <chrono>
#include <thread>

#include "engine/Clock.h"
#include "engine/services/Jobs.h"
#include "tests/engine/services/TempData.h"

using namespace engine;

namespace {
class JobsTest : public TempData {
 protected:
  void SetUp() override {
    TempData::SetUp();
    Clock::UseSteps(0);
  }
  static void Sleep(int milliseconds) {
    std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
  }
};

TEST_F(JobsTest, ASteppedFrameWaitsAndHandsOverInTheOrderOfTheBeginnings) {
  const auto mainThread = std::this_thread::get_id();
  std::string order;
  // Taken before the jobs, so what is posted with it later still runs ahead of them.
  const uint64_t place = Jobs::TakePlace();
  for (int i = 0; i < 8; ++i) {
    Jobs::Run(
        [i] {
          // Even jobs sleep longer than odd ones, so they tend to finish out of order.
          Sleep(i % 2 ? 1 : 8);
          return std::to_string(i);
        },
        [&, mainThread](const std::string& result) {
          EXPECT_EQ(std::this_thread::get_id(), mainThread);
          order += result;
        });
  }
  Jobs::Post([&] { order += "last"; });
  Jobs::Post([&] { order += "first"; }, place);
  EXPECT_EQ(order, "");
  Jobs::RunPosted();
  EXPECT_EQ(order, "first01234567last");
}

TEST_F(JobsTest, FailuresAreLoggedAndStopNothing) {
  int done = 0;
  Jobs::Run([] { throw std::runtime_error("broken work"); }, [&] { ++done; });
  Jobs::Run([]() -> int { throw std::runtime_error("no result"); }, [&](int) { done += 100; });
  Jobs::Run([] {}, [] { throw std::runtime_error("broken result"); });
  Jobs::Run([] {}, [&] { ++done; });
  Jobs::RunPosted();
  // Work without a result still reports its end after a throw, so the first and last jobs count.
  // The second has no value to pass, and its 100 is never added.
  EXPECT_EQ(done, 2);
  for (const char* text : {"broken work", "no result", "broken result"})
    EXPECT_NE(Logged().find(text), std::string::npos) << text;
}

TEST_F(JobsTest, TimedActionsRunInTheirFrameInOrderOfTime) {
  std::string order;
  const double now = Clock::RealTime();
  Jobs::RunAt(now + 0.3, [&] { order += "c"; });
  Jobs::RunAt(now + 0.2, [&] { order += "b"; });
  Jobs::RunAt(now + 0.1, [&] { order += "a"; });
  Clock::Advance(0.05);
  Jobs::RunPosted();
  EXPECT_EQ(order, "");
  // The clock stands at 0.25: a and b are due, c at 0.3 is not.
  Clock::Advance(0.2);
  Jobs::RunPosted();
  EXPECT_EQ(order, "ab");
}

TEST_F(JobsTest, ShutdownDropsWhatHasNotBegunAndCanBeFollowedByNewJobs) {
  // Atomic because the jobs count on worker threads, while done changes only in RunPosted.
  std::atomic<int> begun = 0;
  int done = 0;
  for (int i = 0; i < 100; ++i) {
    Jobs::Run(
        [&] {
          ++begun;
          Sleep(5);
        },
        [&] { ++done; });
  }
  Jobs::Shutdown();
  EXPECT_LT(begun, 100);
  Jobs::RunPosted();  // would wait for ever if a dropped job were still counted
  // Jobs that had begun lose their results too.
  EXPECT_EQ(done, 0);
  Jobs::Run([] {}, [&] { ++done; });
  Jobs::RunPosted();
  EXPECT_EQ(done, 1);
}
}  // namespace
