// Reads the tables of all games as a play does: whatever can't be played is found here.
#include "foundation/MultilingualManager.h"
#include "game/Columns.h"
#include "game/GameConfig.h"
#include "game/kit/BoardFlip.h"
#include "game/play/SingleGameManager.h"
#include "net/protocol/statistics.pb.h"
#include "tests/ui/UiTest.h"
#include "tools/play/Games.h"

namespace {

class TablesTest : public UiTest, public testing::WithParamInterface<int> {
 protected:
  // The parameter is set before the fixture is built, so a member may be initialised with it.
  const int game = GetParam();
  std::string Name(const char* kind) const { return "Game" + std::to_string(game) + kind; }
  JsonData Read(const char* kind) const { return GameConfig::tables(Name(kind), game); }
};

// What other pages show of a game.
TEST_P(TablesTest, TheGameIntroducesItself) {
  const JsonData& row = SingleGameManager::GameRow(game);
  ASSERT_TRUE(row) << "GameConfig has no row";
  std::vector<std::string> texts;
  // This column holds a list of text ids, while the three below hold one each; all of them go
  // through the same check.
  Columns{row}("IncreaseAbility", texts);
  for (const char* column : {"GameName", "GameIntroduce", "GameDescription"})
    texts.push_back(row[column].Text());
  for (const JsonData& tip : GameConfig::tables("GameFailedTipsConfig", 0))
    if (tip["GameId"].Text() == std::to_string(game)) texts.push_back(tip["TipLanId"].Text());
  for (const std::string& text : texts)
    EXPECT_TRUE(MultilingualManager::IsContainsLauguageId(text)) << "no text '" << text << "'";
  SingleGameManager::Instance().Init();
  EXPECT_TRUE(SingleGameManager::GetGameIcon(game)) << "no picture in GameDisPlay";
  EXPECT_NE(SingleGameManager::GetGameAbilityByGameId(game), "") << "GameAbilityMainType";
}

// First every round must decode, then every level of the four modes must load and name only rounds
// that exist. The levels counted on the way are compared with the least that a game needs.
TEST_P(TablesTest, EveryLevelAndRoundCanBePlayed) {
  const JsonData& row = SingleGameManager::GameRow(game);
  // The first column is the id of the round. A row that can't be decoded throws, and the id in the
  // message tells which one it was.
  for (const JsonData& round : Read("PassConfig")) {
    GameRoundConfig config;
    const int id = std::atoi(round[0].Text().c_str());
    EXPECT_NO_THROW(config.DecodeJsonData(game, round, id)) << "round " << id;
  }
  // One level, without points and clock, that nobody trains.
  const bool isTest = row.TryGetInt("TrainType") == 3;
  struct {
    wire::GameMode mode;
    int levels = 0;
  } modes[] = {{wire::CHALLENGE}, {wire::TRAINING}, {wire::UN_LIMIT}, {wire::DEPTH_EVALUATION}};
  // Bound by reference, so that the counts are still in modes after the loop. Levels are asked for
  // from 1 upwards and the first one missing ends the count: a gap after level 7 would leave 7,
  // too few for the checks at the end.
  for (auto& [mode, levels] : modes)
    while (Games::HasLevel(game, mode, levels + 1)) {
      // The increment belongs to the loop: it makes the next question be about the level after
      // this one.
      const GameConfig config(game, ++levels, mode, wire::GAME_TYPE_NORMAL, wire::DAILY);
      SCOPED_TRACE(wire::GameMode_Name(mode) + " " + std::to_string(levels));
      // Stops the test here, because what follows reads the config.
      ASSERT_TRUE(config.IsWhole());
      const auto& common = config.commonConfig;
      for (const int round : common.allRoundByLevel)
        EXPECT_TRUE(config.RoundJson(round)) << "no round " << round;
      if (isTest) continue;
      EXPECT_GT(common.gameTime, 0);
      // A depth evaluation is exempt from having a score for the next level.
      if (mode != wire::DEPTH_EVALUATION) EXPECT_GT(common.levelUpScore, 0);
    }
  if (isTest) {
    EXPECT_EQ(modes[0].levels, 1);
    return;
  }
  EXPECT_GE(modes[0].levels, 10) << "challenge levels";
  EXPECT_GE(modes[1].levels, 10) << "training levels";

  // Failing leads one round down and a success one up: no gaps.
  const GameConfig training(game, 1, wire::TRAINING, wire::GAME_TYPE_NORMAL, wire::DAILY);
  // Ids have to run from 1 to the count without a hole, as training moves by one id at a time.
  for (int id = 1; id <= training.RoundCount(); ++id) EXPECT_TRUE(training.RoundJson(id)) << id;
}

// The lines of the result: they name fields of the game's record, and one of them is charted.
TEST_P(TablesTest, TheResultHasItsLines) {
  const std::string record = "Game" + std::to_string(game) + "DepthData";
  // Found by its name at run time, so that one test serves all games without including their
  // types. The result is null for a game that has no such message.
  const auto* type =
      google::protobuf::DescriptorPool::generated_pool()->FindMessageTypeByName("wire." + record);
  if (!type) GTEST_SKIP() << "it has no statistics";
  int lines = 0, charted = 0;
  for (const JsonData& line : GameConfig::tables("GameSettleDepthDataSortConfig", 0)) {
    if (line["GameId"].Text() != std::to_string(game)) continue;
    const std::string& field = line["ParamName"].Text();
    bool isThere = false;
    // Lines use the JSON names of the fields, in which right_count is written rightCount.
    for (int i = 0; i < type->field_count(); ++i) isThere |= type->field(i)->json_name() == field;
    EXPECT_TRUE(isThere) << record << " has no " << field;
    EXPECT_TRUE(MultilingualManager::IsContainsLauguageId(line["LanguageId"].Text())) << field;
    // SortId has to count 1, 2, 3 in the order of the table, among the lines of this game alone.
    EXPECT_EQ(line.TryGetInt("SortId"), ++lines);
    charted += line["ShowTable"].Text() == "1";
  }
  EXPECT_EQ(charted, 1) << "lines with a curve";
  EXPECT_GE(lines, 3) << "lines in GameSettleDepthDataSortConfig";
}

// A fixture of its own, since the test below goes through its games itself and takes no parameter.
class TurnsTest : public UiTest {};

// There would be nothing to follow.
TEST_F(TurnsTest, NoBoardTurnsBackAtOnce) {
  // Relies on the order of the enum. A kind before ClockwiseRotate is taken back by repeating it;
  // from ClockwiseRotate on, a turn is taken back by a different turn, while the same one twice
  // just goes on turning. One of each sort never cancels out.
  const auto takesBack = [](BoardFlip before, BoardFlip flip) {
    const bool isHalf = flip < BoardFlip::ClockwiseRotate;
    return isHalf ? flip == before : flip != before && before >= BoardFlip::ClockwiseRotate;
  };
  // A fixed seed, so that a failure comes back in the next run.
  Random chance(1);
  for (const int game : {5, 7, 10})
    for (const JsonData& row :
         GameConfig::tables("Game" + std::to_string(game) + "PassConfig", game)) {
      std::vector<BoardFlip> kinds;
      int count = 0, isRandom = 0;
      Columns{row}("FlipMode", kinds)("FlipCount", count)("IsRandom", isRandom);
      // A plan may depend on chance, so each row is planned 40 times.
      for (int plays = 0; plays < 40; ++plays) {
        const std::vector<BoardFlip> flips = PlanFlips(kinds, count, isRandom == 1, chance);
        // Looks at neighbours only; a plan with no flip or a single one passes.
        ASSERT_EQ(std::ranges::adjacent_find(flips, takesBack), flips.end())
            << "game " << game << ", round " << row[0].Text();
      }
    }
}

INSTANTIATE_TEST_SUITE_P(Game, TablesTest, testing::ValuesIn(Games::All()),
                         [](const auto& info) { return std::to_string(info.param); });

}  // namespace
