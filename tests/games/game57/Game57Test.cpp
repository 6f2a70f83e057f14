// The glow plate: how patterns are turned, and what a test reports.
#include "engine/services/Files.h"
#include "foundation/MultilingualManager.h"
#include "game/teaching/BaseTeaching.h"
#include "games/game57/Game57Node.h"
#include "net/protocol/statistics.pb.h"
#include "tests/games/LessonTest.h"

namespace game57 {
namespace {

// Wells are numbered row by row on a plate of six by six, so 1 is row 0, column 1. Type 3 is a
// half turn, 35 - id: 5 becomes 30. Type 4 swaps row and column, which makes 1 a 6; type 5 also
// mirrors the rows, giving row 4, column 0, that is 24.
TEST(Game57RulesTest, PlatesAreTurnedAndMirrored) {
  const struct {
    int id, mapType, to;
  } cases[] = {{0, 3, 35}, {5, 3, 30}, {1, 4, 6},  {1, 0, 1}, {1, 1, 4},
               {1, 2, 31}, {1, 5, 24}, {1, 6, 11}, {1, 7, 29}};
  for (const auto& [id, mapType, to] : cases)
    EXPECT_EQ(GetChangeId(id, mapType), to) << id << " by " << mapType;
}

class Game57Test : public GameTestOf<Game57Node> {
 protected:
  static Game57Item& Well(size_t id) { return Game().board->All<Game57Item>()[id]; }
  // The names of the reports that the device keeps in the folder of player 0.
  static std::vector<std::string> Kept() { return Files::List(Files::DataFolder() + "/plays/0/"); }
};

TEST_F(Game57Test, EachTapIsReportedOnce) {
  ASSERT_TRUE(Games::Start(57, 1, wire::TEST_GAME));
  Pass(4);
  Tap(Well(20).Host());  // while people can only watch
  Open();
  // Seven wells, each tapped twice below; the repeated tap must not show up in the report. With
  // well 6 later there are eight, and then the round takes no more.
  std::vector<size_t> wells{14, 3, 0, 1, 2, 4, 5};
  for (const size_t id : wells) {
    Pass(0.5);
    Tap(Well(id).Host());
    Tap(Well(id).Host());
  }
  Game().SendTestGameDate();  // an unfinished round
  // Asking for the report too early must not write a file.
  EXPECT_TRUE(Kept().empty());
  Stage::TellFocus(false);
  Pass(5);
  Stage::TellFocus(true);
  Tap(Well(6).Host());
  Tap(Well(7).Host());  // the ninth
  int found = 0;
  // How many were hit depends on the pattern, so the expected number is counted from the wells
  // themselves.
  for (const Game57Item& well : Game().board->All<Game57Item>())
    found += well.IsSelet && well.IsTarget;
  EXPECT_EQ(Game().Summary(), MultilingualManager::Format("game57.found", found, 8));
  ASSERT_EQ(Game().requestDates.size(), 1);
  EXPECT_EQ(Game().requestDates[0].roundData2, "14,3,0,1,2,4,5,6");
  int last = 0;
  std::istringstream times(Game().requestDates[0].roundData3);
  // The times of the taps are a list with commas and must not go backwards.
  for (std::string time; std::getline(times, time, ',');) {
    EXPECT_GE(std::stoi(time), last);
    last = std::stoi(time);
  }
  // Seven pauses of 0.5 seconds and five seconds without focus make 8.5 seconds; the times are in
  // milliseconds.
  EXPECT_NEAR(last, 8500, 600) << "also the time in another app";

  // Nobody is connected: the device keeps it, also when the player begins anew.
  (void)SingleGameManager::Instance().GameReset();
  Open();
  Game().SendTestGameDate();
  const std::vector<std::string> files = Kept();
  // One file for the finished round; the new round, in which nothing was tapped, adds none.
  ASSERT_EQ(files.size(), 1);
  wire::ReportTestGameData_C2S report;
  ASSERT_TRUE(report.ParseFromString(*Files::Read(Files::DataFolder() + "/plays/0/" + files[0])));
  EXPECT_EQ(report.game_id(), 57);
  EXPECT_EQ(report.round_data2_size(), 1);
}

class Game57TeachingTest : public LessonTest<Game57Node> {};

TEST_F(Game57TeachingTest, EightTapsEndItWhateverWasTapped) {
  OpenLesson(57);
  const auto* teaching = GameTeachingNode::gameTeachingNode->Host().GetBelow<BaseTeaching>();
  Await([teaching] { return teaching->IsAlone(); }, true);  // after two that the finger shows
  // Counts from 2 because the finger has shown two taps; the six left are wrong answers on
  // purpose, and the lesson ends all the same.
  for (int taps = 2; taps < 8; ++taps) Tap(Game().Answer(false).fingers.at(0).places.at(0).Now());
  Await([] { return Frame().ending->IsActive(); });
}

}  // namespace
}  // namespace game57
