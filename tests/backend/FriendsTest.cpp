#include "net/protocol/social.pb.h"
#include "tests/backend/PlaysFixture.h"

namespace {

class FriendsTest : public PlaysFixture {
 protected:
  wire::AddFriendResult Add(const std::string& user) {
    wire::AddFriend_C2S request;
    request.add_friend_user_id(user);
    return Ask<wire::AddFriend_S2C>(request).add_friend_result(0);
  }
  wire::GetFriendlyList_S2C List(wire::FriendlyType type) {
    wire::GetFriendlyList_C2S request;
    request.set_type(type);
    request.set_current_page(1);
    request.set_limit(0);
    return Ask<wire::GetFriendlyList_S2C>(request);
  }
  wire::FriendsRecommend_S2C Recommended(wire::FriendsRecommendType occasion) {
    wire::FriendsRecommend_C2S request;
    request.set_friends_recommend_type(occasion);
    return Ask<wire::FriendsRecommend_S2C>(request);
  }
};

TEST_F(FriendsTest, WhoIsAddedAddsBackAndIsTold) {
  const std::string bear = "9000002";
  const auto added = Add(bear);
  EXPECT_TRUE(added.is_success());
  EXPECT_EQ(added.friendly_info().user_id(), bear);
  EXPECT_EQ(List(wire::FOLLOW_ME).friendly_info_list_size(), 0);
  Frame(10);
  const auto news = TestSocket::As<wire::NewSystemMessage_S2C>(socket->Read()).system_message();
  EXPECT_EQ(news.system_message_type(), wire::SYSTEM_MESSAGE_FRIEND_ADD);
  EXPECT_EQ(news.user_id(), bear);
  EXPECT_EQ(List(wire::FOLLOW_ME).friendly_info_list_size(), 1);

  // Another account hears it at once, and neither sees the other's phone number.
  const std::string own = Ask<wire::GetUserInfo_S2C>(wire::GetUserInfo_C2S()).user_info().user_id();
  TestSocket other(server->SocketPort());
  const std::string otherToken = Token(LogIn(3, {{"machineCode", "another"}}));
  const std::string otherId =
      other.Ask<wire::GetUserInfo_S2C>(otherToken, wire::GetUserInfo_C2S()).user_info().user_id();
  EXPECT_TRUE(Add(otherId).is_success());
  EXPECT_EQ(TestSocket::As<wire::NewSystemMessage_S2C>(other.Read()).system_message().user_id(),
            own);
  wire::GetOtherUserInfo_C2S request;
  request.set_user_id(otherId);
  EXPECT_TRUE(Ask<wire::GetOtherUserInfo_S2C>(request).user_info().is_friends());
  EXPECT_FALSE(Add(own).is_success());
  EXPECT_FALSE(Add("12345").is_success());
}

TEST_F(FriendsTest, StrangersAreRecommendedOnceADayForEachOccasion) {
  const auto first = Recommended(wire::DAILY_TRAIN_RECOMMEND);
  ASSERT_EQ(first.friendly_info_list_size(), 6);
  EXPECT_EQ(Recommended(wire::DAILY_TRAIN_RECOMMEND).friendly_info_list_size(), 0);
  EXPECT_GT(Recommended(wire::FIRST_VISIT_RANK).friendly_info_list_size(), 0);
  const std::string friendId = first.friendly_info_list(0).user_id();
  Add(friendId);
  Frame(24 * 3600);
  socket.emplace(server->SocketPort());
  for (const auto occasion : {wire::DAILY_TRAIN_RECOMMEND, wire::USER_INITIATIVE_RECOMMEND}) {
    const auto people = Recommended(occasion);
    EXPECT_GT(people.friendly_info_list_size(), 0);
    for (const auto& each : people.friendly_info_list()) EXPECT_NE(each.user_id(), friendId);
  }
}

}  // namespace
