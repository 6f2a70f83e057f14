// Private messages where pages shift, replies cross and others write meanwhile.
#include "account/UserInfoModel.h"
#include "engine/services/Preferences.h"
#include "net/MessageProcessor.h"
#include "net/protocol/wrappers.pb.h"
#include "share/FriendManager.h"
#include "share/MessageMarks.h"
#include "social/chat/ChatItem.h"
#include "social/chat/PrivateChatNode.h"
#include "social/chat/SystemChatMessageManager.h"
#include "tests/engine/services/TempData.h"
#include "tests/ui/UiTest.h"
#include "ui/PagedList.h"
#include "ui/ScrollRectPaged.h"
#include "ui/WaitingButton.h"

namespace {

constexpr int kOwn = 1, kBear = 2, kLion = 3;
constexpr int64_t kMinute = 60'000;

// Hands server replies straight to the message processor and reads the chat's rows back. A note's
// minute is its time, its text and its mark in Shown, so one number follows it all the way.
class ChatTest : public UiTest {
 protected:
  TempFolder folder;
  void SetUp() override {
    // Comes first, so that the managers below start from freshly loaded preferences.
    Preferences::Reload();
    UiTest::SetUp();
    // Has to match kOwn, since this id decides which notes are the user's own.
    UserInfoModel::Instance().userId = std::to_string(kOwn);
    FriendManager::Instance().Init();
    SystemChatMessageManager::Instance().Init();
  }
  void TearDown() override {
    UserInfoModel::Forget();
    UiTest::TearDown();
  }
  // The minute at which it was sent is also what it says.
  static wire::IMMessage Note(int from, int to, int minute, bool isShut = false) {
    wire::IMMessage note;
    for (const auto& [id, person] :
         {std::pair{from, note.mutable_user()}, {to, note.mutable_receive()}}) {
      person->set_user_id(std::to_string(id));
      person->set_nick("Nick" + std::to_string(id));
    }
    note.set_send_time(minute * kMinute);
    note.set_content(std::to_string(minute));
    note.set_is_read(false);
    note.set_is_shield(isShut);
    return note;
  }
  static void Receive(const google::protobuf::Message& reply) {
    MessageProcessor::AnalysisMessage(wire::WrapReply(reply));
    Pass(0.05);
  }
  // The user's own messages come back by this way too, which is how the chat learns that the
  // server has them.
  static void Hear(const wire::IMMessage& note) {
    wire::RequestIMMessageSend_S2C news;
    *news.mutable_message() = note;
    Receive(news);
  }
  // Page 1 holds the latest messages, and the tests list the notes of a page from newest to
  // oldest, while the chat shows them the other way round.
  static void Page(int page, const std::vector<wire::IMMessage>& notes) {
    wire::RequestIMMessageList_S2C reply;
    reply.set_page(page);
    for (const auto& each : notes) *reply.add_messages() = each;
    Receive(reply);
  }
  static PrivateChatNode& Open(int user) {
    PrivateChatNode::OpenNode(std::to_string(user));
    Pass(0.5);
    return *NodeManager::GetNode<PrivateChatNode>();
  }
  // From top to bottom, the time before those that show it.
  static std::string Shown(const PrivateChatNode& chat) {
    std::string shown;
    for (const SceneObject* row : chat.scrollRectPaged->Rows()) {
      // Inactive rows are not on show and would add messages that nobody sees.
      if (!row->IsActive()) continue;
      const auto& item = *row->Get<ChatItem>();
      shown += item.timeItem->IsActive() ? " @" : " ";
      shown += std::to_string(item.SendTime() / kMinute);
    }
    return shown;
  }
};

TEST_F(ChatTest, EachMessageStandsOnceInItsPlace) {
  Open(kLion);
  PrivateChatNode& chat = Open(kBear);
  Page(1, {Note(kLion, kOwn, 99)});
  EXPECT_EQ(Shown(chat), "") << "late, and of the chat before";
  // Arrives before the first page, which contains it again; it may stand there only once.
  Hear(Note(kBear, kOwn, 34));
  Page(1, {Note(kBear, kOwn, 34), Note(kOwn, kBear, 29), Note(kBear, kOwn, 20)});
  // The first row has a time, and so has 29, nine minutes after 20. 34 comes five minutes after 29
  // and goes without.
  EXPECT_EQ(Shown(chat), " @20 @29 34") << "five minutes are no pause yet";

  // Two more come, so that the next page begins with what is there already.
  Hear(Note(kBear, kOwn, 35));
  // Neither note of minute 36 may appear here: this one is from another user, the next one is
  // shielded.
  Hear(Note(kLion, kOwn, 36));
  Hear(Note(kBear, kOwn, 36, true));
  chat.scrollRectPaged->Get<ScrollRectPaged>()->SendMessageGetNextPage();
  Page(2, {Note(kBear, kOwn, 20), Note(kOwn, kBear, 16), Note(kBear, kOwn, 2)});
  // With older rows above it, 20 loses its time, as 16 is only four minutes earlier. 16 gets one,
  // being fourteen minutes after 2.
  EXPECT_EQ(Shown(chat), " @2 @16 20 @29 34 35");

  // The line was broken: one has come since, another before it is still missing.
  EternalGameObject::Instance().onApplicationFocusListener(true);
  Hear(Note(kBear, kOwn, 38));
  // 38 is there already, so 37 has to be put between 35 and 38 and not at the end.
  Page(1, {Note(kBear, kOwn, 38), Note(kOwn, kBear, 37), Note(kBear, kOwn, 35)});
  EXPECT_EQ(Shown(chat), " @2 @16 20 @29 34 35 37 38");

  EXPECT_EQ(Shown(Open(kLion)), "") << "a chat of its own";
}

TEST_F(ChatTest, OvernightTimesGetTheirDate) {
  const PrivateChatNode& chat = Open(kBear);
  const std::vector notes{Note(kBear, kOwn, 2)};
  Page(1, notes);
  // Bound to the text of the row itself, so the test also relies on that row being kept when the
  // page comes again.
  const Text& time = *chat.scrollRectPaged->Rows()[0]->Get<ChatItem>()->timeText;
  const std::string today = time.GetText();
  // Moves the clock on by 1440 minutes, a whole day, so that the unchanged note is now from an
  // earlier date.
  Clock::UseSteps(Clock::UnixMillis() + 24 * 60 * kMinute);
  EternalGameObject::Instance().onApplicationFocusListener(true);
  Page(1, notes);
  // Compares lengths only, since the real date is not known here: ten characters and a blank come
  // before the time.
  EXPECT_EQ(time.GetText().size(), std::string("1970-01-01 ").size() + today.size());
  EXPECT_TRUE(time.GetText().ends_with(today)) << time.GetText();
}

TEST_F(ChatTest, WhoReadsOlderMessagesIsToldOfNewOnesAndStays) {
  PrivateChatNode& chat = Open(kBear);
  std::vector<wire::IMMessage> notes;
  // Twenty notes, from 60 down to 3, make the list long enough to scroll.
  for (int minute = 60; minute > 0; minute -= 3) notes.push_back(Note(kBear, kOwn, minute));
  Page(1, notes);
  auto& view = *chat.scrollRectPaged->Get<ScrollRectPaged>();
  Hear(Note(kBear, kOwn, 61));
  // Position 0 is the lower end, where the newest message stands.
  EXPECT_NEAR(view.Position().y, 0, 0.01) << "at the end it follows";
  EXPECT_FALSE(chat.newsBtn->ActiveSelf());

  view.SetPosition({0, 0.5f});
  const SceneObject& read = *chat.scrollRectPaged->Rows()[10];
  // Measured in world coordinates, because rows added at the end could shift the one being read
  // even if the scroll position stayed the same.
  const float place = read.WorldRect().y;
  Hear(Note(kBear, kOwn, 62));
  // Eighteen minutes after 62, so this row carries a time and the one before does not; neither
  // kind may move the view.
  Hear(Note(kBear, kOwn, 80));
  EXPECT_NEAR(read.WorldRect().y, place, 1);
  EXPECT_TRUE(chat.newsBtn->IsActive());
  EXPECT_TRUE(MessageMarks::IsNew(MessageMarks::Group::Chat)) << "nobody has seen them";
  Tap(*chat.newsBtn);
  Pass(0.1);
  EXPECT_NEAR(view.Position().y, 0, 0.01);
  EXPECT_FALSE(chat.newsBtn->ActiveSelf());
  EXPECT_FALSE(MessageMarks::IsNew(MessageMarks::Group::Chat));

  view.SetPosition({0, 0.5f});
  // An own message takes the view to the end even from the middle, unlike those of others.
  Hear(Note(kOwn, kBear, 81));
  EXPECT_NEAR(view.Position().y, 0, 0.01) << "who writes is at the end";
}

TEST_F(ChatTest, TheFieldKeepsWhatTheServerDoesNotHave) {
  PrivateChatNode& chat = Open(kBear);
  Page(1, {});
  TextField& field = *chat.inputField;
  const auto send = [&](const std::string& text) {
    field.SetText(text);
    chat.Send();
    Pass(0.05);
  };
  send("7");
  // Sending does not empty the field; only the server's echo of the own message does.
  EXPECT_EQ(field.GetText(), "7");
  Hear(Note(kBear, kOwn, 7));
  EXPECT_EQ(field.GetText(), "7") << "the other one has said the same";
  field.SetText("7 and more");
  Hear(Note(kOwn, kBear, 7));
  // The echo takes away just the sent "7" at the front, so what was typed in the meantime stays.
  EXPECT_EQ(field.GetText(), " and more");

  send("8");
  wire::CommonResult_S2C refusal;
  // The id ties this refusal to the send request; the text then stays and the button can be used
  // again.
  refusal.set_proto_id(wire::REQUEST_IMMESSAGE_SEND_C2S);
  refusal.set_result(false);
  refusal.set_code(wire::ERROR_PARAM);
  Receive(refusal);
  EXPECT_EQ(field.GetText(), "8");
  EXPECT_TRUE(chat.sendBtn->IsInteractable());
}

TEST_F(ChatTest, TheDotTellsOfWhatNobodyHasSeen) {
  const auto isLit = [] { return MessageMarks::IsNew(MessageMarks::Group::Chat); };
  auto& chats = SystemChatMessageManager::Instance();
  Hear(Note(kOwn, kBear, 1));
  Hear(Note(kBear, kOwn, 2, true));
  EXPECT_FALSE(isLit()) << "own ones, and those of who is blocked";
  Hear(Note(kBear, kOwn, 3));
  EXPECT_TRUE(isLit());
  chats.RequestIMMessageIsReadC2S(true, std::to_string(kBear));
  EXPECT_FALSE(isLit());

  // The list was seen and left as it was.
  Hear(Note(kBear, kOwn, 4));
  // Records the present unread count as seen although no message was read, so the dot goes out
  // until more arrives.
  MessageMarks::Seen(MessageMarks::Group::Chat, chats.Unread());
  EXPECT_FALSE(isLit());
  wire::RequestHistoryIMMessageList_S2C page;
  page.set_page(1);
  page.set_is_shield(false);
  *page.add_messages() = Note(kBear, kOwn, 4);
  // The page brings note 4, which is known and seen already, so it is no news.
  Receive(page);
  EXPECT_FALSE(isLit());
  Hear(Note(kBear, kOwn, 5));
  EXPECT_TRUE(isLit()) << "the same one has written once more";
  // The same page is now older than note 5 and may neither put the dot out nor replace the last
  // message.
  Receive(page);
  EXPECT_TRUE(isLit());
  EXPECT_EQ(chats.Conversations()[0].content(), "5") << "the page was older";
  // Blocking puts the dot out, and unblocking lights it again, as the unread message is still
  // there.
  for (const bool isBlocked : {true, false}) {
    wire::RequestIMMessageUserOption_S2C option;
    option.set_user_id(kBear);
    option.set_is_shield(isBlocked);
    option.set_is_success("1");
    Receive(option);
    EXPECT_EQ(isLit(), !isBlocked);
  }

  Open(kBear);
  wire::IMMessage seen = Note(kBear, kOwn, 5);
  seen.set_is_read(true);
  // The open chat's own page says that 5 was read, which settles it for the dot as well.
  Page(1, {seen});
  EXPECT_FALSE(isLit()) << "though the server's lists disagree";
  Hear(Note(kBear, kOwn, 6));
  EXPECT_FALSE(isLit()) << "it is being read";
  // Only the open chat counts as being read, so a message from another user still lights the dot.
  Hear(Note(kLion, kOwn, 7));
  EXPECT_TRUE(isLit());
}

}  // namespace
