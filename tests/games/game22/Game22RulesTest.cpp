/*
 * Makes journeys from a small table and checks that their tickets make sense and can be filled
 * from the words on offer. Three settings for the known fields run with 100 seeds each, and the
 * trace names the seed.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "games/game22/Game22Rules.h"

namespace game22 {
namespace {

TEST(Game22RulesTest, EveryTicketCanBeFilledFromItsChoices) {
  // The hours have one digit, so comparing the times as text below gives their true order; "10:00"
  // would come before "2:00".
  const std::vector<Game22MapDataModel> data{{2, 1, 1, {"a", "b", "c", "d"}},
                                             {2, 2, 1, {"1:00", "2:00", "3:00", "4:00", "5:00"}},
                                             {2, 3, 1, {"x", "y", "z"}}};
  const struct {
    float probability;
    // Four fields can be asked for. With probability 0 all 4 are; with 1 and at most 2 known, 4 -
    // 2 = 2 are; with 0.5 and at most 3 known, 1 to 4 are.
    int maxKnown, least, most;  // fields that are asked for
  } cases[] = {{0, 2, 4, 4}, {1, 2, 2, 2}, {0.5f, 3, 1, 4}};
  for (const auto& [probability, maxKnown, least, most] : cases)
    for (uint64_t seed = 0; seed < 100; ++seed) {
      SCOPED_TRACE(seed);
      Game22RoundConfig row;
      row.TpyeId = 2;
      row.TotalCount = row.RightCount = 3;
      row.Sub1DataId = row.Sub2DataId = row.Sub3DataId = 1;
      // Four words are offered and two of them used, so the other two only mislead.
      row.Sub1TotalCount = row.Sub2TotalCount = 4;
      row.Sub1UsingCount = row.Sub2UsingCount = 2;
      row.KnownProbability = probability;
      row.MaxKnown = maxKnown;
      ASSERT_EQ(row.Fault(), "");
      engine::Random chance(seed);
      const Game22Journeys made = MakeJourneys(row, data, chance);
      std::set<std::string> marks, sites, times;
      for (const Game22Ticket& ticket : made.tickets) {
        marks.insert(ticket.TextList[kMark]);
        sites.insert({ticket.TextList[kFrom], ticket.TextList[kTo]});
        times.insert({ticket.TextList[kStart], ticket.TextList[kArrival]});
        EXPECT_NE(ticket.TextList[kFrom], ticket.TextList[kTo]);
        EXPECT_LT(ticket.TextList[kStart], ticket.TextList[kArrival]);
        const auto asked = std::count(ticket.IsShows.begin(), ticket.IsShows.end(), false);
        EXPECT_TRUE(asked >= least && asked <= most) << asked;
      }
      EXPECT_EQ(marks.size(), 3u);
      // A used word must be offered exactly once: missing, it couldn't be chosen, and twice, it
      // would be there as two choices.
      for (const auto& [used, offered] : {std::pair{&sites, &made.sites}, {&times, &made.times}}) {
        EXPECT_EQ(used->size(), 2u);
        for (const std::string& word : *used)
          EXPECT_EQ(std::count(offered->begin(), offered->end(), word), 1) << word;
      }
      EXPECT_EQ(std::set<int>(made.order.begin(), made.order.end()), (std::set{0, 1, 2}));
    }
}

}  // namespace
}  // namespace game22
