#include "net/MessageProcessor.h"
#include "net/protocol/wrappers.pb.h"
#include "social/ranks/RankInfoItem.h"
#include "social/ranks/RankPageItem.h"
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

}  // namespace
