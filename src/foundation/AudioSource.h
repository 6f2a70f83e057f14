#pragma once
#include "engine/Engine.h"
#include "foundation/AudioClip.h"

// Plays one sound at a time; a new play ends the one before. While the app is put aside it stands
// still. A muted loop stands still, too: nobody pays for a sound that nobody hears.
class AudioSource : public Component {
  COMPONENT(AudioSource, Component)
 public:
  AudioClipRef clip;
  // In seconds: how long a sound that is ended takes to fade away.
  float fadeTime = 0;

  // From the beginning. Stops by itself after `seconds` of real time, unless that is 0 or another
  // play comes first.
  void Play(double seconds = 0);
  void Stop();
  void Pause();
  void UnPause();
  // To so many seconds from its beginning.
  void SkipTo(double seconds);
  // Also while it is muted.
  bool IsPlaying() const;
  bool IsPaused() const { return isOn_ && isPaused_; }

  void SetLoop(bool loop);
  void SetPitch(float pitch);
  void SetVolume(float volume);
  void SetMute(bool mute);

  void OnFocus(bool isFocus) override;
  void OnDestroy() override;

 private:
  void Update();
  Routine StopAfter(double seconds);
  Routine FadeOut(float volume);

  Sound sound_, fading_;
  Routine stopping_, fade_;
  bool isLoop_ = false, isMute_ = false;
  float pitch_ = 1, volume_ = 1;
  double place_ = 0;
  // On from a play to the next stop; the sound itself begins once nothing holds it.
  bool isOn_ = false, hasBegun_ = false, isPaused_ = false, isAside_ = false;
};
