// The friends pages where answers cross, repeat or are missing.
#include "engine/controls/ScrollView.h"
#include "engine/controls/TextField.h"
#include "engine/draw/SceneRenderer.h"
#include "engine/services/Jobs.h"
#include "engine/services/Preferences.h"
#include "net/MessageProcessor.h"
#include "net/protocol/wrappers.pb.h"
#include "share/FriendManager.h"
#include "social/friends/DeleteFriendsBar.h"
#include "social/friends/FriendItem.h"
#include "social/friends/FriendListPnl.h"
#include "social/friends/FriendNode.h"
#include "social/friends/FriendRecommendNode.h"
#include "social/friends/FriendSearchPnl.h"
#include "social/friends/InvitedNumbers.h"
#include "tests/engine/services/TempData.h"
#include "tests/engine/services/TestServer.h"
#include "tests/ui/UiTest.h"

namespace {

// Gives replies straight to the message processor. People differ only by their number, which is
// also the name of their row, so lists can be compared as short texts.
class FriendsTest : public UiTest {
 protected:
  TempFolder folder;
  void SetUp() override {
    Preferences::Reload();
    UiTest::SetUp();
    FriendManager::Instance().Init();
  }
  static wire::FriendlyInfo Person(int id, bool isFriend = false) {
    wire::FriendlyInfo person;
    person.set_user_id(std::to_string(id));
    person.set_friendly_type(wire::ME_FOLLOW);
    // Being a friend rests on this flag alone, as the type is the same for everybody here.
    person.set_is_follow(isFriend);
    return person;
  }
  static void Receive(const google::protobuf::Message& reply) {
    MessageProcessor::AnalysisMessage(wire::WrapReply(reply));
    Pass(0.2);
  }
  // Joins the names without a gap, which is clear only while the ids have one digit: "34" means
  // rows 3 and 4.
  static std::string Names(const RowList& list) {
    std::string names;
    for (const SceneObject* row : list.Rows()) names += row->Name();
    return names;
  }
};

TEST_F(FriendsTest, OnlyTheTextThatStandsThereIsAnswered) {
  auto& page = *NodeManager::OpenNode<FriendNode>();
  const auto reply = [](int page, std::initializer_list<int> people) {
    wire::FindFriend_S2C found;
    found.set_type(wire::FIND);
    found.set_page(page);
    for (const int each : people) *found.add_user_info_list() = Person(each);
    return found;
  };
  const RowList& results = *page.friendSearchPnl->results;
  page.GetTargetTypeFriend("a");
  page.GetTargetTypeFriend("ab");
  // The reply carries no search text, so answers are matched by their order: the first belongs to
  // "a", which "ab" has replaced by now.
  Receive(reply(1, {1, 2}));
  EXPECT_EQ(Names(results), "") << "for the first text";
  Receive(reply(1, {3}));
  EXPECT_EQ(Names(results), "3");
  page.GetTargetTypeFriend("ab ");  // the field was left once more
  // The blank at the end makes no new search, so nothing is being waited for and this answer is
  // dropped.
  Receive(reply(1, {3, 4}));
  EXPECT_EQ(Names(results), "3");

  page.GetTargetTypeFriend("b");
  page.inpFindRequirement->Focus();
  // Leaves an unfinished composition in the field. After the cancel, losing the focus must not
  // turn it into text.
  page.inpFindRequirement->Compose("bao", 3);
  page.CancelSearch();
  page.inpFindRequirement->LeaveFocus();
  EXPECT_EQ(page.inpFindRequirement->GetText(), "");
  // The answer for "b" comes after the cancel and must not bring the results back.
  Receive(reply(1, {5}));
  Pass(0.5);
  EXPECT_FALSE(page.friendSearchPnl->IsActive());
  page.GetTargetTypeFriend("b");
  EXPECT_EQ(Names(results), "") << "nothing is left of the earlier search";
}

TEST_F(FriendsTest, PhotosAreFetchedOnceAndOnlyOfThoseInSight) {
  std::mutex lock;
  std::map<std::string, int> asked;
  const std::string photo = Picture(600, 600).EncodePng();
  TestServer server([&](const TestServer::Request& request) {
    // Cuts the path out of the request line: from "GET /7 HTTP" it skips the five characters "GET
    // /" and stops at " HTTP", which leaves "7".
    const std::string name = request.head.substr(5, request.head.find(" HTTP") - 5);
    std::lock_guard hold(lock);
    ++asked[name];
    request.Reply("200 OK", photo);
  });
  Stage::Outside().draw = [] { SceneRenderer::Update(); };
  Stage::Outside().jobs = Jobs::RunPosted;
  wire::GetFriendlyList_S2C list;
  for (int i = 1; i <= 100; ++i) {
    wire::FriendlyInfo& person = *list.add_friendly_info_list() = Person(i, true);
    // The address ends in the user id, so the names the server counts are the names of the rows.
    person.set_head_img_url(server.Url("/" + person.user_id()));
  }
  Receive(list);

  // Kept over both visits, so a photo fetched again on the second visit would make its count 2 and
  // differ from the 1 noted here.
  std::map<std::string, int> seen;
  for (int visit = 1; visit <= 2; ++visit) {
    SCOPED_TRACE(visit);
    auto& page = *NodeManager::OpenNode<FriendNode>();
    Pass(1);
    const RowList& friends = *page.friendListPnl->rtfListParent;
    const Rect sight = page.friendListPnl->Host().WorldRect();
    const auto look = [&] {
      for (SceneObject* row : friends.Rows()) {
        const auto* head = row->Get<FriendItem>()->head.Get();
        // Rows out of sight are not noted, so a request for one of their photos breaks the
        // comparison below.
        if (!head->Host().WorldRect().Overlaps(sight)) continue;
        seen[row->Name()] = 1;
        const SpriteRef& shown = head->headImg->GetSprite();
        // The photo is 600 wide and has to be reduced to the 100 of its place; a missing picture
        // counts as 0 and fails.
        EXPECT_EQ(shown ? shown->width : 0, 100) << row->Name() << ": as large as its place";
      }
    };
    look();
    EXPECT_GT(seen.size(), 3U);
    EXPECT_EQ(asked, seen);
    // Jumps to the lower end; the photos of those passed over on the way must not be fetched.
    page.friendListPnl->Find<ScrollView>("view")->SetPosition({0, 0});
    Pass(1);
    look();
    EXPECT_GT(seen.size(), 10U);
    EXPECT_EQ(asked, seen);
    page.Close();
    Pass(1);
  }
}

TEST_F(FriendsTest, WhoIsChosenForRemovalIsNotCovered) {
  wire::GetFriendlyList_S2C list;
  for (int i = 1; i <= 20; ++i) *list.add_friendly_info_list() = Person(i, true);
  Receive(list);
  const FriendListPnl& page = *NodeManager::OpenNode<FriendNode>()->friendListPnl;
  Pass(1);
  page.view->SetPosition({0, 0});
  const SceneObject& last = *page.rtfListParent->Rows().back();
  const Vec2 place = last.WorldRect().Center();
  Down(place);
  // Held this long, the press chooses the person and opens the bar for removal.
  Pass(1.3);
  Up(place);
  EXPECT_TRUE(page.deletion->IsChosen("20"));
  // The lower edge of the row has to lie above the upper edge of the bar.
  EXPECT_GT(last.WorldRect().y, page.deletion->Host().WorldRect().Top());
  page.deletion->Close();
  Pass(1);
  // With the bar closed the list must return to exactly where it was.
  EXPECT_EQ(last.WorldRect().Center(), place);
}

TEST_F(FriendsTest, RecommendationsCoverNothingAndCloseWhenAllAreFriends) {
  wire::FriendsRecommend_S2C recommended;
  recommended.set_friends_recommend_type(wire::DAILY_TRAIN_RECOMMEND);
  // 1 and 2 are not friends yet, 3 to 6 are, so two additions complete the list.
  for (int i = 1; i <= 6; ++i) *recommended.add_friendly_info_list() = Person(i, i > 2);
  Node* invitation = NodeManager::OpenFloatNode("FriendInviteNode");
  Receive(recommended);
  Pass(1);
  // While the invitation is open the recommendations stay away; the same reply is given again once
  // it has closed.
  EXPECT_FALSE(NodeManager::GetNode<FriendRecommendNode>());
  invitation->Close();
  Receive(recommended);
  Pass(1);
  auto* node = NodeManager::GetNode<FriendRecommendNode>();
  ASSERT_TRUE(node);
  EXPECT_TRUE(node->BtnAddAllFriend->IsActive());
  for (int i = 1; i <= 2; ++i) {
    // Time passes before the check, so a node that closed after the first of two additions would
    // be gone by now.
    Pass(1);
    EXPECT_TRUE(NodeManager::GetNode<FriendRecommendNode>()) << i;
    wire::AddFriend_S2C added;
    auto& result = *added.add_add_friend_result();
    result.set_is_success(true);
    *result.mutable_friendly_info() = Person(i, true);
    Receive(added);
  }
  Pass(1);
  EXPECT_FALSE(NodeManager::GetNode<FriendRecommendNode>());
}

TEST_F(FriendsTest, ANumberIsInvitedOnceWhateverOthersItResembles) {
  // Country code, blanks, dashes and brackets fall away. The last number also begins with 86, but
  // without a plus or 00 before it these are ordinary digits and stay.
  const struct {
    std::string written, plain;
  } cases[] = {{"13800000001", "13800000001"},
               {"+86 138-0000-0001", "13800000001"},
               {"0086 (138) 0000 0001", "13800000001"},
               {"86300012", "86300012"}};
  for (const auto& each : cases) EXPECT_EQ(InvitedNumbers::Plain(each.written), each.plain);
  InvitedNumbers::Add("13800000001");
  InvitedNumbers::Add("13900000002");
  EXPECT_TRUE(InvitedNumbers::Has("13800000001"));
  EXPECT_TRUE(InvitedNumbers::Has("13900000002"));
  // The first digits, the last digits, a piece from the middle and nothing at all: each occurs in
  // an invited number, yet only a whole number may match.
  for (const char* part : {"1380000000", "3800000001", "38", ""})
    EXPECT_FALSE(InvitedNumbers::Has(part)) << part;
}

}  // namespace
