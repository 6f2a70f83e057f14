#pragma once
#include <map>
#include <string>
#include <vector>

#include "foundation/JsonData.h"

enum class QuestionType { Radio = 1, Check1 = 2, Check2 = 3 };

// A row of "questionassessconfig".
struct QuestionModel {
  RECORD(QuestionModel)
  int id = 0;
  std::string questionTxtId, subQuestionTxtId, questionIconName;
  // One option; exactly so many; at least so many.
  QuestionType questionType = QuestionType::Radio;
  int limitAnswerCount = 1;
  std::vector<std::string> answerContentIds;
  // What each option leads to, perhaps nothing.
  std::vector<std::vector<int>> answerFollowQuestions;

  bool IsEnough(int chosen) const {
    return questionType == QuestionType::Check2 ? chosen >= limitAnswerCount
                                                : chosen == limitAnswerCount;
  }
};

// Which question comes after which: the first by age, then by what was answered.
class QuestionChain {
 public:
  // The tables "questionassessconfig" and "questionageconfig".
  void Read(const JsonData& questions, const JsonData& ages);

  // Null at the end, and where the tables lack the question.
  const QuestionModel* First(int age);
  // `followUps` take the place of all that was still to come; without any the chain moves on.
  const QuestionModel* Next(const std::vector<int>& followUps);

 private:
  const QuestionModel* Find(int id) const;

  std::map<int, QuestionModel> questions_;
  std::vector<std::pair<int, int>> byAge_;  // a bound, and the first question below it
  std::vector<int> pending_;
};
