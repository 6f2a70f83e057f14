/*
 * Checks the link made for a question and the storing of a user's own answers, which are kept
 * under the user's id and the question's number.
 */
#include "account/UserInfoModel.h"
#include "content/question/OwnAnswer.h"
#include "content/question/TopicItem.h"
#include "engine/services/Preferences.h"
#include "tests/engine/services/TempData.h"
#include "tests/ui/UiTest.h"

namespace {

class QuestionTest : public UiTest {};

TEST_F(QuestionTest, ALinkCarriesQuestionUserAndTime) {
  UserInfoModel::Instance().displayUserId = "34567";
  // %7c is "|" and %2b is "+", so the link reads 12|1000000+34567.
  const std::string link = TopicView::LinkOf(12, 127'000'000);
  EXPECT_TRUE(link.ends_with("/h5/dq?d=12%7c1000000%2b34567")) << link;
}

TEST_F(QuestionTest, AnAnswerStaysADayAndGoesWithItsUser) {
  const TempFolder folder;
  UserInfoModel& user = UserInfoModel::Instance();
  user.userId = "1";
  OwnAnswer::Save(11, "old");
  Clock::Advance(3 * 24 * 3600);
  OwnAnswer::Save(12, "first");
  // Saving answer 12 three days later has removed answer 11.
  EXPECT_FALSE(Preferences::Has("1####11"));
  user.userId = "2";
  EXPECT_FALSE(OwnAnswer::Read(12));
  OwnAnswer::Save(12, "second");
  user.userId = "1";
  OwnAnswer::Forget();
  EXPECT_FALSE(Preferences::Has("1####12"));
  user.userId = "2";
  EXPECT_EQ(OwnAnswer::Read(12), "second");
}

}  // namespace
