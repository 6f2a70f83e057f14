/*
 * Fills the challenge panel and keeps the chosen grade in step with the level at which play
 * starts. RefreshData takes score and highest level from the model, then RefreshGameHard rebuilds
 * the grades and passes the current one to SelectHard. That writes the grade's level into the
 * shared model and has the page renew its button text.
 */
#include "game/ready/GameReadySingleInfoPnl.h"

#include <algorithm>

#include "game/GameMode.h"
#include "game/ready/LevelSelectPanl.h"
#include "game/ready/SelectHardItem.h"
#include "game/teaching/NewGuideManager.h"
#include "net/MessageProcessor.h"
#include "share/Ability.h"
#include "share/RuntimeTool.h"
#include "ui/BarSlide.h"
#include "ui/PointerListener.h"
#include "ui/RowList.h"

EXPOSE(GameReadySingleInfoPnl, score, maxScore, curGameBattleLevel, chooseUnlockLevBtn, btnAddLevel,
       btnDeleteLevel, more, selectLvGuideObj, hardNode, hardLevelLine, passedLine, halo,
       LineBarAnim, CurHarItem, currentLv, SelectHard, ChooseUnlevBtnClick, ChangeGameLevel,
       RefreshGuideObjStatus, RefreshGameHard)

void GameReadySingleInfoPnl::OnStart() {
  HOTFIX();
  PointerListener::SetClick(chooseUnlockLevBtn, this, &GameReadySingleInfoPnl::ChooseUnlevBtnClick);
  PointerListener::SetClick(selectLvGuideObj, this, &GameReadySingleInfoPnl::ChooseUnlevBtnClick);
  const bool isTest = RuntimeTool::IsTestChannel();
  btnAddLevel->SetActive(isTest);
  btnDeleteLevel->SetActive(isTest);
  // currentLv is read at the tap, so both buttons follow the level last filled in.
  PointerListener::SetClick(btnAddLevel, this, [this] { ChangeGameLevel(currentLv + 1); });
  PointerListener::SetClick(btnDeleteLevel, this, [this] { ChangeGameLevel(currentLv - 1); });
}

// The endless play of a speed-reading game.
bool GameReadySingleInfoPnl::IsWithoutLevels() const {
  return ModeRow(GameReadyNode::gameReadyDataModel->gameMode).IsEndless();
}

bool GameReadySingleInfoPnl::HasLevels() {
  const GameReadyDataModel& model = *GameReadyNode::gameReadyDataModel;
  // With a highest level of 7, an enabled grade from 5 counts and one from 10 doesn't.
  return std::ranges::any_of(model.hardLevels, [&model](const wire::GameHardLevel& grade) {
    return grade.enable() && grade.min_level() <= model.historyMaxLevel;
  });
}

void GameReadySingleInfoPnl::RefreshData(GameReadyDataModel& model) {
  HOTFIX(model);
  score->SetActive(model.gameType != wire::GAME_TYPE_SPEED_READING_TRAINING);
  ShowScore(maxScore, model.historyMaxScore);
  // Set before RefreshGuideObjStatus, which shows its hint only above level 1.
  currentLv = model.historyMaxLevel;
  curGameBattleLevel->SetText(std::to_string(currentLv));
  chooseUnlockLevBtn->SetActive(!IsWithoutLevels());
  more->SetOpacity(HasLevels() ? 1 : 0);
  RefreshGameHard();
  RefreshGuideObjStatus();
  // Exercises have neither score nor grades.
  Host().SetActive(score->ActiveSelf() || !model.hardLevels.empty());
}

void GameReadySingleInfoPnl::RefreshGuideObjStatus() {
  HOTFIX();
  selectLvGuideObj->SetActive(!IsWithoutLevels() && HasLevels() && currentLv > 1 &&
                              !NewGuideManager::Instance().IsPlayed(wire::GUID_CHOOSE_GAME_LEVEL));
}

void GameReadySingleInfoPnl::RefreshGameHard() {
  HOTFIX();
  const auto& grades = GameReadyNode::gameReadyDataModel->hardLevels;
  hardNode->Show(grades, &wire::GameHardLevel::min_level, &SelectHardItem::SetProperty);
  // The last grade before the first one that is still closed.
  SelectHardItem* current = nullptr;
  SelectHardItem* before = nullptr;
  int reached = 0;
  // With two open grades before two closed ones, reached becomes 2 and the second is picked. If no
  // closed one follows, the last open grade is picked after the loop; with none open, there is no
  // choice.
  for (SceneObject* row : hardNode->Rows()) {
    auto* item = row->Get<SelectHardItem>();
    if (item->hardInfo.enable())
      ++reached;
    else if (!current && before && before->hardInfo.enable())
      current = before;
    before = item;
  }
  if (!current && before && before->hardInfo.enable()) current = before;

  // Each grade gets an equal share, and the line runs between the middles of the outer ones. With
  // 900 for 3 grades the share is 300 and the line is inset by 150; 2 reached grades make
  // passedLine 300 wide. The lower bounds prevent a division by zero and a negative width.
  const float width =
      hardNode->Host().Width() / static_cast<float>(std::max<size_t>(1, grades.size()));
  hardLevelLine->Pin(width / 2, width / 2, 42, NAN);
  hardLevelLine->SetActive(grades.size() > 1);
  passedLine->Host().SetWidth(width * static_cast<float>(std::max(0, reached - 1)));
  const Ability& ability = GameReadyNode::GameAbility();
  passedLine->SetColor(ability.scene[2]);
  halo->SetColor(ability.tint);
  if (current)
    SelectHard(*current);
  else
    LineBarAnim->PlaySlide(nullptr);
}

void GameReadySingleInfoPnl::SelectHard(SelectHardItem& item) {
  HOTFIX(&item);
  CurHarItem = &item;
  // Has to precede RefreshPlayText, which may name this level on the button.
  GameReadyNode::gameReadyDataModel->gameLevel = item.hardInfo.current_level();
  for (SceneObject* row : hardNode->Rows()) {
    auto* each = row->Get<SelectHardItem>();
    each->SetState(each == &item, !IsWithoutLevels());
  }
  LineBarAnim->PlaySlide(&item.Host());
  readyNode->RefreshPlayText();
}

void GameReadySingleInfoPnl::ChooseUnlevBtnClick() {
  HOTFIX();
  if (!HasLevels() || readyNode->IsStartGame()) return;
  readyNode->levelSelectPanl->OpenAnim();
  NewGuideManager& guides = NewGuideManager::Instance();
  // Recorded before RefreshGuideObjStatus, which then hides the hint.
  if (currentLv > 1 && !guides.IsPlayed(wire::GUID_CHOOSE_GAME_LEVEL))
    guides.GuideOver(wire::GUID_CHOOSE_GAME_LEVEL);
  RefreshGuideObjStatus();
}

void GameReadySingleInfoPnl::ChangeGameLevel(int targetLevel) {
  HOTFIX(targetLevel);
  // Lowering the level at 1 would ask for 0 and ends here.
  if (targetLevel < 1) return;
  wire::ResetGameLevel_C2S request;
  request.set_game_id(GameReadyNode::gameReadyDataModel->gameId);
  request.set_level(targetLevel);
  // Nothing is changed locally; the page asks again, and its answer brings the new level.
  Request<wire::ResetGameLevel_S2C>(this, request, [this] { readyNode->RequestData(); });
}
