/*
 * Feeds server records to the friend list and sets counts of unread messages, then checks the
 * order of friends and the marks. Receive wraps a record as a reply and hands it to
 * MessageProcessor, so the managers get it by way of their message handlers. FriendManager and
 * MessageMarks keep their state outside the fixture, and later steps of a test build on what
 * earlier ones left there.
 */
#include "engine/services/Preferences.h"
#include "net/MessageProcessor.h"
#include "net/protocol/wrappers.pb.h"
#include "share/BadgeManager.h"
#include "share/FriendManager.h"
#include "share/MessageMarks.h"
#include "tests/net/AppTest.h"
#include "ui/NodeManager.h"

namespace {

class PeopleTest : public AppTest {
 protected:
  void SetUp() override {
    AppTest::SetUp();
    BundleManager::Instance().LoadFace();
    FriendManager::Instance().Init();
  }
  template <class Record>
  static void Receive(const Record& record) {
    // Takes the place of the socket: the record is wrapped and analysed as an incoming message,
    // and the short wait lets what it sets off run.
    MessageProcessor::AnalysisMessage(wire::WrapReply(record));
    Pass(0.1);
  }
  static wire::FriendlyInfo Friend(const std::string& id, bool isTop) {
    wire::FriendlyInfo info;
    info.set_user_id(id);
    info.set_is_top(isTop);
    info.set_friendly_type(wire::ME_FOLLOW);
    return info;
  }
  // Joins the ids without a separator, which is clear only while each id is a single character.
  static std::string Order() {
    std::string ids;
    for (const auto& each : FriendManager::Instance().Friends()) ids += each.user_id();
    return ids;
  }
};

// Pinned friends stand first and the rest keep their order: 3 and 5 are pinned, so the list reads
// "351246". The second record for 4 adds no second entry.
TEST_F(PeopleTest, FriendsStayInOrderWhileTheyArePinnedAddedAndDeleted) {
  FriendManager& friends = FriendManager::Instance();
  wire::GetFriendlyList_S2C list;
  for (int i = 1; i <= 6; ++i)
    *list.add_friendly_info_list() = Friend(std::to_string(i), i == 3 || i == 5);
  *list.add_friendly_info_list() = Friend("4", false);
  Receive(list);
  EXPECT_EQ(Order(), "351246");
  // Without its pin, 3 falls behind 5 and returns to its place between 2 and 4.
  friends.OperateFriendTopStatus("3", false);
  EXPECT_EQ(Order(), "512346");

  std::string told;
  friends.friendshipChanged.Add(&Stage::Lasting(), [&](const std::string& id, bool isFriend) {
    told += (isFriend ? "+" : "-") + id;
  });
  wire::AddFriend_S2C added;
  // 7 is new, while 1 is on the list already.
  for (const char* id : {"7", "1"}) {
    auto& result = *added.add_add_friend_result();
    result.set_is_success(true);
    *result.mutable_friendly_info() = Friend(id, false);
  }
  // 8 only follows the user, which does not make a friend: it is neither listed nor told of. The
  // same holds for the failed result after it.
  auto& oneSided = *added.add_add_friend_result();
  oneSided.set_is_success(true);
  *oneSided.mutable_friendly_info() = Friend("8", false);
  oneSided.mutable_friendly_info()->set_friendly_type(wire::FOLLOW_ME);
  added.add_add_friend_result()->set_is_success(false);
  Receive(added);
  EXPECT_EQ(Order(), "5123467") << "who was one already has no second place";
  // The event also comes for 1, though the list did not grow by it.
  EXPECT_EQ(told, "+7+1");
}

// Only a count above the one last seen is new: with 3 left, 4 unread messages raise the dot, but 3
// or 1 do not.
TEST_F(PeopleTest, DotsTellOfMoreThanTheUserHasLeft) {
  using Group = MessageMarks::Group;
  const struct {
    int left, unread;
    bool isNew;
  } cases[] = {{0, 0, false}, {0, 1, true}, {3, 3, false}, {3, 4, true}, {3, 1, false}};
  for (const auto& each : cases) {
    MessageMarks::Seen(Group::Friend, each.left);
    MessageMarks::Count(Group::Friend, each.unread);
    EXPECT_EQ(MessageMarks::IsAnyNew(), each.isNew) << each.left << " " << each.unread;
  }
  MessageMarks::Count(Group::Friend, 9);
  MessageMarks::SetCounts(1, 0);
  EXPECT_TRUE(MessageMarks::IsTabMarked());
  // Takes the mark off the tab but keeps the counts: 9 unread against the 3 left by the last case
  // are still new.
  MessageMarks::Forget();
  EXPECT_FALSE(MessageMarks::IsTabMarked()) << "nobody is signed in";
  EXPECT_TRUE(MessageMarks::IsAnyNew()) << "for the same user's next login";
}

}  // namespace
