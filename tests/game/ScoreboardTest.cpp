// What the top bar says follows from counters, settings and time: whole plays without a scene.
#include <sstream>

#include "foundation/MiscUtils.h"
#include "game/GameConfig.h"
#include "game/Scoreboard.h"
#include "game/SingleGamePlayer.h"

namespace {

struct ShownPlay {
  const char* what;
  wire::GameMode mode;
  UnlimitGameMode ladder;  // of endless plays
  int playLimit, roundLimit;
  // r right, w wrong, a number: seconds pass, "|" the round is won and the next begins, "x" it is
  // lost, "#" a new play; "run factor score/target[!] filled mistakes/limit" is what has to be
  // shown, "!" for a target that is reached.
  const char* play;
};

// Ten points an answer, two off for a mistake, five for a round; 30 points pass a play, and each
// level of an endless one asks for 30 more. Answers that follow within two seconds count more: the
// third 1.5 times, the fifth twice.
class Playing {
 public:
  explicit Playing(const ShownPlay& c) {
    config_.commonConfig.gameMode = c.mode;
    config_.commonConfig.maxWrongCount = c.playLimit;
    config_.roundConfig.currentRoundMaxWrongCount = c.roundLimit;
    config_.roundConfig.UpScore = 30;
    config_.gameComboConfig = {{0, 2, 4}, {2, 2, 2}, {1, 1.5f, 2}};
    if (config_.Mode().IsEndless()) config_.unlimitConfig.emplace().GameMode = c.ladder;
    Begin();
  }

  void Do(const std::string& step) {
    if (step == "r") {
      const float promised = Now().factor;
      player_.CountRight();
      player_.CountCombo(*config_.gameComboConfig, now_);
      EXPECT_EQ(player_.comboCountMultiple, promised);
      player_.currentScore += static_cast<int>(10 * promised);
    } else if (step == "w") {
      player_.CountWrong(1);
      player_.ComboStop();
      player_.currentScore = std::max(player_.currentScore - 2, 0);
    } else if (step == "|" || step == "x") {
      if (step == "|")
        player_.safeScore = player_.currentScore += 5;
      else if (config_.TakesPointsBack())
        player_.currentScore = player_.safeScore;
      player_.ResetRoundData();
      if (config_.Mode().IsEndless())
        config_.commonConfig.levelUpScore = player_.currentScore + config_.roundConfig.UpScore;
    } else if (step == "#") {
      Begin();
    } else {
      now_ += static_cast<int64_t>(1000 * std::stod(step));
    }
  }

  std::string Shown() const {
    const Scoreboard now = Now();
    return MiscUtils::Format("{0} {1} {2}/{3}{4} {5} {6}/{7}", player_.Run(), now.factor, now.score,
                             now.target, now.isReached ? "!" : "",
                             static_cast<int>(std::lround(100 * now.filled)), now.wrongs,
                             now.wrongLimit);
  }

 private:
  Scoreboard Now() const { return {player_, config_, now_}; }
  void Begin() {
    player_.ResetGameData();
    config_.commonConfig.levelUpScore = 30;
  }

  SingleGamePlayer player_;
  GameConfig config_;
  int64_t now_ = 1'000'000;
};

TEST(ScoreboardTest, SaysWhatIsTrueAtEachMoment) {
  constexpr auto kBack = UnlimitGameMode::RoundMode, kStays = UnlimitGameMode::Immediate;
  const ShownPlay cases[] = {
      {"a level: the sign follows the score, the run is this play's", wire::CHALLENGE, kStays, 3, 0,
       "[0 1 0/30 0 0/3] r [1 1 10/30 33 0/3] 1 r [2 1.5 20/30 67 0/3] 1 r [3 1.5 35/30! 100 0/3] "
       "w w w [0 1 29/30 97 3/3] w [0 1 27/30 90 3/3] r 1 r 1 r 1 r # [0 1 0/30 0 0/3] "
       "r [1 1 10/30 33 0/3]"},
      {"a pause and a new round end the factor, not the run", wire::CHALLENGE, kStays, -1, 0,
       "r 1 r 1 r 1 r [4 2 50/30! 100 0/0] 1 r [5 2 70/30! 100 0/0] 1.9 [5 2 70/30! 100 0/0] "
       "0.1 [5 1 70/30! 100 0/0] r 1 r 1 r [8 1.5 105/30! 100 0/0] | [8 1 110/30! 100 0/0] "
       "1 r 1 r [10 1.5 135/30! 100 0/0]"},
      {"a training counts the mistakes of its rounds", wire::TRAINING, kStays, 5, 2,
       "w [0 1 0/30 0 1/2] | [0 1 5/30 17 0/2] w w w [0 1 0/30 0 2/2]"},
      {"or none", wire::TRAINING, kStays, 5, 0, "w w [0 1 0/30 0 0/0]"},
      {"each level of an endless play sets its own target", wire::UN_LIMIT, kStays, 5, 0,
       "r r [2 1.5 20/30 67 0/5] r [3 1.5 35/30! 100 0/5] | [3 1 40/70 0 0/5] "
       "r [4 1.5 50/70 33 0/5] w [0 1 48/70 27 1/5] x [0 1 48/78 0 1/5]"},
      {"points that can be lost reach nothing", wire::BRAIN_ACTIVE, kBack, -1, 0,
       "r r r [3 1.5 35/30 100 0/0] | [3 1 40/70 0 0/0] r 5 r 5 r [6 1 70/70 100 0/0] "
       "x [6 1 40/70 0 0/0] # [0 1 0/30 0 0/0]"},
  };
  for (const ShownPlay& c : cases) {
    Playing playing(c);
    std::istringstream play(c.play);
    for (std::string word; play >> word;) {
      if (word[0] != '[') {
        playing.Do(word);
        continue;
      }
      std::string rest;
      std::getline(play, rest, ']');
      EXPECT_EQ(playing.Shown(), word.substr(1) + rest)
          << c.what << ", at " << play.tellg() << " of " << c.play;
    }
  }
}

}  // namespace
