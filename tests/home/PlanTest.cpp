// Today's plan: which game is due, in which programme it is played, and what the device remembers.
#include "account/UserInfoModel.h"
#include "engine/services/Preferences.h"
#include "game/play/SingleGameManager.h"
#include "game/ready/GameReadyNode.h"
#include "home/LastReply.h"
#include "home/result/TrainResultItem.h"
#include "home/result/TrainResultNode.h"
#include "home/train/PlanList.h"
#include "home/train/TrainInfoNode.h"
#include "net/MessageProcessor.h"
#include "net/SocketClient.h"
#include "net/protocol/wrappers.pb.h"
#include "tests/engine/services/TempData.h"
#include "tests/ui/UiTest.h"
#include "ui/NodeManager.h"
#include "ui/RowList.h"

namespace {

class PlanTest : public UiTest {
 protected:
  // As a member it is there before SetUp and outlasts TearDown, so the preferences have their
  // folder for the whole test.
  TempFolder folder;
  void SetUp() override {
    Preferences::Reload();
    UiTest::SetUp();
    MessageProcessor::CommonMessageEventBind();
  }
  void TearDown() override {
    // The model is static and would otherwise stay for the next test.
    GameReadyNode::gameReadyDataModel.reset();
    UiTest::TearDown();
  }
  // The games 1, 2, 3 of the app, done where `done` has a 1.
  static wire::RequestTrainInfo_S2C PlanOf(const std::string& done) {
    // One game for each character: "10" gives two games, the first of them done. The string can't
    // be longer than the list of game ids, as `at` would throw.
    wire::RequestTrainInfo_S2C plan;
    plan.set_id(wire::DAILY);
    for (size_t i = 0; i < done.size(); ++i) {
      wire::TrainItem& game = *plan.add_train_item_list();
      game.set_game_id(SingleGameManager::GetGameIds().at(i));
      game.set_lv(1);
      game.set_grade_id(1);
      game.set_is_finish(done[i] == '1');
    }
    wire::TrainingListItem& info = *plan.mutable_training_info();
    info.set_id(wire::DAILY);
    info.set_estimate_time(8);
    info.set_count(9);  // not what is listed
    info.set_train_process(0);
    info.set_train_people_count(12);
    info.set_title(700100031);
    info.set_desc(0);
    info.set_remaining_games(1);
    return plan;
  }
  // Valid only after a tap has opened the ready page, which sets the model.
  static const GameReadyDataModel& Opened() { return *GameReadyNode::gameReadyDataModel; }
};

TEST_F(PlanTest, TheFirstGameThatIsNotDoneIsDue) {
  auto& node = *NodeManager::OpenFloatNode<TrainInfoNode>();
  Pass(0.5);
  EXPECT_FALSE(node.btnPlay->ActiveSelf() || node.btnViewReport->ActiveSelf()) << "nothing known";

  struct Case {
    std::string done;
    int due;  // -1: none
    bool isEnhanced = false;
  };
  for (const Case& test : std::initializer_list<Case>{
           {"000", 0}, {"101", 1}, {"100", 1, true}, {"111", -1}, {"", -1}}) {
    SCOPED_TRACE(test.done);
    wire::RequestTrainInfo_S2C plan = PlanOf(test.done);
    // The enhanced list gets a copy of the first game, which is done. The button must still open
    // the second game, but under the enhanced training, while a tap on a row stays with the daily
    // one.
    if (test.isEnhanced) *plan.add_enhanced_training_list() = plan.train_item_list(0);
    MessageProcessor::AnalysisMessage(wire::WrapReply(plan));
    Pass(0.1);
    node.RequestData();  // as when the user comes back to it
    const auto rows = node.plan->games->Rows();
    ASSERT_EQ(rows.size(), test.done.size());
    // The two buttons take turns: play while a game is due, the report otherwise. A plan without
    // games counts as done.
    EXPECT_EQ(node.btnPlay->ActiveSelf(), test.due >= 0);
    EXPECT_EQ(node.btnViewReport->ActiveSelf(), test.due < 0);
    if (test.due < 0) continue;

    Tap(*node.btnPlay);
    // A row is named after its game's id, which ties the opened page to the place in the list.
    EXPECT_EQ(std::to_string(Opened().gameId), rows[static_cast<size_t>(test.due)]->Name());
    EXPECT_EQ(Opened().trainId, test.isEnhanced ? wire::ENHANCED_TRAINING : wire::DAILY);
    EXPECT_EQ(Opened().gameMode, wire::TRAINING);
    NodeManager::CloseNode<GameReadyNode>(false);
    Pass(0.1);
    // Any game may be played, also again.
    Tap(*rows[2]);
    EXPECT_EQ(std::to_string(Opened().gameId), rows[2]->Name());
    EXPECT_EQ(Opened().trainId, wire::DAILY);
    NodeManager::CloseNode<GameReadyNode>(false);
    Pass(0.1);
  }
}

TEST_F(PlanTest, ItsPlaceIsHeldForAsManyGamesAsTheLastOneHad) {
  // Builds a new page at each call and counts the places it shows before a plan has arrived.
  const auto held = [] {
    auto& page =
        *Template::Create("UIResources/Page/MainPage/Prefab/MainPageTrainPanl", &Stage::Pages());
    const auto cards = page.Need<PlanList>("view/content/plan").unknown->Children();
    return std::ranges::count_if(cards, &SceneObject::ActiveSelf);
  };
  EXPECT_EQ(held(), 3);
  LastReply::Keep(PlanOf("00000"));
  // A day later the kept plan is no longer today's, yet its five games still set the number of
  // places; without one there are three.
  Clock::Advance(24 * 3600);
  EXPECT_EQ(held(), 5);
}

TEST_F(PlanTest, ItsResultCutsTheBrainValueAsAllPagesDo) {
  wire::RequestTrainingReport_S2C report;
  report.set_old_brain_value(127.58f);
  report.set_new_brain_value(127.96f);
  report.set_old_brain_vitality(0);
  report.set_new_brain_vitality(0);
  SocketClient::Instance();  // without it nothing is asked for
  const auto& value = *NodeManager::OpenFloatNode<TrainResultNode>()->brainValueItem;
  MessageProcessor::AnalysisMessage(wire::WrapReply(report));
  // The old value stands there first and gives way to the new one within two seconds. Both are cut
  // to one decimal, but the change is taken from the full values: 127.96 - 127.58 = 0.38, where
  // the cut ones would give 0.4.
  EXPECT_EQ(value.curValueTxt->GetText(), "127.5");
  Pass(2);
  EXPECT_EQ(value.curValueTxt->GetText(), "127.9");
  EXPECT_EQ(value.changeValueTxt->GetText(), "+0.38");
}

TEST_F(PlanTest, ItsResultShowsAGameOnceForEachTrainingThatHadIt) {
  wire::RequestTrainingReport_S2C report;
  report.set_old_brain_value(12);
  report.set_new_brain_value(13);
  report.set_old_brain_vitality(0);
  report.set_new_brain_vitality(0);
  for (const auto scheme : {wire::DAILY, wire::ENHANCED_TRAINING}) {
    wire::TrainItemSimpleSettle& item = *report.add_items();
    // Both items have the same game and differ only in their training, so rows merged by game id
    // would come to one.
    item.set_game_id(5);
    item.set_has_play(true);
    item.set_train_type(scheme);
  }
  SocketClient::Instance();  // without it nothing is asked for
  const auto& node = *NodeManager::OpenFloatNode<TrainResultNode>();
  MessageProcessor::AnalysisMessage(wire::WrapReply(report));
  EXPECT_EQ(node.todayTrainResultParent->Rows().size(), 2u);
}

TEST_F(PlanTest, TheDeviceRemembersItForItsUserAndDay) {
  UserInfoModel& user = UserInfoModel::Instance();
  user.userId = "7";
  const wire::RequestTrainInfo_S2C plan = PlanOf("10");
  LastReply::Keep(plan);
  wire::RequestTrainInfo_S2C read;
  ASSERT_TRUE(LastReply::Read(read, LastReply::Age::Today));
  EXPECT_EQ(read.SerializeAsString(), plan.SerializeAsString());
  // The key below names the kind of reply but no user, so whose plan it is must be checked on
  // reading. Another user gets nothing, and the first one still finds it afterwards.
  user.userId = "8";
  EXPECT_FALSE(LastReply::Read(read));
  user.userId = "7";
  Clock::Advance(24 * 3600);
  EXPECT_FALSE(LastReply::Read(read, LastReply::Age::Today));
  EXPECT_TRUE(LastReply::Read(read, LastReply::Age::Any));
  // Midnight in China, then here.
  Clock::UseSteps(DateTime(2027, 1, 14, 15, 30).Ticks());
  // The clock starts at 15:30 UTC, which is 23:30 in China. One hour later it is the next day
  // there; the plan kept then ends 8 hours on, at 00:30 UTC, though in China it is still the same
  // day. Either midnight ends "today".
  for (const int hours : {1, 8}) {
    LastReply::Keep(plan);
    EXPECT_TRUE(LastReply::Read(read, LastReply::Age::Today));
    Clock::Advance(hours * 3600);
    EXPECT_FALSE(LastReply::Read(read, LastReply::Age::Today)) << hours;
  }

  const std::string key = "LastReply.RequestTrainInfo_S2C", kept = Preferences::GetText(key);
  // One text is cut in half, the other has the user's id but no plan after it. Both must be
  // refused rather than read in part.
  for (const std::string& damaged : {kept.substr(0, kept.size() / 2), std::string("7\n")}) {
    Preferences::SetText(key, damaged);
    EXPECT_FALSE(LastReply::Read(read)) << damaged;
  }

  // Accounts are deleted one by one.
  LastReply::Keep(plan);
  // Forgetting as user 8 must leave the plan of user 7 in place; only its own user removes the
  // key.
  user.userId = "8";
  LastReply::Forget();
  user.userId = "7";
  EXPECT_TRUE(LastReply::Read(read));
  LastReply::Forget();
  EXPECT_FALSE(Preferences::Has(key));
}

}  // namespace
