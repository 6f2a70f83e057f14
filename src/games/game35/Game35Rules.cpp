/*
 * Checks a row of round settings and draws a question from the word table. The words on stage and
 * the missing one come from a single draw, and the cards then mix the missing one with some of the
 * others.
 */
#include "games/game35/Game35Rules.h"

#include <stdexcept>

#include "game/kit/Draws.h"

namespace game35 {

EXPOSE(Game35RoundConfig, RoundId, WordsCount, WordsCountEachTurn, DisplayTime, OptionCount)

void Game35RoundConfig::Read(Columns& row) {
  row("RoundId", RoundId)("WordsCount", WordsCount)("WordsCountEachTurn", WordsCountEachTurn);
  row("DisplayTime", DisplayTime)("OptionCount", OptionCount);
}

std::string Game35RoundConfig::Fault() const {
  if (OptionCount < 2 || OptionCount > 6) return "two to six cards fit";
  if (OptionCount > WordsCount) return "there are more cards than words on stage";
  if (DisplayTime < 0.4f) return "nobody can read that fast";
  return {};
}

Game35Question MakeQuestion(const Game35RoundConfig& round, int words, engine::Random& chance) {
  if (words <= round.WordsCount) throw std::runtime_error("there are too few words");
  Game35Question question;
  // For a WordsCount of 4, five numbers are drawn and the last becomes the target. With an
  // OptionCount of 4, three of the shown words join it on the cards.
  question.usingTexts = DrawNumbers(words, round.WordsCount + 1, chance);
  question.targetText = question.usingTexts.back();
  question.usingTexts.pop_back();
  question.options = Draw(question.usingTexts, round.OptionCount - 1, chance);
  question.options.push_back(question.targetText);
  chance.Shuffle(question.options);
  return question;
}

}  // namespace game35
