/*
 * Covers following other users, the ranking among friends, reports on photos and recommended
 * strangers. Several tests play two accounts over one connection by swapping the fixture's token,
 * which works because the server goes by the token in a message. What other users do in return
 * arrives as a push after the clock has moved.
 */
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
  // A limit of 0 doesn't mean an empty list: the entry of a follower is found with it.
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
    if (occasion != wire::DAILY_TRAIN_RECOMMEND) return Ask<wire::FriendsRecommend_S2C>(request);
    socket->Send(token, request);
    // This reply also shows that the server has taken the request before it on the same
    // connection. Only then may the clock move, or the wait for the recommendation could begin
    // after the step and Read would find nothing.
    Ask<wire::GetUserInfo_S2C>(wire::GetUserInfo_C2S());  // is answered first
    Frame(3);
    return TestSocket::As<wire::FriendsRecommend_S2C>(socket->Read());
  }
};

TEST_F(FriendsTest, WhoIsAddedAddsBackAndIsTold) {
  const std::string bear = "9000002";
  const auto added = Add(bear);
  EXPECT_TRUE(added.is_success());
  EXPECT_EQ(added.friendly_info().user_id(), bear);
  // Following isn't mutual at first; the bear follows back within the ten seconds below.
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
  // Asking with the token ties the new connection to the account, so that the push about being
  // added can reach it.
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

TEST_F(FriendsTest, WhoeverHasAScoreIsRankedUnlessThatIsTheUserAlone) {
  // The scores in order, then the user's own: "120 90 own 120" is two rows and the user's 120.
  // Without rows only "own 120" is left.
  const auto ranked = [this](int game) {
    wire::RankList_C2S request;
    request.set_rank_type(wire::GAME_FRIENDS);
    request.set_rank_id(game);
    request.set_page(1);
    request.set_page_count(100);
    const auto reply = Ask<wire::RankList_S2C>(request);
    std::string places;
    for (const auto& row : reply.ranks()) places += row.num() + " ";
    return places + "own " + reply.current_user().num();
  };
  const std::string own = token;
  const std::string other = token = Token(LogIn(3, {{"machineCode", "another"}}));
  const std::string otherId =
      Ask<wire::GetUserInfo_S2C>(wire::GetUserInfo_C2S()).user_info().user_id();
  token = own;
  Settle(Start(5, 1), 120);
  EXPECT_EQ(ranked(5), "own 120");
  EXPECT_TRUE(Add(otherId).is_success());
  // A friend without a score in this game doesn't count as company, so the list stays empty.
  EXPECT_EQ(ranked(5), "own 120");
  token = other;
  // The order matters for the last check: game 5 has to be the latest one played.
  for (const int game : {2, 5}) Settle(Start(game, 1), 90);
  token = own;
  EXPECT_EQ(ranked(5), "120 90 own 120");
  // The user hasn't played game 2, so the friend's row stands alone and the own score is 0.
  EXPECT_EQ(ranked(2), "90 own 0");

  wire::GetGameIdList_C2S games;
  games.set_rank_type(wire::GAME_FRIENDS);
  EXPECT_EQ(Ask<wire::GetGameIdList_S2C>(games).game_id_list(0), 5) << "played last";
}

TEST_F(FriendsTest, AReportNamesOnePhotoAndIsRemembered) {
  const std::string own = token, other = Token(LogIn(3, {{"machineCode", "another"}}));
  std::string owners[2];
  for (const int i : {0, 1}) {
    token = i ? other : own;
    owners[i] = Ask<wire::GetUserInfo_S2C>(wire::GetUserInfo_C2S()).user_info().user_id();
    wire::AddGalleryImage_C2S add;
    // Both upload the same file name, so a report that went by the name instead of the image id
    // would mark both photos.
    add.add_img_urls("a.png");
    Ask<wire::AddGalleryImage_S2C>(add);
  }
  Frame(61);  // they are reviewed
  const auto photo = [this](const std::string& owner) {
    wire::RequestGallery_C2S request;
    request.set_user_id(owner);
    return Ask<wire::RequestGallery_S2C>(request).images(0);
  };
  token = own;
  wire::Report_C2S report;
  report.set_type(wire::REPORT_TYPE_IMAGE);
  report.set_record_id(photo(owners[1]).image_id());
  EXPECT_TRUE(Ask<wire::CommonResult_S2C>(report).result());
  EXPECT_TRUE(photo(owners[1]).is_report());
  EXPECT_FALSE(photo(owners[0]).is_report());
  token = other;
  EXPECT_FALSE(photo(owners[1]).is_report()) << "only who has reported it is told";
}

TEST_F(FriendsTest, StrangersAreRecommendedOnceAWeekForEachOccasion) {
  const auto first = Recommended(wire::DAILY_TRAIN_RECOMMEND);
  ASSERT_EQ(first.friendly_info_list_size(), 6);
  // The same occasion brings nobody again within the week, while another one has its own count.
  EXPECT_EQ(Recommended(wire::DAILY_TRAIN_RECOMMEND).friendly_info_list_size(), 0);
  EXPECT_GT(Recommended(wire::FIRST_VISIT_RANK).friendly_info_list_size(), 0);
  const std::string friendId = first.friendly_info_list(0).user_id();
  Add(friendId);
  Frame(7 * 24 * 3600);
  // A new connection has none of the pushes that the week may have left unread on the old one,
  // where Recommended would take them for its reply.
  socket.emplace(server->SocketPort());
  for (const auto occasion : {wire::DAILY_TRAIN_RECOMMEND, wire::USER_INITIATIVE_RECOMMEND}) {
    const auto people = Recommended(occasion);
    EXPECT_GT(people.friendly_info_list_size(), 0);
    for (const auto& each : people.friendly_info_list()) EXPECT_NE(each.user_id(), friendId);
  }
}

}  // namespace
