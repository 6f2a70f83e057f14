/*
 * Passes the root node's state on to the two halves of the top bar and keeps the state of the
 * last-seconds warning itself. RefreshGameTop prepares the bar for a new game; after that OnFrame
 * drives score, clock and warning from the remaining time. secondsLeft_ and isTimeUp_ together
 * tell whether the bar is calm, warning or at time-up, and Warn(false) leads back to calm.
 * isTimeSpent_ keeps a reported time from overwriting a clock that has run down into points.
 */
#include "game/top/GameTop.h"

#include <cmath>

#include "engine/motion/Tween.h"
#include "engine/template/Styles.h"
#include "foundation/AudioSource.h"
#include "foundation/CommonConfigManager.h"
#include "foundation/ConfigConstantUtils.h"
#include "game/SingleGamePlayer.h"
#include "game/kit/TallScreen.h"
#include "game/play/AbilityColor.h"
#include "game/play/SingleGameManager.h"
#include "game/play/SingleGameRootNode.h"
#include "game/top/SingleGameDataPnl.h"
#include "game/top/TopBaseOption.h"

EXPOSE_RECORD(GameTopTemplate, openScore, openScoring, openTargetScore, openGameTime, openCombo,
              openHelp, openGameTimeSlider, openScoreCompare)
EXPOSE(GameTop, gamePage, baseOption, gameSingleTop, task, alarm, RefreshGameTop, StartCountDown,
       PauseCountDown, Refresh, ChangeScore, SetTask, SetHelpPos)

namespace {

constexpr int kWarning = 5;  // seconds

}  // namespace

GameTopTemplate::GameTopTemplate(const JsonData& row) {
  openScore = row["OpenScore"].Text() == "1";
  openScoring = row["OpenScoring"].Text() == "1";
  openTargetScore = row["OpenTargetScore"].Text() == "1";
  openGameTime = row["OpenGameTime"].Text() == "1";
  openCombo = row["OpenCombo"].Text() == "1";
  openHelp = row["OpenHelp"].Text() == "1";
  openGameTimeSlider = row["OpenGameTimeSlider"].Text() == "1";
  openScoreCompare = row["OpenScoreCompare"].Text() == "1";
}

void GameTop::RefreshGameTop() {
  gameTopTemplate = ChangeTopSetting();
  const GameTopTemplate* setting = gameTopTemplate ? &*gameTopTemplate : nullptr;
  const SingleGameBase& game = *gamePage->currentSingleGame;
  const engine::Color ink = game.isNight ? engine::Color() : Styles::ColorOf("ink");
  const engine::Color soft = game.isNight ? ink.WithAlpha(0.75f) : Styles::ColorOf("soft");
  task->SetColor(ink);
  // The game before may have trained another ability.
  for (AbilityColor* part : Host().GetAllBelow<AbilityColor>()) part->OnStart();
  // Init comes first, because RefreshTop reads the page through the pointer it stores.
  baseOption->Init(this);
  baseOption->titleTxt->SetColor(soft);
  baseOption->RefreshTop(setting);
  gameSingleTop->SetActive(!gamePage->IsRelaxGame);
  gameSingleTop->SetColors(ink, soft);
  gameSingleTop->InitTop(setting);
  HangTask(TallScreen::IsShared(game.Host()) ? TallScreen::ShiftOf(game.Host()) : 0);
  SetTask(game.task.empty() ? "" : gamePage->currentSingleGame->GetLanguage(game.task));
  Warn(false);
  Refresh();
  gameSingleTop->RefreshTimeSlider();
}

std::optional<GameTopTemplate> GameTop::ChangeTopSetting() {
  const GameCommonConfig& common = gamePage->Common();
  // A bare mode reads no table: score, target and time are shown and all else stays off.
  if (gamePage->Model().gameConfig->Mode().isBare) {
    GameTopTemplate bare;
    bare.openScore = bare.openTargetScore = bare.openGameTime = true;
    return bare;
  }
  JsonData table = SingleGameManager::Instance().GetGameJsonData(
      "Game" + std::to_string(common.gameId) + "TopSetting");
  // The game's own table wins as a whole; a mode missing there isn't looked up in the common one.
  if (!table) table = CommonConfigManager::GetCacheData(ConfigConstantUtils::GameTopSettingConfig);
  const JsonData& row = table.FindRow("GameType", std::to_string(common.gameMode));
  if (!row) return {};
  return GameTopTemplate(row);
}

void GameTop::StartCountDown() {
  isTimeSpent_ = false;
  Warn(false);
  baseOption->RefreshTimer(std::ceil(gamePage->RemainTime()));
  gameSingleTop->RefreshTimeSlider();
}

void GameTop::PauseCountDown() {
  // After time-up the red stays, though OnFrame comes here in each frame in which the clock
  // stands.
  if (!isTimeUp_) Warn(false);
}

void GameTop::ShowTimeUp() {
  gameSingleTop->RefreshTimeSlider();
  // Somebody was faster than the player: then the clock shows what is left.
  if (gamePage->HasClock() && gamePage->RemainTime() >= 1) return;
  // What follows is done once. Warn isn't used for it, as it would stop the sound or start it
  // anew.
  if (std::exchange(isTimeUp_, true)) return;
  baseOption->SetWarning(true);
  baseOption->RefreshTimer(0);
  gameSingleTop->SetWarning(true);
  alarm->SetActive(false);
}

void GameTop::TurnTimeIntoPoints(int points) {
  constexpr float kRuns = 0.5f;
  if (points <= 0) return;
  SingleGamePlayerManager::GetSelfPlayer().currentPlusScore = points;
  Refresh();
  ChangeScore();
  gamePage->currentSingleGame->PlayTempSound("Plus");
  // Without a clock, or where the time gives no points, the gain is flashed and the clock stays as
  // it is.
  if (!gamePage->HasClock() || gamePage->Model().GetTimeScore() < 1) return;
  isTimeSpent_ = true;
  Tween::Number(std::ceil(gamePage->RemainTime()), 0, kRuns, Bind(this, [this](float seconds) {
                  baseOption->RefreshTimer(seconds);
                  gameSingleTop->ShowTime(seconds);
                }));
}

void GameTop::ShowReportedTime(float seconds) {
  if (!isTimeSpent_) baseOption->RefreshTimer(seconds);
}

void GameTop::Refresh() { gameSingleTop->Refresh(); }
void GameTop::ChangeScore() { gameSingleTop->ChangeScore(); }

// Half-way between the bar and a board that hangs lower, and larger there.
void GameTop::HangTask(float shift) {
  const auto [left, right, top, bottom] = task->Host().Pinned();
  // Zero stands for not yet read: the first call keeps the template's edge, and each shift counts
  // from there instead of adding up.
  if (taskTop_ == 0) taskTop_ = top;
  task->Host().Pin(left, right, taskTop_ + shift / 2, bottom);
  FitTask();
}

void GameTop::SetTask(const std::string& text) {
  task->SetText(text);
  FitTask();
}

// No larger than it takes to stay on one line.
void GameTop::FitTask() {
  constexpr float kSmall = 44, kLarge = 46, kLine = 984;
  // The width has to be measured at the larger size. A hanging task 1000 units wide falls back to
  // 44; at 900 it keeps 46.
  task->SetFontSize(kLarge);
  const bool hangs = taskTop_ > 0 && task->Host().Pinned().top > taskTop_;
  if (!hangs || task->PreferredWidth() > kLine) task->SetFontSize(kSmall);
}

float GameTop::BelowTask() const {
  // With taskTop_ at 200, a task hung at 240 and 60 high gives 240 + 60 + 10 = 310; unshifted it
  // is 260.
  const float top = task->Host().Pinned().top;
  return top + task->Host().Height() + (top - taskTop_) / 4;
}

void GameTop::OnFrame() {
  const auto& game = gamePage->currentSingleGame;
  if (!game || !game->gameModel) return;
  gameSingleTop->Refresh();
  if (!gamePage->IsClockRunning()) return PauseCountDown();
  gameSingleTop->RefreshTimeSlider();
  if (!gamePage->HasClock()) return;
  // The second that has begun: number, beat, colour and note fall together.
  const int seconds = static_cast<int>(std::ceil(gamePage->RemainTime()));
  baseOption->RefreshTimer(static_cast<float>(seconds));
  if (seconds < 1) return ShowTimeUp();
  // At 5.0 seconds the warning begins; 5.1 is rounded up to 6 and is still calm.
  if (seconds > kWarning) return Warn(false);
  if (!secondsLeft_) Warn(true);
  // Many frames fall into one second; beat and flash belong to the first of them.
  if (seconds == secondsLeft_) return;
  secondsLeft_ = seconds;
  baseOption->Beat();
  gameSingleTop->Beat();
  Tween::Opacity(*alarm, 0.35f, 0.9f).From(1.f);
}

void GameTop::Warn(bool isOn) {
  // Cheap to call in every frame: nothing happens unless the state changes, except after time-up,
  // when even Warn(false) must go through to clear the red.
  if (isOn == (secondsLeft_ > 0) && !isTimeUp_) return;
  isTimeUp_ = false;
  // One more than the first warned second, so that OnFrame takes 5 for a new one and beats for it,
  // too.
  secondsLeft_ = isOn ? kWarning + 1 : 0;
  baseOption->SetWarning(isOn);
  gameSingleTop->SetWarning(isOn);
  alarm->SetActive(isOn);
  if (isOn) {
    countDownAudio_ = gamePage->currentSingleGame->PlayTempSound("GameOverCountDown");
    // Of the five seconds some have gone where the clock goes on after a rest.
    if (countDownAudio_) countDownAudio_->SkipTo(kWarning - gamePage->RemainTime());
  } else if (countDownAudio_) {
    countDownAudio_->Stop();
  }
}
