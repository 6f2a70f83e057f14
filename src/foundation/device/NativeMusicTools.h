#pragma once
#include <cstdint>
#include <string>

#include "engine/Engine.h"
#include "engine/services/Sound.h"

// The player for long music: meditation, rest, sleep. It goes on while the app is put aside, and
// can stop by itself at a given time.
class NativeMusicTools : public Component {
  COMPONENT(NativeMusicTools, Component)
 public:
  MANAGER(NativeMusicTools)

  // A file, or a web address that is played while it loads.
  void PlayMusic(const std::string& musicName);
  void PauseMusic();
  // From where it was paused; a track that is over begins again.
  void ContinuePlay();
  void StopMusic(bool isClearTimer);
  bool IsPlaying() const { return music_.IsPlaying(); }
  void SetMusicVolume(float v) { music_.SetVolume(v); }
  // Also for the tracks that follow.
  void SetMusicLooping(bool isLooping);
  void SeekToPosition(int millionSec);
  // In milliseconds; 0 until the beginning of the track was read.
  int GetMusicLength() const;
  // At that moment, as `MiscUtils::GetMillisecondsTimeStampByDateTime` gives it, the music stops;
  // with the end type 1 the sound at the address `param` follows.
  void SetStopTimer(int64_t stopMillionSeconds, int endType, std::string param = {});
  void ClearStopTimer() { timer_.Stop(); }
  // For a device whose own timers do this and may refuse.
  void SetStopTimerFail(const std::string& failReason);
  // Ends all, until the next use.
  void ReleaseMusicPlayer() { Host().Destroy(); }

  void OnDestroy() override { music_.Stop(); }

 private:
  Routine StopLater(int64_t unixMillis, std::string endSound);

  Sound music_;
  Routine timer_;
  std::string path_;
  bool isLooping_ = false, isPaused_ = false;
};
