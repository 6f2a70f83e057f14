#pragma once
#include <string>
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"

// Words come on stage, and one that didn't hides among them afterwards.
namespace game35 {

// A row of "Game35PassConfig".
struct Game35RoundConfig : RoundRow {
  OBJECT(Game35RoundConfig, RoundRow)
  int RoundId = 0;
  int WordsCount = 4;          // on stage
  int WordsCountEachTurn = 1;  // 2: in pairs
  float DisplayTime = 1;       // seconds that they stay
  int OptionCount = 4;

  int AtOnce() const { return WordsCountEachTurn == 2 ? 2 : 1; }
  void Read(Columns& row) override;
  std::string Fault() const override;
};

// Words are numbers of the table's rows.
struct Game35Question {
  std::vector<int> usingTexts;  // on stage, in their order
  int targetText = -1;          // the missing one
  std::vector<int> options;     // some of them, and that one
};

// Throws when the table has too few words.
Game35Question MakeQuestion(const Game35RoundConfig& round, int words, engine::Random& chance);

}  // namespace game35
