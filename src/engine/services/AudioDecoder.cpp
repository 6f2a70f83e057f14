#include "engine/services/AudioDecoder.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "engine/services/Codecs.h"

namespace engine {
namespace {
constexpr int kBuffer = 32 << 10;
// Only files that hold sound themselves, never lists that name other files.
constexpr char kFormats[] = "mp3,ogg,wav,flac,aac,mov,matroska";
}  // namespace

std::unique_ptr<AudioDecoder> AudioDecoder::Open(std::shared_ptr<AudioInput> input) {
  const Codecs* codecs = Codecs::Get();
  if (!codecs || !input) return {};
  std::unique_ptr<AudioDecoder> decoder(new AudioDecoder(*codecs, std::move(input)));
  if (!decoder->Begin()) return {};
  return decoder;
}

AudioDecoder::AudioDecoder(const Codecs& codecs, std::shared_ptr<AudioInput> input)
    : codecs_(codecs), input_(std::move(input)), canSeek_(input_->IsComplete()) {}

AudioDecoder::~AudioDecoder() {
  codecs_.swr_free(&converter_);
  codecs_.av_frame_free(&frame_);
  codecs_.av_packet_free(&packet_);
  codecs_.avcodec_free_context(&codec_);
  codecs_.avformat_close_input(&format_);
  if (io_) codecs_.av_free(io_->buffer);
  codecs_.avio_context_free(&io_);
}

int AudioDecoder::OnRead(void* self, uint8_t* to, int size) {
  auto* decoder = static_cast<AudioDecoder*>(self);
  const int got = decoder->input_->Read(decoder->position_, to, size);
  if (got == 0) return AVERROR_EOF;
  if (got < 0) return AVERROR(EIO);
  decoder->position_ += got;
  return got;
}

int64_t AudioDecoder::OnSeek(void* self, int64_t offset, int whence) {
  auto* decoder = static_cast<AudioDecoder*>(self);
  const int64_t size = decoder->input_->Size();
  if (whence & AVSEEK_SIZE) return size < 0 ? AVERROR(ENOSYS) : size;
  switch (whence & ~AVSEEK_FORCE) {
    case SEEK_CUR:
      offset += decoder->position_;
      break;
    case SEEK_END:
      offset += size;
      break;
  }
  if (offset < 0 || offset > size) return AVERROR(EINVAL);
  return decoder->position_ = offset;
}

bool AudioDecoder::Begin() {
  auto* buffer = static_cast<unsigned char*>(codecs_.av_malloc(kBuffer));
  io_ = codecs_.avio_alloc_context(buffer, kBuffer, 0, this, &OnRead, nullptr, &OnSeek);
  io_->seekable = canSeek_ ? AVIO_SEEKABLE_NORMAL : 0;
  format_ = codecs_.avformat_alloc_context();
  format_->pb = io_;
  AVDictionary* options = nullptr;
  codecs_.av_dict_set(&options, "format_whitelist", kFormats, 0);
  const int opened = codecs_.avformat_open_input(&format_, nullptr, nullptr, &options);
  codecs_.av_dict_free(&options);
  if (opened < 0 || codecs_.avformat_find_stream_info(format_, nullptr) < 0) return false;

  const AVCodec* kind = nullptr;
  stream_ = codecs_.av_find_best_stream(format_, AVMEDIA_TYPE_AUDIO, -1, -1, &kind, 0);
  if (stream_ < 0 || !kind) return false;
  const AVStream& stream = *format_->streams[stream_];
  codec_ = codecs_.avcodec_alloc_context3(kind);
  if (codecs_.avcodec_parameters_to_context(codec_, stream.codecpar) < 0) return false;
  codec_->pkt_timebase = stream.time_base;
  codec_->thread_count = 1;
  if (codecs_.avcodec_open2(codec_, kind, nullptr) < 0) return false;
  rate_ = codec_->sample_rate;
  channels_ = codec_->ch_layout.nb_channels == 1 ? 1 : 2;
  packet_ = codecs_.av_packet_alloc();
  frame_ = codecs_.av_frame_alloc();
  return rate_ > 0;
}

double AudioDecoder::Length() const {
  const int64_t length = format_->duration;
  return length > 0 ? static_cast<double>(length) / AV_TIME_BASE : 0;
}

bool AudioDecoder::Decode(std::vector<int16_t>& samples) {
  while (true) {
    const int received = codecs_.avcodec_receive_frame(codec_, frame_);
    if (received >= 0) {
      const size_t begin = samples.size();
      if (!Convert(samples)) return false;
      SkipTo(samples, begin);
      if (samples.size() > begin) return true;
      continue;
    }
    if (received != AVERROR(EAGAIN)) return false;
    const int read = codecs_.av_read_frame(format_, packet_);
    if (read < 0) {
      codecs_.avcodec_send_packet(codec_, nullptr);  // gives out what is left
      continue;
    }
    // A damaged packet is left out; the next one may be good.
    if (packet_->stream_index == stream_) codecs_.avcodec_send_packet(codec_, packet_);
    codecs_.av_packet_unref(packet_);
  }
}

bool AudioDecoder::Convert(std::vector<int16_t>& samples) {
  const int channels = frame_->ch_layout.nb_channels;
  if (frame_->format != converterFormat_ || channels != converterChannels_ ||
      frame_->sample_rate != converterRate_) {
    AVChannelLayout wanted{}, given = frame_->ch_layout;
    codecs_.av_channel_layout_default(&wanted, channels_);
    if (given.order == AV_CHANNEL_ORDER_UNSPEC) {
      codecs_.av_channel_layout_default(&given, channels);
    }
    codecs_.swr_free(&converter_);
    if (codecs_.swr_alloc_set_opts2(&converter_, &wanted, AV_SAMPLE_FMT_S16, rate_, &given,
                                    static_cast<AVSampleFormat>(frame_->format),
                                    frame_->sample_rate, 0, nullptr) < 0 ||
        codecs_.swr_init(converter_) < 0) {
      return false;
    }
    converterFormat_ = frame_->format;
    converterChannels_ = channels;
    converterRate_ = frame_->sample_rate;
  }
  // Room for what the converter may hold back when the rates differ.
  const int64_t most = int64_t{frame_->nb_samples} * rate_ / frame_->sample_rate + 256;
  const size_t begin = samples.size();
  samples.resize(begin + static_cast<size_t>(most * channels_));
  auto* to = reinterpret_cast<uint8_t*>(samples.data() + begin);
  const int count =
      codecs_.swr_convert(converter_, &to, static_cast<int>(most),
                          const_cast<const uint8_t**>(frame_->extended_data), frame_->nb_samples);
  samples.resize(begin + static_cast<size_t>(std::max(0, count) * channels_));
  return count >= 0;
}

bool AudioDecoder::Seek(double seconds) {
  if (!canSeek_) return false;
  const AVRational base = format_->streams[stream_]->time_base;
  const int64_t start = format_->streams[stream_]->start_time;
  const auto at =
      static_cast<int64_t>(seconds * base.den / base.num) + (start == AV_NOPTS_VALUE ? 0 : start);
  if (codecs_.av_seek_frame(format_, stream_, at, AVSEEK_FLAG_BACKWARD) < 0) return false;
  codecs_.avcodec_flush_buffers(codec_);
  skipTo_ = seconds;
  return true;
}

// Files can only be entered at certain places; what lies between there and the wish is dropped.
void AudioDecoder::SkipTo(std::vector<int16_t>& samples, size_t begin) {
  if (skipTo_ < 0) return;
  const AVStream& stream = *format_->streams[stream_];
  const int64_t start = stream.start_time == AV_NOPTS_VALUE ? 0 : stream.start_time;
  const int64_t at = frame_->best_effort_timestamp;
  if (at == AV_NOPTS_VALUE) {
    skipTo_ = -1;
    return;
  }
  const double time = static_cast<double>(at - start) * stream.time_base.num / stream.time_base.den;
  const auto surplus = std::llround((skipTo_ - time) * rate_) * channels_;
  const auto there = static_cast<int64_t>(samples.size() - begin);
  const auto first = samples.begin() + static_cast<int64_t>(begin);
  samples.erase(first, first + std::clamp<int64_t>(surplus, 0, there));
  if (surplus <= there) skipTo_ = -1;
}

}  // namespace engine
