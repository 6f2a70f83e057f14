#pragma once
#include "engine/controls/Toggle.h"
#include "home/MainPage.h"
#include "home/TabPanl.h"
#include "net/protocol/common.pb.h"

class Timer;

// The five tabs and what they show, side by side in the order of the bar; choosing one slides
// there. Leads a new user across the tabs once.
class MainNode : public Node {
  COMPONENT(MainNode, Node)
 public:
  // Holds the tabs' panels.
  Ref<SceneObject> parent;
  // Their toggles, each named like the class and the template of its panel.
  Ref<Toggle> btnTrain, btnPersionalInfo, btnCollege, btnDiscover, btnMainMy;
  // Empty until the tab is first chosen.
  Optional<TabPanl> mainPageTrainP, personalInfoP, gameListP, discoverP, mainMyP;
  Ref<SceneObject> mainMyMark;
  Ref<Timer> timer;
  // The steps of the first walk, and what dims the page while a tab is to be chosen.
  Ref<SceneObject> tabGuideBg, tabLight, trainFirstGuide, gameTabGuide, gameFirstGuide,
      growthTabGuide, brainGrowthGuide, endGuide;

  void Init() override;
  void OnStart() override;
  bool IsMainPanel() const override { return true; }
  void RestoreSystemBars() override { SetMainNodeStatuBarStat(); }

  // By the numbers of `HomePlace`.
  void OpenMainNode(int tabIndex);
  // The step of the first walk that is due.
  void OpenNewestGuide();
  void CloseAllForceGuide();
  // The tab of that name alone takes taps; all do when it is empty.
  void TabInteractable(std::string_view name);
  void SetMainMyMarkStatus(bool isSetUnVisible);
  // All marks on the tabs and their panels.
  void RefulshTips();
  void SetMainNodeStatuBarStat();
  // What they show has changed: the one that is seen asks now, the others when they are chosen.
  void RefreshPanels();
  void TrainGuide(bool isShow);
  void GameListGuide(bool isShow);

 private:
  struct TabRow;
  struct GuideStep;
  static const TabRow tabs_[];
  static const GuideStep guides_[];

  // By its button.
  void Choose(Toggle& toggle);
  // The symbol of the tab that was chosen, for a moment.
  static void Swell(const Toggle& tab);
  void Slide(TabPanl* before, TabPanl& next, bool isForward);
  void GoOnWithGuide(const TabRow& tab);
  void RequestGameInvitationCode();
  void EndTimer();

  const TabRow* current_ = nullptr;
};
