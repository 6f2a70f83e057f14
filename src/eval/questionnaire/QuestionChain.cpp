/*
 * Turns the two tables into a map of questions and a list of age bounds, then walks through them
 * one question at a time. Read has to come first, then First, then Next once per answer. The front
 * of pending_ is the question being asked, except for the very first one, which isn't put there.
 */
#include "eval/questionnaire/QuestionChain.h"

#include <algorithm>

#include "foundation/MiscUtils.h"

EXPOSE_RECORD(QuestionModel, id, questionTxtId, subQuestionTxtId, questionIconName,
              limitAnswerCount, answerContentIds)

namespace {

std::vector<std::string> Split(const std::string& text, char separator) {
  std::vector<std::string> parts;
  for (size_t begin = 0; begin < text.size();) {
    // At the last part find returns npos, which min cuts down to the text's length. "3,2" gives
    // "3" and "2", an empty text gives no parts, and a closing separator adds none.
    const size_t end = std::min(text.find(separator, begin), text.size());
    parts.push_back(text.substr(begin, end - begin));
    begin = end + 1;
  }
  return parts;
}

}  // namespace

void QuestionChain::Read(const JsonData& questions, const JsonData& ages) {
  for (const JsonData& row : ages)
    byAge_.emplace_back(row.TryGetInt("AgeGroup"), row.TryGetInt("QuestionId"));
  for (const JsonData& row : questions) {
    QuestionModel model;
    model.id = row.TryGetInt("Id");
    model.questionTxtId = row["Problem"].Text();
    model.subQuestionTxtId = row["Subheading"].Text();
    model.questionIconName = row["Picture"].Text();
    model.answerContentIds = Split(row["Answer"].Text(), ';');
    const auto type = Split(row["QuestionType"].Text(), ',');
    if (!type.empty()) model.questionType = static_cast<QuestionType>(std::atoi(type[0].c_str()));
    if (type.size() > 1) model.limitAnswerCount = std::atoi(type[1].c_str());
    for (const char* column : {"AnswerA", "AnswerB", "AnswerC", "AnswerD", "AnswerE", "AnswerF"}) {
      // A list is added for an empty column too, so that the place of a list stays the place of
      // its option.
      auto& followUps = model.answerFollowQuestions.emplace_back();
      for (const std::string& id : Split(row[column].Text(), ','))
        if (const int number = std::atoi(id.c_str())) followUps.push_back(number);
    }
    questions_[model.id] = std::move(model);
  }
}

const QuestionModel* QuestionChain::Find(int id) const {
  const auto found = questions_.find(id);
  return found == questions_.end() ? nullptr : &found->second;
}

const QuestionModel* QuestionChain::First(int age) {
  pending_.clear();
  // The first row in table order whose bound lies above the age wins: with bounds 4 and 6, age 4
  // gets the row of 6. Beyond the last bound the row with bound 0 serves.
  auto group = std::ranges::find_if(byAge_, [age](const auto& each) { return each.first > age; });
  if (group == byAge_.end())
    group = std::ranges::find(byAge_, 0, [](const auto& each) { return each.first; });
  return group == byAge_.end() ? nullptr : Find(group->second);
}

// While 7 of {7, 9} is asked, no follow-ups lead to 9, but {12} leads to 12 and 9 is dropped.
const QuestionModel* QuestionChain::Next(const std::vector<int>& followUps) {
  if (!followUps.empty())
    pending_ = followUps;
  else if (!pending_.empty())
    pending_.erase(pending_.begin());
  return pending_.empty() ? nullptr : Find(pending_.front());
}
