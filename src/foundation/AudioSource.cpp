/*
 * Turns the wishes of callers (on, paused, muted, looped) into the state of one real sound. The
 * setters record a wish and mostly leave it to Update() to begin, hold or adjust the sound, so a
 * sound can be on without having begun. Stop() hands a sound that is to fade over to a second
 * handle, which leaves the first free for the next play.
 */
#include "foundation/AudioSource.h"

EXPOSE(AudioSource, Stop, Pause, UnPause, SkipTo, IsPlaying, SetLoop, SetPitch, SetVolume, SetMute,
       clip, (Play), (Play, double))

void AudioSource::Play(double seconds) {
  // Ends the timer of the play before and clears a pause, so neither can touch the new sound.
  Stop();
  if (!clip) return;
  isOn_ = true;
  place_ = 0;
  Update();
  if (seconds > 0) stopping_ = Start(StopAfter(seconds));
}

void AudioSource::Stop() {
  stopping_.Stop();
  // A muted sound has nothing to fade. Only one fade runs at a time: a newer one cuts the older
  // short.
  if (fadeTime > 0 && sound_.IsPlaying() && !isMute_) {
    fade_.Stop();
    fading_.Stop();
    fading_ = sound_;
    fade_ = Start(FadeOut(volume_));
  } else {
    sound_.Stop();
  }
  sound_ = {};
  isOn_ = hasBegun_ = isPaused_ = false;
}

void AudioSource::Pause() {
  isPaused_ = isOn_;
  Update();
}

void AudioSource::UnPause() {
  isPaused_ = false;
  Update();
}

void AudioSource::SkipTo(double seconds) {
  // Kept for a sound that is held and begins later. Play() resets the place to 0, so skip after
  // it, not before.
  place_ = seconds;
  sound_.SetPosition(seconds);
}

bool AudioSource::IsPlaying() const {
  // A sound that is held by mute or lost focus has not begun, yet counts as playing.
  return isOn_ && !isPaused_ && (!hasBegun_ || sound_.IsPlaying());
}

void AudioSource::SetLoop(bool loop) {
  isLoop_ = loop;
  sound_.SetLoop(loop);
  // Whether a muted sound is held depends on the loop, so a change here can hold or release it.
  Update();
}

void AudioSource::SetPitch(float pitch) {
  pitch_ = pitch;
  sound_.SetPitch(pitch);
}

void AudioSource::SetVolume(float volume) {
  volume_ = volume;
  Update();
}

void AudioSource::SetMute(bool mute) {
  isMute_ = mute;
  if (mute) fading_.Stop();
  Update();
}

// What waits is stopped and begins again at its place, so that the sound device can rest.
void AudioSource::Update() {
  if (!isOn_) return;
  const float volume = isMute_ ? 0 : volume_;
  // A muted sound without a loop runs on at volume 0, so that it still ends in its time.
  const bool waits = isPaused_ || isAside_ || (isMute_ && isLoop_);
  if (hasBegun_ && !waits) {
    sound_.SetVolume(volume);
  } else if (hasBegun_) {
    // One that has already run out must not begin again when the hold ends.
    isOn_ = sound_.IsPlaying();
    place_ = sound_.Position();
    sound_.Stop();
    hasBegun_ = false;
  } else if (!waits) {
    sound_ = clip->Play({.loop = isLoop_, .volume = volume, .pitch = pitch_, .from = place_});
    hasBegun_ = true;
  }
}

Routine AudioSource::StopAfter(double seconds) {
  co_await RealSeconds(seconds);
  Stop();
}

Routine AudioSource::FadeOut(float volume) {
  const double end = Clock::RealTime() + fadeTime;
  while (Clock::RealTime() < end) {
    Clock::WakeIn(0);  // a still screen, too, is to fade smoothly
    // Linear: at volume 0.8 and a fadeTime of 2, half a second before the end gives 0.2.
    fading_.SetVolume(volume * static_cast<float>(end - Clock::RealTime()) / fadeTime);
    co_await NextFrame();
  }
  fading_.Stop();
}

void AudioSource::OnFocus(bool isFocus) {
  isAside_ = !isFocus;
  Update();
}

void AudioSource::OnDestroy() {
  // Without a fade time Stop() cuts the sound at once instead of starting another fade.
  fadeTime = 0;
  Stop();
  fading_.Stop();
}
