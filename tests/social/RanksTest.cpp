#include "engine/controls/ScrollView.h"
#include "net/MessageProcessor.h"
#include "net/protocol/wrappers.pb.h"
#include "social/ranks/RankInfoItem.h"
#include "social/ranks/RankNode.h"
#include "social/ranks/RankPageItem.h"
#include "social/ranks/RankShareCard.h"
#include "tests/ui/UiTest.h"

namespace {

TEST(RanksTest, APlaceIsToldAsItsListDoes) {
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
  EXPECT_EQ(RankInfoItem::ScoreText(info, wire::BRAIN_ACTIVE_TODAY), "88");
}

using RankPageTest = UiTest;

TEST_F(RankPageTest, OnlyTheListThatWasChosenLastIsShown) {
  auto& page = *Template::Create("Prefab/Social/RankPage", &Stage::Pages())->Get<RankPageItem>();
  Pass(0.1);
  const auto shown = [&] {
    const auto rows = page.rankListParent->Rows();
    return rows.empty() ? "" : rows.front()->Name();
  };
  const auto receive = [](int id) {
    wire::RankList_S2C reply;
    reply.set_rank_type(wire::BRAIN_WORLD);
    reply.set_rank_id(id);
    reply.add_ranks()->set_user_id("user" + std::to_string(id));
    MessageProcessor::AnalysisMessage(wire::WrapReply(reply));
    Pass(0.1);
  };
  page.Init(wire::BRAIN_WORLD, wire::MEMORY);
  page.Init(wire::BRAIN_WORLD, wire::FOCUS);
  receive(wire::MEMORY);
  EXPECT_EQ(shown(), "");
  receive(wire::FOCUS);
  EXPECT_EQ(shown(), "user30");
  page.Init(wire::BRAIN_WORLD, wire::MEMORY);
  receive(wire::MEMORY);
  EXPECT_EQ(shown(), "user10");
  page.Init(wire::BRAIN_WORLD, wire::FOCUS);
  EXPECT_EQ(shown(), "user30") << "it is known by now";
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
  for (const float place : {1.f, 0.6f, 0.f}) {
    page.view->Get<ScrollView>()->SetPosition({0, place});
    node->PrintScreenAndShare();
    const auto rows = card.rows->Rows();
    ASSERT_GT(rows.size(), 5u);
    // It begins with the first whole one.
    const SceneObject& first = *page.rankListParent->Find(rows.front()->Name());
    const float below = page.view->WorldRect().Top() - first.WorldRect().Top();
    EXPECT_TRUE(below >= 0 && below < first.Height()) << place << ": " << below;
    EXPECT_GT(card.column->WorldRect().y, card.who->WorldRect().Top());
    Frames(2);
    EXPECT_FALSE(card.IsActive());
  }
}

}  // namespace
