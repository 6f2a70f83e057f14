// What a game for testers reports, over a real line: the server can't tell that it has it already.
#include "game/play/UnsentPlays.h"
#include "net/SocketClient.h"
#include "net/protocol/statistics.pb.h"
#include "tests/account/AccountTest.h"

namespace {

using TestRoundsTest = AccountTest;

TEST_F(TestRoundsTest, GoOutOnceWhateverTheLineDoes) {
  LogInByCode();
  UnsentPlays::Send();
  const std::string plays = Files::DataFolder() + "/plays/" + UserInfoModel::Instance().userId;
  wire::ReportTestGameData_C2S rounds;
  rounds.set_game_id(57);
  // Counts how often the server was asked with this message.
  const auto reported = [&] { return Asked("10375"); };
  // A play is kept as a file until it has arrived, so the folder must be empty again before the
  // next one is reported.
  for (int i = 1; i <= 20; ++i) {
    UnsentPlays::Report(rounds);
    ASSERT_TRUE(Until([&] { return reported() == i; }));
    EXPECT_TRUE(Until([&] { return Files::List(plays).empty(); })) << i;
  }

  server->SetReachable(false);
  // The client has to have noticed the loss, or the report might still go to the old line.
  ASSERT_TRUE(Until([] { return !SocketClient::Instance().IsConnected(); }));
  UnsentPlays::Report(rounds);
  Pass(1);
  EXPECT_EQ(Files::List(plays).size(), 1u);
  server->SetReachable(true);
  ASSERT_TRUE(Until([&] { return reported() > 20; }));
  EXPECT_TRUE(Until([&] { return Files::List(plays).empty(); }));
  // Time for a second sending to show itself: the count has to stay at 20 + 1.
  Pass(3);
  EXPECT_EQ(reported(), 21);
}

}  // namespace
