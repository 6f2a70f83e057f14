#include "game/ready/LevelSelectPanl.h"

#include <algorithm>

#include "foundation/MiscUtils.h"
#include "game/play/SingleGameManager.h"
#include "game/ready/GameReadyNode.h"
#include "ui/PointerListener.h"
#include "ui/RowList.h"
#include "ui/ScrollRectChildCenter.h"
#include "ui/WaitingButton.h"

EXPOSE(LevelSelectPanl, readyNode, gradeLevelContral, levelLevelContral, gradeCenter, levelCenter,
       titleTxt, describeTxt, confirmTxt, confirmBtn, OpenAnim, CloseClick, ConfirmBtnClick,
       ShowLevels)

void LevelSelectPanl::OnStart() {
  PopUp::OnStart();
  PointerListener::SetClick(confirmBtn, this, &LevelSelectPanl::ConfirmBtnClick);
  gradeCenter->onItemChanged.Add(this, [this](SceneObject& grade, float distance) {
    if (distance == 0) ShowLevels(grade.Name());
  });
}

void LevelSelectPanl::OpenAnim() {
  HOTFIX();
  const GameReadyDataModel& model = *GameReadyNode::gameReadyDataModel;
  std::vector<Group> grades;
  for (const wire::GameHardLevel& each : model.hardLevels) {
    if (!each.enable()) continue;
    Group& grade = grades.emplace_back();
    grade.id = each.min_level();
    grade.name = SingleGameManager::GetGradeByGradeId(each.id());
    for (int level = each.min_level(); level <= std::min(each.max_level(), model.historyMaxLevel);
         ++level)
      grade.pieces.emplace_back(level, MiscUtils::Format("Lv.{0}", level));
  }
  OpenFor(std::move(grades), "ready.choose",
          Bind(this, [this](int level) { readyNode->StartGame(level, *confirmBtn); }));
}

void LevelSelectPanl::OpenFor(std::vector<Group> groups, const std::string& words,
                              Callback<int> start) {
  if (Host().ActiveSelf()) return;
  groups_ = std::move(groups);
  start_ = std::move(start);
  titleTxt->SetTextId(words);
  describeTxt->SetTextId(words + ".text");
  confirmTxt->SetTextId(words + ".ok");
  gradeLevelContral->Show(groups_, &Group::id,
                          [](Text& row, const Group& group) { row.SetText(group.name); });
  Open();
  gradeCenter->Init();
  const auto rows = gradeLevelContral->Rows();
  if (!rows.empty()) gradeCenter->SetCenter(rows.front());
  shownGrade_.clear();
  ShowLevels(rows.empty() ? "" : rows.front()->Name());
}

void LevelSelectPanl::ShowLevels(const std::string& grade) {
  HOTFIX(grade);
  if (grade == shownGrade_) return;
  shownGrade_ = grade;
  using Piece = std::pair<int, std::string>;
  std::vector<Piece> pieces;
  for (const Group& group : groups_)
    if (std::to_string(group.id) == grade) pieces = group.pieces;
  levelLevelContral->Show(pieces, &Piece::first,
                          [](Text& row, const Piece& piece) { row.SetText(piece.second); });
  levelCenter->Init();
  const auto rows = levelLevelContral->Rows();
  levelCenter->currentCenter = nullptr;
  if (!rows.empty()) levelCenter->SetCenter(rows.front());
}

void LevelSelectPanl::ConfirmBtnClick() {
  HOTFIX();
  gradeCenter->Settle();
  if (gradeCenter->currentCenter) ShowLevels(gradeCenter->currentCenter->Name());
  levelCenter->Settle();
  const SceneObject* level = levelCenter->currentCenter.Get();
  if (!level) return;
  start_(std::atoi(level->Name().c_str()));
  (void)Start(LeaveOnceStarted());
}

// It stays when nothing has started.
Routine LevelSelectPanl::LeaveOnceStarted() {
  co_await Until([this] { return !readyNode->IsStartGame(); });
  if (SingleGameManager::Instance().IsPlaying()) Close();
}
