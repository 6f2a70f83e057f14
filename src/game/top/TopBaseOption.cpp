/*
 * Runs the menu button, title and clock pill of the top bar. Init stores the GameTop through which
 * the page is reached, so it has to come before the calls that read game or mode. Times arrive in
 * seconds and become whole ones here; GameTop rounds up beforehand in its countdown, where the
 * second that has begun is meant.
 */
#include "game/top/TopBaseOption.h"

#include <cmath>

#include "engine/motion/Tween.h"
#include "engine/template/Styles.h"
#include "foundation/MiscUtils.h"
#include "game/GameEvents.h"
#include "game/play/SingleGameManager.h"
#include "game/play/SingleGameRootNode.h"
#include "game/top/GameTop.h"
#include "share/Ability.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"

EXPOSE(TopBaseOption, gameTop, btnMenu, menuIcon, titleTxt, gameTimer, lostTimeTxt, timePill,
       timeIcon, Init, SetTitle, RefreshTimer, DisableMenuButton)

void TopBaseOption::Init(GameTop* top) {
  gameTop = top;
  PointerListener::SetClick(btnMenu, this, &TopBaseOption::OpenMenu);
  SetTitle();
}

void TopBaseOption::OpenMenu() {
  const GameModeRow& mode = gameTop->gamePage->Model().gameConfig->Mode();
  switch (mode.menu) {
    case GameModeRow::Menu::Game:
      NodeManager::OpenFloatNode("GameMenuNode");
      break;
    case GameModeRow::Menu::Evaluation:
      // An evaluation gets a question instead of the menu; the action given to the tip raises
      // evaluationLeft and changes nothing else here.
      TipManager::OpenTip(TipType::ChooseTip, mode.isBare ? "700101100" : "460400130", 0,
                          Bind(this, [] { GameEvents::evaluationLeft(); }));
      TipManager::NameSure("game.menu.leave");
      break;
    case GameModeRow::Menu::None:
      break;
  }
}

void TopBaseOption::RefreshTop(const GameTopTemplate* setting) {
  SetTitle();
  SetWarning(false);
  lostTimeTxt->SetActive(false);
  // Without a setting, with the time switched off or in a relax game there is no pill, and then
  // ShowLostTime shows nothing either.
  const bool hasTime = setting && setting->openGameTime && !gameTop->gamePage->IsRelaxGame;
  timePill->SetActive(hasTime);
  if (hasTime) RefreshTimer(gameTop->gamePage->RemainTime());
  // Nothing shines where somebody rests in the dark.
  const SingleGameRootNode& page = *gameTop->gamePage;
  const bool isDim = page.IsRelaxGame && page.currentSingleGame->isNight;
  btnMenu->Host().Get<Image>()->SetColor(engine::Color().WithAlpha(isDim ? 0.14f : 1));
  menuIcon->SetColor(isDim ? engine::Color() : Styles::ColorOf("ink"));
}

void TopBaseOption::SetTitle() {
  titleTxt->SetText(SingleGameManager::Instance().GetGameBattleTittle());
}

void TopBaseOption::RefreshTimer(float time) {
  // 75.9 gives 1:15, and a time below zero gives 0:00.
  const int seconds = std::max(0, static_cast<int>(time));
  gameTimer->SetText(MiscUtils::Format("{0}:{1:D2}", seconds / 60, seconds % 60));
}

void TopBaseOption::ShowLostTime(float time) {
  // Rounded, unlike the clock: 4.6 lost seconds read −0:05, and less than half a second shows
  // nothing.
  const int seconds = static_cast<int>(std::lround(time));
  if (seconds < 1 || !timePill->IsActive()) return;
  const bool isNight = gameTop->gamePage->currentSingleGame->isNight;
  lostTimeTxt->SetText(MiscUtils::Format("−{0}:{1:D2}", seconds / 60, seconds % 60));
  lostTimeTxt->SetColor(Styles::ColorOf(isNight ? "wrongOnDark" : "wrongText"));
  SceneObject& text = lostTimeTxt->Host();
  text.SetActive(true);
  // Holds the text for two seconds, then fades it within 0.3.
  Tween::Opacity(text, 1, 2).From(1.f).Then(Tween::Opacity(text, 0, 0.3f));
  Beat();
}

void TopBaseOption::DisableMenuButton(bool interact) { btnMenu->SetInteractable(interact); }

void TopBaseOption::SetWarning(bool isOn) {
  // In a warning number and icon take the default colour that the pill gives up, so that they
  // stand out against it.
  timePill->SetColor(isOn ? Styles::ColorOf("wrong") : engine::Color());
  gameTimer->SetColor(isOn ? engine::Color() : Styles::ColorOf("ink"));
  timeIcon->SetColor(isOn ? engine::Color()
                          : SingleGameManager::GetAbility(gameTop->gamePage->Common().gameId).sign);
}

void TopBaseOption::Beat() {
  SceneObject& pill = timePill->Host();
  Tween::Scale(pill, 1.08f, 0.08f).Then(Tween::Scale(pill, 1, 0.2f));
}
