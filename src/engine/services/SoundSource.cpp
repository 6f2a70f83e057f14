/*
 * Turns the wishes of one voice into OpenAL calls. Each `Update` takes a copy of the wish, applies
 * volume, pitch and pause, and then tends either a clip, which lies whole in one buffer, or a
 * track, which is decoded piece by piece into a queue of buffers. A track passes through opening,
 * an optional jump to a place, and feeding, and may wait for its input on the way. Back to the
 * voice go its length, whether it waits, and its end or failure.
 */
#include "engine/services/SoundSource.h"

#include <algorithm>
#include <utility>

#include "engine/services/Log.h"

namespace engine {
namespace {
// Together one second of sound ahead.
constexpr int kTrackBuffers = 4;
constexpr double kPiece = 0.25;  // seconds in each

ALenum Format(int channels) { return channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16; }

ALint Get(ALuint source, ALenum what) {
  ALint value = 0;
  alGetSourcei(source, what, &value);
  return value;
}
}  // namespace

SoundSource::SoundSource(std::shared_ptr<Voice> voice, bool hasDevice)
    : voice_(std::move(voice)), hasDevice_(hasDevice) {
  if (!hasDevice_) return;
  // Clears an older error, so that the check below speaks only of the new source.
  alGetError();
  alGenSources(1, &source_);
  if (alGetError() != AL_NO_ERROR) source_ = 0;  // too many at once: this one is not heard
  if (!source_) return;
  // Placed relative to the listener, so the listener's own position makes no difference.
  alSourcei(source_, AL_SOURCE_RELATIVE, AL_TRUE);
  buffers_.resize(voice_->clip ? 1 : kTrackBuffers);
  alGenBuffers(static_cast<ALsizei>(buffers_.size()), buffers_.data());
  free_ = buffers_;
  if (const auto& clip = voice_->clip) {
    alBufferData(buffers_[0], Format(clip->channels), clip->samples.data(),
                 static_cast<ALsizei>(clip->samples.size() * sizeof(int16_t)), clip->rate);
    alSourcei(source_, AL_BUFFER, static_cast<ALint>(buffers_[0]));
  }
}

SoundSource::~SoundSource() {
  if (!source_) return;
  alSourceStop(source_);
  // Before the buffers, since OpenAL refuses to delete a buffer that a source still uses.
  alDeleteSources(1, &source_);
  alDeleteBuffers(static_cast<ALsizei>(buffers_.size()), buffers_.data());
}

bool SoundSource::Update() {
  const Voice::Wish wish = voice_->Wanted();
  if (wish.isOver) return false;
  if (source_) Follow(wish);
  return voice_->clip ? UpdateClip(wish) : UpdateTrack(wish);
}

void SoundSource::Follow(const Voice::Wish& wish) {
  const SoundOptions& options = wish.options;
  // The remembered values begin at OpenAL's own defaults, so only differences are sent. Gain must
  // not be negative, and pitch must be above 0.
  if (volume_ != options.volume) alSourcef(source_, AL_GAIN, std::max(0.f, options.volume));
  if (pitch_ != options.pitch) alSourcef(source_, AL_PITCH, std::max(0.01f, options.pitch));
  // Only for clips: on a track this would repeat the queued pieces, not the whole. `Feed` loops
  // tracks.
  if (voice_->clip && isLooping_ != options.loop) alSourcei(source_, AL_LOOPING, options.loop);
  volume_ = options.volume;
  pitch_ = options.pitch;
  isLooping_ = options.loop;
  if (isStarted_ && isPaused_ != wish.isPaused)
    wish.isPaused ? alSourcePause(source_) : alSourcePlay(source_);
  isPaused_ = wish.isPaused;
}

bool SoundSource::UpdateClip(const Voice::Wish& wish) {
  // A clip without a source is dropped here, while its voice runs on by the clock and ends by its
  // length.
  if (!source_) return false;
  if (!isStarted_ || jumps_ != wish.jumps) {
    // OpenAL rejects an offset past the end, so the start is held one millisecond before it: a
    // clip of 2 seconds asked to begin at 5 begins at 1.999.
    const double last = voice_->clip->Length() - 0.001;
    alSourcef(source_, AL_SEC_OFFSET,
              static_cast<float>(std::clamp(wish.options.from, 0., std::max(0., last))));
    jumps_ = wish.jumps;
  }
  if (!isStarted_ && !isPaused_) {
    alSourcePlay(source_);
    isStarted_ = true;
  }
  // A clip paused from the start has not been played yet and stays. A paused one is not
  // `AL_STOPPED` either.
  return !isStarted_ || Get(source_, AL_SOURCE_STATE) != AL_STOPPED;
}

bool SoundSource::UpdateTrack(const Voice::Wish& wish) {
  if (!decoder_) {
    if (!voice_->input->IsReady(0)) return true;
    if (!OpenTrack()) {
      voice_->Fail();
      return false;
    }
    // Opened only for its length: with that set and the waiting ended, the voice can run silently
    // by the clock.
    if (!source_) {
      voice_->SetWaiting(false);
      return false;
    }
    // From now on the voice ends when the last buffer has played, and no longer when its clock
    // reaches the length.
    voice_->SetHeard(true);
    // Makes a start in the middle look like a jump: `jumps_` becomes -1 and differs from the
    // wish's 0.
    if (wish.options.from > 0) --jumps_;
  }
  if (jumps_ != wish.jumps) {
    voice_->SetWaiting(true);
    // While the input is loading, the place is reached by decoding up to it. `jumps_` stays behind
    // until that succeeds, so the next update comes here again, and takes `Jump` once all has
    // loaded.
    if (!voice_->input->IsComplete()) {
      if (!Reach(wish.options.from)) return true;
    } else if (!Jump(wish.options.from)) {
      return voice_->Stop(), false;
    }
    jumps_ = wish.jumps;
    isReaching_ = false;
  }
  const bool isMore = Feed(wish.options.loop);
  const bool isFilled = Get(source_, AL_BUFFERS_QUEUED) > 0;
  // The queue has played out and nothing follows: this is the true end of the track.
  if (!isFilled && !isMore) return voice_->Stop(), false;
  // It runs dry when loading is slower than playing.
  const bool runs = Get(source_, AL_SOURCE_STATE) == AL_PLAYING;
  // A source that ran out of buffers has stopped by itself and must be started again once there
  // are new ones.
  if (!runs && !isPaused_ && isFilled) alSourcePlay(source_);
  isStarted_ = true;
  // Holds the voice's clock while there is nothing to hear.
  voice_->SetWaiting(!isFilled);
  return true;
}

bool SoundSource::OpenTrack() {
  decoder_ = AudioDecoder::Open(voice_->input);
  if (decoder_) voice_->SetLength(decoder_->Length());
  decoded_ = 0;
  return decoder_ != nullptr;
}

void SoundSource::Silence() {
  alSourceStop(source_);
  // Taking the buffer off a stopped source empties its whole queue, so all buffers are free again.
  alSourcei(source_, AL_BUFFER, 0);
  free_ = buffers_;
  isAtEnd_ = false;
}

bool SoundSource::Reach(double seconds) {
  // Only the first round of a jump empties the queue; later rounds carry on with the decoding.
  if (!std::exchange(isReaching_, true)) Silence();
  // Back to the beginning, where all is there.
  if (decoded_ > seconds && !OpenTrack()) return false;
  // What is decoded here is thrown away and only counted. The loop ends at the place or where the
  // loaded part ends.
  while (decoded_ < seconds && decoder_->IsReady()) {
    samples_.clear();
    if (!decoder_->Decode(samples_)) return false;
    decoded_ += Seconds();
  }
  return decoded_ >= seconds;
}

bool SoundSource::Jump(double seconds) {
  Silence();
  // One that was opened while it was loading can only run on.
  if (!decoder_->Seek(seconds) && (!OpenTrack() || !decoder_->Seek(seconds))) return false;
  decoded_ = seconds;
  return true;
}

bool SoundSource::Decode() {
  const size_t begin = samples_.size();
  if (!decoder_->Decode(samples_)) return false;
  // Only the samples that this call has added are handed over, not the whole piece.
  seam_.Join(std::span(samples_).subspan(begin), decoder_->Channels());
  return true;
}

double SoundSource::Seconds() const {
  // 24000 samples in two channels at a rate of 48000 make 0.25.
  return static_cast<double>(samples_.size()) / decoder_->Channels() / decoder_->Rate();
}

bool SoundSource::Feed(bool loop) {
  // Buffers that have been played come back for refilling.
  for (ALint i = Get(source_, AL_BUFFERS_PROCESSED); i > 0; --i) {
    ALuint buffer = 0;
    alSourceUnqueueBuffers(source_, 1, &buffer);
    free_.push_back(buffer);
  }
  while (!free_.empty() && !isAtEnd_) {
    samples_.clear();
    // At 44100 in stereo these are 11025 times 2, or 22050 samples.
    const auto wanted =
        static_cast<size_t>(kPiece * decoder_->Rate()) * static_cast<size_t>(decoder_->Channels());
    bool isWaiting = false;
    while (samples_.size() < wanted && !isAtEnd_ && !isWaiting) {
      isWaiting = !decoder_->IsReady();
      // Past this line the track has ended, and its true length is known from what was decoded.
      if (isWaiting || Decode()) continue;
      const double length = decoded_ + Seconds();
      voice_->SetLength(length);
      // A track without any sound must not loop, or this would never end. If seeking back fails,
      // the track is opened anew.
      isAtEnd_ = !loop || length <= 0 || !(decoder_->Seek(0) || OpenTrack());
      // The piece across the seam counts from the beginning.
      if (!isAtEnd_) decoded_ = -Seconds();
      if (!isAtEnd_) seam_.Begin();
    }
    // Nothing came: either the input is still loading, which leaves more to play, or the track is
    // at its end.
    if (samples_.empty()) return !isAtEnd_;
    // After a seam `decoded_` is below 0 by the tail already in the piece: with a tail of 0.1 and
    // a piece of 0.25, it ends at 0.15 of the new round.
    decoded_ += Seconds();
    alBufferData(free_.back(), Format(decoder_->Channels()), samples_.data(),
                 static_cast<ALsizei>(samples_.size() * sizeof(int16_t)), decoder_->Rate());
    alSourceQueueBuffers(source_, 1, &free_.back());
    free_.pop_back();
    // The short piece was queued all the same; the rest follows in a later update.
    if (isWaiting) break;
  }
  return !isAtEnd_;
}

}  // namespace engine
