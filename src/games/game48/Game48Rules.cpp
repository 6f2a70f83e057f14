/*
 * Reads and checks a round's row, then draws its people and questions. MakePeople builds faces
 * group by group, shuffles and names them; MakeQuestions takes that finished list and refers to
 * people by index, so the list must keep its order afterwards. Both rely on the limits in Fault(),
 * and on DrawNew, which repeats a draw until it is new or throws.
 */
#include "games/game48/Game48Rules.h"

#include <algorithm>
#include <functional>
#include <stdexcept>

#include "game/kit/Draws.h"

namespace game48 {

EXPOSE(Game48RoundConfig, RoundId, NumberOfCharacters, NumberOfQuestionsA, NumberOfQuestionsB,
       NumberOfAnswerOptions, NumberOfGroup, NumberOfFaceDifferences, OccurrenceRateOfAccessories,
       AnswerSimilar)

void Game48RoundConfig::Read(Columns& row) {
  row("RoundId", RoundId)("NumberOfCharacters", NumberOfCharacters);
  row("NumberOfQuestionsA", NumberOfQuestionsA)("NumberOfQuestionsB", NumberOfQuestionsB);
  row("NumberOfAnswerOptions", NumberOfAnswerOptions)("NumberOfGroup", NumberOfGroup);
  row("NumberOfFaceDifferences", NumberOfFaceDifferences);
  row("OccurrenceRateOfAccessories", OccurrenceRateOfAccessories);
  int similar = 0;
  row("AnswerSimilar", similar);
  AnswerSimilar = similar == 1;
}

// An empty text means the row is fit for use. The bounds protect the draws below: too few people
// would leave DrawOthers short, and more than five differences would leave no feature after end in
// MakePeople.
std::string Game48RoundConfig::Fault() const {
  if (NumberOfCharacters < 2 || NumberOfCharacters > 24) return "two to 24 people live here";
  if (TargetCount() < 1 || TargetCount() > NumberOfCharacters)
    return "each question is about somebody else";
  if (NumberOfAnswerOptions < 2 || NumberOfAnswerOptions > std::min(NumberOfCharacters, 6))
    return "there are two to six people to choose from";
  if (NumberOfGroup < 1 || NumberOfGroup > NumberOfCharacters) return "a group has no people";
  if (NumberOfFaceDifferences < 1 || NumberOfFaceDifferences > 5)
    return "people of a group differ in one to five features";
  // The last group also takes the remainder: 17 people in 3 groups make 5, 5 and 7, which fits; 23
  // in 4 make 5, 5, 5 and 8, one more than the pictures of a feature.
  const int largest = NumberOfCharacters / NumberOfGroup + NumberOfCharacters % NumberOfGroup;
  if (largest > kPictures) return "two people have the same face";
  return {};
}

namespace {

constexpr size_t kHair = static_cast<size_t>(Features::HIR);
constexpr int kTries = 1000;

// Draws until it fits.
template <class T>
T DrawNew(const std::function<T()>& draw, const std::function<bool(const T&)>& isNew) {
  for (int i = 0; i < kTries; ++i)
    if (T drawn = draw(); isNew(drawn)) return drawn;
  throw std::runtime_error("people can't be told from each other");
}

// Hair changes faster than faces.
bool IsAlike(const Person& one, const Person& other) {
  // Two people who differ in nothing but hair count as alike, so DrawNew rejects the second.
  for (size_t i = 0; i < kFeatures; ++i)
    if (i != kHair && one.face[i] != other.face[i]) return false;
  return true;
}

void DrawName(Person& person, const std::vector<Person>& people, const Names& names,
              engine::Random& chance) {
  const auto [surname, given] = DrawNew<std::pair<std::string, std::string>>(
      [&] { return std::pair{chance.Pick(names.surnames), chance.Pick(names.given)}; },
      [&](const auto& name) {
        // The joined name counts, so "A" + "BC" clashes with "AB" + "C".
        return std::ranges::none_of(
            people, [&](const Person& other) { return other.Name() == name.first + name.second; });
      });
  person.surname = surname;
  person.given = given;
}

}  // namespace

std::vector<Person> MakePeople(const Game48RoundConfig& round, const Names& names,
                               engine::Random& chance) {
  const int count = round.NumberOfCharacters, groups = round.NumberOfGroup;
  std::vector<Person> people;
  for (int group = 0; group < groups; ++group) {
    // Hair alone makes no difference.
    std::vector<int> order = DrawNumbers(kFeatures, kFeatures, chance);
    const auto begin = order.begin(), end = begin + round.NumberOfFaceDifferences;
    std::vector<int> varying(begin, end);
    // If hair is among the drawn features, the next one in the order joins them: 2 differences
    // from the order 1, 4, 0 become 1, 4 and 0, because 1 is hair.
    if (std::ranges::find(varying, static_cast<int>(kHair)) != varying.end())
      varying.push_back(*end);
    std::array<int, kFeatures> common{};
    for (int& picture : common) picture = chance.Range(0, kPictures);
    std::array<std::vector<int>, kFeatures> pools;

    const int size = count / groups + (group == groups - 1 ? count % groups : 0);
    for (int i = 0; i < size; ++i) {
      const auto draw = [&] {
        Person person{common, group, -1, {}, {}};
        for (const int feature : varying) {
          std::vector<int>& pool = pools[static_cast<size_t>(feature)];
          // The pool hands out each picture once before it is refilled, so a group's faces spread
          // over all seven; rejected draws use pictures up too.
          if (pool.empty()) pool = DrawNumbers(kPictures, kPictures, chance);
          person.face[static_cast<size_t>(feature)] = pool.back();
          pool.pop_back();
        }
        return person;
      };
      people.push_back(DrawNew<Person>(draw, [&](const Person& person) {
        // Checked against everybody so far, as two groups can share pictures by chance.
        return std::ranges::none_of(people, [&](const Person& o) { return IsAlike(person, o); });
      }));
    }
  }
  chance.Shuffle(people);
  for (Person& person : people) {
    DrawName(person, people, names, chance);
    if (static_cast<float>(chance.Value()) < round.OccurrenceRateOfAccessories)
      person.accessory = chance.Range(0, kAccessories);
  }
  return people;
}

// ---- Questions

namespace {

// The others to choose from: at first those who look like the one asked about.
std::vector<int> DrawOthers(const Game48RoundConfig& round, const std::vector<Person>& people,
                            int asked, engine::Random& chance) {
  std::vector<int> others =
      DrawNumbers(static_cast<int>(people.size()), static_cast<int>(people.size()), chance);
  std::erase(others, asked);
  // Those of the same group move to the front, so the cut below keeps them first: for 4 options
  // and a group of 3, two lookalikes and one other stay. The shuffle then hides that order.
  if (round.AnswerSimilar)
    std::ranges::stable_partition(others, [&](int other) {
      return people[static_cast<size_t>(other)].groupId ==
             people[static_cast<size_t>(asked)].groupId;
    });
  others.resize(static_cast<size_t>(round.NumberOfAnswerOptions - 1));
  chance.Shuffle(others);
  return others;
}

}  // namespace

std::vector<Question> MakeQuestions(const Game48RoundConfig& round,
                                    const std::vector<Person>& people, const Names& names,
                                    engine::Random& chance) {
  std::vector<Question> questions;
  const std::vector<int> asked =
      DrawNumbers(static_cast<int>(people.size()), round.TargetCount(), chance);
  for (const int who : asked) {
    Question question;
    // The first NumberOfQuestionsA give a name, the rest show a face; the last shuffle mixes them.
    question.isNameGiven = static_cast<int>(questions.size()) < round.NumberOfQuestionsA;
    question.asked = who;
    question.people = DrawOthers(round, people, who, chance);
    question.right = chance.Range(0, round.NumberOfAnswerOptions);
    if (!question.isNameGiven) {
      const Person& person = people[static_cast<size_t>(who)];
      // Drawn once for the question, so with AnswerSimilar all wrong names share the same half
      // with the right one.
      const bool isSurnameKept = chance.Range(0, 2) == 1;
      for (const int other : question.people) {
        const auto draw = [&]() -> std::string {
          // This draw can't change, so it must fit at the first try; it does, as MakePeople gives
          // nobody a name twice.
          if (!round.AnswerSimilar) return people[static_cast<size_t>(other)].Name();
          return isSurnameKept ? person.surname + chance.Pick(names.given)
                               : chance.Pick(names.surnames) + person.given;
        };
        question.names.push_back(DrawNew<std::string>(draw, [&](const std::string& name) {
          return name != person.Name() &&
                 std::ranges::find(question.names, name) == question.names.end();
        }));
      }
      // The list is one short here, so right may equal its size, and the name then goes to the
      // end.
      question.names.insert(question.names.begin() + question.right, person.Name());
    }
    question.people.insert(question.people.begin() + question.right, who);
    questions.push_back(std::move(question));
  }
  chance.Shuffle(questions);
  return questions;
}

}  // namespace game48
