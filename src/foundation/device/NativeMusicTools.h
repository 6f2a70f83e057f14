#pragma once
#include <cstdint>
#include <string>

#include "engine/Engine.h"
#include "engine/motion/Tween.h"
#include "engine/services/Sound.h"

// The player for long music: meditation, rest, sleep. It goes on while the app is put aside, and
// can stop by itself at a given time. Nothing begins or ends suddenly: people listen with closed
// eyes.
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
  bool IsPlaying() const { return !isPaused_ && music_.IsPlaying(); }
  void SetMusicVolume(float v);
  // As it is heard right now.
  float Loudness() const { return volume_ * track_.now * all_.now; }
  // Also for the tracks that follow.
  void SetMusicLooping(bool isLooping);
  void SeekToPosition(int millionSec);
  // In seconds, as it is heard.
  double GetMusicPosition() const { return music_.Position(); }
  // In milliseconds; 0 until the beginning of the track was read.
  int GetMusicLength() const;
  // At that moment, as `MiscUtils::GetMillisecondsTimeStampByDateTime` gives it, the music stops;
  // with the end type 1 the sound at the address `param` follows.
  void SetStopTimer(int64_t stopMillionSeconds, int endType, std::string param = {});
  void ClearStopTimer();
  // For a device whose own timers do this and may refuse.
  void SetStopTimerFail(const std::string& failReason);
  // Ends all, until the next use.
  void ReleaseMusicPlayer() { Host().Destroy(); }

  void OnDestroy() override { End(); }

 private:
  struct Level {
    float now = 1;
    Tween fading;
  };
  void Fade(Level& level, float to, float seconds);
  // What is heard falls silent and is let go.
  void End();
  Routine DropDamaged(Sound track, std::string file);
  Routine StopLater(int64_t unixMillis, std::string endSound);

  Sound music_;
  float volume_ = 1;   // as wanted
  Level track_, all_;  // all falls before the stop timer's end, whatever plays
  Routine timer_, checking_;
  std::string path_;
  bool isLooping_ = false, isPaused_ = false;
};
