#pragma once
#include <functional>
#include <memory>
#include <string>

#include "engine/services/Voice.h"

namespace engine {

// A sound that was started, and the way to ask and change it. Letting go of it does not stop it;
// an empty one answers like a sound that is over. Without a sound device, and in every stepped run,
// all goes on by the clock, in silence. Main thread only.
class Sound {
 public:
  // Empty when there is no clip.
  static Sound Play(std::shared_ptr<const SoundClip> clip, const SoundOptions& options = {});
  // For long tracks: only the next second is unpacked. From a file or a web address, which is
  // played while it loads, or from bytes at hand. `Length()` is 0 until the beginning was read.
  static Sound Stream(const std::string& pathOrUrl, const SoundOptions& options = {});
  static Sound Stream(Bytes bytes, const std::string& name, const SoundOptions& options = {});
  static Sound Stream(std::shared_ptr<MediaInput> input, const std::string& name,
                      const SoundOptions& options = {});

  void Stop();
  void Pause();
  void Resume();
  void SetLoop(bool loop);
  void SetVolume(float volume);
  void SetPitch(float pitch);
  void SetPosition(double seconds);
  // False also while it is paused.
  bool IsPlaying() const { return voice_ && voice_->IsPlaying(); }
  // What came can't be played.
  bool HasFailed() const { return voice_ && voice_->HasFailed(); }
  double Position() const { return voice_ ? voice_->Position() : 0; }
  double Length() const { return voice_ ? voice_->Length() : 0; }

  // Ends all sounds and closes the device; the next sound opens it again.
  static void Shutdown();

 private:
  static Sound Start(std::shared_ptr<Voice> voice);
  void Change(const std::function<void(Voice&)>& change);

  std::shared_ptr<Voice> voice_;
};

}  // namespace engine
