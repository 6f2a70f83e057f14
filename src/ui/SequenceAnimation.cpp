/*
 * Plays numbered sprites on its object's `Image`. `OnAnimate` moves on only while both `running_`
 * and `IsPlaying` hold and the delay is over; `Tick` then shows one frame and steps `mCurFrame`.
 * `Stop` leaves `running_` set, so a later `Play` goes on without a new delay, while disabling
 * clears it.
 */
#include "ui/SequenceAnimation.h"

#include "foundation/BundleManager.h"

EXPOSE(SequenceAnimation, FPS, IsPlaying, Foward, AutoPlay, PingPong, Loop, isAutoDisable,
       isSetNativeSize, delayTime, onPlayEndCall, IsStart, frames, FrameCount, Play, PlayReverse,
       Pause, Continue, Stop, Rewind, AddActionAtFrame, SpriteFrames)

void SequenceAnimation::Changed() {
  if (frames == found_) return;
  found_ = frames;
  SpriteFrames.clear();
  auto& bundles = BundleManager::Instance();
  // Counts from `_1` up to the first missing sprite: with `_1`, `_2` and `_4` there are two
  // frames.
  for (int i = 1; SpriteRef frame = bundles.GetSprite(frames + "_" + std::to_string(i)); ++i)
    SpriteFrames.push_back(std::move(frame));
}

void SequenceAnimation::CopyFrom(const Component& other) {
  Super::CopyFrom(other);
  const auto& from = static_cast<const SequenceAnimation&>(other);
  // Taken along with `found_`, so the copy need not look them up again.
  SpriteFrames = from.SpriteFrames;
  found_ = from.found_;
}

void SequenceAnimation::Play() {
  IsPlaying = Foward = true;
  if (!IsRunning() || running_) return;
  running_ = IsStart = true;
  startAt_ = Clock::RealTime() + delayTime;
}

void SequenceAnimation::PlayReverse() {
  // Sets only the direction and the flag; it is `Play` that starts the clock.
  IsPlaying = true;
  Foward = false;
}

void SequenceAnimation::Stop() {
  mCurFrame = 0;
  Show(0);
  IsPlaying = false;
}

void SequenceAnimation::Rewind() {
  mCurFrame = 0;
  Show(0);
  Play();
}

void SequenceAnimation::OnEnable() {
  mCurFrame = Foward ? 0 : FrameCount() - 1;
  if (AutoPlay) Play();
}

void SequenceAnimation::OnDisable() { running_ = IsStart = false; }

void SequenceAnimation::OnAnimate() {
  if (!running_ || !IsPlaying || !Clock::HasCome(startAt_)) return;
  mDelta += Clock::Delta();
  if (mDelta <= 1 / FPS) return;
  // What is left over is dropped, so a slow frame never skips a sprite.
  mDelta = 0;
  Tick();
}

void SequenceAnimation::Show(int frame) {
  auto* image = Get<Image>();
  if (!image) return;
  if (frame < FrameCount()) image->SetSprite(SpriteFrames[static_cast<size_t>(frame)]);
  if (isSetNativeSize) image->SetNativeSize();
}

void SequenceAnimation::Tick() {
  const int count = FrameCount();
  const bool isPast = mCurFrame >= count;
  if (isPast || mCurFrame < 0) {
    if (!Loop) {
      End();
      return;
    }
    if (PingPong) Foward = !isPast;
    // With five frames, running past the end goes on at 4 backwards with `PingPong`, else at 0;
    // running off the start goes on at 0 forwards, else at 4. Nothing is shown in this tick.
    mCurFrame = isPast == PingPong ? count - 1 : 0;
    return;
  }
  const int shown = mCurFrame;
  // Stepped before the action runs, so that one which calls `Stop` or `Rewind` has the last word
  // on the frame.
  mCurFrame += Foward ? 1 : -1;
  Show(shown);
  // Called as a copy, since the action may change `diu` while it runs.
  if (const auto action = diu.find(shown); action != diu.end()) Action(action->second)();
}

void SequenceAnimation::End() {
  const bool isForward = mCurFrame >= FrameCount();
  IsPlaying = running_ = false;
  if (isAutoDisable) SetActive(false);
  // Emptied before the call, so it runs once and may set its own successor. Running backwards off
  // the start does not call it.
  if (isForward) std::exchange(onPlayEndCall, nullptr)();
}
