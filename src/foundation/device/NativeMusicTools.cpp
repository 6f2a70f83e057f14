/*
 * Plays one streamed track at a time, with soft beginnings and ends and a sleep timer. Two levels
 * are faded separately, track_ for the current track and all_ for the timer, and each step of a
 * fade sends Loudness() to the sound again. Starting and stopping both go through End(), which
 * lets the old sound fall on its own.
 */
#include "foundation/device/NativeMusicTools.h"

#include "engine/services/Files.h"
#include "foundation/GlobalVariableUtils.h"
#include "foundation/LogUtils.h"
#include "foundation/MiscUtils.h"
#include "foundation/Notice.h"

EXPOSE(NativeMusicTools, Instance, PlayMusic, PauseMusic, ContinuePlay, StopMusic, SetMusicVolume,
       SetMusicLooping, SeekToPosition, GetMusicPosition, GetMusicLength, SetStopTimer,
       ClearStopTimer, SetStopTimerFail, ReleaseMusicPlayer, IsPlaying)

namespace {
// In seconds: how long a beginning rises, and an end falls.
constexpr float kRise = 1.5f, kFall = 0.3f, kFallAsleep = 10;
}  // namespace

void NativeMusicTools::SetMusicVolume(float v) {
  volume_ = v;
  music_.SetVolume(Loudness());
}

void NativeMusicTools::Fade(Level& level, float to, float seconds) {
  level.fading.Stop();
  // Starts from the level's present value, so a fade that interrupts another one makes no jump.
  // The level is captured by reference and must be a member.
  level.fading = Tween::Number(level.now, to, seconds,
                               Bind(this,
                                    [this, &level](float now) {
                                      level.now = now;
                                      // The volume stays the same; the call only passes the
                                      // changed level on to the sound.
                                      SetMusicVolume(volume_);
                                    }))
                     .RealTime();
}

void NativeMusicTools::End() {
  track_.fading.Stop();
  if (!IsPlaying()) return music_.Stop();
  // The sound moves out of music_, so the next track can start while this one still falls. The
  // fall is bound to the stage, not to this component, and needs nothing from it.
  const auto fall = [sound = std::exchange(music_, {})](float loudness) mutable {
    sound.SetVolume(loudness);
    if (loudness <= 0) sound.Stop();
  };
  Tween::Number(Loudness(), 0, kFall, Bind(&Stage::Lasting(), fall)).RealTime();
}

void NativeMusicTools::PlayMusic(const std::string& musicName) {
  End();
  music_ = {};
  isPaused_ = false;
  // ContinuePlay() passes path_ itself, so it must not be cleared before this assignment.
  path_ = musicName;
  if (path_.find("://") != path_.npos && !MiscUtils::IsSafeAddress(path_))
    return LogUtils::LogError("Not a safe address，异常地址：" + path_);
  track_.now = 0;
  music_ = Sound::Stream(path_, {.loop = isLooping_, .volume = 0});
  Fade(track_, 1, kRise);
  // Also ends the check of the previous track. Only files in the audio folder are checked, as a
  // failed one gets deleted.
  checking_.Stop();
  if (path_.starts_with(GlobalVariableUtils::AudioFolderPath()))
    checking_ = Start(DropDamaged(music_, path_));
}

// A download that can't be played is fetched again the next time.
Routine NativeMusicTools::DropDamaged(Sound track, std::string file) {
  // A length above 0 shows that the track could be opened. The parameters are copies, because the
  // wait outlasts the call.
  co_await Until([track] { return track.HasFailed() || track.Length() > 0; });
  if (track.HasFailed()) Files::Delete(file);
}

void NativeMusicTools::PauseMusic() {
  if (isPaused_ || !music_.IsPlaying()) return;
  isPaused_ = true;
  Fade(track_, 0, kFall);
  // The sound pauses only after the fall, while isPaused_ is already set.
  track_.fading.Then(Bind(this, [this] { music_.Pause(); }));
}

void NativeMusicTools::ContinuePlay() {
  if (isPaused_) {
    isPaused_ = false;
    music_.Resume();
    Fade(track_, 1, kRise);
  } else if (!music_.IsPlaying() && !path_.empty()) {
    PlayMusic(path_);
  }
}

void NativeMusicTools::StopMusic(bool isClearTimer) {
  End();
  isPaused_ = false;
  if (isClearTimer) ClearStopTimer();
}

void NativeMusicTools::SetMusicLooping(bool isLooping) {
  isLooping_ = isLooping;
  music_.SetLoop(isLooping);
}

void NativeMusicTools::SeekToPosition(int millionSec) {
  music_.SetPosition(millionSec / 1000.);
  // ContinuePlay() will raise the level later; a fade now would undo the silence of the pause.
  if (isPaused_) return;
  track_.now = 0;
  Fade(track_, 1, kRise);
}

int NativeMusicTools::GetMusicLength() const { return static_cast<int>(music_.Length() * 1000); }

void NativeMusicTools::SetStopTimer(int64_t stopMillionSeconds, int endType, std::string param) {
  ClearStopTimer();
  // The remaining time is measured on the scale in which the caller's time is given, then added to
  // the clock that StopLater() watches. A moment already past gives a negative rest and stops the
  // music without delay.
  const int64_t left =
      stopMillionSeconds - MiscUtils::GetMillisecondsTimeStampByDateTime(DateTime::Now());
  timer_ = Start(StopLater(Clock::UnixMillis() + left, endType == 1 ? std::move(param) : ""));
}

void NativeMusicTools::ClearStopTimer() {
  timer_.Stop();
  all_.fading.Stop();
  // The timer may have been cancelled during its long fall, so the level has to rise again.
  if (all_.now < 1) Fade(all_, 1, kRise);
}

void NativeMusicTools::SetStopTimerFail(const std::string& failReason) {
  LogUtils::Log("No stop timer: " + failReason, true);
  Notice::Alert("定时设置失败！设备定时任务过多");
}

Routine NativeMusicTools::StopLater(int64_t unixMillis, std::string endSound) {
  const auto comes = [unixMillis](float before) {
    return [=] { return Clock::UnixMillis() + static_cast<int64_t>(before * 1000) >= unixMillis; };
  };
  // With less than ten seconds left the fall begins at once and is cut short by the stop.
  co_await Until(comes(kFallAsleep));
  Fade(all_, 0, kFallAsleep);
  co_await Until(comes(0));
  // With true this would stop timer_, the very routine that is running here.
  StopMusic(false);
  all_.fading.Stop();
  // Reset only after the stop, since End() starts its fall from the lowered loudness. The end
  // sound needs the full level.
  all_.now = 1;
  if (endSound.empty()) co_return;
  SetMusicLooping(false);
  PlayMusic(endSound);
}
