/*
 * Checks the questions, the colours, the report and the teaching of a game that asks whether an
 * ink is the colour named. Questions are drawn in bulk from a seeded source and their shares
 * measured, the colours are drawn for each row of the game's table, and the report is worked out
 * from set counts. The teaching is played through its buttons, with a wrong answer before each
 * right one.
 */
#include <set>

#include "game/GameConfig.h"
#include "game/teaching/BaseTeaching.h"
#include "game/teaching/GameTeachingNode.h"
#include "games/game9/Game9Node.h"
#include "tests/games/GameTest.h"
#include "tools/play/Person.h"

namespace game9 {
namespace {

TEST(Game9RoundTest, TheInkDecidesAndTheWordSaysAnything) {
  engine::Random chance(1);
  for (const int colors : {2, 5}) {
    constexpr int kAsked = 20'000;
    int yes = 0, sameWord = 0;
    for (int i = 0; i < kAsked; ++i) {
      const Question question = GenQuestion(colors, chance);
      ASSERT_EQ(question.answer, question.ink == question.named);
      for (const int color : {question.named, question.ink, question.word})
        ASSERT_TRUE(color >= 0 && color < colors);
      yes += question.answer;
      sameWord += question.word == question.named;
    }
    // The share of yes is the same for 2 and 5 colours. The word matches the named colour in a
    // fifth of the questions plus its chance among the rest: 0.6 for 2 colours, 0.36 for 5. The
    // tolerance is 300 of 20,000.
    EXPECT_NEAR(yes, 0.49 * kAsked, 0.015 * kAsked);
    EXPECT_NEAR(sameWord, (0.2 + 0.8 / colors) * kAsked, 0.015 * kAsked);
  }
}

class Game9RulesTest : public UiTest {};

// Also in the colours for people who don't tell all apart.
TEST_F(Game9RulesTest, EveryRoundHasItsColours) {
  for (const char* table : {"Game9Actorconfig", "Game9ActorconfigAchromatopsia"}) {
    Game9CheckPointDataModel model;
    model.GenActorModel(GameConfig::tables(table, 9));
    for (const JsonData& row : GameConfig::tables("Game9PassConfig", 9)) {
      Game9RoundConfig round;
      Columns columns(row);
      round.Read(columns);
      model.SetActorCount(round.ColorCount);
      // A set keeps a repeated ID once, so its size only reaches ColorCount if enough different
      // colours were drawn. The model is used again for the next row, so a new draw must replace
      // the last.
      std::set<int> drawn;
      for (const ActorModel& color : model.CurActorArray) drawn.insert(color.ID);
      EXPECT_EQ(static_cast<int>(drawn.size()), round.ColorCount) << table;
    }
    EXPECT_ANY_THROW(model.SetActorCount(99));
  }
}

TEST_F(Game9RulesTest, TheReportCountsWholeSeconds) {
  const struct {
    float seconds;
    int rights, wrongs;
    float speed, rate;
  } cases[] = {{59.9f, 30, 10, 0.51f, 0.75f}, {0.9f, 1, 0, 0, 1}, {20, 0, 0, 0, 0}};
  // Seconds are cut before dividing: 30 in 59.9 seconds count as 30 / 59 = 0.51, not 0.50. With
  // 0.9 seconds the time is 0 and the speed must be 0, too; without answers the rate is 0.
  for (const auto& [seconds, rights, wrongs, speed, rate] : cases) {
    Game9CheckPointDataModel play;
    play.gameConfig = std::make_unique<GameConfig>();
    play.playTime = seconds;
    play.RefreshRoundData(&play.gameConfig->roundConfig);
    play.Record().set_right_count(rights);
    play.Record().set_wrong_count(wrongs);
    play.Record().set_total_count(rights + wrongs);
    const wire::Game9DepthData report = play.GenDepthData();
    EXPECT_EQ(report.play_time(), static_cast<int>(seconds));
    EXPECT_FLOAT_EQ(report.reaction_speed(), speed);
    EXPECT_FLOAT_EQ(report.right_rate(), rate);
  }
}

class Game9TeachingTest : public GameTestOf<Game9Node> {};

// Each button is the right one once, and after a mistake the same cards come again.
TEST_F(Game9TeachingTest, NobodyLearnsItWithOneButton) {
  GameTeachingNode::OpenGameTeaching(9, wire::CHALLENGE, wire::GAME_TYPE_NORMAL, false);
  Frames(3);
  const auto& teaching = *GameTeachingNode::gameTeachingNode->Host().GetBelow<BaseTeaching>();
  const auto cards = [] {
    const auto& [up, down] = std::pair(Game().UpTopic->ProplemTxt, Game().DownTopic->ProplemTxt);
    return std::tuple(up->GetText(), down->GetText(), down->GetColor());
  };
  // Gets through the guided part, tapping yes while the game is open and the screen otherwise,
  // until the teaching leaves the player alone. It gives up after 200 turns of 0.1 seconds.
  for (int i = 0; i < 200 && !teaching.IsAlone(); ++i) {
    Game().IsOpen() ? Tap(Game().btn_Yse->Host()) : Tap({540, 200});
    Pass(0.1);
  }
  std::set<bool> answers;
  for (int question = 0; question < 2; ++question) {
    Open();
    const auto asked = cards();
    // Cards and answer are copied before the first tap, since the game moves on with it. The set
    // ends with two entries only if one question wanted yes and the other no.
    const bool answer = Game().CurAnswer;
    answers.insert(answer);
    Tap((answer ? Game().btn_No : Game().btn_Yse)->Host());
    Pass(0.1);
    Open();
    EXPECT_EQ(cards(), asked);
    Tap((answer ? Game().btn_Yse : Game().btn_No)->Host());
    Pass(0.1);
  }
  EXPECT_EQ(answers.size(), 2u);
}

}  // namespace
}  // namespace game9
