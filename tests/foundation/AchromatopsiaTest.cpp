/*
 * Checks which games still owe the user a tip about their colours while the colour mode goes on
 * and off. The table in SetUp gives a game its rule, and asking for a tip uses it up, so the order
 * of the calls is part of the test.
 */
#include "engine/services/Preferences.h"
#include "foundation/AchromatopsiaManger.h"
#include "foundation/CommonConfigManager.h"
#include "tests/foundation/FoundationTest.h"

class AchromatopsiaTest : public FoundationTest {
 protected:
  void SetUp() override {
    FoundationTest::SetUp();
    CommonConfigManager::Clear();
    // The rows don't stand at the places of their numbers.
    Pack(packaged + "commonresources/config/gameconfig",
         {{"gameconfig.json", R"([{"GameID":"9","NeedParachromatism":"2"},
                                  {"GameID":"2","NeedParachromatism":"1"},
                                  {"GameID":"5","NeedParachromatism":"0"}])"}});
  }
  void TearDown() override {
    CommonConfigManager::Clear();
    FoundationTest::TearDown();
  }
  // Lists the games whose tip is due now; 77 has no row in the table.
  static std::string Due() {
    std::string due;
    for (const int game : {2, 5, 9, 77})
      if (AchromatopsiaManger::GetShowTips(game)) due += std::to_string(game) + " ";
    return due;
  }
};

TEST_F(AchromatopsiaTest, EachGameTellsOfItsColoursOnceAndSomeAgainAfterTheModeWasOff) {
  EXPECT_EQ(Due(), "");
  AchromatopsiaManger::SetAchromatopsia(true);
  EXPECT_EQ(Due(), "2 9 ");
  EXPECT_EQ(Due(), "");
  AchromatopsiaManger::SetAchromatopsia(false);
  EXPECT_EQ(Due(), "");
  // Only game 9, with a 2 in the table, tells again; game 2 has a 1 and stays quiet.
  AchromatopsiaManger::SetAchromatopsia(true);
  EXPECT_EQ(Due(), "9 ");
}
