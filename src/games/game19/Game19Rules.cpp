/*
 * Turns a table row into one boarding: which animals come to which bus and when, and the questions
 * about them. Fault() checks the limits that GenPassData() relies on, so a row should pass it
 * first. For each bus GenPassData() draws passengers and times, counts the kinds with
 * GenQuestion() and adds the choices with GenAnswer(). Chance comes from the caller's Random
 * throughout.
 */
#include "games/game19/Game19Rules.h"

#include <algorithm>
#include <cmath>

#include "game/kit/Draws.h"

namespace game19 {

EXPOSE(Game19RoundConfig, PassID, ElementNum, MoveTime, GenMinTime, GenMaxTime, QuestionNum,
       QuestionSelectNum, AnswerPercentage)

using engine::Random;

namespace {

constexpr float kFirst = 1;  // before anybody comes

// The kinds that were seen, each with its number, in the order in which they came first.
std::vector<QuestionInfo> GenQuestion(const GenInfo& bus) {
  std::vector<QuestionInfo> questions;
  for (const ActorInfo& actor : bus.genConfig) {
    auto known = std::find_if(questions.begin(), questions.end(),
                              [&](const QuestionInfo& one) { return one.type == actor.type; });
    // insert() may move the storage, so known has to take its result. Types 2, 0, 2 end as two
    // entries, with 2 and 1 animals.
    if (known == questions.end())
      known = questions.insert(known, QuestionInfo{bus.color, actor.type, 0, {}});
    ++known->answerNum;
  }
  return questions;
}

}  // namespace

void Game19RoundConfig::Read(Columns& row) {
  row("RoundId", PassID)("ElementNum", ElementNum)("GenNumConfig", GenNumConfig);
  row("MoveTime", MoveTime)("GenMinTime", GenMinTime)("GenMaxTime", GenMaxTime);
  row("QuestionNum", QuestionNum)("QuestionSelectNum", QuestionSelectNum);
  row("AnswerPercentage", AnswerPercentage);
}

std::string Game19RoundConfig::Fault() const {
  const int buses = static_cast<int>(GenNumConfig.size());
  if (buses < 2 || buses > 3) return "2 or 3 buses fit into the street";
  // One bus can get the whole remainder: 5 questions for 3 buses make 1 + 2 = 3, and that bus then
  // needs 3 different kinds aboard.
  const int most = QuestionNum / buses + QuestionNum % buses;
  for (const int count : GenNumConfig)
    if (count < most || count > kMostSeats) return "a bus has too few passengers, or too many";
  if (QuestionNum < 1 || most > ElementNum || ElementNum > kKinds)
    return "there are not enough kinds to ask about";
  // Animals start at least a fifth of the walk apart, such as 0.8 for a walk of 4; the 0.001
  // allows for rounding.
  if (GenMinTime * 5 < MoveTime - 0.001f || GenMaxTime < GenMinTime) return "animals overlap";
  if (QuestionSelectNum < 3 || QuestionSelectNum > 4) return "3 or 4 answers can be chosen from";
  // With 0.4 a right answer of 2 gives away = 0, and all wrong ones would be larger.
  return AnswerPercentage < 0.5f ? "the smallest answer would often be right" : "";
}

std::vector<int> GenAnswer(int right, int count, float spread, Random& chance) {
  const int away = static_cast<int>(std::floor(spread * static_cast<float>(right)));
  std::vector<int> wrong;
  for (int number = std::max(right - away, 1); number <= right + away; ++number)
    if (number != right) wrong.push_back(number);
  // This is one more than the wrong answers still needed, so 1 means there are enough. For right
  // 1, count 3 and spread 0.5 the range holds none, so 2, 3 and 4 are added and two of them drawn.
  const int missing = count - static_cast<int>(wrong.size());
  for (int i = 1; missing > 1 && i <= missing; ++i) wrong.push_back(right + away + i);
  std::vector<int> answers = Draw(std::move(wrong), count - 1, chance);
  answers.insert(answers.begin() + chance.Range(0, count), right);
  return answers;
}

Boarding GenPassData(const Game19RoundConfig& row, int colors, Random& chance) {
  Boarding made;
  std::vector<int> kinds(kKinds);
  for (int i = 0; i < kKinds; ++i) kinds[static_cast<size_t>(i)] = i;
  KeepRandom(kinds, row.ElementNum, chance);

  const int buses = static_cast<int>(row.GenNumConfig.size());
  const std::vector<int> counts = Draw(row.GenNumConfig, buses, chance);
  const std::vector<int> painted = DrawNumbers(colors, buses, chance);
  int rest = row.QuestionNum % buses;
  for (int i = 0; i < buses; ++i) {
    // The last bus takes what is left, so the shares add up to QuestionNum: 5 questions for 3
    // buses may split into 2, 1, 2.
    const int extra = i + 1 == buses ? rest : chance.Range(0, rest);
    rest -= extra;
    const int asked = row.QuestionNum / buses + extra;

    // Enough different ones to ask about, then whoever comes.
    std::vector<int> types = kinds;
    KeepRandom(types, asked, chance);
    while (static_cast<int>(types.size()) < counts[static_cast<size_t>(i)])
      types.push_back(chance.Pick(kinds));
    chance.Shuffle(types);

    GenInfo& bus = made.genConfigList.emplace_back();
    bus.color = painted[static_cast<size_t>(i)];
    float time = kFirst;
    for (const int type : types) {
      // Adding up the gaps keeps the starts in rising order, on which Game19Track::Move() relies.
      time += chance.Range(row.GenMinTime, row.GenMaxTime);
      bus.genConfig.push_back({type, time});
    }
    made.disPlayTime = std::max(made.disPlayTime, time + row.MoveTime);

    // At least as many kinds as asked for are aboard, so enough questions remain to choose from.
    std::vector<QuestionInfo> questions = GenQuestion(bus);
    KeepRandom(questions, asked, chance);
    for (QuestionInfo& question : questions) {
      question.Answers =
          GenAnswer(question.answerNum, row.QuestionSelectNum, row.AnswerPercentage, chance);
      made.questions.push_back(std::move(question));
    }
  }
  return made;
}

}  // namespace game19
