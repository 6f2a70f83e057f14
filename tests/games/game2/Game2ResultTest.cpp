// A whole play with the back end, whose line goes dead in the moment of settling.
#include "account/FirstRequests.h"
#include "game/play/UnsentPlays.h"
#include "net/protocol/games.pb.h"
#include "tests/account/AccountTest.h"
#include "tools/play/Person.h"

namespace {

class Game2ResultTest : public AccountTest {
 protected:
  void SetUp() override {
    AccountTest::SetUp();
    FirstRequests::unsentPlays = UnsentPlays::Send;
  }
  void TearDown() override {
    FirstRequests::unsentPlays = nullptr;
    SingleGamePlayerManager::ClearAllGamePlayer();
    AccountTest::TearDown();
  }
  int BestScore() {
    wire::RequestGameDetail_C2S request;
    request.set_game_id(2);
    request.set_game_mode(wire::CHALLENGE);
    request.set_game_type(wire::GAME_TYPE_NORMAL);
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
  SingleGameManager& games = SingleGameManager::Instance();
  games.RequestStartGame(wire::CHALLENGE, wire::GAME_TYPE_NORMAL, 2, 1);
  ASSERT_TRUE(Until([&] { return games.currentGame && games.currentGame->IsOpen(); }));
  Person person(Person::kSteady);
  ASSERT_TRUE(Until(
      [&] {
        person.Play();
        return games.singleGameRootNode->RemainTime() < 1;
      },
      70));
  server->SetReachable(false);
  ASSERT_TRUE(Until([&] { return Said() == TextOf("game.unsettled"); })) << Said();
  const int score = SingleGamePlayerManager::GetSelfPlayer().currentScore;
  EXPECT_GT(score, 0);
  Tap(TipManager::GetCurrentShowTip()->btnCancel);
  EXPECT_TRUE(Until([&] { return !games.singleGameRootNode; }));

  server->SetReachable(true);
  Restart();
  PageManager::Instance().OpenPage<LoginPage>();  // which signs in again by itself
  ASSERT_TRUE(Until([] { return IsPage("MainPage"); })) << Said();
  EXPECT_TRUE(Until([&] { return BestScore() == score; })) << BestScore() << " for " << score;
}

}  // namespace
