/*
 * Turns answers and game results into the record of a deep evaluation. Report passes a draft
 * through its steps in a fixed order: AddAnswers and AddGames gather points and time, AddScores
 * caps the points and sums them up, and the outlook and the grade follow from that sum. What a
 * question or game is worth comes from the weights in the question table, one column for each
 * ability.
 */
#include "eval/deep/EvaluationScore.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <sstream>

#include "eval/deep/EvaQuestionManager.h"
#include "game/Columns.h"

namespace {

// The order here is also that of the scores in the draft and of the abilities in the record.
constexpr struct {
  wire::BRAIN_TYPE type;
  const char* column;
} kAbilities[] = {{wire::MEMORY, "Memory"},   {wire::CALCULATE, "Calculation"},
                  {wire::FOCUS, "Focus"},     {wire::REACTION, "Reaction"},
                  {wire::REASONING, "Logic"}, {wire::SPATIAL, "Imagination"}};

// Which of the flags is the first one that is set; -1 for none.
int Chosen(const std::string& flags) {
  // Flags sit at even places with commas between them, so half the place is the option: "0,0,1" is
  // found at 4 and gives 2.
  const size_t at = flags.find('1');
  return at == std::string::npos ? -1 : static_cast<int>(at / 2);
}

// Two decimals are kept: 2 of 3 becomes 0.67.
float Hundredths(float value) { return std::nearbyint(value * 100) / 100; }

float WeightOf(const std::vector<float>& weights, const std::string& answer) {
  float sum = 0;
  // With n flags and n - 1 commas an answer has 2n - 1 characters. One of another length brings no
  // points, such as the "0" of a time that ran out where there are several weights. Weights of 10,
  // 0 and 5 with "1,0,1" bring 15.
  if (answer.size() != weights.size() * 2 - 1) return sum;
  for (size_t i = 0; i < weights.size(); ++i)
    if (answer[i * 2] == '1') sum += weights[i];
  return sum;
}

// Joined by commas.
class List {
 public:
  template <class T>
  void Add(const T& value) {
    // The comma goes before each value but the first. An empty value still gets its place between
    // commas, which keeps parallel lists aligned.
    text_ << (std::exchange(isEmpty_, false) ? "" : ",") << value;
  }
  std::string Text() const { return text_.str(); }

 private:
  std::ostringstream text_;
  bool isEmpty_ = true;
};

// A report that is being filled.
struct ReportDraft {
  const JsonData& questions;
  wire::ReportDepthEvaluation_C2S report;
  std::array<float, std::size(kAbilities)> scores{};
  int64_t time = 0;

  void AddAnswers(const std::vector<DeepAnswer>& answers);
  void AddGames(const std::vector<DeepGame>& games);
  // The points of each ability; returns their sum.
  float AddScores();
  // From the share surpassed: months to train, and what they add.
  void AddOutlook(float beyond);

 private:
  // What a question or a game counts for each ability.
  template <class Weigh>
  void Count(const JsonData& row, Weigh weigh) {
    for (size_t i = 0; i < scores.size(); ++i) {
      std::vector<float> weights;
      Columns(row).Maybe(kAbilities[i].column, weights);
      // An ability without weights in this row stays as it is. The callbacks can rely on at least
      // one weight: WeightOf subtracts from the size, and AddGames reads the first one.
      if (!weights.empty()) scores[i] += weigh(weights);
    }
  }
};

void ReportDraft::AddAnswers(const std::vector<DeepAnswer>& answers) {
  using Entity = EvaQuestionEntity;
  int age = 0, judged = 0, right = 0;
  std::string profession = "00000000";
  List ids, chosen, results, seconds;
  for (const DeepAnswer& each : answers) {
    // The answer here is an age, not flags. It goes into the record by itself and is left out of
    // the lists, the points and the time.
    if (each.questionId == Entity::BIRTH_SELECTED_QUESTION_ID) {
      age = std::atoi(each.answer.c_str());
      continue;
    }
    const JsonData& row = questions.FindRow("Id", std::to_string(each.questionId));
    const bool isProfession = each.questionId == Entity::PROFESSION_SELECTED_QUESTION_ID;
    if (isProfession && !each.answer.empty()) profession = each.answer;
    Count(row, [&](const std::vector<float>& weights) { return WeightOf(weights, each.answer); });
    std::vector<int> values;
    Columns(row).Maybe("AnswersValue", values);
    // The id of a profession may contain a 1, which would otherwise be taken for a chosen option.
    const int option = isProfession ? -1 : Chosen(each.answer);
    if (const auto at = static_cast<size_t>(option); option >= 0 && at < values.size()) {
      if (each.questionId == Entity::SLEEP_TIME_QUESTION_ID) report.set_sleep_time(values[at]);
      if (each.questionId == Entity::BUSY_TIME_QUESTION_ID) report.set_work_time(values[at]);
      if (each.questionId == Entity::REST_TIME_QUESTION_ID) report.set_rest_time(values[at]);
    }
    const std::string& solution = row["AnswerJudgement"].Text();
    // The whole string has to match, so a multiple choice is right only with exactly the options
    // of the solution. A question without a solution is listed as not right but doesn't count for
    // the accuracy.
    const bool isRight = !solution.empty() && solution == each.answer;
    judged += !solution.empty();
    right += isRight;
    time += each.seconds;
    // The four lists grow together, so equal places in them belong to the same question. In the
    // list of choices a time that ran out is "-1", and "0,0,0" leaves an empty item.
    ids.Add(each.questionId);
    // Who has no time to answer is told from who has chosen nothing.
    chosen.Add(option >= 0 || each.answer == "0" ? std::to_string(option) : "");
    results.Add(isRight);
    seconds.Add(each.seconds);
    wire::Answer* sent = report.add_answers();
    sent->set_question_id(each.questionId);
    sent->set_answer(each.answer);
  }
  // Zero, too, has to be there: the record asks for these three.
  report.set_sleep_time(report.sleep_time());
  report.set_work_time(report.work_time());
  report.set_rest_time(report.rest_time());
  report.set_age(age);
  report.set_job_language_id(profession);
  // Three right of four judged give 0.75; with none judged it is 0 instead of a division by zero.
  report.set_accuracy(judged ? Hundredths(static_cast<float>(right) / static_cast<float>(judged))
                             : 0);
  report.set_t_questions(ids.Text());
  report.set_t_answers(chosen.Text());
  report.set_t_result(results.Text());
  report.set_t_time(seconds.Text());
}

void ReportDraft::AddGames(const std::vector<DeepGame>& games) {
  List ids, points, targets, progresses, seconds;
  for (const DeepGame& game : games) {
    // A game without a target counts as no progress.
    const float progress = game.target > 0 ? game.score / game.target : 0;
    // The preview of a game carries its GameId too, so the type has to be compared as well.
    const auto row = std::ranges::find_if(questions, [&game](const JsonData& each) {
      return each.TryGetInt("GameId") == game.gameId &&
             each.TryGetInt("Type") == static_cast<int>(EvaQuestionEntity::Kind::Game);
    });
    if (row != questions.end() && !game.isWarmUp)
      Count(*row, [&](const std::vector<float>& weights) {
        // The first weight is what the full target brings: with a weight of 20, a score of 150 of
        // 200 brings 15, and 300 of 200 brings no more than 20.
        return weights[0] * std::clamp(progress, 0.f, 1.f);
      });
    if (!game.isWarmUp) time += game.seconds;
    ids.Add(game.gameId);
    points.Add(static_cast<int>(game.score));
    targets.Add(static_cast<int>(game.target));
    // Unlike the points, the listed progress isn't capped: 300 of 200 appears as 1.5.
    progresses.Add(Hundredths(progress));
    seconds.Add(game.seconds);
  }
  report.set_g_questions(ids.Text());
  report.set_g_score(points.Text());
  report.set_g_level_score(targets.Text());
  report.set_g_score_progress(progresses.Text());
  report.set_g_time(seconds.Text());
}

float ReportDraft::AddScores() {
  float total = 0;
  for (size_t i = 0; i < scores.size(); ++i) {
    wire::BrainReport* ability = report.add_game_score();
    ability->set_brain_type(kAbilities[i].type);
    ability->set_brain_score(std::min(scores[i], EvaluationScore::kMost));
    ability->set_efficiency(0);
    // The capped value is added, so what one ability has beyond 60 can't make up for another.
    total += ability->brain_score();
  }
  // The record gets whole points with the fraction dropped, 251.8 as "251", while the caller goes
  // on with the exact sum.
  const std::string sum = std::to_string(static_cast<int>(total));
  report.set_result_score(sum);
  report.set_f_score(sum);
  report.set_test_time(time);
  report.set_f_time(std::to_string(time));
  return total;
}

void ReportDraft::AddOutlook(float beyond) {
  constexpr struct {
    float below;
    int months;
    float more;
  } kCycles[] = {{0.6f, 3, 0.2f}, {0.8f, 4, 0.15f}, {0.9f, 6, 0.1f}, {0.95f, 4, 0.04f}};
  // The first bound above the share wins, so the rows have to stay in ascending order. A share of
  // 0.7 isn't below 0.6 but is below 0.8: 4 months and a prediction of 0.85.
  const auto* cycle =
      std::ranges::find_if(kCycles, [beyond](const auto& each) { return beyond < each.below; });
  const bool isAtTop = cycle == std::end(kCycles);
  report.set_beyond_percent(beyond);
  // From 0.95 on no row matches and cycle points past the end, so it mustn't be read then.
  report.set_suggest_cycle(isAtTop ? 3 : cycle->months);
  report.set_predict_beyond_percent(isAtTop ? 0.99f : beyond + cycle->more);
}

}  // namespace

wire::WeeklyGradeEnum EvaluationScore::Grade(float total) const {
  constexpr wire::WeeklyGradeEnum kGrades[] = {wire::WEEKLY_GRADE_D, wire::WEEKLY_GRADE_C,
                                               wire::WEEKLY_GRADE_B, wire::WEEKLY_GRADE_A};
  // Rows are matched to grades by their place, and both ends of a range belong to it. Rows beyond
  // the fourth are ignored, and a total that fits no range gets an A.
  for (size_t i = 0; i < std::min(grades.Size(), std::size(kGrades)); ++i)
    if (total >= grades[i].TryGetFloat("StartingPoint") &&
        total <= grades[i].TryGetFloat("EndPoints"))
      return kGrades[i];
  return wire::WEEKLY_GRADE_A;
}

float EvaluationScore::BeyondPercent(float total, float chance) const {
  const auto band = std::ranges::find_if(percentages, [total](const JsonData& row) {
    // The upper end is left out, so a total on the border of two bands belongs to the higher one.
    return total >= row.TryGetFloat("StartingPoint") && total < row.TryGetFloat("EndPoints");
  });
  const float percent = band == percentages.end() ? 0 : band->TryGetFloat("PercentageValue");
  // From per cent to a share: 72 with a chance of 0.3 gives 0.723. The clamp keeps a negative
  // chance from pushing a band of 0 below zero.
  return std::clamp((percent + chance) * 0.01f, 0.f, 1.f);
}

wire::ReportDepthEvaluation_C2S EvaluationScore::Report(const std::vector<DeepAnswer>& answers,
                                                        const std::vector<DeepGame>& games,
                                                        float chance) const {
  ReportDraft draft{questions};
  draft.AddAnswers(answers);
  draft.AddGames(games);
  const float total = draft.AddScores();
  draft.AddOutlook(BeyondPercent(total, chance));
  draft.report.set_grade(Grade(total));
  return draft.report;
}
