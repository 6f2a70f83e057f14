// What a play makes of the player's answers: points, combo, the next round and the end.
#include "game/top/GameRoundNode.h"
#include "game/top/GameTop.h"
#include "game/top/SingleGameDataPnl.h"
#include "tests/game/SmallGameTest.h"

EXPOSE(TestGame)

namespace {

// Cells may be empty and a row may stop early: "1|1|1|60|||||100" sets just GameTime 60 and
// TimerStartScore 100 after the first three. An answer is then worth what the clock leaves of the
// 100: after 14.9 seconds 100 * 45.1 / 60 = 75.2, cut to 75.
constexpr auto kLevel =
    "Level|SceneType|PassRound|GameTime|LevelUpScore|ErrorTimes|SurplusErrorToScore|"
    "SurplusTimeAddScore|TimerStartScore\n";
// UpScore counts from the score with which a round begins: entered with 120 points, a round with
// 10 asks for 130. EndTime is the round's own time in an endless play, and PassCorrectScore is
// paid on top when the round is passed.
constexpr auto kRound =
    "RoundId|SceneType|ClickRightScore|ClickWrongScore|PassCorrectScore|EndTime|UpScore\n";
constexpr auto kCombo = "ComboCount|NoInputClearComboTime|ScoreRatio\n";
// SelectionPassIds names the rounds in playing order. Time limits the whole play, with 0 for no
// limit, and a ComboBack of 2 fails a level after two wrong answers in a row.
constexpr auto kLadder = "GameId|Mode|SelectionPassIds|Error|Time|ComboBack\n";

// One play as data: the rows it runs on and a script of answers, pauses and expected values,
// carried out word by word from left to right.
struct Case {
  const char* what;
  wire::GameMode mode;
  // With Right a right answer ends the round; with Clock more answers can follow in the same one.
  RoundEnd ends;
  // The rest of the rows; see above.
  std::string level, rounds, combo, ladder;
  // r right, w wrong, m missed ("r2": two items), d tenths of a point for a distance; a number:
  // seconds pass; -3: three seconds away;
  // ">" waits for the next round; "name=value" is what has to be true.
  const char* play;
};

// gtest finds this by its name and argument type and prints the title for a failing case;
// otherwise it would print the raw bytes of the struct.
void PrintTo(const Case& c, std::ostream* out) { *out << c.what; }

class ScoreTest : public SmallGameTest, public testing::WithParamInterface<Case> {
 protected:
  std::string Read(const std::string& name) {
    const SingleGamePlayer& player = SingleGamePlayerManager::GetSelfPlayer();
    // Two decimals hide the noise of floats, so that 1.4999999 still compares equal to the text
    // 1.5.
    const auto number = [](double value) { return Value(std::round(value * 100) / 100).AsText(); };
    if (name == "score") return number(player.currentScore);
    if (name == "plus") return number(player.currentPlusScore);
    if (name == "combo") return number(player.currentComboCount);
    if (name == "times") return number(player.comboCountMultiple);
    if (name == "wrongs") return number(player.currentWrongCount);
    if (name == "round") return number(Root().Model().gameConfig->roundConfig.roundId);
    if (name == "target") return number(Root().Common().levelUpScore);
    // Time moves in frames and seldom hits a whole second. 19.97 left reads as 20 here, and 19.95
    // played reads as 20 below through the added 0.1.
    if (name == "left") return number(std::ceil(Root().RemainTime()));
    if (name == "played") return number(std::floor(Root().Model().playTime + 0.1));
    if (name == "flash") {
      // An inactive text reads as none, whatever it still holds. Losses are expected with a true
      // minus sign, not with the hyphen that plus= uses.
      const Text& text = *Root().gameTop->gameSingleTop->changeScoreTxt;
      return text.IsActive() ? text.GetText() : "none";
    }
    if (name == "banner") return NodeManager::GetNode<GameRoundNode>() ? "yes" : "no";
    // Outcome() has three states: empty while the play goes on, then true or false, which the
    // second dereference tells apart.
    if (name == "over") return !Root().Outcome() ? "no" : *Root().Outcome() ? "won" : "lost";
    // No script expects this, so a misspelt name fails instead of passing unnoticed.
    return "?";
  }
};

TEST_P(ScoreTest, FollowsFromTheAnswers) {
  const Case& c = GetParam();
  tables["Game990Config"] = Table(kLevel + c.level);
  tables["Game990PassConfig"] = Table(kRound + c.rounds);
  // Without rows there is no combo table at all, and points stay unmultiplied.
  if (!c.combo.empty()) tables["Game990ComboConfig"] = Table(kCombo + c.combo);
  tables["UnLimitMathConfig"] = Table(kLadder + c.ladder);
  tables["TrainingGameTypeConfig"] = Table("GameId|MultiRoundGame\n990|990");
  // RoundCount is 5, and the training cases list five rounds in PassRound to go with it.
  tables["TrainingGameLevelConfig"] = Table(
      "TrainingId|MaxIntervalLevel|ItemInterval|MinLevel|MaxLevel|DowngradeCount|DowngradeLevel|"
      "UpgradeCount|UpgradeLevel|MaxUpgradeCount|RoundCount|MinGameTime|DefaultMaxLevel\n"
      "1001|1|1|1|1|1|1|1|1|1|5|30|1");
  ASSERT_TRUE(Start(c.mode));
  // Set between Start() and AwaitRound(), so that the first round already ends the way the case
  // asks.
  Game().roundEnds = c.ends;
  AwaitRound();
  std::istringstream play(c.play);
  for (std::string word; play >> word;) {
    const size_t equals = word.find('=');
    // The number behind the first character: "r2" gives 2, "d78" gives 78 and "-10" gives 10. A
    // single character stands for 1.
    const int count = word.size() > 1 ? std::atoi(word.c_str() + 1) : 1;
    // Has to be asked first, because "round=4" and "wrongs=2" begin with letters that would
    // otherwise be played as answers.
    if (equals != std::string::npos) {
      EXPECT_EQ(Read(word.substr(0, equals)), word.substr(equals + 1)) << word << " in " << c.play;
    } else if (word[0] == 'r') {
      Game().RightAction(count);
    } else if (word[0] == 'w') {
      Game().WrongAction(count);
    } else if (word[0] == 'm') {
      Game().MissingAction();
    } else if (word[0] == 'd') {
      // The parts add up between calls: from 15 points, three times d4 make 16.2, which shows as
      // 16, and d78 then brings 24.
      Game().AddScore(static_cast<float>(count) / 10);
    } else if (word[0] == '>') {
      Frames(2);
      AwaitRound();
    } else if (word[0] == '-') {
      Stage::TellFocus(false);
      // Ten frames of 0.1 s make one second away, so "-10" lasts 10 seconds.
      Frames(count * 10, 0.1);  // a minimised window still has some
      Stage::TellFocus(true);
    } else {
      Pass(std::atof(word.c_str()));
    }
  }
}

constexpr auto kClock = RoundEnd::Clock;
// In training a second wrong answer ends the round too, which is why "w w w" leaves wrongs at 2.
constexpr auto kRight = RoundEnd::Right;
// A row holds from its ComboCount on, with the seconds a run survives without an answer and the
// factor for points. The first answer starts a run at 0. A pause of 1 second is harmless at a
// combo of 3, where 1.5 are allowed, but at 6 it reaches the limit of 1, and the next answer
// starts again at 0 with factor 1.
const std::string kThreeSteps = "0|2|1\n3|1.5|1.5\n6|1|2";

// Some sums, worked out. Bonuses: 10 for the answer, 3 unused mistakes at 20 and 19 whole seconds
// left at 3 make 10 + 60 + 57 = 127. Time-up: 10 + 100 for round 11 and 5 unused mistakes at 20
// make 210, while the unanswered round 12 pays no 100. Failed level: entered with 10, a loss of 12
// stops at 0, a gain of 40 and two more losses leave 16, and going back to 10 shows as plus=-6.
INSTANTIATE_TEST_SUITE_P(
    All, ScoreTest,
    testing::Values(
        // ---- Points
        Case{"several items and a factor", wire::CHALLENGE, kClock, "1|1|1|60", "1|1|10",
             "0|12|1.5", "", "r2 score=30 combo=1 r score=45"},
        Case{"parts of a point are cut", wire::CHALLENGE, kClock, "1|1|1|60", "1|1|10", "0|12|1.25",
             "", "r score=12"},
        Case{"nothing to win", wire::CHALLENGE, kClock, "1|1|1|60", "1|1|0", "", "", "r score=0"},
        Case{"points that decay", wire::CHALLENGE, kClock, "1|1|1|60|||||100", "1|1|0", "", "",
             "14.9 r score=75 44.6 r score=75"},
        Case{"a penalty stops at nothing", wire::CHALLENGE, kClock, "1|1|1|60", "1|1|2|5", "", "",
             "r score=2 w score=0 plus=-5 w score=0 wrongs=2"},
        Case{"a gain and a loss at once are nothing", wire::CHALLENGE, kClock, "1|1|1|60",
             "1|1|10|10", "", "", "r flash=+10 w flash=none r flash=+10 1 w flash=−10"},
        Case{"points for a distance keep their parts, are never multiplied and end no level",
             wire::UN_LIMIT, kClock, "1|3|3|1", "3|3|10|0|0|40|20\n4|3|10|0|0|30|50", "0|12|1.5",
             "990|2|3,4|-1|0|-1",
             "r score=15 d4 d4 score=15 d4 score=16 d78 0.1 score=24 round=3 plus=15 combo=1 "
             "r > round=4 score=39"},
        // ---- Combo: each answer counts at the step that was reached before it
        Case{"a run of answers", wire::CHALLENGE, kClock, "1|1|1|60", "1|1|10", kThreeSteps, "",
             "r combo=0 1 r combo=1 1 r combo=2 1 r combo=3 times=1.5 1 r combo=4 "
             "0.9 r combo=5 0.9 r combo=6 times=2 1 r combo=0 times=1"},
        Case{"a mistake and a miss break it", wire::CHALLENGE, kClock, "1|1|1|60", "1|1|10",
             kThreeSteps, "", "r 1 r combo=1 w combo=0 1 r combo=0 1 r combo=1 m combo=0"},
        // ---- The end of a challenge
        Case{"listed rounds follow each other, whatever comes out", wire::CHALLENGE, kRight,
             "1|1|11,12,13|60", "11|1|10|0|5\n12|1|10|0|5\n13|1|10|0|5", "", "",
             "r round=11 > score=15 round=12 r > round=13 over=no r > over=won score=45"},
        Case{"one mistake more than allowed", wire::CHALLENGE, kClock, "1|1|1|60||3", "1|1|10", "",
             "", "w w w 0.1 over=no w 0.1 over=lost r wrongs=4 score=0"},
        Case{"without a limit mistakes end nothing", wire::CHALLENGE, kClock, "1|1|1|60||-1",
             "1|1|10", "", "", "w w w w w w w w 0.1 over=no"},
        Case{"bonuses for mistakes not made and for time", wire::CHALLENGE, kRight,
             "1|1|1|60||5|20|3", "1|1|10", "", "", "w w 40.7 r > over=won score=127"},
        Case{"the time ends at the target", wire::CHALLENGE, kClock, "1|1|1|10|20", "1|1|10", "",
             "", "r r 10.1 over=won r score=20"},
        Case{"time-up pays unused mistakes, but not the round that nobody answered",
             wire::CHALLENGE, kRight, "1|1|11,12|10|10|5|20", "11|1|10|0|100\n12|1|10|0|100", "",
             "", "r > round=12 score=110 10.1 over=won score=210"},
        Case{"but for a round that only it can end", wire::CHALLENGE, kClock, "1|1|11|10|10|5|20",
             "11|1|10|0|100", "", "", "r w 10.1 over=won score=190"},
        Case{"the time ends one point below", wire::CHALLENGE, kClock, "1|1|1|10|21", "1|1|10", "",
             "", "r r 10.1 over=lost"},
        Case{"time away counts as played", wire::CHALLENGE, kClock, "1|1|1|30|20", "1|1|10", "", "",
             "10 left=20 -10 left=10 played=20 -11 0.1 over=lost played=30"},
        // ---- Training: one round up, one down after the second failure in a row
        Case{"up, down, and staying", wire::TRAINING, kRight, "1|2|4,5,6,7,8|100||5",
             "1|2|1\n2|2|1\n3|2|1\n4|2|1\n5|2|1\n6|2|1", "", "",
             "round=4 r > round=5 w w > round=4 w w > round=4 over=no"},
        Case{"rounds stay within the table", wire::TRAINING, kRight, "1|2|2,1,1,1,1|100||5",
             "1|2|1\n2|2|1", "", "", "r > round=2 w w > round=1 r > round=2"},
        Case{"the mistake too many counts for its round alone", wire::TRAINING, kRight,
             "1|2|1,1,1,1,1|100||10", "1|2|1", "", "", "w w w wrongs=2"},
        // ---- Endless plays
        Case{"each level has its own time and target", wire::UN_LIMIT, kClock, "1|3|3|1",
             "3|3|10|0|100|40|20\n4|3|10|0|0|30|10", "", "990|2|3,4|-1|0|-1",
             "left=40 target=20 30 r r 0.1 > round=4 score=120 left=30 target=130 over=no "
             "20 over=no played=50 r 0.1 over=won"},
        Case{"who is away in the second level plays on", wire::UN_LIMIT, kClock, "1|3|3|1",
             "3|3|10|0|0|40|10\n4|3|10|0|0|30|90", "", "990|2|3,4|-1|0|-1",
             "35 r > round=4 -10 0.1 over=no left=20"},
        Case{"its time ends a play as lost", wire::UN_LIMIT, kClock, "1|3|3|1", "3|3|10|0|0|5|90",
             "", "990|2|3|-1|0|-1", "r r 5.1 over=lost score=20"},
        Case{"mistakes in a row lead one down", wire::UN_LIMIT, kClock, "1|3|3|1",
             "3|3|10|0|0|40|10\n4|3|10|5|0|30|90", "", "990|2|3,4|-1|0|2",
             "r > round=4 w r w w > round=3 over=no"},
        Case{
            "a match tells of a level only when it is another one", wire::BRAIN_ACTIVE, kClock,
            "1|3|3|1", "3|3|10|0|0|40|10\n4|3|10|0|0|30|90", "", "990|2|3,4|-1|0|2",
            "w w 0.1 banner=no > round=3 r 0.1 banner=yes > round=4 3 banner=no w w 0.1 banner=yes "
            "> round=3"},
        Case{"a failed level gives back its points, and no more", wire::UN_LIMIT, kClock, "1|3|3|1",
             "3|3|10|0|0|40|10\n4|3|40|12|0|30|90", "", "990|1|3,4|-1|0|2",
             "r > round=4 score=10 w score=0 r score=40 w w > round=4 score=10 plus=-6"},
        Case{"the whole play has a limit, too", wire::UN_LIMIT, kClock, "1|3|3|1",
             "3|3|10|0|0|40|90", "", "990|2|3|-1|8|-1", "8 over=no 0.6 over=lost"},
        Case{"no time and no target divide by nothing", wire::UN_LIMIT, kClock, "1|3|3|1",
             "3|3|10|0|50|0|90", "", "990|2|3|-1|0|-1", "60 r score=10 over=no"}),
    [](const auto& info) {
      // gtest allows only letters, digits and underscores here and wants each name once, so two
      // titles must still differ after their other characters have become underscores.
      std::string name;
      for (const char c : std::string(info.param.what)) name += std::isalnum(c) ? c : '_';
      return name;
    });

}  // namespace
