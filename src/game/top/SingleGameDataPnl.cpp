#include "game/top/SingleGameDataPnl.h"

#include "engine/template/Styles.h"
#include "foundation/MultilingualManager.h"
#include "game/SingleGameManager.h"
#include "game/SingleGamePlayer.h"
#include "game/SingleGameRootNode.h"
#include "game/top/GameTop.h"
#include "share/Ability.h"

EXPOSE(SingleGameDataPnl, currentGamePage, gameScore, targetScore, wrongCopmpare, timeSlider, combo,
       gameScoreTxt, wrongCopmpareTxt, maxScoreTxt, targetScoreTxt, comboBufferTxt, comboTxt,
       changeScoreTxt, currentScoreFillImg, InitTop, Refresh, RefreshTimeSlider, ChangeScore)

void SingleGameDataPnl::InitTop(const GameTopTemplate* setting) {
  changeScoreTxt->SetActive(false);
  rolling_.Stop();
  score_ = 0;
  ShowScore(0);
  if (!setting) return;
  gameScore->SetActive(setting->openScore);
  targetScore->SetActive(setting->openTargetScore);
  wrongCopmpare->SetActive(setting->openScoring);
  timeSlider->SetActive(setting->openGameTimeSlider);
  combo->SetActive(setting->openCombo);
}

void SingleGameDataPnl::Refresh() {
  const SingleGamePlayer& player = SingleGamePlayerManager::GetSelfPlayer();
  const GameConfig& config = *currentGamePage->Model().gameConfig;
  const GameCommonConfig& common = config.commonConfig;
  if (std::exchange(score_, player.currentScore) != player.currentScore) {
    rolling_.Stop();
    rolling_ = Tween::Number(shownScore_, static_cast<float>(score_), 0.25f,
                             Bind(this, &SingleGameDataPnl::ShowScore));
  }

  const int roundLimit = config.roundConfig.currentRoundMaxWrongCount;
  const bool isRound = roundLimit > 0;
  wrongCopmpare->SetActive(isRound ||
                           (common.gameMode != wire::TRAINING && common.maxWrongCount > 0));
  wrongCopmpareTxt->SetText(MiscUtils::Format(
      "{0}/{1}", isRound ? player.currentRoundWrongCount : player.currentWrongCount,
      isRound ? roundLimit : common.maxWrongCount));
  targetScoreTxt->SetText(MultilingualManager::Format("game.target", common.levelUpScore));
  comboBufferTxt->SetText(MiscUtils::Format("×{0}", player.comboCountMultiple));
  comboTxt->SetText(MiscUtils::Format("{0}", player.currentComboCount));
  comboTxt->Host().Parent()->SetActive(player.comboCountMultiple > 1);
  RefreshTimeSlider();
}

void SingleGameDataPnl::ShowScore(float score) {
  shownScore_ = score;
  gameScoreTxt->SetText(MiscUtils::Format("{0:N0}", static_cast<int>(score)));
}

void SingleGameDataPnl::RefreshTimeSlider() {
  if (!timeSlider->ActiveSelf()) return;
  const GameCommonConfig& common = currentGamePage->Common();
  const float left = common.gameTime > 0
                         ? std::max(0.f, 1 - currentGamePage->Model().levelTime /
                                                 static_cast<float>(common.gameTime))
                         : 1;
  SceneObject& bar = currentScoreFillImg->Host();
  bar.SetWidth(std::max(bar.Height(), left * bar.Parent()->Find("track")->Width()));
  const float worth = left * static_cast<float>(common.maxScore);
  maxScoreTxt->SetText(
      common.maxScore < 1 ? "" : MultilingualManager::Format("game.worth", std::trunc(worth)));
}

void SingleGameDataPnl::ChangeScore() {
  const int change = SingleGamePlayerManager::GetSelfPlayer().currentPlusScore;
  if (!change) return;
  const auto& game = currentGamePage->currentSingleGame;
  changeScoreTxt->SetText(MiscUtils::Format(change > 0 ? "+{0}" : "−{0}", std::abs(change)));
  const bool isNight = game->isNight;
  changeScoreTxt->SetColor(change < 0 ? Styles::ColorOf(isNight ? "wrong" : "wrongText")
                                      : Styles::ColorOf(isNight ? "rightOnDark" : "rightText"));
  SceneObject& text = changeScoreTxt->Host();
  // Beside the number that the score is rolling to.
  const float width = gameScoreTxt->WidthOf(
      MiscUtils::Format("{0:N0}", SingleGamePlayerManager::GetSelfPlayer().currentScore));
  const Vec2 middle = gameScoreTxt->Host().WorldRect().Center();
  text.SetActive(true);
  text.SetWorldPosition({middle.x + width / 2 + 20, middle.y - 16});
  Tween::Offset(text, text.Offset() + Vec2{0, 16}, 0.2f).With(Ease::OutCubic);
  Tween::Opacity(text, 1, 0.7f).From(1.f).Then(Tween::Opacity(text, 0, 0.2f));
}

void SingleGameDataPnl::SetColors(const engine::Color& ink, const engine::Color& soft) {
  gameScoreTxt->SetColor(ink);
  for (const auto& text : {targetScoreTxt, maxScoreTxt}) text->SetColor(soft);
}

void SingleGameDataPnl::SetWarning(bool isOn) {
  currentScoreFillImg->SetColor(
      isOn ? Styles::ColorOf("wrong")
           : SingleGameManager::GetAbility(currentGamePage->Common().gameId).sign);
}
