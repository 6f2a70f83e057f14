#pragma once
#include <string>
#include <vector>

#include "engine/Engine.h"
#include "foundation/JsonData.h"

// An entry of the deep evaluation, a row of "indepthevaluationquestions".
struct EvaQuestionEntity {
  RECORD(EvaQuestionEntity)
  enum class Kind { Untimed = 1, Timed = 2, Game = 3, Preview = 4 };
  static constexpr int BIRTH_SELECTED_QUESTION_ID = 10001, PROFESSION_SELECTED_QUESTION_ID = 10002,
                       SLEEP_TIME_QUESTION_ID = 10003, BUSY_TIME_QUESTION_ID = 10004,
                       REST_TIME_QUESTION_ID = 10005;

  EvaQuestionEntity() = default;
  explicit EvaQuestionEntity(const JsonData& row);

  int Id = 0;
  Kind QueType = Kind::Untimed;
  int QuestionType = 0;  // from which the order of an evaluation draws
  std::string QuestionLanId, QuestionImageName;
  std::vector<std::string> AnswersLanId;
  bool IsMultiple = false;
  int GameId = 0, GameLevel = 1;       // of a game, and of its preview
  int Timer = 0;                       // seconds; 0: as long as one likes
  std::vector<std::string> Abilities;  // their text ids

  // Answered in a panel of its own.
  bool IsPicked() const {
    return Id == BIRTH_SELECTED_QUESTION_ID || Id == PROFESSION_SELECTED_QUESTION_ID;
  }
};

// Draws the entries of an evaluation: the order table names a category for each position. Nothing
// comes twice, and a position whose category has run out is left out.
struct EvaQuestionManager {
  static std::vector<EvaQuestionEntity> GenerateQuestionList(const JsonData& questions,
                                                             const JsonData& order,
                                                             engine::Random& random);
};
