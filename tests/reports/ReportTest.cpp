// What the weekly and the annual report make of the server's answers.
#include "foundation/MultilingualManager.h"
#include "reports/annual/AnnalsItems.h"
#include "reports/annual/AnnalsReportNode.h"
#include "reports/weekly/WeeklyReportView.h"
#include "tests/engine/services/TempData.h"
#include "tests/ui/UiTest.h"
#include "ui/GrowBar.h"
#include "ui/NodeManager.h"
#include "ui/RowList.h"

namespace {

// Feeds made-up answers to the weekly and annual pages and reads back texts, bars and rows.
// Sentences are compared through their text ids, so most checks hold whatever the wording is.
class ReportTest : public UiTest {
 protected:
  TempFolder folder;
  static WeeklyReportView& Weekly() {
    auto& view =
        *Template::Create("Prefab/Reports/Weekly", &Stage::Pages())->Get<WeeklyReportView>();
    Pass(0.1);
    return view;
  }
  // The least that makes a proper week: a time range and a grade. Tests add to it, or show it bare
  // to see that earlier content goes away.
  static wire::RequestWeeklyPublication_S2C Week() {
    wire::RequestWeeklyPublication_S2C week;
    week.set_publication_time_range("12-01,12-07");
    week.set_weekly_grade_enum(wire::WEEKLY_GRADE_B);
    return week;
  }
  static std::string TextOf(std::string_view id) {
    return MultilingualManager::GetTextDescribeFromId(id);
  }
};

TEST_F(ReportTest, TheWeekSaysWhatTheServerSays) {
  WeeklyReportView& view = Weekly();
  wire::RequestWeeklyPublication_S2C week = Week();
  const struct {
    int place;
    const char* sentence;
  } places[] = {{0, "461400030"}, {1, "461400040"}, {10, "461400020"}, {11, "461400030"}};
  // Places 1 to 10 are shown as a number. Both 0 and 11 count as outside and share one sentence,
  // while the first place has its own.
  for (const auto& [place, sentence] : places) {
    week.set_brain_active_rank_index(place);
    view.Show(week);
    EXPECT_EQ(view.describe->GetText(), TextOf(sentence)) << place;
    EXPECT_EQ(view.score->Host().ActiveSelf(), place == 1 || place == 10);
    // Exactly one of the two is visible at any place.
    EXPECT_NE(view.score->Host().ActiveSelf(), view.unScore->Host().ActiveSelf());
  }
  EXPECT_EQ(view.gradeText->GetText(), "B");
  EXPECT_EQ(view.titleTime->GetText(),
            MultilingualManager::Format("651000043", "12 月 1 日", "12 月 7 日"));

  // An answer that is damaged, or is worse, or comes twice.
  week.set_publication_time_range("12-08");
  week.add_new_obtain_emblems(101);
  week.add_friend_ids("7");
  week.set_more_than_count(3);
  week.set_less_than_count(3);
  auto* advice = week.add_weekly_train_recommend_suggest_list();
  advice->set_weekly_train_recommend_suggest_enum(wire::TYPE_B_2);
  // This advice lacks its second value and has to be passed over; the sentence below comes from
  // the next one.
  advice->add_values("2");  // and not how often
  advice = week.add_weekly_train_recommend_suggest_list();
  advice->set_weekly_train_recommend_suggest_enum(wire::TYPE_A_1);
  // A value that itself looks like a placeholder must appear as it is and not be filled in again.
  advice->add_values("{3}");
  for (const int type : {wire::MEMORY, wire::FOCUS})
    advice->add_values_type_a(static_cast<wire::BRAIN_TYPE>(type));
  // The second round shows that rows are replaced and not added: the one badge stays one.
  for (int i = 0; i < 2; ++i) {
    view.Show(week);
    EXPECT_EQ(view.titleTime->GetText(),
              MultilingualManager::Format("651000043", "12 月 1 日", "12 月 7 日"));
    EXPECT_EQ(view.badgeItemParent->Rows().size(), 1u);
    EXPECT_EQ(view.friendDescribe->GetText(), MultilingualManager::Format("800300009", 3));
    EXPECT_EQ(view.bottomDescribe->GetText(),
              MultilingualManager::Format(
                  "800300001", "{3}",
                  TextOf("ability.memory") + TextOf("weekly.comma") + TextOf("ability.focus")));
  }
  // The same view gets a bare week, so badges, advice and friends must all fall back to their
  // empty state.
  view.Show(Week());
  EXPECT_TRUE(view.badgeItemParent->Rows().empty());
  EXPECT_EQ(view.bottomDescribe->GetText(), TextOf("651000084"));
  EXPECT_EQ(view.friendDescribe->GetText(), TextOf("800300007"));

  // A week without a game takes back the grade of the one before.
  week = Week();
  week.set_weekly_grade_enum(wire::WEEKLY_GRADE_NO_USE);
  view.Show(week);
  EXPECT_EQ(view.gradeText->GetText(), "");
  EXPECT_FALSE(view.HasGrade());
  EXPECT_FALSE(view.rank->ActiveSelf());
}

TEST_F(ReportTest, OnTheSharedPictureAllBadgesStandInOneRow) {
  WeeklyReportView& view = Weekly();
  view.isCard = true;
  // The same view goes from many badges to one and up again, so sizes left from the round before
  // would show.
  for (const int count : {24, 1, 7, 8}) {
    wire::RequestWeeklyPublication_S2C week = Week();
    for (int i = 1; i <= count; ++i) week.add_new_obtain_emblems(i);
    view.Show(week);
    const Rect room = view.badgeItemParent->Host().WorldRect();
    // Begins at the left edge of the room and then holds the right edge of the last badge. Each
    // badge must start there or further right, and the last one end with the room, with 0.1
    // allowed for rounding.
    float end = room.x;
    for (const SceneObject* badge : view.badgeItemParent->Rows()) {
      EXPECT_GT(badge->WorldRect().x, end - 0.1f) << badge->Name() << " of " << count;
      end = badge->WorldRect().Right();
    }
    EXPECT_NEAR(end, room.Right(), 0.1f) << count;
  }
}

TEST_F(ReportTest, BarsCompareTrueNumbers) {
  ContrastContent& growth = *Weekly().brainGrouth;
  const struct {
    float user, average;
    const char* said;
    // The larger positive number fills its bar and the other takes its share: 6.2 of 12.4 is 0.5.
    // Zero and negative numbers get a stub of 0.1, also when both are so and there is nothing to
    // divide by.
    float userBar, averageBar;
  } cases[] = {{12.4f, 6.2f, "+12.4", 1, 0.5f},
               {-3, 6, "-3.0", 0.1f, 1},
               {-3, -1, "-3.0", 0.1f, 0.1f},
               {0.02f, 0, "0.0", 1, 0.1f},
               {0, 0, "0.0", 0.1f, 0.1f}};
  for (const auto& each : cases) {
    growth.ShowData(2, 3, each.user, each.average);
    Pass(1);
    // The text is rounded but the bar is not: 0.02 reads "0.0", without a plus, and still fills
    // its bar beside an average of 0.
    EXPECT_EQ(growth.SelfTxt->GetText(), each.said);
    EXPECT_FLOAT_EQ(growth.selfProgressValue->Part(), each.userBar) << each.said;
    EXPECT_FLOAT_EQ(growth.averageProgressValue->Part(), each.averageBar) << each.said;
  }
}

TEST_F(ReportTest, ATrainingLevelHasTheRowThatItHasReached) {
  auto& node = *NodeManager::OpenNode<AnnalsReportNode>();
  wire::RequestAnnualReportData_S2C year;
  year.mutable_third_page_data()->set_game_id(0);
  const struct {
    int level;
    const char* row;
  } cases[] = {{-1, "1"}, {0, "1"}, {6, "1"}, {7, "2"}, {99, "3"}, {5000, "5"}};
  // Level 6 is still in the first row and 7 already in the second. Levels below the first row,
  // such as -1, get the first row too.
  for (const auto& [level, row] : cases) {
    year.mutable_first_page_data()->set_training_level(level);
    node.RequestAnnualReportDataS2C(year);
    EXPECT_EQ(node.trainLvTipDes->GetText(), TextOf("annual.level" + std::string(row) + ".why"));
  }
  EXPECT_EQ(node.bestTrain->GetText(),
            MultilingualManager::Format("463400030", TextOf("463400180")));
  // No ranks have been sent yet, so the page for them is hidden; the two weeks added below bring
  // it back.
  EXPECT_FALSE(node.fivePageObj->ActiveSelf());
  auto& match = *year.mutable_fiveth_page_data();
  for (const int week : {40, 12}) match.add_brain_active_rank_info()->set_week_year(week);
  node.RequestAnnualReportDataS2C(year);
  EXPECT_TRUE(node.fivePageObj->ActiveSelf());
  EXPECT_EQ(node.annalsActivePre->Rows().size(), 2u);
}

TEST_F(ReportTest, TheYearsGamesBeginWithTheMostProgress) {
  auto& node = *NodeManager::OpenNode<AnnalsReportNode>();
  wire::RequestAnnualReportData_S2C year;
  for (const auto& [game, before, now] :
       {std::tuple{2, 0.f, 0.1f}, {5, 0.f, 0.6f}, {7, 0.f, 0.3f}}) {
    auto& info = *year.mutable_third_page_data()->add_game_clearance_info();
    info.set_game_id(game);
    info.set_before_num(before);
    info.set_num(now);
  }
  // Each row is named after its game id, so "5 7 2 " gives the games from top to bottom.
  const auto order = [&] {
    std::string names;
    for (const SceneObject* row : node.doubleBarParent->Rows()) names += row->Name() + " ";
    return names;
  };
  const auto hasBefore = [&] {
    return node.doubleBarParent->Rows()[0]->Get<DoubleBarItem>()->beforeImg->IsActive();
  };
  node.RequestAnnualReportDataS2C(year);
  // Sorted by the difference between now and before: 0.6 for game 5, 0.3 for 7 and 0.1 for 2.
  EXPECT_EQ(order(), "5 7 2 ");
  EXPECT_FALSE(hasBefore() || node.legend->ActiveSelf());
  // Index 1 is game 5, whose progress shrinks from 0.6 to 0.05. It drops to the end although its
  // present number is still the highest.
  year.mutable_third_page_data()->mutable_game_clearance_info(1)->set_before_num(0.55f);
  node.RequestAnnualReportDataS2C(year);
  EXPECT_EQ(order(), "7 2 5 ");
  // One game with an earlier number is enough for the legend and for the earlier bar in the first
  // row, though game 7 there had 0 before.
  EXPECT_TRUE(hasBefore() && node.legend->ActiveSelf());
}

}  // namespace
