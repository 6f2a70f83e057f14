// The page before a play, with a server that answers late, for another game, or not at all.
#include "game/GameEvents.h"
#include "game/ready/GameReadyNode.h"
#include "game/ready/GameReadySingleInfoPnl.h"
#include "game/ready/HistoryScoreItem.h"
#include "game/ready/LevelSelectPanl.h"
#include "game/ready/SelectHardItem.h"
#include "net/MessageProcessor.h"
#include "net/protocol/wrappers.pb.h"
#include "tests/game/SmallGameTest.h"
#include "ui/LoadingPnl.h"
#include "ui/RowList.h"
#include "ui/ScrollRectChildCenter.h"
#include "ui/TipManager.h"
#include "ui/WaitingButton.h"

namespace {

// Gives the ready page the small tables it needs and plays the server by hand. The plain course is
// to open the page, let a detail record arrive, tap play and send the start record; the tests
// leave out a step or change the order. A request that no Receive call follows stays unanswered.
class ReadyPageTest : public SmallGameTest {
 protected:
  void SetUp() override {
    SmallGameTest::SetUp();
    // Thirty levels, as many as the three grades of the default detail record cover.
    std::string levels = "Level|SceneType|PassRound|GameTime|LevelUpScore|ErrorTimes";
    for (int level = 1; level <= 30; ++level)
      levels += "\n" + std::to_string(level) + "|1|1|20|10|-1";
    tables["Game990Config"] = Table(levels);
    tables["Game990PassConfig"] = Table("RoundId|SceneType|ClickRightScore\n1|1|10");
  }
  void TearDown() override {
    // The model is static and would otherwise carry its game and level over into the next test.
    GameReadyNode::gameReadyDataModel.reset();
    SmallGameTest::TearDown();
  }

  static GameReadyNode& Open(int game = 990) {
    GameReadyNode::OpenGameReadyNode(wire::CHALLENGE, wire::GAME_TYPE_NORMAL, game);
    Pass(0.5);
    return *NodeManager::GetNode<GameReadyNode>();
  }
  template <class Record>
  static void Receive(const Record& record) {
    // The record goes through MessageProcessor instead of straight to the page, so whether the
    // page accepts it is part of what is tested.
    MessageProcessor::AnalysisMessage(wire::WrapReply(record));
    Frames(2);
  }
  // Grades of ten levels, open where `reached` has a 1.
  static void ReceiveDetail(int game = 990, const std::string& reached = "110", int top = 14) {
    wire::RequestGameDetail_S2C detail;
    detail.set_game_id(game);
    detail.set_game_mode(wire::CHALLENGE);
    detail.set_game_type(wire::GAME_TYPE_NORMAL);
    detail.set_game_level(top);
    detail.set_history_max_level(top);
    detail.set_has_guide(true);
    for (const char each : reached) {
      wire::GameHardLevel& grade = *detail.add_hard_levels();
      // The id is read after the grade was added and so counts from 1. The second grade spans 11
      // to 20 and stands at level 13.
      grade.set_id(detail.hard_levels_size());
      grade.set_min_level(detail.hard_levels_size() * 10 - 9);
      grade.set_max_level(detail.hard_levels_size() * 10);
      grade.set_current_level(grade.min_level() + 2);
      grade.set_enable(each == '1');
    }
    Receive(detail);
  }
  static void ReceiveStart(int level) {
    wire::RequestStartGame_S2C start;
    start.set_record_id(7);
    start.set_game_id(990);
    start.set_game_level(level);
    start.set_game_mode(wire::CHALLENGE);
    start.set_game_type(wire::GAME_TYPE_NORMAL);
    Receive(start);
  }
  static bool IsPlaying() { return SingleGameManager::Instance().IsPlaying(); }
  static GameReadySingleInfoPnl& Panel(GameReadyNode& page) {
    return *page.Host().GetBelow<GameReadySingleInfoPnl>();
  }
};

TEST_F(ReadyPageTest, OnlyTheAnswerForItsGameFillsIt) {
  std::vector<int> filled;
  GameEvents::readyPageFilled.Add(
      &Stage::Lasting(), [&](const GameReadyDataModel& model) { filled.push_back(model.gameId); });
  GameReadyNode::OpenGameReadyNode(wire::CHALLENGE, wire::GAME_TYPE_NORMAL, 991);
  Frames(2);
  // The answer for 991 now comes although the page has moved on to 990. It must neither fill the
  // page nor replace the model, or the page would show the levels of another game.
  GameReadyNode& page = Open(990);  // before the first one has arrived or been answered
  ReceiveDetail(991, "1", 3);
  EXPECT_EQ(filled, std::vector<int>());
  EXPECT_EQ(GameReadyNode::gameReadyDataModel->gameId, 990);
  ReceiveDetail(990);
  EXPECT_EQ(filled, std::vector<int>{990});
  EXPECT_EQ(Panel(page).curGameBattleLevel->GetText(), "14");
  EXPECT_EQ(Panel(page).maxScore->GetText(), "–") << "there is no score yet";
  Open(991);
  EXPECT_EQ(Panel(page).curGameBattleLevel->GetText(), "–") << "that was another game";
}

TEST_F(ReadyPageTest, PlayWaitsForAnswersAndIsThereAgainWhenNoneCome) {
  GameReadyNode& page = Open();
  Tap(page.btnPlayGame->Host());
  EXPECT_FALSE(page.btnPlayGame->IsInteractable());
  EXPECT_TRUE(page.IsStartGame()) << "the game would begin in the middle of a tutorial";
  // By now the page must have given up waiting, which sets the button free for the second try.
  Pass(10.5);
  EXPECT_FALSE(page.IsStartGame());
  EXPECT_TRUE(TipManager::GetCurrentShowTip()) << "nobody says why nothing happens";
  Tap(page.btnPlayGame->Host());  // asks again, and then goes on by itself
  // The detail alone starts nothing: IsStartGame() stays true while the start record is awaited,
  // and without one the page gives up a second time.
  ReceiveDetail();
  EXPECT_TRUE(page.IsStartGame());
  Pass(10.5);
  EXPECT_FALSE(page.IsStartGame());
  EXPECT_FALSE(IsPlaying());
  Tap(page.btnPlayGame->Host());
  // 13 is where the second grade stands, the last open one in "110".
  ReceiveStart(13);
  EXPECT_TRUE(IsPlaying());

  // Back on the page all stands as it was while the new figures are on their way.
  SingleGameManager::Instance().GameExit(true);
  Pass(0.6);
  EXPECT_EQ(NodeManager::GetNode<GameReadyNode>(), &page);
  EXPECT_EQ(Panel(page).curGameBattleLevel->GetText(), "14");
  EXPECT_TRUE(page.btnPlayGame->IsInteractable());
  EXPECT_FALSE(NodeManager::GetNode("LoadingPnl"));
  ReceiveDetail(990, "110", 15);
  EXPECT_EQ(Panel(page).curGameBattleLevel->GetText(), "15");
}

TEST_F(ReadyPageTest, APlayThatIsCountedLateShowsWhatItHasBrought) {
  GameReadyNode& page = Open();
  ReceiveDetail(990, "110", 14);
  // The event has to be enough to make the page take a second detail record; the test never calls
  // RequestData() itself.
  GameEvents::settledLate();
  ReceiveDetail(990, "110", 15);
  EXPECT_EQ(Panel(page).curGameBattleLevel->GetText(), "15");
}

TEST_F(ReadyPageTest, WhoHasLeftIsNotCalledBackByALatePlay) {
  // Leaves in two ways after tapping play: by closing the page, or by opening it for another game.
  // The second reuses the same node, so page still refers to what is on the screen after
  // Open(991).
  for (const bool isOtherOpened : {false, true}) {
    GameReadyNode& page = Open();
    ReceiveDetail();
    Tap(page.btnPlayGame->Host());
    EXPECT_TRUE(page.IsStartGame());
    if (isOtherOpened) {
      Open(991);
      EXPECT_TRUE(page.btnPlayGame->IsInteractable()) << "it waits for the other game";
    } else {
      page.Close();
      Pass(0.5);
    }
    // The start record names 990, the game that was left, so it must begin nothing in either case.
    ReceiveStart(13);
    EXPECT_FALSE(IsPlaying());
  }
  // Before the server has told of the game, and while the page still slides away.
  GameReadyNode& page = Open();
  Tap(page.btnPlayGame->Host());
  // No half second passes here as in the loop, so both records meet a page that is closing but not
  // yet gone.
  page.Close();
  ReceiveDetail();
  ReceiveStart(13);
  EXPECT_FALSE(IsPlaying());
}

TEST_F(ReadyPageTest, ALevelOnItsWayIsSeenWithTheWindowClosed) {
  GameReadyNode& page = Open();
  LevelSelectPanl& choice = *page.levelSelectPanl;
  const auto choose = [&] {
    Tap(*Panel(page).chooseUnlockLevBtn);
    Pass(0.5);
    return choice.IsActive();
  };
  EXPECT_FALSE(choose()) << "no level is known yet";
  EXPECT_EQ(Panel(page).more->Opacity(), 0);
  ReceiveDetail();
  EXPECT_EQ(Panel(page).more->Opacity(), 1);
  EXPECT_TRUE(choose());
  // Confirming asks for the play, and closing the window does not take that back. Until the start
  // record comes, the window must not open again.
  Tap(choice.confirmBtn->Host());
  choice.CloseClick();
  Pass(0.5);
  EXPECT_FALSE(page.btnPlayGame->IsInteractable());
  EXPECT_FALSE(choose()) << "it would still be there after the play";
  ReceiveStart(1);
  EXPECT_TRUE(IsPlaying());
}

TEST_F(ReadyPageTest, BeginsAtTheLastGradeBeforeAClosedOne) {
  GameReadyNode& page = Open();
  // The chosen grade gives its own current level: "1100" leads to the second, 11 + 2 = 13, and
  // "1111" to the fourth, 31 + 2 = 33. A closed grade in front does not end the search, so "0111"
  // gives 33 as well. Where no grade is open, the server's level stays.
  const struct {
    const char* reached;
    int level;  // 14 is what the server says
  } cases[] = {{"1100", 13}, {"1000", 3}, {"1111", 33}, {"0111", 33}, {"0000", 14}, {"", 14}};
  for (const auto& each : cases) {
    // Asks anew each time, so that each record answers a request of its own.
    page.RequestData();
    ReceiveDetail(990, each.reached);
    EXPECT_EQ(GameReadyNode::gameReadyDataModel->gameLevel, each.level) << each.reached;
  }
  page.RequestData();
  ReceiveDetail(990, "110");
  Pass(0.5);
  const auto grades = Panel(page).hardNode->Rows();
  // The third grade is closed in "110", so this tap changes nothing. The first is open and gives 1
  // + 2 = 3 below.
  Tap(*grades.at(2));
  EXPECT_EQ(GameReadyNode::gameReadyDataModel->gameLevel, 13) << "a closed one was chosen";
  Tap(*grades.at(0));
  EXPECT_EQ(GameReadyNode::gameReadyDataModel->gameLevel, 3);
}

TEST_F(ReadyPageTest, OffersTheLevelsThatWereReached) {
  GameReadyNode& page = Open();
  ReceiveDetail(990, "110", 14);
  LevelSelectPanl& choice = *page.levelSelectPanl;
  const auto levels = [&] {
    std::string all;
    for (SceneObject* row : choice.levelLevelContral->Rows()) all += row->Name() + " ";
    return all;
  };
  // Opens the window twice: the hint may show only the first time, and the wheels have to begin at
  // the first grade again although the first pass left them on the second.
  for (int opening = 0; opening < 2; ++opening) {
    EXPECT_EQ(Panel(page).selectLvGuideObj->IsActive(), opening == 0) << "the hint for newcomers";
    Tap(*Panel(page).chooseUnlockLevBtn);
    Pass(0.5);
    EXPECT_EQ(levels(), "1 2 3 4 5 6 7 8 9 10 ");
    choice.gradeCenter->SetCenter(choice.gradeLevelContral->Rows().at(1));
    Pass(0.5);
    // The second grade runs to 20, but 14 is the highest level reached, so the list stops there.
    EXPECT_EQ(levels(), "11 12 13 14 ");
    // After the second pass the window stays open for the steps below.
    if (opening == 0) choice.CloseClick();
    Pass(0.5);
  }
  choice.levelCenter->SetCenter("12");
  Pass(0.5);
  Tap(choice.confirmBtn->Host());
  // No start record comes in this time, and the window has to stay for a second tap.
  Pass(10.5);
  EXPECT_TRUE(choice.IsActive()) << "nothing has started";
  Tap(choice.confirmBtn->Host());
  ReceiveStart(12);
  Pass(0.5);
  EXPECT_TRUE(IsPlaying());
  EXPECT_FALSE(choice.Host().ActiveSelf());
}

TEST_F(ReadyPageTest, WhoChoosesWhileTheGradeStillTurnsGetsALevelOfTheNewOne) {
  GameReadyNode& page = Open();
  ReceiveDetail();
  LevelSelectPanl& choice = *page.levelSelectPanl;
  Tap(*Panel(page).chooseUnlockLevBtn);
  Pass(0.5);
  const Vec2 middle = choice.gradeCenter->Host().WorldRect().Center();
  // Moves the grade wheel on and lets go without waiting for it to settle. The level wheel still
  // holds the first grade's list then, with "1" in its centre. Confirming has to bring in the new
  // grade before it reads the level, or the play would start at 1 instead of 11.
  const Vec2 oneFurther = middle + Vec2{0, 100};
  Drag(middle, oneFurther, 4);
  Up(oneFurther);
  EXPECT_EQ(choice.levelCenter->currentCenter->Name(), "1") << "the wheel has stopped too soon";
  Tap(choice.confirmBtn->Host());
  EXPECT_EQ(choice.levelCenter->currentCenter->Name(), "11");
}

TEST_F(ReadyPageTest, SaysHowLongAgoAScoreWasMade) {
  constexpr int64_t kMinute = 60'000, kHour = 60 * kMinute;
  // The age is rounded, not cut: 59 minutes already read as 1 hour and 23 hours as 1 day. A score
  // from the future, as when two clocks disagree, reads as 0 minutes.
  const std::pair<int64_t, const char*> cases[] = {
      {-5 * kMinute, "0 分钟前"}, {30 * kMinute, "30 分钟前"}, {59 * kMinute, "1 小时前"},
      {5 * kHour, "5 小时前"},    {23 * kHour, "1 天前"},      {72 * kHour, "3 天前"}};
  for (const auto& [passed, text] : cases)
    EXPECT_EQ(HistoryScoreItem::GetTimeText(Clock::UnixMillis() - passed), text);
}

}  // namespace
