/*
 * Reads question rows into entries and draws the sequence of an evaluation from them.
 * GenerateQuestionList groups the rows by category, then walks through the positions, takes a
 * random row of the category named there and turns it into an entry.
 */
#include "eval/deep/EvaQuestionManager.h"

#include <map>

#include "foundation/LogUtils.h"
#include "game/Columns.h"

EXPOSE_RECORD(EvaQuestionEntity, Id, QuestionType, QuestionLanId, QuestionImageName, AnswersLanId,
              GameId, GameLevel, Timer)

EvaQuestionEntity::EvaQuestionEntity(const JsonData& row) {
  constexpr int kNeverTimed = 17, kSeveral = -1;
  int answerCount = 0;
  Columns(row)("Id", Id)("Type", QueType)("QuestionType", QuestionType)
      .Maybe("Question", QuestionLanId)
      .Maybe("QuestionImage", QuestionImageName)
      .Maybe("Answers", AnswersLanId)
      .Maybe("AnswerCount", answerCount)
      .Maybe("GameId", GameId)
      .Maybe("GameLevel", GameLevel)
      .Maybe("Timer", Timer)
      .Maybe("Ability", Abilities);
  IsMultiple = answerCount == kSeveral;
  // A time limit survives only for a timed question outside category 17: a game's row with a Timer
  // of 30 ends up with 0.
  if (QueType != Kind::Timed || QuestionType == kNeverTimed || Timer < 0) Timer = 0;
}

std::vector<EvaQuestionEntity> EvaQuestionManager::GenerateQuestionList(const JsonData& questions,
                                                                        const JsonData& order,
                                                                        engine::Random& random) {
  // These point into questions, which is not changed during the call, so no row is copied.
  std::map<std::string, std::vector<const JsonData*>> left;
  for (const JsonData& row : questions) left[row["QuestionType"].Text()].push_back(&row);
  std::vector<EvaQuestionEntity> drawn;
  for (size_t position = 1; position <= order.Size(); ++position) {
    auto& rows = left[order.FindRow(0, std::to_string(position))["QuestionType"].Text()];
    // The result can therefore be shorter than the order table.
    if (rows.empty()) continue;
    const auto at = rows.begin() + random.Range(0, static_cast<int>(rows.size()));
    const EvaQuestionEntity entry(**at);
    // The entry is built before this, as erasing invalidates the iterator. A row of an illegal
    // type is used up as well, and its position stays empty.
    rows.erase(at);
    if (entry.QueType < EvaQuestionEntity::Kind::Untimed ||
        entry.QueType > EvaQuestionEntity::Kind::Preview)
      LogUtils::LogError("深度测评题库配表有误，题目类型非法,ID=" + std::to_string(entry.Id));
    else
      drawn.push_back(entry);
  }
  return drawn;
}
