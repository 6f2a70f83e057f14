#include "game/top/SingleGameDataPnl.h"

#include "engine/template/Styles.h"
#include "foundation/MultilingualManager.h"
#include "game/SingleGamePlayer.h"
#include "game/kit/GameResult.h"
#include "game/kit/Sparks.h"
#include "game/play/SingleGameManager.h"
#include "game/play/SingleGameRootNode.h"
#include "game/top/GameTop.h"
#include "share/Ability.h"

EXPOSE(SingleGameDataPnl, currentGamePage, gameScore, targetScore, wrongCopmpare, timeSlider, combo,
       gameScoreTxt, wrongCopmpareTxt, maxScoreTxt, targetScoreTxt, aim, aimFill, reached,
       reachedTxt, comboBufferTxt, comboTxt, changeScoreTxt, track, currentScoreFillImg, InitTop,
       Refresh, RefreshTimeSlider, ChangeScore)

void SingleGameDataPnl::InitTop(const GameTopTemplate* setting) {
  changeScoreTxt->SetActive(false);
  rolling_.Stop();
  score_ = 0;
  ShowScore(0);
  reached->SetActive(false);
  aim->SetActive(true);
  aimFill->SetWidth(0);
  celebrated_ = 0;
  sign_.Stop();
  multiple_ = 1;
  falling_.Stop();
  comboTxt->Host().Parent()->SetActive(false);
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
    if (static_cast<float>(score_) > shownScore_) Swell(gameScoreTxt->Host(), 1.12f);
  }

  const int roundLimit = config.roundConfig.currentRoundMaxWrongCount;
  const bool isRound = roundLimit > 0;
  wrongCopmpare->SetActive(isRound ||
                           (common.gameMode != wire::TRAINING && common.maxWrongCount > 0));
  // The one too many ends the play; there is no fourth of three.
  const int limit = isRound ? roundLimit : common.maxWrongCount;
  const int count = isRound ? player.currentRoundWrongCount : player.currentWrongCount;
  wrongCopmpareTxt->SetText(MiscUtils::Format("{0}/{1}", std::min(count, limit), limit));
  ShowTarget();
  comboTxt->SetText(MiscUtils::Format("{0}", player.currentComboCount));
  RefreshCombo();
  RefreshTimeSlider();
}

void SingleGameDataPnl::Swell(SceneObject& object, float size) {
  Tween::Scale(object, size, 0.1f).Then(Tween::Scale(object, 1, 0.2f));
}

void SingleGameDataPnl::Beat() {
  constexpr float kNear = 0.7f;
  if (aim->ActiveSelf() && aimFill->Width() >= kNear * aim->Width()) Swell(*aim, 1.15f);
}

// The sign follows the score. In endless plays the target moves on, once the sign has been seen.
void SingleGameDataPnl::ShowTarget() {
  const int target = currentGamePage->Common().levelUpScore;
  if (!targetScore->ActiveSelf() || target <= 0) return;
  const bool isReached = score_ >= target && currentGamePage->IsScoreSafe();
  if (!isReached && target > celebrated_ && sign_.IsRunning()) return;
  for (const auto& text : {targetScoreTxt, reachedTxt})
    text->SetText(MultilingualManager::Format("game.target", target));
  const float part = std::clamp(static_cast<float>(score_) / static_cast<float>(target), 0.f, 1.f);
  Tween::Size(*aimFill, {part * aim->Width(), aimFill->Height()}, 0.25f).With(Ease::OutCubic);
  reached->SetActive(isReached);
  aim->SetActive(!isReached);
  if (isReached && target > celebrated_) {
    celebrated_ = target;
    Reach();
  }
}

// The moment of a play: from here on all is more than was asked for.
void SingleGameDataPnl::Reach() {
  constexpr float kSparksNear = 120, kSparksFar = 330, kStands = 1.2f;
  Tween::Scale(*reached, 1, 0.35f).From(1.7f).With(Ease::OutBack);
  sign_.Stop();
  sign_ = Tween::Number(0, 1, kStands, Bind(this, [](float) {}));
  sign_.Then(Bind(this, &SingleGameDataPnl::ShowTarget));
  Swell(gameScoreTxt->Host(), 1.25f);
  FlySparks(*reached, kSparksNear, kSparksFar);
  SingleGameBase& game = *currentGamePage->currentSingleGame;
  game.Marks().Celebrate();
  game.PlayFanfare("GameTarget");
}

// What each point counts: it swells when it rises, and falls with a mistake.
void SingleGameDataPnl::ShowMultiple(float multiple) {
  SceneObject& pill = *comboTxt->Host().Parent();
  const float before = std::exchange(multiple_, multiple);
  if (multiple > 1) {
    falling_.Stop();
    pill.SetActive(true);
    pill.SetOpacity(1);
    pill.SetAngle(0);
    if (multiple > before) Tween::Scale(pill, 1, 0.3f).From(1.3f).With(Ease::OutBack);
  } else if (before > 1) {
    Tween::Angles(pill, {0, 0, -30}, 0.3f).With(Ease::InQuad);
    falling_ = Tween::Opacity(pill, 0, 0.3f);
    falling_.Then(Bind(&pill, [&pill] { pill.SetActive(false); }));
  }
}

void SingleGameDataPnl::ShowScore(float score) {
  shownScore_ = score;
  gameScoreTxt->SetText(MiscUtils::Format("{0:N0}", static_cast<int>(score)));
}

void SingleGameDataPnl::RefreshCombo() {
  const auto& combo = currentGamePage->Model().gameConfig->gameComboConfig;
  if (!combo || combo->comboCount.empty()) return;
  const float factor =
      NextCombo(*combo, SingleGamePlayerManager::GetSelfPlayer(), Clock::UnixMillis()).second;
  if (factor == multiple_) return;
  if (factor > 1) comboBufferTxt->SetText(MiscUtils::Format("×{0}", factor));
  ShowMultiple(factor);
}

void SingleGameDataPnl::RefreshTimeSlider() {
  if (!timeSlider->ActiveSelf()) return;
  const GameCommonConfig& common = currentGamePage->Common();
  const float left = common.gameTime > 0
                         ? std::max(0.f, 1 - currentGamePage->Model().levelTime /
                                                 static_cast<float>(common.gameTime))
                         : 1;
  SceneObject& bar = currentScoreFillImg->Host();
  // In whole units: the screen need not be drawn anew for less.
  bar.SetWidth(std::max(bar.Height(), std::round(left * track->Host().Width())));
  const float worth = left * static_cast<float>(common.maxScore);
  const bool isLost = currentGamePage->Outcome() == false;
  maxScoreTxt->SetText(common.maxScore < 1 || isLost
                           ? ""
                           : MultilingualManager::Format("game.worth", std::trunc(worth)));
}

void SingleGameDataPnl::ChangeScore() {
  const int change = SingleGamePlayerManager::GetSelfPlayer().currentPlusScore;
  if (!change) return;
  const auto& game = currentGamePage->currentSingleGame;
  changeScoreTxt->SetText(MiscUtils::Format(change > 0 ? "+{0}" : "−{0}", std::abs(change)));
  const bool isNight = game->isNight;
  changeScoreTxt->SetColor(change < 0 ? Styles::ColorOf(isNight ? "wrongOnDark" : "wrongText")
                                      : Styles::ColorOf(isNight ? "rightOnDark" : "rightText"));
  SceneObject& text = changeScoreTxt->Host();
  // Beside the longer of the two numbers between which the score is rolling.
  const auto widthOf = [this](int score) {
    return gameScoreTxt->WidthOf(MiscUtils::Format("{0:N0}", score));
  };
  const float width = std::max(widthOf(static_cast<int>(shownScore_)),
                               widthOf(SingleGamePlayerManager::GetSelfPlayer().currentScore));
  const Vec2 middle = gameScoreTxt->Host().WorldRect().Center();
  text.SetActive(true);
  text.SetWorldPosition({middle.x + width / 2 + 20, middle.y - 16});
  Tween::Offset(text, text.Offset() + Vec2{0, 16}, 0.2f).With(Ease::OutCubic);
  Tween::Opacity(text, 1, 0.7f).From(1.f).Then(Tween::Opacity(text, 0, 0.2f));
}

void SingleGameDataPnl::SetColors(const engine::Color& ink, const engine::Color& soft) {
  gameScoreTxt->SetColor(ink);
  maxScoreTxt->SetColor(soft);
}

void SingleGameDataPnl::SetWarning(bool isOn) {
  currentScoreFillImg->SetColor(
      isOn ? Styles::ColorOf("wrong")
           : SingleGameManager::GetAbility(currentGamePage->Common().gameId).sign);
}
