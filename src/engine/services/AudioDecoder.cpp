#include "engine/services/AudioDecoder.h"

#include <algorithm>
#include <cmath>

#include "engine/services/Codecs.h"

namespace engine {
namespace {
// In seconds: what a decoder may need of the sound before a place to get that place right.
constexpr double kRunUp = 0.5;
}  // namespace

std::unique_ptr<AudioDecoder> AudioDecoder::Open(std::shared_ptr<MediaInput> input) {
  auto stream = MediaStream::Open(input, MediaStream::Kind::Sound);
  if (!stream || stream->Codec().sample_rate <= 0) return {};
  return std::unique_ptr<AudioDecoder>(new AudioDecoder(std::move(input), std::move(stream)));
}

AudioDecoder::AudioDecoder(std::shared_ptr<MediaInput> input, std::unique_ptr<MediaStream> stream)
    : input_(std::move(input)),
      stream_(std::move(stream)),
      channels_(stream_->Codec().ch_layout.nb_channels == 1 ? 1 : 2),
      rate_(stream_->Codec().sample_rate) {}

AudioDecoder::~AudioDecoder() { stream_->Library().swr_free(&converter_); }

bool AudioDecoder::Decode(std::vector<int16_t>& samples) {
  while (const AVFrame* piece = stream_->Next()) {
    const size_t begin = samples.size();
    if (!Convert(*piece, samples)) return false;
    Skip(*piece, samples, begin);
    if (samples.size() > begin) return true;
  }
  return false;
}

bool AudioDecoder::Convert(const AVFrame& piece, std::vector<int16_t>& samples) {
  const Codecs& codecs = stream_->Library();
  const int channels = piece.ch_layout.nb_channels;
  if (piece.format != converterFormat_ || channels != converterChannels_ ||
      piece.sample_rate != converterRate_) {
    AVChannelLayout wanted{}, given = piece.ch_layout;
    codecs.av_channel_layout_default(&wanted, channels_);
    if (given.order == AV_CHANNEL_ORDER_UNSPEC) codecs.av_channel_layout_default(&given, channels);
    codecs.swr_free(&converter_);
    if (codecs.swr_alloc_set_opts2(&converter_, &wanted, AV_SAMPLE_FMT_S16, rate_, &given,
                                   static_cast<AVSampleFormat>(piece.format), piece.sample_rate, 0,
                                   nullptr) < 0 ||
        codecs.swr_init(converter_) < 0) {
      return false;
    }
    converterFormat_ = piece.format;
    converterChannels_ = channels;
    converterRate_ = piece.sample_rate;
  }
  // Room for what the converter may hold back when the rates differ.
  const int64_t most = int64_t{piece.nb_samples} * rate_ / piece.sample_rate + 256;
  const size_t begin = samples.size();
  samples.resize(begin + static_cast<size_t>(most * channels_));
  auto* to = reinterpret_cast<uint8_t*>(samples.data() + begin);
  const int count =
      codecs.swr_convert(converter_, &to, static_cast<int>(most),
                         const_cast<const uint8_t**>(piece.extended_data), piece.nb_samples);
  samples.resize(begin + static_cast<size_t>(std::max(0, count) * channels_));
  return count >= 0;
}

// Entered in the middle, many files tell a time that is some milliseconds off, and even at the
// start when they have been read before. So each jump begins with a fresh stream, whose times are
// those of playing it through.
bool AudioDecoder::Seek(double seconds) {
  if (!stream_->CanSeek()) return false;
  auto again = MediaStream::Open(input_, MediaStream::Kind::Sound);
  if (!again) return false;
  stream_ = std::move(again);
  position_ = 0;
  skipTo_ = std::llround(std::max(0., seconds) * rate_);
  return true;
}

void AudioDecoder::Skip(const AVFrame& piece, std::vector<int16_t>& samples, size_t begin) {
  if (skipTo_ <= 0) return;
  const double time = stream_->TimeOf(piece);
  const double wish = static_cast<double>(skipTo_) / rate_;
  if (position_ == 0) {
    firstTime_ = time;
    hasPassed_ = wish > 2 * kRunUp && !std::isnan(time);
    if (hasPassed_) stream_->PassOver(time + wish - kRunUp);
  } else if (hasPassed_ && !std::isnan(time)) {
    position_ = std::llround((time - firstTime_) * rate_);
  }
  const auto count = static_cast<int64_t>(samples.size() - begin) / channels_;
  const auto first = samples.begin() + static_cast<int64_t>(begin);
  samples.erase(first, first + std::clamp<int64_t>(skipTo_ - position_, 0, count) * channels_);
  position_ += count;
  if (position_ >= skipTo_) skipTo_ = 0;
}

}  // namespace engine
