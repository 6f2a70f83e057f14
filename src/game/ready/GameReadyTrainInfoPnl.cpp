/*
 * Shows a training's best score, the name of its highest grade and a row for each grade. The rows
 * compare themselves with gameLevel in the shared model, so that has to be up to date before they
 * are shown.
 */
#include "game/ready/GameReadyTrainInfoPnl.h"

#include "engine/template/Styles.h"
#include "game/play/SingleGameManager.h"
#include "share/Ability.h"
#include "ui/RowList.h"

EXPOSE(GameReadyTrainInfoPnl, maxScore, curGameBattleLevel, hardNode)
EXPOSE(TrainHardItem, txt_hardName, img_line, img_Flag, SetProperty)

void GameReadyTrainInfoPnl::RefreshData(GameReadyDataModel& model) {
  HOTFIX(model);
  ShowScore(maxScore, model.historyMaxScore);
  const std::string grade = SingleGameManager::GetGradeByGradeId(model.historyMaxLevelGradeId);
  curGameBattleLevel->SetText(grade.empty() ? "–" : grade);
  hardNode->Show(model.hardLevels, &wire::GameHardLevel::min_level, &TrainHardItem::SetProperty);
}

void TrainHardItem::SetProperty(const wire::GameHardLevel& _hardInfo) {
  HOTFIX(_hardInfo);
  const int level = GameReadyNode::gameReadyDataModel->gameLevel;
  // For a grade from 5 to 8, level 4 leaves it ahead, level 6 makes it the current one with the
  // flag, and level 9 colours only its line.
  const bool isReached = level >= _hardInfo.min_level();
  const bool isCurrent = isReached && level <= _hardInfo.max_level();
  const Ability& ability = GameReadyNode::GameAbility();
  img_line->SetColor(isReached ? ability.sign : Styles::ColorOf("line"));
  img_Flag->SetColor(ability.sign);
  img_Flag->SetActive(isCurrent);
  txt_hardName->SetText(SingleGameManager::GetGradeByGradeId(_hardInfo.id()));
  txt_hardName->SetBold(isCurrent);
  txt_hardName->SetColor(Styles::ColorOf(isCurrent ? "ink" : "soft"));
}
