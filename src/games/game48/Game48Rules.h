#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"

// People move in, each with a face and a name; then one is asked who is who.
namespace game48 {

enum class Features { HEAD, HIR, BROW, EYE, NOSE, MOUTH };
inline constexpr int kFeatures = 6, kPictures = 7;  // so many for each feature
inline constexpr int kAccessories = 5;

// A row of "Game48PassConfig".
struct Game48RoundConfig : RoundRow {
  OBJECT(Game48RoundConfig, RoundRow)
  int RoundId = 0;
  int NumberOfCharacters = 0;
  int NumberOfQuestionsA = 0;  // a name is given, the face is asked for
  int NumberOfQuestionsB = 0;  // the other way round
  int NumberOfAnswerOptions = 0;
  int NumberOfGroup = 1;            // people of a group look alike
  int NumberOfFaceDifferences = 1;  // features in which these differ
  float OccurrenceRateOfAccessories = 0;
  bool AnswerSimilar = false;

  void Read(Columns& row) override;
  int TargetCount() const override { return NumberOfQuestionsA + NumberOfQuestionsB; }
  std::string Fault() const override;
};

struct Names {
  std::vector<std::string> surnames, given;
};

struct Person {
  std::array<int, kFeatures> face{};
  int groupId = 0;
  int accessory = -1;  // none
  std::string surname, given;
  std::string Name() const { return surname + given; }
};

// People are counted by their place on the board.
struct Question {
  bool isNameGiven = true;
  int asked = 0;
  std::vector<int> people;         // to choose from, when the face is asked for
  std::vector<std::string> names;  // and when it is the name
  int right = 0;                   // option
  int Options() const { return static_cast<int>(isNameGiven ? people.size() : names.size()); }
};

// Nobody has the name or the face of somebody else. Throws when that can't be.
std::vector<Person> MakePeople(const Game48RoundConfig& round, const Names& names,
                               engine::Random& chance);
// In the order in which they are asked, each about somebody else.
std::vector<Question> MakeQuestions(const Game48RoundConfig& round,
                                    const std::vector<Person>& people, const Names& names,
                                    engine::Random& chance);

}  // namespace game48
