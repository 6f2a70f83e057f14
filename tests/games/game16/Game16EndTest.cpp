// The first box and the last ones.
#include "games/game16/Game16Node.h"
#include "tests/games/GameTest.h"

namespace game16 {
namespace {

class Game16EndTest : public GameTestOf<Game16Node> {};

TEST_F(Game16EndTest, BoxesComeWithTheClockAndStayToTellTheirAnswers) {
  ASSERT_TRUE(Games::Start(16, 1, wire::CHALLENGE));
  Stage::Frame(0.5);
  ASSERT_FALSE(Game().IsOpen());
  // Half a second after the start the boxes are still hidden; they may show only once the game has
  // opened.
  EXPECT_EQ(Game().Gen->Opacity(), 0);
  for (int i = 0; i < 2000 && !Game().IsOpen(); ++i) Stage::Frame(0.02);
  EXPECT_EQ(Game().Gen->Opacity(), 1);
  SingleGameManager::Instance().TimeUpGameOver();
  // These 60 frames are 1.2 seconds, in which the boxes must not fade although the time is up.
  for (int i = 0; i < 60; ++i) Stage::Frame(0.02);
  EXPECT_EQ(Game().Gen->Opacity(), 1);
  const auto boxes = Game().Gen->GetAllBelow<Game16Entity>();
  // Without this the loop below would pass with no box to look at.
  ASSERT_FALSE(boxes.empty());
  for (const Game16Entity* box : boxes) {
    const std::string words = box->Content->GetText();
    const size_t sum = words.find('=');
    EXPECT_TRUE(sum > 0 && sum + 1 < words.size()) << words;
  }
}

}  // namespace
}  // namespace game16
