// Somebody's page, while the server tells of others, too.
#include "account/UserInfoModel.h"
#include "home/editor/PersionalDataNode.h"
#include "home/profile/PersonDataNode.h"
#include "home/profile/PersonWindows.h"
#include "net/MessageProcessor.h"
#include "net/protocol/wrappers.pb.h"
#include "tests/ui/UiTest.h"
#include "ui/WaitingButton.h"

namespace {

class PersonTest : public UiTest {
 protected:
  void SetUp() override {
    UiTest::SetUp();
    MessageProcessor::CommonMessageEventBind();
  }
  // Feeds a reply in as if the server had sent it, then lets 0.1 seconds pass so that the open
  // pages can take it up.
  template <class Reply>
  void Receive(const Reply& reply) {
    MessageProcessor::AnalysisMessage(wire::WrapReply(reply));
    Pass(0.1);
  }
  static wire::UserInfo User(const std::string& id) {
    wire::UserInfo user;
    user.set_user_id(id);
    user.set_nick("user " + id);
    user.set_sex(wire::FEMALE);
    return user;
  }
  void TellUser(const std::string& id) {
    wire::GetOtherUserInfo_S2C reply;
    *reply.mutable_user_info() = User(id);
    Receive(reply);
  }
  void TellBrain(const std::string& id, float value) {
    wire::GetBrainValue_S2C reply;
    reply.set_user_id(id);
    reply.mutable_brain_value()->set_brain_value(value);
    Receive(reply);
  }
  void TellPhotos(const std::string& id) {
    wire::RequestGallery_S2C reply;
    reply.set_user_id(id);
    for (const int status : {wire::IMAGE_REVIEW_WAITING, wire::IMAGE_REVIEW_SUCCESS,
                             wire::IMAGE_REVIEW_FAIL, wire::IMAGE_REVIEW_SUCCESS}) {
      wire::GalleryImage& image = *reply.add_images();
      // The image is already added when the size is read, so the ids run from 1 to 4. Numbers 2
      // and 4 are approved.
      image.set_image_id(reply.images_size());
      image.set_review_status(static_cast<wire::ImageReviewStatus>(status));
    }
    Receive(reply);
  }
};

TEST_F(PersonTest, AnswersAboutOthersChangeNothing) {
  // The page for 8 is followed by the one for 7, so a reply about 8 now comes too late and must
  // not fill the page.
  for (const char* user : {"8", "7"}) {
    OtherPersionDataNode::OpenOtherPersionDataNodeById("", user, true);
    Pass(0.5);
  }
  auto& page = *NodeManager::GetNode<OtherPersionDataNode>();
  TellUser("8");
  EXPECT_EQ(page.User().user_id(), "") << "the user is at the next one by now";
  TellUser("7");
  EXPECT_EQ(page.nickName->GetText(), "user 7");

  // The value is cut, not rounded: 12.38 shows as 12.3. The 99 of the other user leaves it alone.
  TellBrain("7", 12.38f);
  TellBrain("8", 99);
  EXPECT_EQ(page.brainValue->GetText(), "12.3");
  TellPhotos("8");
  EXPECT_EQ(page.GalleryPanel->Count(), 0);
  TellPhotos("7");
  EXPECT_EQ(page.GalleryPanel->Count(), 2) << "those that were approved";

  UserInfoModel::Instance().RefreshUserData(User("1"));
  Pass(0.1);
  EXPECT_EQ(page.nickName->GetText(), "user 7") << "the user's own record has changed";
}

TEST_F(PersonTest, ALikeForOneselfIsKnownBeforeTheServerTellsOfIt) {
  UserInfoModel::Instance().RefreshUserData(User("1"));
  const auto open = []() -> SelfPersionDataNode& {
    SelfPersionDataNode::OpenSelfDataNode();
    Pass(0.5);
    return *NodeManager::GetNode<SelfPersionDataNode>();
  };
  Tap(open().praiseBtn->Host());
  // The reply says only that the like was taken and carries no count. The 1 must therefore be
  // counted on the device, and be kept outside the page, which is closed and opened again before
  // the check.
  wire::RequestUserLike_S2C taken;
  taken.set_result(true);
  Receive(taken);
  NodeManager::CloseNode<SelfPersionDataNode>(false);
  EXPECT_EQ(open().PraiseCountText->GetText(), "1");
  EXPECT_TRUE(open().User().liked());
  EXPECT_EQ(UserInfoModel::Instance().likedCount, 1) << "shown on one's card";
}

TEST_F(PersonTest, BlanksAreNoName) {
  UserInfoModel::Instance().RefreshUserData(User("1"));
  auto& editor = *NodeManager::OpenNode<PersionalDataNode>();
  Pass(0.5);
  // The user's record gives the field the name "user 1", so the warning is hidden at first. Two
  // blanks count as no name and bring it up.
  EXPECT_FALSE(editor.cantNull->ActiveSelf());
  editor.nickName->SetText("  ");
  EXPECT_TRUE(editor.cantNull->ActiveSelf());
  editor.Close();
  Pass(0.5);
  EXPECT_TRUE(NodeManager::GetNode<PersionalDataNode>()) << "it asks whether to drop the changes";
}

TEST_F(PersonTest, AnEmptiedTextGivesWayToWordsIfThereWasOne) {
  for (const std::string saved : {"", "text"}) {
    UserInfoModel::Instance().personalitySignature = UserInfoModel::Instance().city = saved;
    auto& editor = *NodeManager::OpenNode<PersionalDataNode>();
    Pass(0.5);
    for (const auto& field : {editor.signInuput, editor.cityInput}) {
      field->Focus();
      // The text is changed and then blanked, and only leaving the field settles what stands in
      // it. With nothing saved it ends empty; with "text" saved, words must stand there instead.
      // The signature and the city follow the same rule.
      field->SetText("other");
      field->SetText(" ");
      field->LeaveFocus();
      EXPECT_EQ(field->GetText().empty(), saved.empty()) << "an empty text would change nothing";
    }
    editor.Close(false);
    Pass(0.5);
  }
}

TEST_F(PersonTest, APhotoIsReportedOnce) {
  OtherPersionDataNode::OpenOtherPersionDataNodeById("", "7", true);
  Pass(0.5);
  TellUser("7");
  TellPhotos("7");
  auto& gallery = *NodeManager::GetNode<OtherPersionDataNode>()->GalleryPanel;
  gallery.Open();
  Pass(0.5);
  const std::string before = gallery.tipoffText->GetText();
  // Goes the whole way of a report: the button, the first reason, then the server's answer. The
  // proto id says which request this general result belongs to. The error code is set for a report
  // that was taken, too, so only `result` may decide.
  const auto report = [&](bool isTaken) {
    Tap(*gallery.TipoffBtn);
    Pass(0.5);
    Tap(*gallery.TipoffPanel->reasons->Children().front());
    wire::CommonResult_S2C result;
    result.set_proto_id(wire::REPORT_C2S);
    result.set_result(isTaken);
    result.set_code(wire::ERROR_PARAM);
    Receive(result);
    Pass(0.5);
  };
  report(false);
  EXPECT_EQ(gallery.tipoffText->GetText(), before) << "refused: it can be tried again";
  report(true);
  EXPECT_NE(gallery.tipoffText->GetText(), before);
  // Once a report was taken, the button must no longer open the panel with the reasons.
  Tap(*gallery.TipoffBtn);
  Pass(0.5);
  EXPECT_FALSE(gallery.TipoffPanel->IsActive());
}

}  // namespace
