#include "engine/services/AudioDecoder.h"

#include <algorithm>
#include <cmath>

#include "engine/services/Codecs.h"

namespace engine {

std::unique_ptr<AudioDecoder> AudioDecoder::Open(std::shared_ptr<AudioInput> input) {
  auto stream = MediaStream::Open(std::move(input), MediaStream::Kind::Sound);
  if (!stream || stream->Codec().sample_rate <= 0) return {};
  return std::unique_ptr<AudioDecoder>(new AudioDecoder(std::move(stream)));
}

AudioDecoder::AudioDecoder(std::unique_ptr<MediaStream> stream)
    : stream_(std::move(stream)),
      channels_(stream_->Codec().ch_layout.nb_channels == 1 ? 1 : 2),
      rate_(stream_->Codec().sample_rate) {}

AudioDecoder::~AudioDecoder() { stream_->Library().swr_free(&converter_); }

bool AudioDecoder::Decode(std::vector<int16_t>& samples) {
  while (const AVFrame* piece = stream_->Next()) {
    const size_t begin = samples.size();
    if (!Convert(*piece, samples)) return false;
    SkipTo(*piece, samples, begin);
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
    if (given.order == AV_CHANNEL_ORDER_UNSPEC) {
      codecs.av_channel_layout_default(&given, channels);
    }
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

bool AudioDecoder::Seek(double seconds) {
  if (!stream_->Seek(seconds)) return false;
  skipTo_ = seconds;
  return true;
}

// Files can only be entered at certain places; what lies between there and the wish is dropped.
void AudioDecoder::SkipTo(const AVFrame& piece, std::vector<int16_t>& samples, size_t begin) {
  if (skipTo_ < 0) return;
  const double time = stream_->TimeOf(piece);
  if (std::isnan(time)) {
    skipTo_ = -1;
    return;
  }
  const auto surplus = std::llround((skipTo_ - time) * rate_) * channels_;
  const auto there = static_cast<int64_t>(samples.size() - begin);
  const auto first = samples.begin() + static_cast<int64_t>(begin);
  samples.erase(first, first + std::clamp<int64_t>(surplus, 0, there));
  if (surplus <= there) skipTo_ = -1;
}

}  // namespace engine
