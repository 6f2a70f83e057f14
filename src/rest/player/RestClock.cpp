/*
 * Runs the sleep clock: two wheels choose a duration, and at its end listeners are told. Run is
 * the one place that starts or stops it, setting the text, the cover, the button and the native
 * stop timer together. OnFrame counts down to the same moment and raises the event.
 */
#include "rest/player/RestClock.h"

#include <algorithm>

#include "foundation/MiscUtils.h"
#include "foundation/device/NativeMusicTools.h"
#include "ui/PointerListener.h"
#include "ui/PopUp.h"
#include "ui/ScrollRectChildCenter.h"
#include "ui/UIUtils.h"

EXPOSE(RestClock, btnSwich, clockText, window, hoursScroll, minuteScroll, btnSetClock, cover,
       btnText, maxHours, maxMinutes, finished, IsStartClock, Refhresh, OnSwich, OnSetClock)

void RestClock::OnStart() {
  PointerListener::Get(btnSwich)->onClick.Add(this, &RestClock::OnSwich);
  PointerListener::Get(btnSetClock)->onClick.Add(this, &RestClock::OnSetClock);
  Run(0);
}

// The wheels are filled when they can first be seen.
void RestClock::OnSwich() {
  HOTFIX();
  window->Open();
  // No centred item means that the wheels are still empty. With maxMinutes at 60 the minutes go
  // from 1 to 59, and hours start at 0.
  if (!hoursScroll->currentCenter) {
    CreatItem(*hoursScroll, 0, maxHours);
    CreatItem(*minuteScroll, 1, maxMinutes - 1);
  }
  // Refhresh leaves only a mark, because the wheels may not be filled yet; they are turned back
  // here.
  if (!std::exchange(isReset_, false)) return;
  hoursScroll->SetCenter("0");
  minuteScroll->SetCenter("1");
}

void RestClock::CreatItem(ScrollRectChildCenter& wheel, int first, int count) {
  SceneObject& pattern = wheel.Host().Get<ScrollView>()->content->Need("Text");
  for (int value = first; value < first + count; ++value) {
    SceneObject* item = pattern.Clone(pattern.Parent());
    // The name is the plain number, "5", while the text reads "05"; ValueOf and SetCenter go by
    // the name.
    item->SetName(std::to_string(value));
    item->Get<Text>()->SetText(MiscUtils::Format("{0:D2}", value));
  }
  // The pattern is gone after this, so a wheel can be filled only once. Init follows when the
  // items exist.
  pattern.Destroy();
  wheel.Init();
}

int RestClock::ValueOf(const ScrollRectChildCenter& wheel) {
  return wheel.currentCenter ? std::atoi(wheel.currentCenter->Name().c_str()) : 0;
}

void RestClock::Refhresh() {
  HOTFIX();
  isReset_ = true;
  Run(0);
}

void RestClock::OnSetClock() {
  HOTFIX();
  // A second tap during closing would switch the clock just set off again.
  if (window->IsClosing()) return;
  // Wheels still turning are brought to rest before their values are read.
  for (const auto& wheel : {hoursScroll, minuteScroll}) wheel->Settle();
  // One hour and 30 minutes give 90, or 5,400,000 milliseconds. The minimum of 1 keeps the
  // duration above zero.
  const int minutes = ValueOf(*hoursScroll) * 60 + std::max(1, ValueOf(*minuteScroll));
  Run(IsStartClock() ? 0 : Clock::UnixMillis() + minutes * int64_t{60'000});
  window->Close();
}

void RestClock::Run(int64_t finishTime) {
  finishTime_ = finishTime;
  // No count is ever -1, so the next frame writes the text in any case.
  shown_ = -1;
  clockText->SetActive(IsStartClock());
  cover->SetActive(IsStartClock());
  btnText->SetTextId(IsStartClock() ? "800142425" : "800142420");
  NativeMusicTools& music = NativeMusicTools::Instance();
  if (!IsStartClock()) return music.ClearStopTimer();
  constexpr int kStop = 0;
  music.SetStopTimer(MiscUtils::GetMillisecondsTimeStampByDateTime(
                         DateTime::Now().AddMillis(finishTime - Clock::UnixMillis())),
                     kStop);
}

void RestClock::OnFrame() {
  if (!IsStartClock()) return;
  // Whole seconds, rounded down: 59,999 milliseconds show 59, and the clock ends once less than
  // one second is left.
  const int64_t left = std::max<int64_t>(0, (finishTime_ - Clock::UnixMillis()) / 1000);
  if (left == shown_) return;
  shown_ = left;
  clockText->SetText(UIUtils::GetTimeStrToHMS(static_cast<int>(left)));
  if (left > 0) return;
  // Reset before the event, as a listener may leave the player.
  Run(0);
  finished();
}
