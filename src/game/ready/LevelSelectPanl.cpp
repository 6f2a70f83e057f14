#include "game/ready/LevelSelectPanl.h"

#include <algorithm>

#include "foundation/MiscUtils.h"
#include "game/SingleGameManager.h"
#include "game/ready/GameReadyNode.h"
#include "ui/PointerListener.h"
#include "ui/RowList.h"
#include "ui/ScrollRectChildCenter.h"
#include "ui/WaitingButton.h"

EXPOSE(LevelSelectPanl, readyNode, gradeLevelContral, levelLevelContral, gradeCenter, levelCenter,
       confirmBtn, OpenAnim, CloseClick, ConfirmBtnClick)

void LevelSelectPanl::OnStart() {
  PopUp::OnStart();
  PointerListener::SetClick(confirmBtn, this, &LevelSelectPanl::ConfirmBtnClick);
  gradeCenter->onItemChanged.Add(this, [this](SceneObject& grade, float distance) {
    if (distance == 0) ShowLevels(grade.Name());
  });
}

void LevelSelectPanl::OpenAnim() {
  HOTFIX();
  if (Host().ActiveSelf()) return;
  auto grades = GameReadyNode::gameReadyDataModel->hardLevels;
  std::erase_if(
      grades, [](const wire::GameHardLevel& grade) { return !grade.enable(); });
  gradeLevelContral->Show(grades, &wire::GameHardLevel::min_level,
                          [](Text& row, const wire::GameHardLevel& grade) {
                            row.SetText(SingleGameManager::GetGradeByGradeId(grade.id()));
                          });
  Open();
  gradeCenter->Init();
  const auto rows = gradeLevelContral->Rows();
  if (!rows.empty()) gradeCenter->SetCenter(rows.front());
  shownGrade_.clear();
  ShowLevels(rows.empty() ? "" : rows.front()->Name());
}

// The grade goes by its first level.
void LevelSelectPanl::ShowLevels(const std::string& grade) {
  HOTFIX(grade);
  if (grade == shownGrade_) return;
  shownGrade_ = grade;
  const GameReadyDataModel& model = *GameReadyNode::gameReadyDataModel;
  std::vector<int> levels;
  for (const wire::GameHardLevel& each : model.hardLevels)
    if (std::to_string(each.min_level()) == grade)
      for (int level = each.min_level(); level <= std::min(each.max_level(), model.historyMaxLevel);
           ++level)
        levels.push_back(level);
  levelLevelContral->Show(levels, std::identity(), [](Text& row, const int& level) {
    row.SetText(MiscUtils::Format("Lv.{0}", level));
  });
  levelCenter->Init();
  const auto rows = levelLevelContral->Rows();
  levelCenter->currentCenter = nullptr;
  if (!rows.empty()) levelCenter->SetCenter(rows.front());
}

void LevelSelectPanl::ConfirmBtnClick() {
  HOTFIX();
  const SceneObject* level = levelCenter->currentCenter.Get();
  if (!level) return;
  readyNode->StartGame(std::atoi(level->Name().c_str()), *confirmBtn);
  (void)Start(LeaveOnceStarted());
}

// It stays when nothing has started.
Routine LevelSelectPanl::LeaveOnceStarted() {
  co_await Until([this] { return !readyNode->IsStartGame(); });
  if (SingleGameManager::Instance().IsPlaying()) Close();
}
