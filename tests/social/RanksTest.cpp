/*
 * Checks what a list of ranks tells about a place and a score, and how its page behaves when
 * replies arrive late, are refused or come again. Replies are built as protocol messages, wrapped
 * and handed to the message processor, so they take the way of real ones without a server. After
 * that the tests let time pass, because the page needs frames to react, and then look at the rows
 * and buttons that are shown.
 */
#include "engine/controls/ScrollView.h"
#include "net/MessageProcessor.h"
#include "net/protocol/wrappers.pb.h"
#include "share/FriendManager.h"
#include "social/ranks/RankInfoItem.h"
#include "social/ranks/RankNode.h"
#include "social/ranks/RankPageItem.h"
#include "social/ranks/RankShareCard.h"
#include "tests/ui/UiTest.h"

namespace {

TEST(RanksTest, APlaceIsToldAsItsListDoes) {
  // What is written depends on the type of list. An own place of 11 is past the end of today's
  // list and gives "10+", while 150 in the list of the week gives "100+". Zero and -1 stand for no
  // place, which is "100+" in the lists of the world and the week but empty among friends. The
  // place of somebody else is given as it is.
  const struct {
    wire::RankType type;
    int place;
    bool isOwn;
    std::string text;
  } cases[] = {
      {wire::BRAIN_WORLD, 0, true, "100+"},        {wire::BRAIN_FRIENDS, 0, true, ""},
      {wire::GAME_WORLD, 64, true, "64"},          {wire::BRAIN_ACTIVE_TODAY, 7, true, "7"},
      {wire::BRAIN_ACTIVE_TODAY, 11, true, "10+"}, {wire::BRAIN_ACTIVE_WEEK, 150, true, "100+"},
      {wire::BRAIN_ACTIVE_WEEK, -1, true, "100+"}, {wire::BRAIN_ACTIVE_WEEK, 8, false, "8"}};
  for (const auto& each : cases) {
    wire::RankInfo info;
    info.set_sort(each.place);
    EXPECT_EQ(RankInfoItem::PlaceText(info, each.type, each.isOwn), each.text) << each.place;
  }
  wire::RankInfo info;
  info.set_num("88.5");
  EXPECT_EQ(RankInfoItem::ScoreText(info, wire::BRAIN_WORLD), "88.5");
  // The same score loses its fraction in a list of activity: "88.5" becomes "88".
  EXPECT_EQ(RankInfoItem::ScoreText(info, wire::BRAIN_ACTIVE_TODAY), "88");
}

using RankPageTest = UiTest;

TEST_F(RankPageTest, OnlyTheListThatWasChosenLastIsShown) {
  auto& page = *Template::Create("Prefab/Social/RankPage", &Stage::Pages())->Get<RankPageItem>();
  Pass(0.1);
  // A row bears the id of its user as its name, so the first name tells which list is shown. An
  // empty text means that there are no rows.
  const auto shown = [&] {
    const auto rows = page.rankListParent->Rows();
    return rows.empty() ? "" : rows.front()->Name();
  };
  // The user's name is made from the id of the list. FOCUS is 30, so its reply brings "user30",
  // and MEMORY, which is 10, brings "user10".
  const auto receive = [](int id) {
    wire::RankList_S2C reply;
    reply.set_rank_type(wire::BRAIN_WORLD);
    reply.set_rank_id(id);
    reply.add_ranks()->set_user_id("user" + std::to_string(id));
    MessageProcessor::AnalysisMessage(wire::WrapReply(reply));
    Pass(0.1);
  };
  page.Init(wire::BRAIN_WORLD, wire::MEMORY);
  // The second choice is made before the first is answered. The reply for MEMORY then comes too
  // late and must leave the page empty.
  page.Init(wire::BRAIN_WORLD, wire::FOCUS);
  receive(wire::MEMORY);
  EXPECT_EQ(shown(), "");
  receive(wire::FOCUS);
  EXPECT_EQ(shown(), "user30");
  page.Init(wire::BRAIN_WORLD, wire::MEMORY);
  receive(wire::MEMORY);
  EXPECT_EQ(shown(), "user10");
  page.Init(wire::BRAIN_WORLD, wire::FOCUS);
  // No reply is fed after this change, so the row has to come from what the page kept of the
  // earlier one.
  EXPECT_EQ(shown(), "user30") << "it is known by now";
}

TEST_F(RankPageTest, WhichGamesHaveAListIsAskedForUntilItIsKnown) {
  auto* node = NodeManager::OpenNode<RankNode>();
  ASSERT_TRUE(node);
  const auto receive = [](wire::RankType type, int id) {
    wire::RankList_S2C list;
    list.set_rank_type(type);
    list.set_rank_id(id);
    list.add_ranks()->set_user_id("5");
    MessageProcessor::AnalysisMessage(wire::WrapReply(list));
    Pass(0.5);
  };
  receive(wire::BRAIN_WORLD, wire::BRAIN_SUM);
  node->tabFriends->SetOn(true);
  receive(wire::BRAIN_FRIENDS, wire::BRAIN_SUM);
  Tap(*node->btnSwitch);
  Pass(0.5);
  Tap(*node->challengeTab);
  Pass(0.5);
  // A refusal names the request it answers by proto_id. That is how the page learns that its
  // question for the games has failed and offers the button to ask again.
  wire::CommonResult_S2C refusal;
  refusal.set_proto_id(wire::GET_GAME_ID_LIST_C2S);
  refusal.set_result(false);
  refusal.set_code(wire::ERROR_PARAM);
  MessageProcessor::AnalysisMessage(wire::WrapReply(refusal));
  Pass(0.5);
  const RankPageItem& page = *node->rankPageItem;
  EXPECT_TRUE(page.silence->btnAgain->IsActive());
  // A changed friendship must not take the button away, or people would be left with neither a
  // list nor a way to ask for it.
  FriendManager::Instance().friendshipChanged("5", true);
  Pass(0.5);
  EXPECT_TRUE(page.silence->btnAgain->IsActive()) << "there is no list yet that could change";

  Tap(*page.silence->btnAgain);
  wire::GetGameIdList_S2C games;
  games.set_rank_type(wire::GAME_FRIENDS);
  // The list of games comes first and names game 2; the ranks that follow are for that id. The
  // user "5" is among them.
  games.add_game_id_list(2);
  MessageProcessor::AnalysisMessage(wire::WrapReply(games));
  receive(wire::GAME_FRIENDS, 2);
  EXPECT_TRUE(page.selfRankItem->IsActive());
  EXPECT_FALSE(page.silence->IsActive());
}

TEST_F(RankPageTest, ASharedListHasTheRowsInSight) {
  auto* node = NodeManager::OpenNode<RankNode>();
  ASSERT_TRUE(node);
  wire::RankList_S2C reply;
  reply.set_rank_type(wire::BRAIN_WORLD);
  reply.set_rank_id(wire::BRAIN_SUM);
  for (int i = 1; i <= 40; ++i) reply.add_ranks()->set_user_id(std::to_string(i));
  MessageProcessor::AnalysisMessage(wire::WrapReply(reply));
  Pass(0.5);
  const RankShareCard& card = *node->shareCard;
  const RankPageItem& page = *node->rankPageItem;
  // Both ends of the list and a place between them, where a row may be cut by the edge of the
  // view.
  for (const float place : {1.f, 0.6f, 0.f}) {
    page.view->Get<ScrollView>()->SetPosition({0, place});
    node->PrintScreenAndShare();
    const auto rows = card.rows->Rows();
    ASSERT_GT(rows.size(), 5u);
    // It begins with the first whole one.
    const SceneObject& first = *page.rankListParent->Find(rows.front()->Name());
    // Heights grow upwards, so this is how far the row begins beneath the edge of the view. Below
    // zero the row would be cut off; a whole height or more would mean that a row in sight was
    // left out.
    const float below = page.view->WorldRect().Top() - first.WorldRect().Top();
    EXPECT_TRUE(below >= 0 && below < first.Height()) << place << ": " << below;
    EXPECT_GT(card.column->WorldRect().y, card.who->WorldRect().Top());
    // The card is there just for the picture and is hidden again within two frames, so its rows
    // are measured before these pass.
    Frames(2);
    EXPECT_FALSE(card.IsActive());
  }
}

}  // namespace
