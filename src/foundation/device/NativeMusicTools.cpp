#include "foundation/device/NativeMusicTools.h"

#include "foundation/LogUtils.h"
#include "foundation/MiscUtils.h"
#include "foundation/Notice.h"

EXPOSE(NativeMusicTools, Instance, PlayMusic, PauseMusic, ContinuePlay, StopMusic, SetMusicVolume,
       SetMusicLooping, SeekToPosition, GetMusicLength, SetStopTimer, ClearStopTimer,
       SetStopTimerFail, ReleaseMusicPlayer, IsPlaying)

void NativeMusicTools::PlayMusic(const std::string& musicName) {
  music_.Stop();
  music_ = {};
  isPaused_ = false;
  path_ = musicName;
  if (path_.find("://") != path_.npos && !MiscUtils::IsSafeAddress(path_))
    return LogUtils::LogError("Not a safe address，异常地址：" + path_);
  music_ = Sound::Stream(path_, {.loop = isLooping_});
}

void NativeMusicTools::PauseMusic() {
  isPaused_ = isPaused_ || music_.IsPlaying();
  music_.Pause();
}

void NativeMusicTools::ContinuePlay() {
  if (isPaused_)
    music_.Resume();
  else if (!music_.IsPlaying() && !path_.empty())
    PlayMusic(path_);
  isPaused_ = false;
}

void NativeMusicTools::StopMusic(bool isClearTimer) {
  music_.Stop();
  isPaused_ = false;
  if (isClearTimer) ClearStopTimer();
}

void NativeMusicTools::SetMusicLooping(bool isLooping) {
  isLooping_ = isLooping;
  music_.SetLoop(isLooping);
}

void NativeMusicTools::SeekToPosition(int millionSec) { music_.SetPosition(millionSec / 1000.); }

int NativeMusicTools::GetMusicLength() const { return static_cast<int>(music_.Length() * 1000); }

void NativeMusicTools::SetStopTimer(int64_t stopMillionSeconds, int endType, std::string param) {
  ClearStopTimer();
  const int64_t left =
      stopMillionSeconds - MiscUtils::GetMillisecondsTimeStampByDateTime(DateTime::Now());
  timer_ = Start(StopLater(Clock::UnixMillis() + left, endType == 1 ? std::move(param) : ""));
}

void NativeMusicTools::SetStopTimerFail(const std::string& failReason) {
  LogUtils::Log("No stop timer: " + failReason, true);
  Notice::Alert("定时设置失败！设备定时任务过多");
}

Routine NativeMusicTools::StopLater(int64_t unixMillis, std::string endSound) {
  co_await Until([unixMillis] { return Clock::UnixMillis() >= unixMillis; });
  StopMusic(false);
  if (endSound.empty()) co_return;
  SetMusicLooping(false);
  PlayMusic(endSound);
}
