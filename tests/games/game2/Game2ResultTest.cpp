// A whole play with the back end, whose line goes dead in the moment of settling.
#include "account/FirstRequests.h"
#include "game/play/UnsentPlays.h"
#include "net/protocol/games.pb.h"
#include "net/protocol/statistics.pb.h"
#include "tests/account/AccountTest.h"
#include "tools/play/Person.h"

namespace {

// Each test signs in, plays almost to the last second through AlmostEndAPlay, lets the clock end
// the play and then asks the back end, through BestScore and Chart, what it has kept.
class Game2ResultTest : public AccountTest {
 protected:
  void SetUp() override {
    AccountTest::SetUp();
    // The hook is set once the base is up and taken back in TearDown before the base goes, so it
    // doesn't reach into other tests.
    FirstRequests::unsentPlays = UnsentPlays::Send;
  }
  void TearDown() override {
    FirstRequests::unsentPlays = nullptr;
    SingleGamePlayerManager::ClearAllGamePlayer();
    AccountTest::TearDown();
  }
  void SignInAgain() {
    Restart();
    PageManager::Instance().OpenPage<LoginPage>();  // which signs in again by itself
    ASSERT_TRUE(Until([] { return IsPage("MainPage"); })) << Said();
  }
  // Plays until the last second.
  void AlmostEndAPlay() {
    SingleGameManager& games = SingleGameManager::Instance();
    games.RequestStartGame(wire::CHALLENGE, wire::GAME_TYPE_NORMAL, 2, 1);
    ASSERT_TRUE(Until([&] { return games.currentGame && games.currentGame->IsOpen(); }));
    Person person(Person::kSteady);
    ASSERT_TRUE(Until(
        [&] {
          // The moves are made inside the condition, so the play goes on for as long as Until
          // keeps checking it.
          person.Play();
          return games.singleGameRootNode->RemainTime() < 1;
        },
        70));
  }
  // The history of the charted value, with that of a later play at its end.
  std::vector<float> Chart() {
    // The chart comes only as the reply to a reported play, so a made-up one with score 0 is sent.
    // It has the same record id each time and counts once: after two real plays the test expects 3
    // values, not 4.
    wire::ReportGameDepthData_C2S later;
    later.set_game_id(2);
    later.set_game_level(1);
    later.set_game_mode(wire::CHALLENGE);
    later.set_game_record_id(1000);
    later.set_score(0);
    later.set_level_up_score(0);
    later.set_current_chat_data(-1);
    later.mutable_game_depth_data();
    std::vector<float> chart;
    Request<wire::ReportGameDepthData_S2C>(
        &Stage::Lasting(), later, [&chart](const wire::ReportGameDepthData_S2C& reply) {
          chart.assign(reply.chat_data().begin(), reply.chat_data().end());
        });
    Until([&] { return !chart.empty(); }, 5);
    return chart;
  }
  int BestScore() {
    wire::RequestGameDetail_C2S request;
    request.set_game_id(2);
    request.set_game_mode(wire::CHALLENGE);
    request.set_game_type(wire::GAME_TYPE_NORMAL);
    // -1 means no answer yet, since 0 is a real best score before the first play. Without a reply
    // in time it is returned as it is.
    int best = -1;
    Request<wire::RequestGameDetail_S2C>(
        &Stage::Lasting(), request,
        [&best](const wire::RequestGameDetail_S2C& reply) { best = reply.history_max_score(); });
    Until([&] { return best >= 0; }, 5);
    return best;
  }
};

TEST_F(Game2ResultTest, IsNotLostWithTheNetwork) {
  LogInByCode();
  ASSERT_EQ(BestScore(), 0);
  AlmostEndAPlay();
  SingleGameManager& games = SingleGameManager::Instance();
  // Less than a second is left here, so the play ends while nobody can be reached.
  server->SetReachable(false);
  // Why nobody is connected is said first, and no question takes its place.
  ASSERT_TRUE(Until([&] { return Said() == TextOf("150500340.goesOn"); })) << Said();
  const int score = SingleGamePlayerManager::GetSelfPlayer().currentScore;
  EXPECT_GT(score, 0);
  Pass(15);
  ASSERT_EQ(Said(), TextOf("150500340.goesOn"));
  Tap(TipManager::GetCurrentShowTip()->btnSure);
  EXPECT_TRUE(Until([&] { return !games.singleGameRootNode; }));

  // The line has to be back before the sign-in, which is when the kept play gets its chance to be
  // sent.
  server->SetReachable(true);
  SignInAgain();
  EXPECT_TRUE(Until([&] { return BestScore() == score; })) << BestScore() << " for " << score;
}

// As a killed app leaves it, whether the result has been answered already or not.
TEST_F(Game2ResultTest, CountsWithItsStatisticsWhenTheAppIsGoneAtOnce) {
  LogInByCode();
  size_t plays = 0;
  for (const double seconds : {0.0, 0.3}) {
    AlmostEndAPlay();
    const auto& root = SingleGameManager::Instance().singleGameRootNode;
    ASSERT_TRUE(Until([&] { return root->Outcome().has_value(); }, 5));
    Pass(seconds);
    const int score = SingleGamePlayerManager::GetSelfPlayer().currentScore;
    EXPECT_TRUE(SingleGameManager::Instance().IsPlaying());
    // Counted before the restart, so that only a request made after it can raise the number.
    const int before = Asked("10217");
    SignInAgain();
    EXPECT_TRUE(Until([&] { return Asked("10217") > before; }));
    // The best of all plays may be that of the first round, so the second score can lie below it.
    EXPECT_GE(BestScore(), score);
    ++plays;
    const auto chart = Chart();
    EXPECT_EQ(chart.size(), plays + 1);
    EXPECT_GT(chart.front(), 0);
  }
}

}  // namespace
