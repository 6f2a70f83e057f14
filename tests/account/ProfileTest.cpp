
/*
 * Checks how the user's profile is picked, typed and refreshed. The pickers start from the values
 * in the shared user model and hand the choice to a callback, which the tests record and compare.
 * The other tests feed the model with a record, with head pictures from a web server that answers
 * in a forced order, and with changing names, and look at what listeners and reopened text fields
 * get.
 */
#include "account/BirthSelectNode.h"
#include "account/Birthday.h"
#include "account/Draft.h"
#include "account/EducationPanl.h"
#include "account/ProfessionNode.h"
#include "account/SexSelectPanl.h"
#include "engine/draw/Picture.h"
#include "engine/template/Template.h"
#include "tests/account/AccountTest.h"
#include "tests/engine/services/TestServer.h"
#include "tests/foundation/Zone.h"

namespace {

class ProfileTest : public AccountTest {
 protected:
  // The base fixture is set up first. The main page has to be open because some pickers are
  // created beneath the current page.
  void SetUp() override {
    AccountTest::SetUp();
    PageManager::Instance().OpenPage("MainPage");
    Pass(0.1);
  }
};

TEST_F(ProfileTest, TheDayStaysUnlessTheMonthIsTooShort) {
  // In a place where the birthday's moment is the day before.
  const Zone zone("America/New_York");
  UserInfoModel::Instance().birthday = Birthday::ToMillis(DateTime(1991, 1, 31));
  std::string chosen;
  // Also checks that a date survives the way to milliseconds and back in the zone set above; a
  // conversion by local time could lose a day.
  const auto choose = [&](const DateTime& date) {
    chosen = date.ToString("yyyy-MM-dd");
    EXPECT_EQ(Birthday::ToDate(Birthday::ToMillis(date)), date);
  };
  // The 0 stands for no earlier choice, so the picker begins with the user's own birthday.
  auto* node = BirthSelectNode::OpenNode(Bind(&Stage::Lasting(), choose), 0);
  Pass(0.5);
  // Captures the pointer by reference, so after node is assigned again it reads the second picker.
  const auto shown = [&node] {
    return node->yearCenter->currentCenter->Name() + "-" +
           node->mouthCenter->currentCenter->Name() + "-" + node->dayCenter->currentCenter->Name();
  };
  EXPECT_EQ(shown(), "1991-01-31");
  node->mouthCenter->SetCenter("03");
  Pass(0.5);
  EXPECT_EQ(shown(), "1991-03-31");
  // March has a 31st, so the day stayed; February 1991 ends with the 28th, so the day moves there.
  node->mouthCenter->SetCenter("02");
  Pass(0.5);
  EXPECT_EQ(shown(), "1991-02-28");
  Tap(node->confirmBtn);
  EXPECT_EQ(chosen, "1991-02-28");

  node = BirthSelectNode::OpenNode(Bind(&Stage::Lasting(), choose),
                                   Birthday::ToMillis(DateTime(1988, 2, 29)));
  Pass(0.5);
  EXPECT_EQ(shown(), "1988-02-29") << "what was chosen before, not the user's own";
}

TEST_F(ProfileTest, PickersBeginWithTheUsersOwnAndGiveTheChoice) {
  UserInfoModel& user = UserInfoModel::Instance();
  user.profession = 900600303;
  user.education = 900600323;
  user.sex = wire::FEMALE;
  std::vector<int> chosen;
  const auto choose = [&](int value) { chosen.push_back(value); };
  auto* professions = ProfessionNode::OpenNode(Bind(&Stage::Lasting(), choose));
  Pass(0.5);
  SceneObject& items = *professions->SelectProfessionParent;
  EXPECT_TRUE(items.Find("900600303")->Get<Toggle>()->IsOn());
  // Another entry than the preselected one, so the result can't be mistaken for the user's own.
  Tap(Ref<SceneObject>(items.Find("900600305")));
  Tap(professions->confirmBtn);
  Pass(0.5);

  SceneObject& page = PageManager::Instance().currentPage->Host();
  auto* sexes = Template::Create("Prefab/Account/SexSelectPanl", &page)->Get<SexSelectPanl>();
  sexes->chosen = Bind(&Stage::Lasting(), [&](wire::SEX sex) { chosen.push_back(sex); });
  sexes->Open();
  Pass(0.5);
  EXPECT_TRUE(sexes->toggleWomen->IsOn());
  Tap(sexes->toggleMan);
  // A second tap on the chosen toggle must not switch it off, or nothing would be selected when
  // confirming.
  Tap(sexes->toggleMan);
  EXPECT_TRUE(sexes->toggleMan->IsOn());
  Tap(sexes->confirmBtn);
  Pass(0.5);

  auto* levels = Template::Create("Prefab/Account/EducationPanl", &page)->Get<EducationPanl>();
  levels->chosen = Bind(&Stage::Lasting(), choose);
  levels->Open();
  Pass(0.5);
  Tap(levels->closeBtn);  // nothing is chosen
  Pass(0.5);
  // Confirmed without touching a toggle, this gives back the user's own education. The list at the
  // end has three entries, so closing added none.
  levels->Open();
  Pass(0.5);
  Tap(levels->confirmBtn);
  Pass(0.5);
  EXPECT_EQ(chosen, (std::vector<int>{900600305, wire::MALE, 900600323}));
}

TEST_F(ProfileTest, ListenersHearACompleteRecordAndTheNewestHeadWins) {
  const auto png = [](int width) { return Picture(width, width).EncodePng(); };
  // Holds back the old picture until the new one has been sent, which needs a server that handles
  // both requests at once.
  std::atomic<bool> isNewThere = false;
  TestServer web([&](const TestServer::Request& request) {
    const bool isOld = request.head.find("/old") != std::string::npos;
    while (isOld && !isNewThere) std::this_thread::yield();
    // The width tells the pictures apart: 16 is the old one, 32 the new one.
    request.Reply("200 OK", png(isOld ? 16 : 32));
    if (!isOld) isNewThere = true;
  });
  UserInfoModel& user = *Stage::Lasting().Add<UserInfoModel>();
  std::vector<std::string> heard;
  // Joins two fields of the record, so a call made between setting them would be heard as a name
  // without the "!".
  user.userInfoChange.Add(
      &user, [&](UserInfoModel& changed) { heard.push_back(changed.nick + changed.trainNotify); });
  wire::UserInfo record;
  record.set_nick("小林");
  record.set_train_notify("!");
  user.RefreshUserData(record);
  EXPECT_EQ(heard, std::vector<std::string>{"小林!"});

  user.RefreshUserData(web.Url("/old"));
  user.RefreshUserData(web.Url("/new"));
  Pass(1);
  // One call for the record and one for the new head; the old picture, arriving last, is dropped
  // without a call.
  EXPECT_EQ(heard.size(), 2u);
  EXPECT_EQ(user.headImg->width, 32);
}

TEST_F(ProfileTest, WhatWasTypedReturnsUntilTheServerHasANewerText) {
  UserInfoModel& user = UserInfoModel::Instance();
  // Makes a new field under the same key each time, as reopening a panel would.
  const auto open = [] {
    auto* field = SceneObject::Create("field", &Stage::Pages())->Add<TextField>();
    Draft::Keep(*field, "name", &UserInfoModel::nick);
    return field;
  };
  user.nick = "小林";
  open()->SetText("小雨");
  std::string shown;
  // An unchanged name brings the draft back, a newer one drops it. The return to the first name
  // shows that the draft is gone for good and not just hidden.
  for (const char* saved : {"小林", "小雪", "小林"}) {
    user.nick = saved;
    shown += open()->GetText() + ",";
  }
  EXPECT_EQ(shown, "小雨,,,");

  // It stands over what the server has had since.
  TextField* field = open();
  field->SetText("小雨");
  user.nick = "小雨";
  // Typing again ties the draft to the name as it is now. Tied to the name from when the field was
  // opened, it would be dropped at the next opening.
  field->SetText("小雨点");
  EXPECT_EQ(open()->GetText(), "小雨点");
}

}  // namespace
