#pragma once
#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

namespace engine {

// A short sound, unpacked and ready to play as often as wanted. Long tracks are streamed instead.
struct SoundClip {
  int channels = 1;  // one or two
  int rate = 44100;
  std::vector<int16_t> samples;  // of all channels in turn

  double Length() const;

  // None, with a log line that says the name, when the bytes are no sound. From any thread; the
  // first one that is no WAV file loads the media libraries and takes 30 ms longer.
  static std::shared_ptr<const SoundClip> Decode(std::string_view bytes, std::string_view name);
};

}  // namespace engine
