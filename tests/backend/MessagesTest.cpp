/*
 * Follows system messages through their life: gifts that are listed, taken or expired, and weekly
 * reports that are made, replaced and deleted. List and Take ask as the user whose token is set,
 * so a test changes user by changing the token. Pass lets days go by, after which a long wait also
 * needs a new sign-in.
 */
#include "net/protocol/content.pb.h"
#include "net/protocol/social.pb.h"
#include "tests/backend/PlaysFixture.h"

namespace {

class MessagesTest : public PlaysFixture {
 protected:
  static constexpr double kDay = 24 * 3600;
  std::vector<wire::SystemMessage> List(std::initializer_list<wire::SystemMessageTypeEnum> types,
                                        int page = 1, int count = 50) {
    wire::SystemMessageList_C2S request;
    for (const auto type : types) request.add_message_type(type);
    request.set_page(page);
    request.set_page_count(count);
    const auto reply = Ask<wire::SystemMessageList_S2C>(request);
    return {reply.system_message_list().begin(), reply.system_message_list().end()};
  }
  wire::ReceiveGifts_S2C Take(int message) {
    wire::ReceiveGifts_C2S request;
    request.set_system_message_id(message);
    return Ask<wire::ReceiveGifts_S2C>(request);
  }
  // Opens a new connection after the jump in time; the old one is closed by emplace.
  void Pass(double seconds) {
    Frame(seconds);
    socket.emplace(server->SocketPort());
  }
};

TEST_F(MessagesTest, AGiftIsTakenOnceAndInTime) {
  const auto gifts = List({wire::SYSTEM_MESSAGE_WITH_GIFT});
  ASSERT_EQ(gifts.size(), 1u);
  const int id = gifts[0].id();
  EXPECT_TRUE(Take(id).result());
  EXPECT_FALSE(Take(id).result());
  EXPECT_TRUE(List({wire::SYSTEM_MESSAGE_WITH_GIFT})[0].is_received());
  const auto points =
      Ask<wire::RequestInvitePointsDetails_S2C>(wire::RequestInvitePointsDetails_C2S());
  EXPECT_EQ(points.points_value(), 50);

  // Another machine code gives another user, whose gift has not been taken yet.
  const auto signIn = [this] { token = Token(LogIn(3, {{"machineCode", "another"}})); };
  signIn();
  const int late = List({wire::SYSTEM_MESSAGE_WITH_GIFT})[0].id();
  // The gift stays in the list after 31 days, but marked as expired, and can no longer be taken.
  Pass(31 * kDay);
  signIn();
  EXPECT_TRUE(List({wire::SYSTEM_MESSAGE_WITH_GIFT})[0].is_expired());
  EXPECT_FALSE(Take(late).result());
}

TEST_F(MessagesTest, OnlyTheLastWeekOfTrainingIsReportedOnceAlsoAfterItWasDeleted) {
  const auto weeks = [this] { return List({wire::SYSTEM_MESSAGE_WEEKLY_GENERATE}); };
  Settle(Start(2, 1), 120);
  EXPECT_TRUE(weeks().empty());
  Pass(7 * kDay);
  ASSERT_EQ(weeks().size(), 1u);
  const int first = weeks()[0].id();
  Settle(Start(2, 1), 120);
  Pass(7 * kDay);
  token = Visitor();
  ASSERT_EQ(weeks().size(), 1u);
  // Still one report, but with a new id: the second week has replaced the first.
  EXPECT_NE(weeks()[0].id(), first);
  wire::DelSystemMessage_C2S request;
  request.set_message_id(weeks()[0].id());
  EXPECT_TRUE(Ask<wire::DelSystemMessage_S2C>(request).is_success());
  EXPECT_FALSE(Ask<wire::DelSystemMessage_S2C>(request).is_success());
  // Asking for the list must not make the deleted report again.
  EXPECT_TRUE(weeks().empty());
}

}  // namespace
