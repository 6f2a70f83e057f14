/*
 * Reads and checks a round's row, and makes up its questions as indices into the drawn colours.
 */
#include "games/game9/Game9Rules.h"

namespace game9 {

EXPOSE(Game9RoundConfig, RoundId, ColorCount)

namespace {

// 49 times in 100.
bool GenProbability(engine::Random& chance) { return chance.Range(0, 100) > 50; }

}  // namespace

void Game9RoundConfig::Read(Columns& row) { row("RoundId", RoundId)("ColorCount", ColorCount); }

std::string Game9RoundConfig::Fault() const {
  return ColorCount < 2 ? "a question needs two colours" : "";
}

Question GenQuestion(int colorCount, engine::Random& chance) {
  Question question;
  question.named = question.ink = chance.Range(0, colorCount);
  question.answer = GenProbability(chance);
  // An offset from 1 to colorCount - 1 can't lead back to the named colour: of four colours, named
  // 3 and offset 2 give 5 % 4 = 1.
  if (!question.answer) question.ink = (question.named + chance.Range(1, colorCount)) % colorCount;
  question.word = chance.Range(0, 5) < 4 ? chance.Range(0, colorCount) : question.named;
  return question;
}

}  // namespace game9
