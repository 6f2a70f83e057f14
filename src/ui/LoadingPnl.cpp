/*
 * Runs one shared overlay with two routines: one reveals `main` after the delay, the other hides
 * the whole overlay once its answer is over or its time is up. A new request restarts both.
 * WaitFor opens the overlay in the usual way and then swaps in the caller's answer.
 */
#include "ui/LoadingPnl.h"

#include "ui/UIUtils.h"

EXPOSE(LoadingPnl, main, describeTxt, OpenLoadingPnl, CloseLoading, WaitFor, (OpenLoadingPnl))

void LoadingPnl::OpenLoadingPnl(std::string_view describe, float delayShowTime) {
  SceneObject* object = UIUtils::GetOverlay("LoadingPnl", Stage::Overlays());
  auto* overlay = object ? object->Get<LoadingPnl>() : nullptr;
  if (!overlay) return;
  // One that is seen already stays: the next request must not make it flicker.
  if (!overlay->delayClose.IsRunning()) overlay->main->SetActive(false);
  overlay->SetActive(true);
  overlay->describeTxt->SetActive(!describe.empty());
  overlay->describeTxt->SetText(describe);
  overlay->delayShow.Stop();
  overlay->delayShow = overlay->Start(overlay->ShowLater(delayShowTime));
  // The answer of an earlier request must not decide for this one when MessageCame asks.
  overlay->answer_ = {};
  overlay->delayClose.Stop();
  overlay->delayClose = overlay->Start(overlay->CloseAfter(Pending(overlay)));
}

void LoadingPnl::WaitFor(Pending answer, float delayShowTime, std::string_view describe) {
  // An answer that is over already never brings up the overlay.
  if (answer.IsOver()) return;
  OpenLoadingPnl(describe, delayShowTime);
  auto* overlay = Stage::Overlays().GetBelow<LoadingPnl>();
  if (!overlay) return;
  overlay->answer_ = answer;
  // Replaces the routine that OpenLoadingPnl has just started, which knows nothing of this answer.
  overlay->delayClose.Stop();
  overlay->delayClose = overlay->Start(overlay->CloseAfter(std::move(answer)));
}

void LoadingPnl::CloseLoading() {
  if (SceneObject* object = Stage::Overlays().Find("LoadingPnl")) object->SetActive(false);
}

void LoadingPnl::MessageCame() {
  const auto* overlay = Stage::Overlays().GetBelow<LoadingPnl>();
  if (overlay && overlay->answer_.IsOver()) CloseLoading();
}

Routine LoadingPnl::ShowLater(float seconds) {
  co_await RealSeconds(seconds);
  main->SetActive(true);
}

Routine LoadingPnl::CloseAfter(Pending answer) {
  constexpr double kLongest = 30;
  // The limit is fixed once, when the wait begins, and counts only for an answer that has none of
  // its own.
  co_await Until([answer, latest = Clock::RealTime() + kLongest] {
    return answer.IsOver() || (!answer.HasLimit() && Clock::HasCome(latest));
  });
  CloseLoading();
}
