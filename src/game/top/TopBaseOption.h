#pragma once
#include "engine/Engine.h"
#include "engine/controls/Button.h"
#include "ui/PopUp.h"

class GameTop;
struct GameTopTemplate;

// The strip of the top bar with the menu button, the title and the time. The back key does what the
// menu button does.
class TopBaseOption : public PopUp {
  COMPONENT(TopBaseOption, PopUp)
 public:
  Ref<GameTop> gameTop;
  Ref<Button> btnMenu;
  Ref<Text> titleTxt, gameTimer, lostTimeTxt;
  Ref<Image> menuIcon, timePill, timeIcon;

  void Init(GameTop* top);
  void RefreshTop(const GameTopTemplate* setting);
  void SetTitle();
  // In whole seconds, never below 0.
  void RefreshTimer(float time);
  void DisableMenuButton(bool interact);

  // The last seconds: the time turns red, and beats once for each.
  void SetWarning(bool isOn);
  void Beat();
  // Says below the time how much of it has gone while nobody was looking.
  void ShowLostTime(float seconds);

  void Close() override { OpenMenu(); }
  bool AnswersBackKey() const override { return btnMenu->IsInteractable(); }

 private:
  void OpenMenu();
};
