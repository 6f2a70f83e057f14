// The questions and games of the deep evaluation: whatever is drawn is fair and can be shown.
#include <map>

#include "engine/Words.h"
#include "engine/template/Template.h"
#include "eval/deep/EvaQuestion.h"
#include "eval/deep/EvaQuestionManager.h"
#include "eval/deep/EvaluationScore.h"
#include "eval/questionnaire/QuestionsAssessedPage.h"
#include "foundation/CommonConfigManager.h"
#include "foundation/ConfigConstantUtils.h"
#include "foundation/MultilingualManager.h"
#include "game/Columns.h"
#include "share/Ability.h"
#include "tests/ui/UiTest.h"
#include "tools/play/Games.h"
#include "ui/RowList.h"

namespace {

using Kind = EvaQuestionEntity::Kind;

using EvaluationBankTest = UiTest;

const JsonData& Questions() {
  return CommonConfigManager::GetCacheData(ConfigConstantUtils::DepthEvaluationQuestionConfig);
}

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
    const auto solution = Words(row["AnswerJudgement"].Text(), ",");
    EXPECT_EQ(solution.size(), entry.AnswersLanId.size());
    EXPECT_EQ(std::ranges::count(solution, "1"), 1);
    for (const char* ability :
         {"Calculation", "Logic", "Imagination", "Memory", "Focus", "Reaction"}) {
      std::vector<float> weights;
      Columns(row).Maybe(ability, weights);
      for (size_t i = 0; i < weights.size(); ++i)
        EXPECT_EQ(weights[i] > 0, solution.at(i) == "1") << ability;
    }
  }
}

// That of tablets held upright.
SceneObject* ShortestScreen() {
  SceneObject* screen = SceneObject::Create("screen", &Stage::Pages());
  screen->SetSize({1080, 1728});
  return screen;
}

TEST_F(EvaluationBankTest, ANewUserSeesEveryAnswerOnTheShortestScreen) {
  SceneObject* page = Template::Create(
      "UIResources/Page/QuestionsAssessedPage/Prefab/QuestionsAssessedPage", ShortestScreen());
  page->Fill();
  auto* question = page->Find("questionPnl")->Get<QuestionPnlItem>();
  question->SetActive(true);
  QuestionModel model{.questionTxtId = "quest.10",
                      .subQuestionTxtId = "quest.10.sub",
                      .questionIconName = "trophy",
                      .questionType = QuestionType::Check1,
                      .limitAnswerCount = 2};
  for (const Ability& ability : Ability::All()) model.answerContentIds.push_back(ability.nameId);
  for (const LanguageType language : {LanguageType::English, LanguageType::ChineseSimplified}) {
    MultilingualManager::SetLanguageType(language);
    question->InitQuestion(model);
    Frames(1);
    EXPECT_GT(question->optionsGroup->Rows().back()->WorldRect().y,
              question->btnSure->WorldRect().Top());
    EXPECT_LT(question->questionTitle->Host().WorldRect().Top(), page->WorldRect().Top() - 180);
  }
}

TEST_F(EvaluationBankTest, EveryAnswerIsSeenOnTheShortestScreen) {
  SceneObject* screen = ShortestScreen();
  auto* question = Template::Create("Prefab/Eval/Question", screen)->Get<EvaQuestion>();
  question->SetActive(true);
  for (const LanguageType language : {LanguageType::English, LanguageType::ChineseSimplified}) {
    MultilingualManager::SetLanguageType(language);
    for (const JsonData& row : Questions()) {
      const EvaQuestionEntity entry(row);
      if (entry.QueType != Kind::Timed) continue;
      question->SetData(entry);
      Frames(1);
      EXPECT_GE(question->column->WorldRect().y, screen->WorldRect().y + 20) << entry.Id;
      EXPECT_GT(question->picture->Height(), 250) << entry.Id;
    }
  }
}

TEST_F(EvaluationBankTest, TheBestAnswersAreWorthTheSameWhateverIsDrawn) {
  const JsonData& order =
      CommonConfigManager::GetCacheData(ConfigConstantUtils::DepthEvaluationOrderConfig);
  Random random(1);
  for (int run = 0; run < 50; ++run) {
    const auto drawn = EvaQuestionManager::GenerateQuestionList(Questions(), order, random);
    ASSERT_EQ(drawn.size(), order.Size());
    EXPECT_EQ(drawn.back().QueType, Kind::Game);
    std::map<std::string, float> most;
    for (size_t i = 0; i < drawn.size(); ++i) {
      if (drawn[i].QueType == Kind::Game) {
        EXPECT_EQ(drawn.at(i - 1).QueType, Kind::Preview);
        EXPECT_EQ(drawn[i - 1].GameId, drawn[i].GameId);
      }
      for (const char* ability :
           {"Calculation", "Logic", "Imagination", "Memory", "Focus", "Reaction"}) {
        std::vector<float> weights{0};
        Columns(Questions().FindRow("Id", std::to_string(drawn[i].Id))).Maybe(ability, weights);
        most[ability] += std::ranges::max(weights);
      }
    }
    for (const auto& [ability, points] : most) EXPECT_EQ(points, EvaluationScore::kMost) << ability;
  }
}

TEST_F(EvaluationBankTest, EveryTotalHasItsPlace) {
  const EvaluationScore score{
      Questions(), CommonConfigManager::GetCacheData("InDepthEvaluationGrade"),
      CommonConfigManager::GetCacheData("InDepthEvaluationPercentageValueConfig")};
  float beyond = 0;
  int grade = wire::WEEKLY_GRADE_D;
  for (float total = 0; total <= 360; total += 0.5f) {
    EXPECT_GE(score.BeyondPercent(total, 0), std::max(beyond, 0.001f)) << total;
    EXPECT_LE(score.Grade(total), grade) << total;
    beyond = score.BeyondPercent(total, 0);
    grade = score.Grade(total);
  }
  EXPECT_GT(beyond, 0.95f);
  EXPECT_EQ(grade, wire::WEEKLY_GRADE_A);
}

}  // namespace
