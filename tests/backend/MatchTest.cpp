#include "net/protocol/content.pb.h"
#include "net/protocol/social.pb.h"
#include "tests/backend/PlaysFixture.h"

namespace {

class MatchTest : public PlaysFixture {
 protected:
  std::string Own(wire::RankType type, int id) {
    wire::RankList_C2S request;
    request.set_rank_type(type);
    request.set_rank_id(id);
    request.set_page(1);
    request.set_page_count(10);
    return Ask<wire::RankList_S2C>(request).current_user().num();
  }
};

// The test clock starts on a Friday.
TEST_F(MatchTest, TheBestPlayOfEachDayCounts) {
  constexpr int kFriday = 5, kSaturday = 6;
  Settle(Start(2, 1, wire::BRAIN_ACTIVE), 500);
  const auto worse = Settle(Start(2, 1, wire::BRAIN_ACTIVE), 300);
  EXPECT_EQ(worse.history_max_score_in_brain_active(), 500);
  EXPECT_EQ(Settle(Start(2, 1, wire::BRAIN_ACTIVE), 800).history_max_score_in_brain_active(), 500)
      << "what there was to beat";
  Settle(Start(2, 1, wire::CHALLENGE), 5000);  // is no play of the match
  EXPECT_EQ(Own(wire::BRAIN_ACTIVE_TODAY, kFriday), "800");
  Frame(24 * 3600);
  Settle(Start(5, 1, wire::BRAIN_ACTIVE), 200);
  EXPECT_EQ(Own(wire::BRAIN_ACTIVE_TODAY, kSaturday), "200");
  EXPECT_EQ(Own(wire::BRAIN_ACTIVE_WEEK, 0), "1000");
  Frame(7 * 24 * 3600);
  EXPECT_EQ(Own(wire::BRAIN_ACTIVE_WEEK, 0), "-1");
  EXPECT_EQ(Own(wire::BRAIN_ACTIVE_WEEK, -1), "1000");
}

}  // namespace
