/*
 * Runs a work timer and the open-ended break after it, both worked out from finishTime_ and the
 * present time. The start button leads to Run, or to a question and then Stop. While it runs,
 * OnFrame calls ShowRunning, which keeps the second on view in shown_ and updates ring, button and
 * texts from it. The settings window supplies the length and whether there is music, and reports a
 * new length through changed. All texts go through ShowTexts, which waits while SwapTexts is
 * shrinking them.
 */
#include "rest/pomodoro/Pomodoro1.h"

#include <algorithm>

#include "engine/motion/Tween.h"
#include "foundation/MiscUtils.h"
#include "foundation/MultilingualManager.h"
#include "foundation/device/NativeMusicTools.h"
#include "rest/RestTracks.h"
#include "rest/player/RestRootNode.h"
#include "ui/PointerListener.h"
#include "ui/RadioButton.h"
#include "ui/ScrollRectChildCenter.h"
#include "ui/TipManager.h"
#include "ui/UIUtils.h"

EXPOSE(Pomodoro1SetPnl, btnSet, minuteScroll, radioBtn, minutes)
EXPOSE(Pomodoro1, mapName, mapTime, btnText, round, btnStart, btnSet, bgWava, setPnl, OnStartClick,
       IsPlay, IsRexed, Stop)

namespace {
constexpr const char* kEndSound = "ryka/music/Pomodoro1/free/EndTraining.wav";
constexpr int kEndsWithSound = 1;
// In the ring.
constexpr float kDigits = 170, kWords = 56;
// Of its texts, when they change: to nothing, and back.
constexpr float kShrink = 0.12f, kGrow = 0.2f;
std::string EndSound() {
  return MiscUtils::CheckAudio(RestTracks::AddressOf(kEndSound), "EndTraining.wav");
}
}  // namespace

// ---- Settings

void Pomodoro1SetPnl::OnWake() {
  constexpr int kStep = 5, kMost = 60;
  SceneObject& pattern = minuteScroll->Get<ScrollView>()->content->Need("Text");
  // Gives twelve items, 5 to 60. The name carries the value: Open finds the item by it and Take
  // reads it back.
  for (int value = kStep; value <= kMost; value += kStep) {
    SceneObject* item = pattern.Clone(pattern.Parent());
    item->SetName(std::to_string(value));
    item->Get<Text>()->SetText(std::to_string(value));
  }
  pattern.Destroy();
  minuteScroll->Init();
  minuteScroll->onItemChanged.Add(this, [this](SceneObject& item, float distance) {
    // Until the first Open has centred the wheel, its reports are ignored; they would overwrite
    // minutes with whatever item stands in the middle.
    if (distance == 0 && isCentred_) Take(item);
  });
  PointerListener::Get(btnSet)->onClick.Add(this, [this] { Close(); });
}

void Pomodoro1SetPnl::Open() {
  HOTFIX();
  PopUp::Open();
  // Only the first opening moves the wheel to minutes; later it stands where it was left.
  if (std::exchange(isCentred_, true)) return;
  minuteScroll->SetCenter(std::to_string(minutes));
}

void Pomodoro1SetPnl::Take(const SceneObject& item) {
  minutes = std::atoi(item.Name().c_str());
  changed();
}

void Pomodoro1SetPnl::Close() {
  // The wheel may still be turning, so it is brought to rest before its centre is read.
  minuteScroll->Settle();
  if (minuteScroll->currentCenter) Take(*minuteScroll->currentCenter);
  PopUp::Close();
}

// ---- The timer

void Pomodoro1::Init(wire::RestEnum type, int parentId, int childId) {
  HOTFIX(type, parentId, childId);
  RestBase::Init(type, parentId, childId);
  const auto tracks =
      RestTrack::Read(GetJsonData("Pomodoro" + std::to_string(parentId) + "DataConfig"));
  const auto found = std::ranges::find(tracks, childId, &RestTrack::mapId);
  if (tracks.empty()) {
    TellNotLoaded();
    return restRootNode->Leave();
  }
  // An unknown child id falls back to the first track, and restChildId follows what was really
  // taken.
  track_ = found == tracks.end() ? tracks[0] : *found;
  restChildId = track_.mapId;
  ShowGround(track_.background);
  PointerListener::SetClick(btnStart, this, [this] { OnStartClick(); });
  PointerListener::SetClick(btnSet, this, [this] { setPnl->Open(); });
  setPnl->changed.Add(this, &Pomodoro1::ShowIdle);
  // By the time that they are wanted both are here.
  RestTracks::Fetch(track_.mapId, track_.data);
  EndSound();
  ShowIdle();
}

// Without IsPlay, the 0 of a stopped timer would count as a moment long past, and so as a break.
bool Pomodoro1::IsRexed() const { return IsPlay() && Clock::UnixMillis() >= finishTime_; }

void Pomodoro1::OnStartClick() {
  HOTFIX();
  if (!IsPlay()) return Run();
  TipManager::OpenTip(TipType::ChooseTip, IsRexed() ? "800156155" : "800156065", 0,
                      Bind(this, &Pomodoro1::Stop));
  if (!IsRexed()) TipManager::NameSure("rest.stop");
}

void Pomodoro1::Run() {
  // 25 minutes give 1500 seconds, and an end 1,500,000 milliseconds from now.
  length_ = setPnl->minutes * 60;
  finishTime_ = Clock::UnixMillis() + length_ * int64_t{1000};
  // The work starts with a positive number of seconds, so -1 differs from it and the first
  // ShowRunning draws.
  shown_ = -1;
  btnSet->SetActive(false);
  bgWava->SetActive(true);
  // Comes before ShowRunning: ring and button change at once, while the new texts wait until the
  // old ones have shrunk.
  SwapTexts();
  ShowRunning();
  // With music, the native stop timer is given the end sound; without it, ShowRunning has to play
  // the sound.
  ringsItself_ = !setPnl->radioBtn->IsTrue();
  if (ringsItself_) return;
  PlayTrack(track_, true);
  // Set after the ShowRunning above, which would have found nothing playing yet and reported a
  // failure. The next check comes about a second later.
  hasMusic_ = true;
  NativeMusicTools::Instance().SetStopTimer(
      MiscUtils::GetMillisecondsTimeStampByDateTime(DateTime::Now().AddMillis(length_ * 1000)),
      kEndsWithSound, EndSound());
}

void Pomodoro1::Stop() {
  HOTFIX();
  // Cleared first, because ShowIdle does nothing while the timer counts as running.
  finishTime_ = 0;
  hasMusic_ = false;
  NativeMusicTools::Instance().StopMusic(true);
  SwapTexts();
  ShowIdle();
}

void Pomodoro1::ShowIdle() {
  // A length chosen during a run therefore waits for the next one.
  if (IsPlay()) return;
  btnText->SetTextId("800156040");
  btnSet->SetActive(true);
  bgWava->SetActive(false);
  round->SetFillAmount(0);
  ShowTexts();
}

void Pomodoro1::ShowTime(int seconds) {
  mapName->SetFontSize(kDigits);
  mapName->SetText(UIUtils::GetTimeStrToMS(seconds));
}

void Pomodoro1::OnFrame() {
  if (IsPlay()) ShowRunning();
}

// At most once a second: the screen stands still in between.
void Pomodoro1::ShowRunning() {
  const int64_t left = finishTime_ - Clock::UnixMillis();
  const bool isBreak = left <= 0;
  // What is left is rounded up, so that the whole length is seen first.
  const int64_t seconds = isBreak ? -left / 1000 : (left + 999) / 1000;
  // Work counts down to 1 and the break goes from -1 down, so the two never share a value: five
  // seconds into the break is -6.
  const int64_t shown = isBreak ? -seconds - 1 : seconds;
  if (std::exchange(shown_, shown) == shown) return;
  constexpr int64_t kTooLate = 60;
  // The flag is cleared at the first look at the break, so the sound comes at most once. If the
  // app returns a minute or more after the end, it stays silent.
  if (isBreak && std::exchange(ringsItself_, false) && seconds < kTooLate) {
    NativeMusicTools::Instance().SetMusicLooping(false);
    NativeMusicTools::Instance().PlayMusic(EndSound());
  }
  // Time runs on without it.
  hasMusic_ = hasMusic_ && !isBreak;
  // Told once for a run, as the flag is dropped; the timer itself goes on.
  if (hasMusic_ && !NativeMusicTools::Instance().IsPlaying()) {
    hasMusic_ = false;
    TellNotLoaded();
  }
  // With 375 of 1500 seconds left the ring is filled to 0.75.
  round->SetFillAmount(isBreak ? 1 : 1 - static_cast<float>(seconds) / static_cast<float>(length_));
  btnText->SetTextId(isBreak ? "800156075" : "800156035");
  ShowTexts();
}

// Those that are shrinking change when they are gone.
void Pomodoro1::ShowTexts() {
  if (isShrinking_) return;
  if (!IsPlay()) {
    ShowTime(setPnl->minutes * 60);
    return mapTime->SetText(track_.mapName);
  }
  constexpr int64_t kLongestBreak = 120'000;
  const bool isBreak = shown_ < 0;
  // Undoes the shift made in ShowRunning: -6 is five seconds again.
  const int64_t seconds = isBreak ? -shown_ - 1 : shown_;
  // From 33 hours and 20 minutes on, words in a smaller size replace the digits.
  if (isBreak && seconds >= kLongestBreak) {
    mapName->SetFontSize(kWords);
    mapName->SetTextId("800156160");
  } else {
    ShowTime(static_cast<int>(seconds));
  }
  mapTime->SetText(isBreak ? MultilingualManager::GetTextDescribeFromId("800156070")
                           : MultilingualManager::Format("800156060", track_.mapName));
}

void Pomodoro1::SwapTexts() {
  isShrinking_ = true;
  const auto grow = [this] {
    // Has to be cleared before ShowTexts, which returns at once while it is set. The texts are
    // made from the state at this moment, not from that at the start of the shrinking.
    isShrinking_ = false;
    ShowTexts();
    for (const Ref<Text>& text : {mapName, mapTime})
      Tween::Scale(text->Host(), 1, kGrow).With(Ease::OutCubic);
  };
  Tween::Scale(mapTime->Host(), 0, kShrink);
  // Both texts shrink for the same time, so one of the two is enough to start the growing.
  Tween::Scale(mapName->Host(), 0, kShrink).Then(Bind(this, grow));
}
