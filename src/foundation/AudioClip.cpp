/*
 * Load decides by kind and size how a clip will play: unpacked at once, unpacked by a worker, or
 * streamed.
 */
#include "foundation/AudioClip.h"

#include "engine/services/Jobs.h"

using namespace engine;

namespace {
// Ten seconds or so. WAV files of that size are only copied, the others take a worker a moment.
constexpr size_t kShortWav = 1 << 20, kShortOther = 160 << 10;
}  // namespace

AudioClipRef AudioClip::Load(std::string bytes, std::string name) {
  if (bytes.empty()) return nullptr;
  auto clip = std::make_shared<AudioClip>();
  clip->bytes_ = std::make_shared<const std::string>(std::move(bytes));
  clip->name_ = std::move(name);
  // Shares the bytes instead of pointing into the clip, which may be gone before the worker is
  // done.
  const auto unpack = [bytes = clip->bytes_, name = clip->name_] {
    return SoundClip::Decode(*bytes, name);
  };
  if (clip->bytes_->starts_with("RIFF") && clip->bytes_->size() <= kShortWav) {
    clip->unpacked_ = unpack();
  } else if (clip->bytes_->size() <= kShortOther) {
    // A weak pointer, so that a pending job doesn't keep an unwanted clip alive.
    Jobs::Run(unpack, [weak = std::weak_ptr(clip)](std::shared_ptr<const SoundClip> unpacked) {
      if (const auto clip = weak.lock()) clip->unpacked_ = std::move(unpacked);
    });
  }
  return clip;
}

Sound AudioClip::Play(const SoundOptions& options) const {
  // Until the worker has delivered, a short clip is streamed like a long one.
  if (unpacked_) return Sound::Play(unpacked_, options);
  return Sound::Stream({*bytes_, bytes_}, name_, options);
}
