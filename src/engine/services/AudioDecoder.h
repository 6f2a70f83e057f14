#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/services/MediaStream.h"

struct AVFrame;
struct SwrContext;

namespace engine {

// Turns a sound file, packed in whatever usual way, into 16-bit samples of one or two channels,
// piece by piece. For one thread at a time.
class AudioDecoder {
 public:
  // None when there is no sound in it.
  static std::unique_ptr<AudioDecoder> Open(std::shared_ptr<MediaInput> input);
  ~AudioDecoder();
  AudioDecoder(const AudioDecoder&) = delete;
  AudioDecoder& operator=(const AudioDecoder&) = delete;

  int Channels() const { return channels_; }
  int Rate() const { return rate_; }
  // In seconds, perhaps estimated; 0 when unknown.
  double Length() const { return stream_->Length(); }
  // Appends the next piece; false at the end.
  bool Decode(std::vector<int16_t>& samples);
  // To the very sample. False when the input has not been complete from the beginning.
  bool Seek(double seconds);
  // Whether the next piece can be decoded without waiting for input.
  bool IsReady() const { return stream_->IsReady(); }

 private:
  AudioDecoder(std::shared_ptr<MediaInput> input, std::unique_ptr<MediaStream> stream);
  bool Convert(const AVFrame& piece, std::vector<int16_t>& samples);
  void Skip(const AVFrame& piece, std::vector<int16_t>& samples, size_t begin);

  const std::shared_ptr<MediaInput> input_;
  std::unique_ptr<MediaStream> stream_;
  SwrContext* converter_ = nullptr;
  int channels_ = 0, rate_ = 0;
  int converterFormat_ = -1, converterChannels_ = 0, converterRate_ = 0;
  // On the way to the place that `Seek` was asked for, counted in samples of one channel.
  int64_t position_ = 0, skipTo_ = 0;
  double firstTime_ = 0;
  bool hasPassed_ = false;
};

}  // namespace engine
