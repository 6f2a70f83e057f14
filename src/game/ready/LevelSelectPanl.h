#pragma once
#include "ui/PopUp.h"

class GameReadyNode;
class RowList;
class ScrollRectChildCenter;
class WaitingButton;

// Two wheels to begin at any level that was reached: the grade, and its levels.
class LevelSelectPanl : public PopUp {
  COMPONENT(LevelSelectPanl, PopUp)
 public:
  Ref<GameReadyNode> readyNode;
  Ref<RowList> gradeLevelContral, levelLevelContral;
  Ref<ScrollRectChildCenter> gradeCenter, levelCenter;
  Ref<WaitingButton> confirmBtn;

  void OnStart() override;
  void OpenAnim();
  void CloseClick() { Close(); }
  void ConfirmBtnClick();

 private:
  void ShowLevels(const std::string& grade);
  Routine LeaveOnceStarted();
  std::string shownGrade_;
};
