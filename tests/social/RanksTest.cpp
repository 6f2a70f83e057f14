#include <gtest/gtest.h>

#include "social/ranks/RankInfoItem.h"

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
      {wire::BRAIN_ACTIVE_WEEK, 0, true, "100+"},  {wire::BRAIN_ACTIVE_WEEK, 8, false, "8"}};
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

}  // namespace
