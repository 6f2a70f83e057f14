// stand-in
#include "game/top/GameTop.h"

#include "game/SingleGameManager.h"
#include "game/SingleGameRootNode.h"
#include "game/top/SingleGameDataPnl.h"
#include "game/top/TopBaseOption.h"

EXPOSE_RECORD(GameTopTemplate)
EXPOSE(GameTop, gamePage, baseOption, gameSingleTop)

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
  baseOption->Init(this);
  gameTopTemplate = ChangeTopSetting();
  const auto& game = gamePage->currentSingleGame;
  SetTask(game->task.empty() ? "" : game->GetLanguage(game->task));
  Refresh();
}

std::optional<GameTopTemplate> GameTop::ChangeTopSetting() {
  const GameCommonConfig& common = gamePage->Common();
  const JsonData table = SingleGameManager::Instance().GetGameJsonData(
      "Game" + std::to_string(common.gameId) + "TopSetting");
  const JsonData& row = table.FindRow("GameType", std::to_string(common.gameMode));
  if (!row) return {};
  return GameTopTemplate(row);
}

void GameTop::StartCountDown() {}
void GameTop::PauseCountDown() {}
void GameTop::Refresh() { gameSingleTop->Refresh(); }
void GameTop::ChangeScore() { gameSingleTop->ChangeScore(); }
void GameTop::SetTask(const std::string& text) { Host().Find("task")->Get<Text>()->SetText(text); }
void GameTop::OnFrame() {
  if (gamePage->currentSingleGame && gamePage->currentSingleGame->gameModel)
    baseOption->RefreshTimer(gamePage->RemainTime());
}
