#include "account/UserInfoModel.h"
#include "content/question/TopicItem.h"
#include "tests/ui/UiTest.h"

namespace {

class QuestionTest : public UiTest {};

TEST_F(QuestionTest, ALinkCarriesQuestionUserAndTime) {
  UserInfoModel::Instance().displayUserId = "34567";
  const std::string link = TopicView::LinkOf(12, 127'000'000);
  EXPECT_TRUE(link.ends_with("/h5/dq?d=12%7c1000000%2b34567")) << link;
}

}  // namespace
