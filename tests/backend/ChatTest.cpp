/*
 * Sends private messages over the socket and checks what comes back, who is blocked and what is
 * refused. The helpers wrap one request each and turn lists into short strings that the tests
 * compare whole. An answer from a built-in user comes as a push once the clock has moved on, so a
 * test steps the clock with Frame and then takes it with Next. Pushes and replies share a
 * connection, so a message left unread would be taken for the next reply.
 */
#include "net/protocol/social.pb.h"
#include "tests/backend/PlaysFixture.h"

namespace {

constexpr int kBear = 9000002, kLion = 9000004;

class ChatTest : public PlaysFixture {
 protected:
  wire::IMMessage Write(int to, const std::string& text) {
    wire::RequestIMMessageSend_C2S request;
    request.set_receive_id(to);
    request.set_content(text);
    return Ask<wire::RequestIMMessageSend_S2C>(request).message();
  }
  // A pushed message has the same record type as the echo of one's own, so the two are told apart
  // only by the order of reading.
  wire::IMMessage Next(TestSocket& from) {
    return TestSocket::As<wire::RequestIMMessageSend_S2C>(from.Read()).message();
  }
  // The texts with one user, or the last ones with everybody; "!" marks what waits to be read.
  std::string Texts(int with, int page = 1, int size = 20) {
    wire::RequestIMMessageList_C2S request;
    request.set_user_id(kLion);  // is not believed
    request.set_friend_user_id(with);
    request.set_page(page);
    request.set_page_count(size);
    return TextsOf(Ask<wire::RequestIMMessageList_S2C>(request));
  }
  std::string Chats() {
    wire::RequestHistoryIMMessageList_C2S request;
    request.set_page(1);
    request.set_page_count(20);
    return TextsOf(Ask<wire::RequestHistoryIMMessageList_S2C>(request));
  }
  // Serves both list replies, as either has messages(). The order is the server's, newest first:
  // an unread "b" after a read "a" gives "b!|a", and an empty list gives "".
  template <class Reply>
  static std::string TextsOf(const Reply& reply) {
    std::string texts;
    for (const auto& each : reply.messages())
      texts += (texts.empty() ? "" : "|") + each.content() + (each.is_read() ? "" : "!");
    return texts;
  }
  void Block(int user, bool isBlocked) {
    wire::RequestIMMessageUserOption_C2S request;
    request.set_user_id(user);
    request.set_is_shield(isBlocked);
    EXPECT_EQ(Ask<wire::RequestIMMessageUserOption_S2C>(request).is_success(), "1");
  }
};

TEST_F(ChatTest, AnimalsAnswerAndWaitUntilTheyAreRead) {
  EXPECT_EQ(Write(kLion, "a").receive().user_id(), std::to_string(kLion));
  Frame(3);
  EXPECT_EQ(Next(*socket).user().user_id(), std::to_string(kLion));
  EXPECT_EQ(Write(kBear, "b").content(), "b");
  Frame(3);
  const wire::IMMessage answer = Next(*socket);
  EXPECT_EQ(answer.user().user_id(), std::to_string(kBear));
  EXPECT_FALSE(answer.content().empty());
  // One's own text counts as read, so only the answer has the mark. With pages of one text, page 2
  // is "b" and page 3 is past the end and empty.
  EXPECT_EQ(Texts(kBear), answer.content() + "!|b");
  EXPECT_EQ(Texts(kBear, 2, 1), "b");
  EXPECT_EQ(Texts(kBear, 3, 1), "");
  const std::string before = Chats();
  // A chat is shown by its last text, the latest chat first, so the bear's answer stands at the
  // very start.
  EXPECT_EQ(before.find(answer.content() + "!|"), 0u) << before;

  wire::RequestIMMessageIsRead_C2S receipt;
  receipt.set_is_read(true);
  receipt.set_user_id(kBear);
  Ask<wire::RequestIMMessageIsRead_S2C>(receipt);
  EXPECT_EQ(Chats().find(answer.content() + "|"), 0u) << "only this one is read";
  // The lion's answer is last in the list and still waits, as the receipt named the bear.
  EXPECT_EQ(Chats().back(), '!');
}

TEST_F(ChatTest, WhoIsBlockedWritesInVain) {
  TestSocket other(server->SocketPort());
  const std::string token = Token(LogIn(3, {{"machineCode", "another"}}));
  const auto idOf = [](const wire::GetUserInfo_S2C& reply) {
    return std::stoi(reply.user_info().user_id());
  };
  const int otherId = idOf(other.Ask<wire::GetUserInfo_S2C>(token, wire::GetUserInfo_C2S()));
  const int own = idOf(Ask<wire::GetUserInfo_S2C>(wire::GetUserInfo_C2S()));
  // Sends from the other account and returns what this user's socket gets. A blocked text is still
  // delivered, but marked, while its echo to the sender has no mark.
  const auto hear = [&](const std::string& text) {
    wire::RequestIMMessageSend_C2S request;
    request.set_receive_id(own);
    request.set_content(text);
    const auto echo = other.Ask<wire::RequestIMMessageSend_S2C>(token, request).message();
    EXPECT_FALSE(echo.is_shield()) << "the sender isn't told";
    EXPECT_FALSE(echo.receive().has_phone());
    return Next(*socket);
  };
  EXPECT_FALSE(hear("1").is_shield());
  Block(otherId, true);
  EXPECT_TRUE(hear("2").is_shield());
  EXPECT_TRUE(hear("3").user().is_shield());
  Block(otherId, false);
  EXPECT_FALSE(hear("4").is_shield());
  // What came during the block stays out of the list even after the block is lifted: 2 and 3 are
  // missing.
  EXPECT_EQ(Texts(otherId), "4!|1!");

  // Strangers, but not friends.
  wire::RequestIMMessageIsShield_C2S strangers;
  strangers.set_type(2);
  strangers.set_is_shield(true);
  EXPECT_TRUE(Ask<wire::RequestIMMessageIsShield_S2C>(strangers).is_shield());
  EXPECT_TRUE(hear("5").is_shield());
  wire::AddFriend_C2S add;
  add.add_friend_user_id(std::to_string(otherId));
  Ask<wire::AddFriend_S2C>(add);
  other.Read();  // is told
  EXPECT_FALSE(hear("6").is_shield());
  EXPECT_EQ(Chats(), "6!");

  // Nor those whom one has written to, unless they are blocked.
  wire::DelFriend_C2S remove;
  remove.add_friend_user_id(std::to_string(otherId));
  remove.set_friendly_type(wire::ME_FOLLOW);
  Ask<wire::DelFriend_S2C>(remove);
  EXPECT_TRUE(hear("7").is_shield());
  Write(otherId, "Hello");
  // Takes the greeting off the other's socket; otherwise the next hear() would read it as the echo
  // of "8".
  other.Read();
  EXPECT_FALSE(hear("8").is_shield());
  Block(otherId, true);
  EXPECT_TRUE(hear("9").is_shield());
}

TEST_F(ChatTest, WhatCannotBeSentIsRefused) {
  // One character of four bytes in UTF-8. The longest text that passes is 250 of them, or 1000
  // bytes, and a single letter more is refused.
  const std::string wide = "\xF0\x9F\x90\xBB";
  std::string longest;
  for (int i = 0; i < 250; ++i) longest += wide;
  EXPECT_EQ(Write(kBear, longest).content(), longest);
  const std::pair<int, std::string> refused[] = {{kBear, longest + "a"}, {kBear, ""}, {12345, "a"}};
  for (const auto& [to, text] : refused) {
    wire::RequestIMMessageSend_C2S request;
    request.set_receive_id(to);
    request.set_content(text);
    EXPECT_FALSE(Ask<wire::CommonResult_S2C>(request).result()) << to;
  }
}

}  // namespace
