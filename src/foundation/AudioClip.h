#pragma once
#include <memory>
#include <string>

#include "engine/services/Sound.h"

class AudioClip;
using AudioClipRef = std::shared_ptr<AudioClip>;

// A sound file of a bundle. A short one is unpacked once, so that it starts at once however often
// it is wanted; a long one is unpacked piece by piece while it plays. The main thread never waits.
class AudioClip {
 public:
  // None when there are no bytes.
  static AudioClipRef Load(std::string bytes, std::string name);

  engine::Sound Play(const engine::SoundOptions& options) const;
  const std::string& Bytes() const { return *bytes_; }

 private:
  std::shared_ptr<const std::string> bytes_;
  std::string name_;
  std::shared_ptr<const engine::SoundClip> unpacked_;
};
