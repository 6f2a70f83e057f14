// Relax games have no levels: the page before them offers what they show.
#include "foundation/device/ScriptedDevice.h"
#include "game/ready/GameReadyNode.h"
#include "game/ready/LevelSelectPanl.h"
#include "rest/relax/GameReadyMeditationPnl.h"
#include "tests/game/SmallGameTest.h"
#include "ui/ScrollRectChildCenter.h"
#include "ui/TipManager.h"
#include "ui/WaitingButton.h"

namespace {

// Sets up game 990 with two kinds of pieces and opens its ready page. The tests tap on that page
// and read from SingleGameManager which piece was started.
class RelaxTest : public SmallGameTest {
 protected:
  void SetUp() override {
    SmallGameTest::SetUp();
    // The first row names the columns. Pieces 11 and 12 belong to the first kind and have no
    // music; 21 is the only piece of the second kind and names a file.
    tables["Game990DataConfig"] =
        Table("MapId|MapName|Music\n11|calm|\n12|calmer|\n21|far|sea.mp3");
    tables["Game990TypeConfig"] = Table("GameTypeId|GameTypeName|DateIds\n1|near|11,12\n2|far|21");
    GameReadyNode::OpenGameReadyNode(wire::CHALLENGE, wire::GAME_TYPE_RELAX_GAME, 990);
    Pass(0.5);
  }
  void TearDown() override {
    // The model is static and would carry its choice into the next test.
    GameReadyNode::gameReadyDataModel.reset();
    // Takes away the scripted device that the test of the mobile network puts in.
    Device::Use(nullptr);
    SmallGameTest::TearDown();
  }
  static GameReadyNode& Page() { return *NodeManager::GetNode<GameReadyNode>(); }
  static int Piece() { return SingleGameManager::Instance().GameDateId; }
};

TEST_F(RelaxTest, StartsAPieceOfTheChosenKindOrTheOneOnTheWheels) {
  auto& panel = *Page().Host().GetBelow<GameReadyMeditationPnl>();
  Tap(Page().btnPlayGame->Host());
  EXPECT_TRUE(Page().IsStartGame());
  // The kind has two pieces and either may be taken, so both numbers are right.
  EXPECT_TRUE(Piece() == 11 || Piece() == 12) << Piece();
  Pass(10.5);  // nobody answers
  // Rows count from zero: this is the second kind, whose only piece is 21.
  Tap(*panel.ItemParent->Rows().at(1));
  Tap(Page().btnPlayGame->Host());
  EXPECT_EQ(Piece(), 21);
  Pass(10.5);

  Tap(*panel.chooseDateBtn);
  Pass(0.5);
  LevelSelectPanl& wheels = *Page().levelSelectPanl;
  // Piece 12 belongs to the first kind although the second was tapped last, so the wheels must win
  // over the kind.
  wheels.levelCenter->SetCenter("12");
  Pass(0.5);
  Tap(wheels.confirmBtn->Host());
  EXPECT_TRUE(Page().IsStartGame());
  EXPECT_EQ(Piece(), 12);
}

TEST_F(RelaxTest, AsksBeforeMusicComesOverTheMobileNetwork) {
  ScriptedDevice::Use().isOnMobileData = true;
  Tap(Page().btnPlayGame->Host());
  EXPECT_TRUE(Page().IsStartGame()) << "this kind has no music";
  Pass(10.5);
  // Clears what the unanswered start may have left, so that a tip found at the end is the question
  // about the music.
  TipManager::CloseAllTip();
  Tap(*Page().Host().GetBelow<GameReadyMeditationPnl>()->ItemParent->Rows().at(1));
  Tap(Page().btnPlayGame->Host());
  EXPECT_FALSE(Page().IsStartGame());
  EXPECT_TRUE(TipManager::GetCurrentShowTip());
}

}  // namespace
