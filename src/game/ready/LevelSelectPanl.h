#pragma once
#include <utility>
#include <vector>

#include "ui/PopUp.h"

class GameReadyNode;
class RowList;
class ScrollRectChildCenter;
class WaitingButton;

// Two wheels to begin at any piece of a game: the group, and its pieces. For most games those are
// the grades and the levels that were reached.
class LevelSelectPanl : public PopUp {
  COMPONENT(LevelSelectPanl, PopUp)
 public:
  struct Group {
    int id = 0;
    std::string name;
    std::vector<std::pair<int, std::string>> pieces;
  };

  Ref<GameReadyNode> readyNode;
  Ref<RowList> gradeLevelContral, levelLevelContral;
  Ref<ScrollRectChildCenter> gradeCenter, levelCenter;
  Ref<Text> titleTxt, describeTxt, confirmTxt;
  Ref<WaitingButton> confirmBtn;

  void OnStart() override;
  void OpenAnim();
  // `start` gets the piece that was chosen. The window's words are the texts `words`, `words`.text
  // and `words`.ok.
  void OpenFor(std::vector<Group> groups, const std::string& words, Callback<int> start);
  void CloseClick() { Close(); }
  void ConfirmBtnClick();

 private:
  void ShowLevels(const std::string& grade);
  Routine LeaveOnceStarted();
  std::vector<Group> groups_;
  Callback<int> start_;
  std::string shownGrade_;
};
