/*
 * Unpacks a whole sound into 16-bit samples of one or two channels. `Decode` goes by the first
 * four bytes: "RIFF" leads to SDL's WAV reader, anything else to `AudioDecoder`. Both ways fill
 * the same clip, which is given out only when it holds samples.
 */
#include "engine/services/SoundClip.h"

#include <SDL_audio.h>

#include <string>

#include "engine/services/AudioDecoder.h"
#include "engine/services/Log.h"

namespace engine {
namespace {
// Ten minutes in two channels; more is a damaged file or a track to stream.
constexpr size_t kMostSamples = size_t{600} * 48000 * 2;

bool DecodeWav(std::string_view bytes, SoundClip& clip) {
  SDL_AudioSpec spec{};
  Uint8* data = nullptr;
  Uint32 size = 0;
  SDL_RWops* file = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
  // The 1 makes SDL close `file`, also when loading fails.
  if (!file || !SDL_LoadWAV_RW(file, 1, &spec, &data, &size)) return false;
  // Mono stays mono, and everything else becomes stereo. The rate is kept, as the conversion below
  // has the same one on both sides.
  clip.channels = spec.channels == 1 ? 1 : 2;
  clip.rate = spec.freq;
  SDL_AudioCVT change{};
  // Negative when there is no way to convert, 0 when the data already fits, 1 when it must be
  // converted.
  const int needed = SDL_BuildAudioCVT(&change, spec.format, spec.channels, spec.freq, AUDIO_S16SYS,
                                       static_cast<Uint8>(clip.channels), spec.freq);
  // SDL converts in place and may need more room on the way than the result takes. With a
  // `len_mult` of 4, 1000 bytes need 4000, which is 2000 samples.
  const size_t most = size * static_cast<size_t>(needed > 0 ? change.len_mult : 1);
  bool good = needed >= 0 && size > 0 && most / 2 <= 2 * kMostSamples;
  if (good) {
    clip.samples.resize((most + 1) / 2);
    change.buf = reinterpret_cast<Uint8*>(clip.samples.data());
    change.len = static_cast<int>(size);
    std::copy(data, data + size, change.buf);
    good = needed == 0 || SDL_ConvertAudio(&change) == 0;
    // Cuts the working room down to what the sound really fills.
    clip.samples.resize(static_cast<size_t>(needed == 0 ? change.len : change.len_cvt) / 2);
  }
  SDL_FreeWAV(data);
  return good;
}

bool DecodeOther(std::string_view bytes, SoundClip& clip) {
  const auto decoder = AudioDecoder::Open(MediaInput::Of({bytes, nullptr}));
  if (!decoder) return false;
  clip.channels = decoder->Channels();
  clip.rate = decoder->Rate();
  // `Decode` appends piece by piece. The check after each one ends a file that is too long soon
  // after 57.6 million samples, instead of unpacking all of it.
  while (decoder->Decode(clip.samples))
    if (clip.samples.size() > kMostSamples) return false;
  return true;
}
}  // namespace

// In seconds: 96000 samples in two channels at a rate of 48000 make 1.
double SoundClip::Length() const { return static_cast<double>(samples.size()) / channels / rate; }

std::shared_ptr<const SoundClip> SoundClip::Decode(std::string_view bytes, std::string_view name) {
  auto clip = std::make_shared<SoundClip>();
  const bool good = bytes.starts_with("RIFF") ? DecodeWav(bytes, *clip) : DecodeOther(bytes, *clip);
  if (good && !clip->samples.empty()) return clip;
  Log::Error("Broken sound " + std::string(name));
  return {};
}

}  // namespace engine
