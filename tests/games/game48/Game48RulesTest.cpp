/*
 * Makes the people and questions of each configured round over many seeds and checks that no name,
 * face or question comes twice. The names come from their own table and are handed to both makers.
 * Questions refer to people by index, so the list of people must stay as it was made. Two counters
 * run across all rounds to see whether the place of an answer gives it away.
 */
#include <set>

#include "foundation/JsonData.h"
#include "game/GameConfig.h"
#include "games/game48/Game48Rules.h"
#include "tests/games/GameTest.h"

namespace game48 {
namespace {

class Game48RulesTest : public GameTest {};

// Each round of the table, over many seeds.
TEST_F(Game48RulesTest, NobodyIsThereTwice) {
  int alikeFirst = 0, alikeLast = 0;
  Names names;
  for (const JsonData& row : GameConfig::tables("Game48NameConfig", 48)) {
    names.surnames.push_back(row["Surname"].Text());
    names.given.push_back(row["Name"].Text());
  }
  for (const JsonData& json : GameConfig::tables("Game48PassConfig", 48)) {
    GameRoundConfig config;
    config.DecodeJsonData(48, json, 0);
    const auto& round = static_cast<const Game48RoundConfig&>(*config.row);
    for (unsigned seed = 0; seed < 50; ++seed) {
      SCOPED_TRACE(testing::Message() << "round " << round.RoundId << " seed " << seed);
      engine::Random chance(seed);
      const std::vector<Person> people = MakePeople(round, names, chance);
      ASSERT_EQ(static_cast<int>(people.size()), round.NumberOfCharacters);
      std::set<std::string> called;
      std::set<std::array<int, kFeatures>> faces;
      for (const Person& person : people) {
        EXPECT_TRUE(called.insert(person.Name()).second);
        std::array<int, kFeatures> face = person.face;
        // Hair is levelled in this copy, so two people who differ in nothing but their hair count
        // as the same face.
        face[static_cast<size_t>(Features::HIR)] = 0;
        EXPECT_TRUE(faces.insert(face).second);
        for (const Person& other : people) {
          if (other.groupId != person.groupId) continue;
          int differences = 0;
          // The untouched faces are compared here, so hair counts as a difference. A person
          // compared with themselves gives 0 and passes.
          for (size_t i = 0; i < kFeatures; ++i) differences += other.face[i] != person.face[i];
          EXPECT_LE(differences, round.NumberOfFaceDifferences + 1);
        }
      }

      std::set<int> asked;
      int namesGiven = 0;
      for (const Question& question : MakeQuestions(round, people, names, chance)) {
        EXPECT_TRUE(asked.insert(question.asked).second);
        namesGiven += question.isNameGiven;
        ASSERT_EQ(question.Options(), round.NumberOfAnswerOptions);
        const auto right = static_cast<size_t>(question.right);
        // The same index marks the right answer among the people and, where the name isn't given,
        // among the names.
        EXPECT_EQ(question.people.at(right), question.asked);
        EXPECT_EQ(std::set(question.people.begin(), question.people.end()).size(),
                  question.people.size());
        if (round.AnswerSimilar) {
          // Without the right one, the first and last of the other options show where people of
          // the same group tend to stand.
          std::vector<int> others = question.people;
          std::erase(others, question.asked);
          const auto group = [&](int who) { return people[static_cast<size_t>(who)].groupId; };
          alikeFirst += group(others.front()) == group(question.asked);
          alikeLast += group(others.back()) == group(question.asked);
        }
        if (question.isNameGiven) continue;
        EXPECT_EQ(question.names.at(right), people[static_cast<size_t>(question.asked)].Name());
        EXPECT_EQ(std::set(question.names.begin(), question.names.end()).size(),
                  question.names.size());
      }
      EXPECT_EQ(static_cast<int>(asked.size()), round.TargetCount());
      EXPECT_EQ(namesGiven, round.NumberOfQuestionsA);
    }
  }
  // The two counts may differ by a tenth of the first: 1000 against 900 to 1100 passes.
  EXPECT_NEAR(alikeFirst, alikeLast, 0.1 * alikeFirst) << "their place would give them away";
}

}  // namespace
}  // namespace game48
