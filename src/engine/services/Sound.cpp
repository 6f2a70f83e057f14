/*
 * Starts sounds and passes changes on to them by way of a `Voice` that the `Sound` shares with the
 * output. `Play` and the `Stream` forms end in `Start`, which gives the voice to the one
 * `SoundOutput`, or in a stepped run leaves it to the clock. The setters go through `Change`,
 * which alters the voice first and then wakes the output's thread to look at it.
 */
#include "engine/services/Sound.h"

#include "engine/Clock.h"
#include "engine/services/AudioDecoder.h"
#include "engine/services/Jobs.h"
#include "engine/services/SoundOutput.h"

namespace engine {
namespace {
// Made at the first use. Making it opens no device and starts no thread; `SoundOutput::Play` does
// that.
SoundOutput& Output() {
  static SoundOutput output;
  return output;
}

// What the output does for a track, as far as it matters in silence.
void ReadLength(const std::shared_ptr<Voice>& voice) {
  // The voice owns the input, so a shared pointer in this callback could keep both alive in a
  // ring. If the voice is gone by then, nothing is left to do.
  voice->input->WhenComplete([weak = std::weak_ptr(voice)] {
    const auto voice = weak.lock();
    if (!voice) return;
    Jobs::Run(
        [voice] {
          const auto decoder = AudioDecoder::Open(voice->input);
          return decoder ? decoder->Length() : 0;
        },
        [voice](double length) {
          // A decoder that could not be opened arrives here as 0 too.
          if (length <= 0) return voice->Fail();
          voice->SetLength(length);
          // A streamed voice begins as waiting, with its clock at rest. This sets it going, once
          // the length that ends it is known.
          voice->SetWaiting(false);
        });
  });
}
}  // namespace

Sound Sound::Start(std::shared_ptr<Voice> voice) {
  Sound sound;
  sound.voice_ = std::move(voice);
  // A clip needs nothing more in a stepped run: its length is known from the start, and its voice
  // runs by the clock alone.
  if (!Clock::IsStepped())
    Output().Play(sound.voice_);
  else if (sound.voice_->input)
    ReadLength(sound.voice_);
  return sound;
}

Sound Sound::Stream(std::shared_ptr<MediaInput> input, const std::string& name,
                    const SoundOptions& options) {
  return Start(std::make_shared<Voice>(std::move(input), name, options));
}

Sound Sound::Play(std::shared_ptr<const SoundClip> clip, const SoundOptions& options) {
  return clip ? Start(std::make_shared<Voice>(std::move(clip), options)) : Sound();
}

Sound Sound::Stream(const std::string& pathOrUrl, const SoundOptions& options) {
  auto input = MediaInput::Open(pathOrUrl);
  return input ? Stream(std::move(input), pathOrUrl, options) : Sound();
}

Sound Sound::Stream(Bytes bytes, const std::string& name, const SoundOptions& options) {
  return Stream(MediaInput::Of(std::move(bytes)), name, options);
}

void Sound::Change(const std::function<void(Voice&)>& change) {
  // An empty sound takes each change without effect.
  if (!voice_) return;
  change(*voice_);
  Output().Wake();
}

void Sound::Stop() {
  Change([](Voice& voice) { voice.Stop(); });
}
void Sound::Pause() {
  Change([](Voice& voice) { voice.SetPaused(true); });
}
void Sound::Resume() {
  Change([](Voice& voice) { voice.SetPaused(false); });
}
void Sound::SetLoop(bool loop) {
  Change([=](Voice& voice) { voice.SetLoop(loop); });
}
void Sound::SetVolume(float volume) {
  Change([=](Voice& voice) { voice.SetVolume(volume); });
}
void Sound::SetPitch(float pitch) {
  Change([=](Voice& voice) { voice.SetPitch(pitch); });
}
void Sound::SetPosition(double seconds) {
  Change([=](Voice& voice) { voice.SetPosition(seconds); });
}

void Sound::Shutdown() { Output().Stop(); }

}  // namespace engine
