// Messages: what counts as new, in which order they stand, and what stands in a row.
#include "engine/services/Preferences.h"
#include "net/MessageProcessor.h"
#include "net/protocol/wrappers.pb.h"
#include "share/RuntimeTool.h"
#include "social/messages/NoticeNode.h"
#include "social/messages/SystemMessageNoticeItem.h"
#include "social/messages/SystemMessageNoticeNode.h"
#include "social/messages/SystemMessagePanel.h"
#include "social/messages/SystemMessageSetupPanel.h"
#include "tests/engine/services/TempData.h"
#include "tests/ui/UiTest.h"

namespace {

using Manager = SystemMessageNoticeManager;
using Group = MessageMarks::Group;

// Feeds the manager with lists and single pushes as the server would send them, then checks marks,
// row order and texts. Init must come after the preferences are loaded.
class MessagesTest : public UiTest {
 protected:
  TempFolder folder;
  void SetUp() override {
    Preferences::Reload();
    UiTest::SetUp();
    Manager::Instance().Init();
  }
  static wire::SystemMessage Message(int id, bool isRead = false,
                                     wire::SystemMessageTypeEnum type = wire::SYSTEM_MESSAGE) {
    wire::SystemMessage message;
    message.set_id(id);
    // The time grows with the id, so a higher id is always the newer message.
    message.set_time(id * 1000);
    message.set_is_read(isRead);
    message.set_system_message_type(type);
    message.set_show_type(wire::MESSAGE_SHOW_NORMAL);
    message.set_title("message " + std::to_string(id));
    return message;
  }
  static void Receive(const google::protobuf::Message& reply) {
    MessageProcessor::AnalysisMessage(wire::WrapReply(reply));
    Pass(0.1);
  }
  static void Push(const wire::SystemMessage& message) {
    wire::NewSystemMessage_S2C push;
    *push.mutable_system_message() = message;
    Receive(push);
  }
  // A page of the system's messages, the first ones unread.
  static void List(int count, int unread, int room = 0) {
    (void)Manager::Instance().SendGetNextPageMessage(false, 1, count + room);
    // The page asked for above has count + room places. With List(3, 1, 1) four are asked for and
    // three come, so the list is complete and whatever else was known is gone.
    wire::SystemMessageList_S2C reply;
    reply.add_message_type(wire::SYSTEM_MESSAGE);
    for (int i = 1; i <= count; ++i) *reply.add_system_message_list() = Message(i, i > unread);
    Receive(reply);
  }
};

TEST_F(MessagesTest, NewIsWhatCameSinceTheUserLastLooked) {
  List(5, 3);
  EXPECT_TRUE(MessageMarks::IsNew(Group::System));
  MessageMarks::Seen(Group::System, 3);
  List(5, 3);
  EXPECT_FALSE(MessageMarks::IsNew(Group::System));
  // Three were seen and one is left unread, so the seen count has to sink to 1. Otherwise the
  // push, which makes two unread, would still be below 3 and not count as new.
  List(5, 1);  // read on another device
  Push(Message(6));
  EXPECT_TRUE(MessageMarks::IsNew(Group::System));
  MessageMarks::Seen(Group::System, 2);
  // A repeated id must not raise the unread count from 2 to 3, which would light the mark again.
  Push(Message(6));  // said twice
  EXPECT_FALSE(MessageMarks::IsNew(Group::System));
  // Each group has its own mark, so a friend's message leaves that of the system alone.
  Push(Message(7, false, wire::SYSTEM_MESSAGE_FRIEND_ADD));
  EXPECT_TRUE(MessageMarks::IsNew(Group::Friend));
  EXPECT_FALSE(MessageMarks::IsNew(Group::System));
  RuntimeTool::forgetUser(true);
  EXPECT_EQ(Manager::Instance().GetAllUnReadMessageCount(false), 0);
}

TEST_F(MessagesTest, UnreadOnesStandFirstAndMoveDownWhenTheyWereRead) {
  auto& centre = *NodeManager::OpenNode<SystemMessageNoticeNode>();
  Pass(0.5);
  const auto order = [&] {
    std::string ids;
    // Drops the two characters in front of the id in the row's name.
    for (const SceneObject* row : centre.systemPanel->MessageNode->Rows())
      ids += row->Name().substr(2) + " ";
    return ids;
  };
  List(4, 2);
  // 1 and 2 are unread and stand first; within the unread and the read ones the newer comes before
  // the older.
  EXPECT_EQ(order(), "2 1 4 3 ");
  Push(Message(5));
  EXPECT_EQ(order(), "5 2 1 4 3 ");
  Manager::Instance().SetReadedMessage(wire::SYSTEM_MESSAGE, 2);
  Pass(0.1);
  // Once read, 2 leaves the upper part and takes its place by time, behind 4 and 3.
  EXPECT_EQ(order(), "5 1 4 3 2 ");
  List(3, 1, 1);  // the others were deleted on another device
  // The short page drops 4 and 5, while 1 is the only unread one and stays on top.
  EXPECT_EQ(order(), "1 3 2 ");
}

// Only what the server has put behind the name is one of the app's own texts.
TEST_F(MessagesTest, ANameStandsAsItWasTyped) {
  auto& row = *Template::Create("Prefab/Social/SystemMessageNoticeItem", &Stage::Pages())
                   ->Get<SystemMessageNoticeItem>();
  // The title is the name with something behind it, and is split there. In the second case the
  // name itself looks like a text id and must still be shown as typed, while the id behind it
  // becomes the app's text. In the third, plain words follow and lose their leading blank.
  const struct {
    std::string name, title, shown, deed;
  } cases[] = {
      {"小满", "小满<L>700100820</L>", "小满", "加你为好友了"},
      {"<L>700100830</L>", "<L>700100830</L><L>700100820</L>", "<L>700100830</L>", "加你为好友了"},
      {"Ann", "Ann says hello", "Ann", "says hello"},
  };
  for (const auto& each : cases) {
    wire::SystemMessage message = Message(1, false, wire::SYSTEM_MESSAGE_FRIEND_ADD);
    message.set_nick_name(each.name);
    message.set_title(each.title);
    row.SetProperty({.systemMessage = message});
    Pass(0.1);
    EXPECT_EQ(row.txt_Tittle->GetText(), each.shown);
    EXPECT_EQ(row.txt_Content->GetText(), each.deed);
  }
}

TEST_F(MessagesTest, ASwitchTakesNoOtherTapUntilItsAnswer) {
  auto& panel = *NodeManager::OpenNode<SystemMessageNoticeNode>()
                     ->Host()
                     .Need("SetupPanel")
                     .Get<SystemMessageSetupPanel>();
  Pass(0.5);
  panel.Open();
  const Toggle& shield = *panel.shieldStrangerR;
  const auto answer = [](bool isBlocked) {
    wire::RequestIMMessageIsShield_S2C reply;
    reply.set_is_shield(isBlocked);
    Receive(reply);
  };
  // The first answer sets the switch to off, from where the taps below are counted.
  answer(false);
  Pass(0.5);
  Tap(shield.Host());
  EXPECT_TRUE(shield.IsOn());
  // No answer has come since the first tap, so this one must not turn the switch back.
  Tap(shield.Host());  // hurried
  EXPECT_TRUE(shield.IsOn());
  answer(true);
  EXPECT_TRUE(shield.IsOn() && shield.IsInteractable());
  // The answer has released the switch, so the same tap works again.
  Tap(shield.Host());
  EXPECT_FALSE(shield.IsOn());
}

TEST_F(MessagesTest, AnnouncementsRunOneAfterTheOther) {
  const auto announce = [](const std::string& content) {
    wire::Notice_S2C notice;
    notice.set_notice_type(wire::SYSTEM_NOTICE);
    notice.set_content(content);
    NoticeNode::ShowNotice(notice);
    Pass(0.3);
  };
  const auto shown = [] {
    const auto* strip = NodeManager::GetNode<NoticeNode>();
    return strip ? strip->noticeItemPf->GetText() : "";
  };
  announce("first");
  announce("second");
  EXPECT_EQ(shown(), "first");
  // By now the first text has had its time and the second has followed in the same strip.
  Pass(6);
  EXPECT_EQ(shown(), "second");
  Pass(8);
  EXPECT_FALSE(NodeManager::GetNode<NoticeNode>());
  announce("third");
  // Closes the strip while "third" is still running. The next announcement must open a new one at
  // once and not wait for a text that can no longer end.
  NodeManager::CloseNode<NoticeNode>(false);
  announce("fourth");
  EXPECT_EQ(shown(), "fourth");
}

}  // namespace
