#pragma once
#include <AL/al.h>

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/services/AudioDecoder.h"
#include "engine/services/LoopSeam.h"
#include "engine/services/Voice.h"

namespace engine {

// A voice at the sound device: makes it sound as it is wanted, and feeds it when it is a track.
// Belongs to the thread of `SoundOutput`.
class SoundSource {
 public:
  SoundSource(std::shared_ptr<Voice> voice, bool hasDevice);
  ~SoundSource();
  SoundSource(const SoundSource&) = delete;
  SoundSource& operator=(const SoundSource&) = delete;

  // False once it is over.
  bool Update();

 private:
  void Follow(const Voice::Wish& wish);
  bool UpdateClip(const Voice::Wish& wish);
  bool UpdateTrack(const Voice::Wish& wish);
  bool OpenTrack();
  bool Jump(double seconds);
  // In a track that is still loading: whether the place is there. What lies before it is passed
  // over as it comes in.
  bool Reach(double seconds);
  void Silence();
  // The next samples; false at the end of the track.
  bool Decode();
  // The length of the piece in hand.
  double Seconds() const;
  // False when nothing is left to play.
  bool Feed(bool loop);

  const std::shared_ptr<Voice> voice_;
  const bool hasDevice_;
  ALuint source_ = 0;
  std::vector<ALuint> buffers_, free_;
  bool isStarted_ = false, isPaused_ = false, isLooping_ = false;
  float volume_ = 1, pitch_ = 1;
  int jumps_ = 0;

  std::unique_ptr<AudioDecoder> decoder_;
  std::vector<int16_t> samples_;
  LoopSeam seam_;
  double decoded_ = 0;  // seconds since the track's beginning
  bool isAtEnd_ = false, isReaching_ = false;
};

}  // namespace engine
