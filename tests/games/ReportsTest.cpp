// What is sent of a play, and charted: the records of its rounds, and what follows from them.
#include <google/protobuf/text_format.h>

#include "game/SingleGamePlayer.h"
#include "games/game23/Game23CheckPointDataModel.h"
#include "games/game25/Game25CheckPointDataModel.h"
#include "games/game26/Game26CheckPointDataModel.h"
#include "games/game28/Game28CheckPointDataModel.h"
#include "games/game32/Game32CheckPointDataModel.h"
#include "games/game33/Game33CheckPointDataModel.h"
#include "games/game36/Game36CheckPointDataModel.h"
#include "games/game40/Game40CheckPointDataModel.h"
#include "tests/ui/UiTest.h"

namespace {

// Each parameter is the number of a game, so each game passes or fails on its own.
class ReportsTest : public UiTest, public testing::WithParamInterface<int> {};

// Wraps the models, which are different types, in functions of one signature, so that the table
// below can hold them as plain pointers. Each text stands for the record of one round, and the
// result is the report as one line of text.
template <class Model>
std::string Report(const std::vector<std::string>& rounds, int wrongs, float seconds) {
  Model model;
  GameRoundConfig round;
  google::protobuf::TextFormat::Parser parser;
  // The texts name just the fields that matter to a case; a record with required fields left unset
  // is still accepted.
  parser.AllowPartialMessage(true);
  for (const std::string& text : rounds) {
    // Has to come before each text: it opens the record that Record() then returns. Without it the
    // next text would replace the round before instead of adding one.
    model.RefreshRoundData(&round);
    // The parser clears the record first, so the text is all that it holds. A misspelt field makes
    // parsing fail and is noticed here.
    EXPECT_TRUE(parser.ParseFromString(text, &model.Record()));
  }
  // Mistakes are not in the records but with the player, and the rates need them: 5 right and 2
  // wrong in game 32 give 5 / 7, sent as 0.71. Both this and the time must be set before the
  // report is made.
  SingleGamePlayerManager::GetSelfPlayer().currentWrongCount = wrongs;
  model.playTime = seconds;
  return model.GenDepthData().ShortDebugString();
}

// Counts are mostly added up over the rounds and rates follow from the sums. In game 33 the pages
// are 3 + 2 = 5, the right ones 5 + 3 = 8, and with 2 wrongs the rate is 8 / 10. Fractions are
// sent with two decimals at most: 5 / 120 becomes 0.04 in game 32.
TEST_P(ReportsTest, FollowFromAllRounds) {
  // Not all fields are sums: in games 25, 26 and 28 the second round leaves some out and the first
  // round's value stays. The second row of game 36 has an empty round and no time, and its rates
  // must come out as 0 although there is nothing to divide by.
  const struct {
    int game;
    std::string (*report)(const std::vector<std::string>&, int, float);
    std::vector<std::string> rounds;
    int wrongs;
    float seconds;
    const char* sent;
  } plays[] = {
      // The last board of the first four was ended by the clock, or by the fox.
      {23,
       Report<game23::Game23CheckPointDataModel>,
       {"event_count: 1 select_directions_count: 3 right_directions_count: 3",
        "event_count: 1 hit_wall_count: 1 select_directions_count: 4"},
       0,
       30,
       "event_count: 2 hit_wall_count: 1 select_directions_count: 6 right_directions_count: 3 "
       "right_directions_rate: 0.83 miss_recover_rate: 0 imaginary_control_rate: 0.1"},
      {25,
       Report<game25::Game25CheckPointDataModel>,
       {"move_point_count: 4 point_count: 4 repent_count: 2", "move_point_count: 4"},
       0,
       40,
       "move_point_count: 8 point_count: 4 repent_count: 2 repent_rate: 0.25 "
       "average_thinking_time: 5 resolution_rate: 0.1 graphic_analysis_efficiency: 1"},
      {26,
       Report<game26::Game26CheckPointDataModel>,
       {"try_count: 4 reuse_count: 2 item_type_count: 4 grid_count: 6", "try_count: 4"},
       0,
       40,
       "try_count: 8 reuse_count: 2 item_type_count: 4 grid_count: 6 reuse_rate: 0.25 "
       "average_thinking_frequency: 0.2 logical_reasoning_efficiency: 6"},
      {28,
       Report<game28::Game28CheckPointDataModel>,
       {"play_count: 6 count: 6 possible_count: 17", "play_count: 4"},
       0,
       50,
       "play_count: 10 count: 6 possible_count: 17 play_time: 50 right_rate: 1 "
       "average_thinking_frequency: 5 history_reasoning_efficiency: 0.34"},
      {32,
       Report<game32::Game32CheckPointDataModel>,
       {"total_count: 84 right_count: 5"},
       2,
       120,
       "total_count: 84 right_count: 5 right_rate: 0.71 read_speed: 0.7 "
       "history_read_effectiveness: 0.04"},
      {33,
       Report<game33::Game33CheckPointDataModel>,
       {"page_index: 3 total: 18 min_time: 2.5 right_count: 5",
        "page_index: 2 total: 18 min_time: 3 right_count: 3"},
       2,
       50,
       "page_index: 5 total: 36 min_time: 5.5 right_count: 8 right_rate: 0.8 "
       "history_effectiveness: 0.1"},
      {36,
       Report<game36::Game36CheckPointDataModel>,
       {"total: 8 max_combo_count: 2 combo_total: 4", "total: 8",
        "total: 4 max_combo_count: 3 combo_total: 6"},
       5,
       40.004f,
       "total: 20 max_combo_count: 5 combo_total: 10 play_time: 40 average_time: 2 "
       "right_rate: 0.8 history_effectiveness: 0.25"},
      {36,
       Report<game36::Game36CheckPointDataModel>,
       {""},
       0,
       0,
       "total: 0 max_combo_count: 0 combo_total: 0 play_time: 0 average_time: 0 right_rate: 0 "
       "history_effectiveness: 0"},
      {40,
       Report<game40::Game40CheckPointDataModel>,
       {"total: 6 checkerboard_size: 4 max_combination_count: 2 right_count: 4",
        "total: 4 checkerboard_size: 4 max_combination_count: 3"},
       0,
       20,
       "total: 10 checkerboard_size: 8 max_combination_count: 5 right_count: 4 play_time: 20 "
       "processing_speed: 0.5 logical_difficulty: 13 history_reasoning_rate: 1.45"}};
  // Goes through all rows without stopping at the first match, since game 36 has two.
  for (const auto& play : plays)
    if (play.game == GetParam())
      EXPECT_EQ(play.report(play.rounds, play.wrongs, play.seconds), play.sent);
  SingleGamePlayerManager::ClearAllGamePlayer();
}

// A row is only reached through its number here, so a new game needs both.
INSTANTIATE_TEST_SUITE_P(Game, ReportsTest, testing::Values(23, 25, 26, 28, 32, 33, 36, 40),
                         [](const auto& info) { return std::to_string(info.param); });

}  // namespace
