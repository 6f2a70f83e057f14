// The questions and games of the deep evaluation: whatever is drawn is fair and can be shown.
#include <map>

#include "engine/Words.h"
#include "eval/deep/DeepEvaluationNode.h"
#include "eval/deep/EvaQuestion.h"
#include "eval/deep/EvaQuestionManager.h"
#include "eval/deep/EvaluationScore.h"
#include "eval/questionnaire/QuestionsAssessedPage.h"
#include "foundation/CommonConfigManager.h"
#include "foundation/ConfigConstantUtils.h"
#include "foundation/MultilingualManager.h"
#include "game/Columns.h"
#include "tests/ui/UiTest.h"
#include "tools/play/Games.h"
#include "ui/RowList.h"

namespace {

using Kind = EvaQuestionEntity::Kind;

using EvaluationBankTest = UiTest;

const JsonData& Questions() {
  return CommonConfigManager::GetCacheData(ConfigConstantUtils::DepthEvaluationQuestionConfig);
}

// A game needs a level that exists, and the other kinds need a text. Only timed questions are
// looked at further, since they have a solution, a time and a picture.
TEST_F(EvaluationBankTest, EveryQuestionHasItsAnswer) {
  for (const JsonData& row : Questions()) {
    const EvaQuestionEntity entry(row);
    SCOPED_TRACE(entry.Id);
    if (entry.QueType == Kind::Game) {
      EXPECT_TRUE(Games::HasLevel(entry.GameId, wire::DEPTH_EVALUATION, entry.GameLevel));
      continue;
    }
    EXPECT_TRUE(MultilingualManager::IsContainsLauguageId(entry.QuestionLanId));
    if (entry.QueType != Kind::Timed) continue;
    EXPECT_GT(entry.Timer, 0);
    EXPECT_TRUE(BundleManager::Instance().GetSprite("DeepEvaluation/" + entry.QuestionImageName));
    // One flag for each answer, as in 0,1,0, where the second is right. There must be as many
    // flags as answers and exactly one 1.
    const auto solution = Words(row["AnswerJudgement"].Text(), ",");
    EXPECT_EQ(solution.size(), entry.AnswersLanId.size());
    EXPECT_EQ(std::ranges::count(solution, "1"), 1);
    for (const char* ability :
         {"Calculation", "Logic", "Imagination", "Memory", "Focus", "Reaction"}) {
      std::vector<float> weights;
      Columns(row).Maybe(ability, weights);
      // Points belong to the right answer alone: with the flags 0,1,0 the weights 0,20,0 pass and
      // 5,20,0 do not. More weights than flags make at() throw.
      for (size_t i = 0; i < weights.size(); ++i)
        EXPECT_EQ(weights[i] > 0, solution.at(i) == "1") << ability;
    }
  }
}

// Tablets held upright have the shortest screens.
TEST_F(EvaluationBankTest, EveryAnswerIsSeenOnTheShortestScreen) {
  // The stage is opened anew to get another size; 1728 to 1080 is a ratio of 1.6.
  Stage::Close();
  Stage::Open({1080, 1728});
  // Six answers and a second line of text, to fill the page as far as possible.
  const QuestionModel longest{
      .questionTxtId = "quest.10",
      .subQuestionTxtId = "quest.10.sub",
      .questionIconName = "trophy",
      .questionType = QuestionType::Check1,
      .limitAnswerCount = 2,
      .answerContentIds = {"ability.memory", "ability.calculation", "ability.focus",
                           "ability.reaction", "ability.reasoning", "ability.spatial"}};
  // Texts differ in length between the languages, and with them the height of the rows.
  for (const LanguageType language : {LanguageType::English, LanguageType::ChineseSimplified}) {
    MultilingualManager::SetLanguageType(language);
    QuestionPnlItem& asked =
        *PageManager::Instance().OpenPage<QuestionsAssessedPage>()->questionPnl;
    asked.SetActive(true);
    asked.InitQuestion(longest);
    // A frame has to pass between filling the page and measuring it, so that the rows are laid
    // out.
    Frames(1);
    // World coordinates grow upwards: the lower edge of the last row has to stay above the upper
    // edge of the button.
    EXPECT_GT(asked.optionsGroup->Rows().back()->WorldRect().y, asked.btnSure->WorldRect().Top());

    auto& panel = *PageManager::Instance()
                       .OpenPage<DeepEvaluationPage>()
                       ->OpenNode<DeepEvaluationNode>()
                       ->EvalPanel;
    panel.SetActive(true);
    EvaQuestion& question = *panel.question1;
    question.SetActive(true);
    for (const JsonData& row : Questions()) {
      const EvaQuestionEntity entry(row);
      if (entry.QueType != Kind::Timed) continue;
      question.SetData(entry);
      Frames(1);
      // No button limits the answers here, so the last row must keep more than 20 units from the
      // lower edge of the screen.
      EXPECT_GT(question.TranAnswerParent->Rows().back()->WorldRect().y, 20) << entry.Id;
    }
  }
}

TEST_F(EvaluationBankTest, TheBestAnswersAreWorthTheSameWhateverIsDrawn) {
  const JsonData& order =
      CommonConfigManager::GetCacheData(ConfigConstantUtils::DepthEvaluationOrderConfig);
  // One generator with a fixed seed serves all 50 runs: the draws differ from run to run, but are
  // the same each time the test is started.
  Random random(1);
  for (int run = 0; run < 50; ++run) {
    const auto drawn = EvaQuestionManager::GenerateQuestionList(Questions(), order, random);
    ASSERT_EQ(drawn.size(), order.Size());
    EXPECT_EQ(drawn.back().QueType, Kind::Game);
    std::map<std::string, float> most;
    for (size_t i = 0; i < drawn.size(); ++i) {
      if (drawn[i].QueType == Kind::Game) {
        // A game follows its own preview. Were a game drawn first, i - 1 would wrap around and
        // at() would throw.
        EXPECT_EQ(drawn.at(i - 1).QueType, Kind::Preview);
        EXPECT_EQ(drawn[i - 1].GameId, drawn[i].GameId);
      }
      for (const char* ability :
           {"Calculation", "Logic", "Imagination", "Memory", "Focus", "Reaction"}) {
        // Starts with a zero so that max has something to compare, and adds nothing, when the
        // question has no points for this ability.
        std::vector<float> weights{0};
        Columns(Questions().FindRow("Id", std::to_string(drawn[i].Id))).Maybe(ability, weights);
        most[ability] += std::ranges::max(weights);
      }
    }
    // The sum of the best answers must hit the limit exactly: less would make full marks
    // impossible, more would give some draws points to spare.
    for (const auto& [ability, points] : most) EXPECT_EQ(points, EvaluationScore::kMost) << ability;
  }
}

TEST_F(EvaluationBankTest, EveryTotalHasItsPlace) {
  const EvaluationScore score{
      Questions(), CommonConfigManager::GetCacheData("InDepthEvaluationGrade"),
      CommonConfigManager::GetCacheData("InDepthEvaluationPercentageValueConfig")};
  float beyond = 0;
  int grade = wire::WEEKLY_GRADE_D;
  // Steps of a half are exact in a float, so the loop really reaches 360.
  for (float total = 0; total <= 360; total += 0.5f) {
    EXPECT_GE(score.BeyondPercent(total, 0), std::max(beyond, 0.001f)) << total;
    // A better grade has a smaller number, so it starts at D and may only stay or fall, while the
    // share of people beaten may only stay or rise.
    EXPECT_LE(score.Grade(total), grade) << total;
    beyond = score.BeyondPercent(total, 0);
    grade = score.Grade(total);
  }
  EXPECT_GT(beyond, 0.95f);
  EXPECT_EQ(grade, wire::WEEKLY_GRADE_A);
}

}  // namespace
