/*
 * Animates a breathing figure and counts its breaths. Breathe loops through growing, holding,
 * shrinking and holding, and reports phases and finished breaths through onPhase and onBreath.
 * PlayStopCa merely sets isHolding_ for a while; OnFrame turns that flag into the sway of the
 * arms.
 */
#include "games/game38/Game38CaManeger.h"

#include <algorithm>
#include <cmath>

#include "foundation/MultilingualManager.h"

namespace game38 {

EXPOSE(Game38CaManeger, mapCa, cloudCa, arms, title, inhaleNum, inhaleTime, stopTime1,
       expirationTime, stopTime2, num, Init, Refresh, Breathe)

namespace {
constexpr float kSmall = 0.68f, kSmallLight = 0.56f;
}

void Game38CaManeger::Init(int inhale, int expiration, int stop1, int stop2) {
  HOTFIX(inhale, expiration, stop1, stop2);
  inhaleTime = inhale;
  expirationTime = expiration;
  stopTime1 = stop1;
  stopTime2 = stop2;
}

void Game38CaManeger::Refresh() {
  HOTFIX();
  num = 0;
  isHolding_ = false;
  // Both tweens must stop before the scales are set, or one still running would overwrite them.
  moving_.Stop();
  following_.Stop();
  mapCa->SetScale(kSmall);
  cloudCa->SetScale(kSmallLight);
  title->SetText("");
  inhaleNum->SetText("");
}

Routine Game38CaManeger::Breathe() {
  HOTFIX_ROUTINE();
  while (true) {
    ++num;
    inhaleNum->SetText(MultilingualManager::Format("700101060", num));
    SetTitle(0, "700100890");
    co_await PlayMapCa(0, inhaleTime, true);
    co_await PlayStopCa(1, stopTime1);
    SetTitle(2, "700100870");
    co_await PlayMapCa(2, expirationTime, false);
    co_await PlayStopCa(3, stopTime2);
    if (onBreath) onBreath();
  }
}

void Game38CaManeger::SetTitle(int phase, const char* textId) {
  title->SetTextId(textId);
  Tween::Opacity(title->Host(), 1, 0.5f).From(0.2f);
  if (onPhase) onPhase(phase);
}

Routine Game38CaManeger::PlayMapCa(int phase, int seconds, bool isForward) {
  // At least one second, so the endless loop in Breathe gives control back even when all four
  // times are 0.
  const auto time = static_cast<float>(std::max(seconds, 1));
  // The light starts later but arrives together with the animal: for 4 seconds it waits 0.4 and
  // moves for 3.6, for 1 second it waits 0.25 and moves for 0.75.
  const float later = std::min(0.4f, time / 4);
  following_ = Tween::Scale(*cloudCa, isForward ? 1 : kSmallLight, time - later)
                   .With(Ease::InOutQuad)
                   .Delay(later);
  moving_ = Tween::Scale(*mapCa, isForward ? 1 : kSmall, time).With(Ease::InOutQuad);
  co_await Seconds(time);
}

Routine Game38CaManeger::PlayStopCa(int phase, int seconds) {
  if (seconds < 1) co_return;
  SetTitle(phase, "700100880");
  isHolding_ = true;
  co_await Seconds(static_cast<float>(seconds));
  isHolding_ = false;
}

void Game38CaManeger::OnFrame() {
  constexpr float kRising = 1.2f, kWidest = 5;  // seconds; degrees
  const float way = Clock::Delta() / kRising;
  // Swaying builds up and dies down over 1.2 seconds instead of jumping when a hold begins or
  // ends.
  sway_ = std::clamp(sway_ + (isHolding_ ? way : -way), 0.f, 1.f);
  float each = 0;
  for (const auto& arm : arms) {
    arm->SetAngle(sway_ * kWidest * std::sin(static_cast<float>(Clock::Time()) * 1.6f + each));
    each += 0.7f;
  }
}

}  // namespace game38
