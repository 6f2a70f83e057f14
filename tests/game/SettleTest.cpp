// The result of a play: what the server's answers become, and what happens when they are late,
// come twice or never.
#include "account/UserInfoModel.h"
#include "foundation/MiscUtils.h"
#include "foundation/MultilingualManager.h"
#include "game/ready/GameReadyNode.h"
#include "game/settle/GameSettleChallengePnl.h"
#include "game/settle/GameSettleDeepDataManager.h"
#include "game/settle/GameSettleNode.h"
#include "game/settle/SettleStatistics.h"
#include "game/settle/ShareCard.h"
#include "game/settle/ShareWindow.h"
#include "game/settle/TrainSettlePnl.h"
#include "net/MessageProcessor.h"
#include "net/protocol/wrappers.pb.h"
#include "share/FriendManager.h"
#include "tests/game/SmallGameTest.h"
#include "ui/BrokenLineDiagram.h"
#include "ui/RowList.h"
#include "ui/WaitingButton.h"

namespace {

// Checks the window that follows a play by feeding it hand-made server replies and reading back
// which parts it shows and what they say. Open plays game 990 on the tables written in SetUp until
// its round is open, then shows `settle` as it stands, so a test edits that shared message first
// and may open several results in a row. Replies reach the window either directly through Show and
// SetAllDeepLine or, like those of a real server, through MessageProcessor. Time moves only by
// Pass and Frames, which is how a test looks into the middle of an animation. The user and the
// ready model are static and must be put back.
class SettleTest : public SmallGameTest {
 protected:
  wire::Settle_S2C settle;

  void SetUp() override {
    SmallGameTest::SetUp();
    // The adjacent literals join into one table, so both rows end in -1. Level 1 stands there once
    // for each of two scene types, and both lead to round 1.
    tables["Game990Config"] = Table(
        "Level|SceneType|PassRound|GameTime|LevelUpScore|ErrorTimes\n1|1|1|20|100|-1\n1|2|1|20|100|"
        "-"
        "1");
    // Round 1 needs a row for each scene type that the level rows above name.
    tables["Game990PassConfig"] = Table("RoundId|SceneType|ClickRightScore\n1|1|10\n1|2|10");
    settle.set_game_id(990);
    settle.set_score(250);
    settle.set_match_result(wire::WIN);
    settle.set_next_enable(true);
    settle.set_pass_progress(100);
  }
  void TearDown() override {
    // Static, so the best score that one test leaves in it would decide whether the next one sees
    // a record.
    GameReadyNode::gameReadyDataModel.reset();
    SmallGameTest::TearDown();
  }
  template <class Record>
  static std::shared_ptr<const wire::Msg_S2C> Reply(const Record& record) {
    return std::make_shared<const wire::Msg_S2C>(wire::WrapReply(record));
  }
  template <class Record>
  static SettlePanel& Show(const Record& record) {
    // While a result is open this comes back to the same node and panel, as the test of repeated
    // answers checks by address.
    auto* node = NodeManager::OpenFloatNode<GameSettleNode>();
    EXPECT_TRUE(node->Show(Reply(record)));
    return *node->panel;
  }
  GameSettleChallengePnl& Open() {
    // A play has to be under way before its result can be shown. The panel is then cast without a
    // check, which holds because a challenge's result uses this panel type.
    EXPECT_TRUE(Start(wire::CHALLENGE));
    AwaitRound();
    return static_cast<GameSettleChallengePnl&>(Show(settle));
  }
  // Builds the figures of game 2, although the plays here are of 990, since the message keeps its
  // figures in one field per game. `history` becomes the values of the chart.
  static wire::ReportGameDepthData_S2C Statistics(std::vector<float> history) {
    wire::ReportGameDepthData_S2C data;
    data.set_game_id(2);
    data.mutable_game_depth_data()->mutable_game2_depth_data()->set_total_item_count(12);
    data.mutable_chat_data()->Add(history.begin(), history.end());
    return data;
  }
};

TEST_F(SettleTest, TheRecordComesLastAndIsCelebratedOnce) {
  GameReadyNode::gameReadyDataModel = std::make_unique<GameReadyDataModel>();
  GameReadyNode::gameReadyDataModel->gameId = 990;
  // The three plays share the ready model, so each is measured against the best of those before
  // it: 250 has nothing to beat, 300 beats 250, and the second 300 merely equals it.
  const auto celebrates = [&](int score) {
    settle.set_score(score);
    GameSettleChallengePnl& panel = Open();
    Pass(1);
    EXPECT_FALSE(panel.record->IsActive());  // the score is still counting
    // Now 2.5 seconds in, the number has reached its full value, and a record may show beside it.
    Pass(1.5);
    EXPECT_EQ(panel.scoreText->GetText(), std::to_string(score));
    return panel.record->IsActive();
  };
  EXPECT_FALSE(celebrates(250));  // the first play of all
  EXPECT_TRUE(celebrates(300));
  EXPECT_FALSE(celebrates(300));
}

TEST_F(SettleTest, WindowsWaitForEachOtherAndTakeTheBackKey) {
  settle.set_fist_pass_last_level(true);
  settle.set_next_enable(false);
  // Two windows are due after this result: one for the unlocked grade and one for passing the last
  // level.
  settle.mutable_unlock_game_hard()->set_name("grade.master");
  // A half on purpose: the text has to say 62%, not 63%.
  settle.mutable_unlock_game_hard()->set_progress(62.5f);
  GameSettleChallengePnl& panel = Open();
  // Kept as a Ref because it turns empty when the node is destroyed, which the last lines check.
  const Ref<GameSettleNode> node = panel.gameSettleNode.Get();
  EXPECT_TRUE(panel.btnReset->IsActive());  // there is no next level
  EXPECT_FALSE(panel.btnNext->IsActive());
  Pass(2.2);
  EXPECT_FALSE(node->difficultUpGradeTips->IsActive());  // the score is still being read
  // 2.6 seconds in all. The first window opens by itself, and the second stays closed until the
  // first has gone.
  Pass(0.4);
  EXPECT_TRUE(node->difficultUpGradeTips->IsActive());
  EXPECT_NE(node->difficultUpGradeTips->describeTxt->GetText().find("62%"), std::string::npos);
  EXPECT_FALSE(node->completePanel->IsActive());
  // Each press of the back key takes one layer: the grade window, then the completion window, and
  // with the third press the result itself together with its game.
  PressBack();
  Pass(0.5);
  EXPECT_FALSE(node->difficultUpGradeTips->IsActive());
  EXPECT_TRUE(node->completePanel->IsActive());
  PressBack();
  Pass(0.5);
  EXPECT_FALSE(node->completePanel->IsActive());
  EXPECT_TRUE(SingleGameManager::Instance().currentGame);
  PressBack();
  Pass(0.5);
  EXPECT_FALSE(node);
  EXPECT_FALSE(SingleGameManager::Instance().currentGame);
}

TEST_F(SettleTest, WhoGoesOnSoonerSeesTheWindowsFirst) {
  settle.mutable_unlock_game_hard()->set_name("grade.master");
  settle.mutable_unlock_game_hard()->set_progress(60);
  // Both ways out of the result are tried: first the button for the next level, then the close
  // button.
  for (const bool leaves : {false, true}) {
    SCOPED_TRACE(leaves);
    const Ref<GameSettleChallengePnl> panel = &Open();
    // Taken before the tap, since with `leaves` the panel is gone by the end and can't be asked
    // for its node.
    const Ref<PopUp> window = panel->gameSettleNode->difficultUpGradeTips.Get();
    // Half a second in, the score is still counting, so the window wouldn't have opened by itself
    // yet.
    Pass(0.5);
    Tap(leaves ? *panel->btnClose : panel->btnNext->Host());
    Frames(3);
    EXPECT_TRUE(window->IsActive());
    // The tap has brought the window but hasn't been carried out: no request is waiting, so the
    // button isn't blocked.
    EXPECT_TRUE(panel->btnNext->IsInteractable());
    // Closing the window carries out the tap that was held back: the panel goes, or the next level
    // is asked for and the button waits.
    PressBack();
    Pass(0.5);
    EXPECT_EQ(!panel, leaves);
    // `leaves ||` comes first because the panel no longer exists in that case and must not be
    // touched.
    EXPECT_TRUE(leaves || !panel->btnNext->IsInteractable()) << "nobody asks for the next level";
  }
}

TEST_F(SettleTest, AnswersThatAreLateOrComeTwiceChangeNothing) {
  GameSettleChallengePnl& panel = Open();
  panel.SetAllDeepLine(Statistics({2, 3}));
  EXPECT_EQ(panel.statistics->BrokenDia->values, (std::vector<float>{2, 3}));
  // The first statistics stand; a second set for the same result must not redraw the chart.
  panel.SetAllDeepLine(Statistics({3, 9}));
  EXPECT_EQ(panel.statistics->BrokenDia->values, (std::vector<float>{2, 3}));
  // The same result comes again with another score. The panel stays the same object and counts on
  // to 250, not to 1.
  settle.set_score(1);
  EXPECT_EQ(&Show(settle), &panel);
  Pass(2);
  EXPECT_EQ(panel.scoreText->GetText(), "250");

  // Nobody answers: the result stays, and the button is free again.
  Tap(panel.btnNext->Host());
  Frames(2);
  EXPECT_FALSE(panel.btnNext->IsInteractable());
  // An unanswered request gives up after about ten seconds; until then the button stays blocked.
  Pass(10.1);
  EXPECT_TRUE(panel.btnNext->IsInteractable());
  // Who has left meanwhile is left alone.
  Tap(panel.btnNext->Host());
  // The request for the next level is still open when the player leaves, so the answer built below
  // finds nobody waiting and must not start a play.
  Tap(*panel.btnClose);
  Frames(5);
  wire::RequestStartGame_S2C start;
  start.set_record_id(8);
  start.set_game_id(990);
  start.set_game_level(1);
  start.set_game_mode(wire::CHALLENGE);
  start.set_game_type(wire::GAME_TYPE_NORMAL);
  MessageProcessor::AnalysisMessage(wire::WrapReply(start));
  EXPECT_FALSE(SingleGameManager::Instance().currentGame);
  // Statistics of an earlier play.
  Open();
  // The statistics are asked for by this play, but their answer arrives when the next result is
  // already open.
  Root().SendDepthMsg({}, 3);
  GameSettleChallengePnl& next = Open();
  // Start gives both plays record 7, so the model is set to 8 by hand; otherwise the late answer
  // would seem to belong to this play.
  Root().Model().gameRecordId = 8;
  MessageProcessor::AnalysisMessage(wire::WrapReply(Statistics({3})));
  EXPECT_FALSE(next.statistics->chart->IsActive());
  // Those of a play that was lost are not shown.
  settle.set_match_result(wire::DRAW);
  GameSettleChallengePnl& lost = Open();
  // Handed over directly, so it is the result and not a mismatched record that keeps the chart
  // hidden.
  lost.SetAllDeepLine(Statistics({3}));
  EXPECT_FALSE(lost.statistics->chart->IsActive());
  EXPECT_TRUE(lost.btnReset->IsActive());
}

TEST_F(SettleTest, AnEndlessPlayIsPraisedForItsPoints) {
  // Replaces the tables of SetUp: the level, the round and the endless mode must agree on round 3,
  // which SelectionPassIds names and the pass table lists.
  tables["Game990Config"] =
      Table("Level|SceneType|PassRound|GameTime|LevelUpScore|ErrorTimes\n1|3|3|20|100|-1");
  tables["Game990PassConfig"] =
      Table("RoundId|SceneType|ClickRightScore|EndTime|UpScore\n3|3|10|20|100");
  tables["UnLimitMathConfig"] =
      Table("GameId|Mode|SelectionPassIds|Error|Time|ComboBack\n990|2|3|-1|0|-1");
  // The server calls each of these plays failed. What the panel shows must follow the score
  // instead: 0 points is a failure, 20 points a success.
  settle.set_match_result(wire::FAIL);
  // Both game types have to behave alike, which makes four plays in all.
  for (const auto type : {wire::GAME_TYPE_NORMAL, wire::GAME_TYPE_SPEED_READING_TRAINING})
    for (const int score : {0, 20}) {
      settle.set_score(score);
      ASSERT_TRUE(Start(wire::UN_LIMIT, type));
      AwaitRound();
      auto& panel = static_cast<GameSettleChallengePnl&>(Show(settle));
      EXPECT_EQ(panel.win->IsActive(), score > 0);
      EXPECT_EQ(panel.fail->IsActive(), score == 0);
      EXPECT_FALSE(panel.friendContentObj->IsActive());
    }
}

// People are compared by their best plays, so the picture of another one says nothing of them.
TEST_F(SettleTest, ASharedPictureComparesOnlyTheBestPlay) {
  // Makes the player the user whose row is added below; their best score is read from that row.
  UserInfoModel::Instance().userId = "2";
  // A reference into `settle`, so changing the best score through it changes what the next Open
  // shows.
  wire::SettleRankInfo& own = *settle.add_settle_rank_info_list();
  own.set_sort(9);
  own.set_user_id(2);
  own.set_nick("Somebody");
  own.set_logo_url("");
  own.set_sex(wire::MALE);
  // Opens a result of 250 points, shares it, answers the question about other players and returns
  // the sentence on the picture.
  const auto says = [&](int best, const char* behind) {
    own.set_max_score(best);
    const GameSettleChallengePnl& panel = Open();
    Tap(panel.btnShare->Host());
    wire::GetShareData_S2C compared;
    compared.set_share_type(wire::CHALLENGE_SHARE);
    compared.set_exceed_percent(behind);
    compared.set_exceed_percent_with_age("");
    compared.set_age("");
    MessageProcessor::AnalysisMessage(wire::WrapReply(compared));
    return panel.gameSettleNode->shareCard->describeTxt->GetText();
  };
  // The sentence needs two things: this play must be the best one, and somebody must be behind it.
  // With a best of 250 and 44% it appears; 0% leaves it out, and so does a best of 400, which this
  // play doesn't reach.
  EXPECT_EQ(says(250, "44%"), MultilingualManager::Format("settle.exceed", "44%"));
  EXPECT_EQ(says(250, "0%"), "");
  EXPECT_EQ(says(400, "44%"), "");
  // The singleton outlives the test, and a later one would otherwise run as user 2.
  UserInfoModel::Forget();
}

TEST_F(SettleTest, FriendsWhoHavePassedTheLevelAreShown) {
  // Gives the number of pictures and the sentence shown, such as "4 " and the text; the sentence
  // is read from whichever of the two texts the panel has in use.
  const auto says = [&](bool isWon) {
    settle.set_match_result(isWon ? wire::WIN : wire::FAIL);
    const GameSettleChallengePnl& panel = Open();
    const Text& text = panel.passedFriends->IsActive() ? *panel.describe : *panel.selfFirstObjText;
    return std::to_string(panel.headImgParent->Rows().size()) + " " + text.GetText();
  };
  const auto textOf = [](const char* id) { return MultilingualManager::GetTextDescribeFromId(id); };
  // Without any friends the player gets a sentence of their own, different from the one for
  // friends who haven't passed the level.
  EXPECT_EQ(says(true), "0 " + textOf("461000010"));
  wire::GetFriendlyList_S2C friends;
  wire::FriendlyInfo& info = *friends.add_friendly_info_list();
  // These five fields are strings whose values don't matter here, so reflection fills them all
  // with "5".
  for (const char* field : {"user_id", "nick", "head_img_url", "age", "display_id"})
    info.GetReflection()->SetString(&info, info.GetDescriptor()->FindFieldByName(field), "5");
  info.set_friendly_type(wire::FRIEND);
  info.set_appellation_id(0);
  info.set_appellation_lv(0);
  FriendManager::Instance().Init();
  MessageProcessor::AnalysisMessage(wire::WrapReply(friends));
  // Now there is a friend, but `settle` names none who has passed, so the sentence depends on
  // whether the player won.
  EXPECT_EQ(says(true), "0 " + textOf("461000015"));
  EXPECT_EQ(says(false), "0 " + textOf("461000020"));
  // Seven friends have passed: four pictures fit, while the sentence still counts all seven.
  for (int id = 1; id <= 7; ++id) settle.add_friend_ids(std::to_string(id));
  settle.set_friends_pass_count(7);
  EXPECT_EQ(says(true), "4 " + MultilingualManager::Format("461000005", 7));
}

TEST_F(SettleTest, TheBestFivePlacesAreShownOnceEach) {
  // Out of order, with place 1 twice and one place far below the best five. Two rows remain, those
  // of places 1 and 2.
  for (const int place : {2, 1, 128, 1}) {
    wire::SettleRankInfo& info = *settle.add_settle_rank_info_list();
    info.set_sort(place);
    // The size already counts the new entry, so the users are 1 to 4 and user 3 holds place 128.
    info.set_user_id(settle.settle_rank_info_list_size());
    info.set_nick("Somebody");
    info.set_logo_url("");
    // Derived from the place, so the score in a row tells which place it shows: 128 gives
    // "128,000".
    info.set_max_score(place * 1000);
    info.set_sex(wire::MALE);
  }
  const auto rows = Open().rankParent->Rows();
  // Stops here if the count is wrong, since the lines below index into the rows.
  ASSERT_EQ(rows.size(), 2u);
  EXPECT_EQ(rows[0]->Need<Text>("person/score").GetText(), "1,000");
  EXPECT_EQ(rows[1]->Need<Text>("person/score").GetText(), "2,000");

  // One's own place is always among them.
  UserInfoModel::Instance().userId = "3";
  const GameSettleChallengePnl& own = Open();
  // Done before the next ASSERT, which may leave the test early and would otherwise leave user 3
  // behind.
  UserInfoModel::Forget();
  ASSERT_EQ(own.rankParent->Rows().size(), 3u);
  EXPECT_EQ(own.rankParent->Rows()[2]->Need<Text>("person/score").GetText(), "128,000");
  Text& place = own.rankParent->Rows()[2]->Need<Text>("rankNumTxt");
  // Three digits are the hard case for this narrow column.
  EXPECT_LE(place.PreferredWidth(), place.Host().Width()) << "it covers its neighbours";
  EXPECT_TRUE(own.ownPlaceTxt->IsActive());
}

// Whoever comes from a place that wasn't shown stands at the new one at once.
TEST_F(SettleTest, ARecordClimbsPastThoseWhoWereShownBefore) {
  GameReadyNode::gameReadyDataModel = std::make_unique<GameReadyDataModel>();
  GameReadyNode::gameReadyDataModel->gameId = 990;
  UserInfoModel::Instance().userId = "2";
  for (int place = 1; place <= 6; ++place) {
    wire::SettleRankInfo& info = *settle.add_settle_rank_info_list();
    info.set_sort(place);
    info.set_user_id(place);
    info.set_nick("Somebody");
    info.set_logo_url("");
    // Gives 600, 500, 400, 300, 200 and 100 for places 1 to 6. The player is user 2 and ends on
    // the second place with 500.
    info.set_max_score(700 - place * 100);
    info.set_sex(wire::MALE);
  }
  settle.set_score(500);
  // Returns the points in the player's row before any time has passed, then checks that the row
  // ends at 500.
  const auto pointsAtFirst = [&](int before) {
    GameReadyNode::gameReadyDataModel->historyMaxScore = before;
    // The row is found by its new place, index 1, even while it still shows the old points.
    const Ref<Text> own = &Open().rankParent->Rows()[1]->Need<Text>("person/score");
    const std::string first = own->GetText();
    Pass(3);
    EXPECT_EQ(own->GetText(), "500");
    return first;
  };
  // 150 lies between the others' 200 and 100, which is the fifth place and so among those shown:
  // the row starts there and counts up. 50 lies below 100, the sixth place, so the row shows 500
  // from the start.
  EXPECT_EQ(pointsAtFirst(150), "150");  // from the fifth place
  EXPECT_EQ(pointsAtFirst(50), "500");
  UserInfoModel::Forget();
}

TEST_F(SettleTest, StatisticsFollowTheirTable) {
  wire::Game2DepthData data;
  data.set_total_item_count(12);
  data.set_play_time(0.853f);
  // Writes each line as name=value, with % where the table asks for it, and ends with the number
  // of points in the chart.
  const auto lines = [&](const std::string& rows, const std::vector<float>& history) {
    // A new manager each time, so points of an earlier table can't add to the count.
    GameSettleDeepDataManager manager;
    std::string all;
    for (const auto& line : manager.GameSettle(
             Table("ParamName|LanguageId|SortId|ShowTable|IsPercent\n" + rows), data, history))
      all += MiscUtils::Format("{0}={1:F2}{2} ", line.LanId, line.Val, line.isPercent ? "%" : "");
    return all + std::to_string(manager.ListPots.size());
  };
  // SortId decides the order, not the order of rows: a comes before b. 0.853 becomes 85.30%, the
  // history gives its last value, 4, and the chart adds a line of its own with -1. The final 2
  // counts the history's points.
  EXPECT_EQ(lines("playTime|b|2|0|1\ntotalItemCount|a|1|0|0\nhistoryRightRate|c|3|1|0", {1, 4}),
            "a=12.00 b=85.30% c=4.00 c=-1.00 2");
  // An empty history still gives a value, 0, and one point for the chart.
  EXPECT_EQ(lines("historyRightRate|c|1|1|0", {}), "c=0.00 c=-1.00 1");
  // Rows that lead nowhere give no line; without a chart the last line is empty.
  EXPECT_EQ(lines("playTime|b|9|0|0\nunknown|x|1|0|0\ntotalItemCount|a|2|0|0", {1}),
            "a=12.00 =-1.00 0");
  // When no row gives a line, the closing line is left out as well.
  EXPECT_EQ(lines("unknown|x|1|0|0", {1}), "0");
}

TEST_F(SettleTest, HelpIsOfferedAfterEveryThirdFailure) {
  std::string offered;
  // The counts go on, fall back to 0 and go on again, as they do when a success comes between.
  for (const int failures : {1, 2, 3, 4, 5, 6, 0, 3, 5, 7})
    offered += ChallengeFailedSharePnl::ShareCondition("990", failures) ? "x" : "-";
  // What matters is the distance from the last offer, not a multiple of three: after the offer at
  // 3, 5 is too soon and 7 is enough. The 0 forgets the offer made at 6, so 3 offers again.
  EXPECT_EQ(offered, "--x--x-x-x");
}

TEST_F(SettleTest, AGameOfAPlanLeadsOn) {
  struct Case {
    wire::TrainSchemeEnum scheme;
    // -1 when no game follows.
    int next;
    bool isDayDone;
    const char* button;
    bool isPlanShown;
  };
  // The order matters: the second case ends today's plan, and the later cases of other schemes
  // must leave it ended, even the one whose own day isn't done. The last case stays open for the
  // steps after the loop.
  for (const Case& each : {Case{wire::DAILY, 2, false, "btnNext", true},
                           Case{wire::DAILY, -1, true, "btnFinishTrain", true},
                           Case{wire::TRAIN_4050, -1, true, "btnFinishTrain", true},
                           Case{wire::TRAIN_4060, -1, false, "btnFinishMoreTrain", false},
                           Case{wire::TRAIN_4060, 2, true, "btnNext", false}}) {
    SCOPED_TRACE(testing::Message() << each.scheme << " " << each.next);
    wire::TrainSettle_S2C trained;
    trained.set_score(40);
    trained.set_next_game_id(each.next);
    trained.set_train_type(each.scheme);
    trained.set_is_train_finish(each.isDayDone);
    // With these two numbers the panel marks two of the rounds as done, as counted below.
    trained.set_remaining_game_num(2);
    trained.set_all_game_num(5);
    trained.add_scores(40);
    // A second score makes a curve possible; with one score it stays hidden.
    if (each.next == 2) trained.add_scores(60);
    ASSERT_TRUE(Start(wire::TRAINING));
    AwaitRound();
    auto& panel = static_cast<TrainSettlePnl&>(Show(trained));
    // Exactly one of the three buttons may show. The names are compared as strings, since
    // comparing the pointers would say nothing about their text.
    for (const char* button : {"btnNext", "btnFinishTrain", "btnFinishMoreTrain"})
      EXPECT_EQ(panel.Host().FindBelow(button)->IsActive(), button == std::string(each.button))
          << button;
    EXPECT_EQ(panel.topImage_1->IsActive(), each.isPlanShown);
    EXPECT_EQ(panel.curve->IsActive(), each.next == 2) << "one point is no curve";
    int done = 0;
    for (SceneObject* round : panel.roundNumParent->Children())
      done += round->Need("done").IsActive();
    EXPECT_EQ(done, each.isPlanShown ? 2 : 0);
    // Set by the second case, the daily plan that was finished.
    if (each.scheme != wire::DAILY)
      EXPECT_TRUE(UserInfoModel::Instance().isFinishTodayTrain) << "it undoes today's plan";
  }
  // Goes on with the last case, where a next game, 2, is waiting.
  Pass(0.5);
  auto& last = static_cast<TrainSettlePnl&>(*NodeManager::GetNode<GameSettleNode>()->panel);
  Tap(*last.btnNext);
  Frames(2);
  EXPECT_FALSE(SingleGameManager::Instance().currentGame);
  // Must hold before the next lines read the ready model, which opening that node fills.
  ASSERT_TRUE(NodeManager::GetNode<GameReadyNode>());
  EXPECT_EQ(GameReadyNode::gameReadyDataModel->gameId, 2);
  // Start always gives DAILY, so this value can only have come from the reply about the finished
  // game.
  EXPECT_EQ(GameReadyNode::gameReadyDataModel->trainId, wire::TRAIN_4060);
}

}  // namespace
