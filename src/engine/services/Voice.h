#pragma once
#include <memory>
#include <mutex>
#include <string>

#include "engine/services/MediaInput.h"
#include "engine/services/SoundClip.h"

namespace engine {

struct SoundOptions {
  bool loop = false;
  float volume = 1;  // 0 to 1
  float pitch = 1;   // also the speed
  double from = 0;   // seconds
};

// One sound that plays or has played: what is wanted of it, and where it stands by the clock. The
// main thread asks and changes it, the output follows it, if there is one.
class Voice {
 public:
  // What plays: a clip, or a track that is streamed.
  const std::shared_ptr<const SoundClip> clip;
  const std::shared_ptr<MediaInput> input;
  const std::string name;

  Voice(std::shared_ptr<const SoundClip> clip, const SoundOptions& options);
  Voice(std::shared_ptr<MediaInput> input, std::string name, const SoundOptions& options);

  struct Wish {
    SoundOptions options;  // `from` as of the last jump
    int jumps = 0;
    bool isPaused = false, isOver = false;
  };
  Wish Wanted() const;

  void Stop();
  void SetPaused(bool paused);
  void SetLoop(bool loop);
  void SetVolume(float volume);
  void SetPitch(float pitch);
  void SetPosition(double seconds);
  bool IsPlaying() const;
  double Position() const;
  double Length() const;

  // A track stands still until its first bytes are there, and while it waits for more.
  void SetWaiting(bool waiting);
  void SetLength(double seconds);
  // The output hears where a track ends; without one, its length counts.
  void SetHeard(bool heard);
  // What came can't be played: it is over.
  void Fail();
  bool HasFailed() const;

 private:
  // With the lock held.
  double Now() const;
  bool IsOver() const;
  void Settle();

  mutable std::mutex lock_;
  Wish wish_;
  double length_ = 0, place_, since_;
  bool isWaiting_ = false, isHeard_ = false, hasFailed_ = false;
};

}  // namespace engine
