#pragma once
#include "game/ready/GameReadyInfoPnl.h"

class BarSlide;
class RowList;
class SelectHardItem;

// Challenges: the best score, the level that was reached, and the grades to begin at. On test
// channels the level can be set.
class GameReadySingleInfoPnl : public GameReadyInfoPnl {
  COMPONENT(GameReadySingleInfoPnl, GameReadyInfoPnl)
 public:
  // Not where results have no score.
  Ref<SceneObject> score;
  Ref<Text> maxScore, curGameBattleLevel;
  Ref<SceneObject> chooseUnlockLevBtn, btnAddLevel, btnDeleteLevel;
  // The arrow to the level selection.
  Ref<SceneObject> more;
  // Points newcomers at the level selection until they have opened it.
  Ref<SceneObject> selectLvGuideObj;
  // The grades, and the line through them as far as the user has come.
  Ref<RowList> hardNode;
  Ref<SceneObject> hardLevelLine;
  Ref<Image> passedLine, halo;
  Ref<BarSlide> LineBarAnim;
  // The grade at which the next play begins.
  Optional<SelectHardItem> CurHarItem;
  int currentLv = 0;

  void OnStart() override;
  void RefreshData(GameReadyDataModel& model) override;
  void SelectHard(SelectHardItem& item);
  void ChooseUnlevBtnClick();
  void ChangeGameLevel(int targetLevel);

 private:
  void RefreshGameHard();
  void RefreshGuideObjStatus();
  bool IsWithoutLevels() const;
  // There are some to choose from.
  static bool HasLevels();
};
