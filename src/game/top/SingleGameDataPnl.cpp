/*
 * Turns the player's score into moving parts. Refresh builds a Scoreboard, stops if it equals the
 * one shown, and otherwise updates score, target and combo factor. shown_ has to be filled before
 * ShowTarget or ShowFactor run, while rolled_ is the number on the screen, on its way to the real
 * score. The time bar is independent of this and follows ShowTime; ChangeScore flashes single
 * gains. InitTop resets board, score and tweens for the next game.
 */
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
  // Emptied, so that the next Refresh has no board of the game before to compare with or to roll
  // on from.
  shown_.reset();
  changeScoreTxt->SetActive(false);
  rolling_.Stop();
  ShowScore(0);
  reached->SetActive(false);
  aim->SetActive(true);
  aimFill->SetWidth(0);
  celebrated_ = 0;
  // The end of sign_ calls ShowTarget, which reads shown_; it mustn't outlast the reset above.
  sign_.Stop();
  falling_.Stop();
  comboTxt->Host().Parent()->SetActive(false);
  // Without a setting these parts keep the visibility they had.
  if (!setting) return;
  gameScore->SetActive(setting->openScore);
  targetScore->SetActive(setting->openTargetScore);
  wrongCopmpare->SetActive(setting->openScoring);
  timeSlider->SetActive(setting->openGameTimeSlider);
  combo->SetActive(setting->openCombo);
}

void SingleGameDataPnl::Refresh() {
  const Scoreboard now(SingleGamePlayerManager::GetSelfPlayer(),
                       *currentGamePage->Model().gameConfig, Clock::UnixMillis());
  if (currentGamePage->Outcome()) maxScoreTxt->SetText("");  // there is nothing more to solve
  // This runs in every frame, so equal boards have to end here, before a text or tween is touched.
  if (shown_ == now) return;
  const Scoreboard before = std::exchange(shown_, now).value_or(Scoreboard());
  if (now.score != before.score) {
    const auto score = static_cast<float>(now.score);
    rolling_.Stop();
    // Rolls from the number on the screen, not from the old score: a roll from 300 to 400 that is
    // interrupted at 350 by 450 goes on from 350.
    rolling_ = Tween::Number(rolled_, score, 0.25f, Bind(this, &SingleGameDataPnl::ShowScore));
    if (score > rolled_) Swell(gameScoreTxt->Host(), 1.12f);
  }
  // Overrides the setting: once a board is shown, the limit alone decides whether mistakes are
  // visible.
  wrongCopmpare->SetActive(now.wrongLimit > 0);
  wrongCopmpareTxt->SetText(MiscUtils::Format("{0}/{1}", now.wrongs, now.wrongLimit));
  comboTxt->SetText(MiscUtils::Format("{0}", now.combo));
  ShowTarget();
  ShowFactor(before.factor);
}

void SingleGameDataPnl::Swell(SceneObject& object, float size) {
  Tween::Scale(object, size, 0.1f).Then(Tween::Scale(object, 1, 0.2f));
}

void SingleGameDataPnl::Beat() {
  constexpr float kNear = 0.7f;
  if (aim->ActiveSelf() && shown_ && shown_->filled >= kNear) Swell(*aim, 1.15f);
}

// In endless plays the target moves on, once the sign has been seen.
void SingleGameDataPnl::ShowTarget() {
  const Scoreboard& now = *shown_;
  if (!targetScore->ActiveSelf() || now.target == 0) return;
  // With 500 just reached and 800 next, the sign for 500 stays until sign_ ends, which calls this
  // method again and then shows 800.
  if (!now.isReached && now.target > celebrated_ && sign_.IsRunning()) return;
  for (const auto& text : {targetScoreTxt, reachedTxt})
    text->SetText(MultilingualManager::Format("game.target", now.target));
  Tween::Size(*aimFill, {now.filled * aim->Width(), aimFill->Height()}, 0.25f).With(Ease::OutCubic);
  reached->SetActive(now.isReached);
  aim->SetActive(!now.isReached);
  if (now.isReached && now.target > celebrated_) {
    celebrated_ = now.target;
    Reach();
  }
}

// The moment of a play: from here on all is more than was asked for.
void SingleGameDataPnl::Reach() {
  constexpr float kSparksNear = 120, kSparksFar = 330, kStands = 1.2f;
  Tween::Scale(*reached, 1, 0.35f).From(1.7f).With(Ease::OutBack);
  sign_.Stop();
  // This tween moves nothing: it serves as a clock of 1.2 seconds during which IsRunning holds
  // ShowTarget back.
  sign_ = Tween::Number(0, 1, kStands, Bind(this, [](float) {}));
  sign_.Then(Bind(this, &SingleGameDataPnl::ShowTarget));
  Swell(gameScoreTxt->Host(), 1.25f);
  FlySparks(*reached, kSparksNear, kSparksFar);
  SingleGameBase& game = *currentGamePage->currentSingleGame;
  game.Marks().Celebrate();
  game.PlayFanfare("GameTarget");
}

// What the points of the next right answer count: it swells when it rises, and falls with a mistake
// or when the time for that answer is over.
void SingleGameDataPnl::ShowFactor(float before) {
  SceneObject& pill = *comboTxt->Host().Parent();
  const float factor = shown_->factor;
  if (factor == before) return;
  if (factor > 1) {
    comboBufferTxt->SetText(MiscUtils::Format("×{0}", factor));
    // A fade still running would switch the pill off at its end, though the factor is up again.
    falling_.Stop();
    pill.SetActive(true);
    pill.SetOpacity(1);
    pill.SetAngle(0);
    if (factor > before) Tween::Scale(pill, 1, 0.3f).From(1.3f).With(Ease::OutBack);
  } else {
    Tween::Angles(pill, {0, 0, -30}, 0.3f).With(Ease::InQuad);
    falling_ = Tween::Opacity(pill, 0, 0.3f);
    falling_.Then(Bind(&pill, [&pill] { pill.SetActive(false); }));
  }
}

void SingleGameDataPnl::ShowScore(float score) {
  rolled_ = score;
  gameScoreTxt->SetText(MiscUtils::Format("{0:N0}", static_cast<int>(score)));
}

void SingleGameDataPnl::RefreshTimeSlider() { ShowTime(currentGamePage->RemainTime()); }

void SingleGameDataPnl::ShowTime(float secondsLeft) {
  if (!timeSlider->ActiveSelf()) return;
  const GameCommonConfig& common = currentGamePage->Common();
  // 15 of 60 seconds give 0.25: a quarter of the track, and 250 of a maxScore of 1000. Without a
  // gameTime the bar is full.
  const float left = common.gameTime > 0 ? secondsLeft / static_cast<float>(common.gameTime) : 1;
  SceneObject& bar = currentScoreFillImg->Host();
  // In whole units: the screen need not be drawn anew for less.
  const float width = std::round(left * track->Host().Width());
  // A bar that shows at all is never narrower than it is high; at zero it vanishes.
  bar.SetWidth(width > 0 ? std::max(bar.Height(), width) : 0);
  const float worth = std::trunc(left * static_cast<float>(common.maxScore));
  maxScoreTxt->SetText(worth < 1 || currentGamePage->Outcome()
                           ? ""
                           : MultilingualManager::Format("game.worth", worth));
}

void SingleGameDataPnl::ChangeScore() {
  constexpr double kAtOnce = 0.1;
  int change = SingleGamePlayerManager::GetSelfPlayer().currentPlusScore;
  if (!change) return;
  // An answer, the round that it ends and the time that is left are one gain.
  if (Clock::Time() < changedAt_ + kAtOnce) change += change_;
  changedAt_ = Clock::Time();
  change_ = change;
  SceneObject& text = changeScoreTxt->Host();
  // Gains that cancel each other out, such as +50 and −50, hide the flash.
  text.SetActive(change != 0);
  if (!change) return;
  const auto& game = currentGamePage->currentSingleGame;
  changeScoreTxt->SetText(MiscUtils::Format(change > 0 ? "+{0}" : "−{0}", std::abs(change)));
  const bool isNight = game->isNight;
  changeScoreTxt->SetColor(change < 0 ? Styles::ColorOf(isNight ? "wrongOnDark" : "wrongText")
                                      : Styles::ColorOf(isNight ? "rightOnDark" : "rightText"));
  // Beside the longer of the two numbers between which the score is rolling.
  const auto widthOf = [this](int score) {
    return gameScoreTxt->WidthOf(MiscUtils::Format("{0:N0}", score));
  };
  const float width = std::max(widthOf(static_cast<int>(rolled_)),
                               widthOf(SingleGamePlayerManager::GetSelfPlayer().currentScore));
  const SceneObject& score = gameScoreTxt->Host();
  // Half the width is measured from the middle of the box, so the score text has to be centred
  // there. The flash starts 16 units off that middle, and the offset tween takes it the same 16
  // back.
  text.SetWorldPosition(score.ToWorld(score.LocalRect().Center() + Vec2{width / 2 + 20, -16}));
  Tween::Offset(text, text.Offset() + Vec2{0, 16}, 0.2f).With(Ease::OutCubic);
  // From 1 to 1 is a pause of 0.7 seconds before the fade.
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
