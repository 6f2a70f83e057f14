#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/services/AudioInput.h"

struct AVCodecContext;
struct AVFormatContext;
struct AVFrame;
struct AVIOContext;
struct AVPacket;
struct SwrContext;

namespace engine {

struct Codecs;

// Turns a sound file, packed in whatever usual way, into 16-bit samples of one or two channels,
// piece by piece. For one thread at a time.
class AudioDecoder {
 public:
  // None when there is no sound in it.
  static std::unique_ptr<AudioDecoder> Open(std::shared_ptr<AudioInput> input);
  ~AudioDecoder();
  AudioDecoder(const AudioDecoder&) = delete;
  AudioDecoder& operator=(const AudioDecoder&) = delete;

  int Channels() const { return channels_; }
  int Rate() const { return rate_; }
  // In seconds, perhaps estimated; 0 when unknown.
  double Length() const;
  // Appends the next piece; false at the end.
  bool Decode(std::vector<int16_t>& samples);
  // False when the input has not been complete from the beginning.
  bool Seek(double seconds);
  // Whether the next piece can be decoded without waiting for input.
  bool IsReady() const { return input_->IsReady(position_); }

 private:
  AudioDecoder(const Codecs& codecs, std::shared_ptr<AudioInput> input);
  static int OnRead(void* self, uint8_t* to, int size);
  static int64_t OnSeek(void* self, int64_t offset, int whence);
  bool Begin();
  bool Convert(std::vector<int16_t>& samples);
  void SkipTo(std::vector<int16_t>& samples, size_t begin);

  const Codecs& codecs_;
  const std::shared_ptr<AudioInput> input_;
  const bool canSeek_;
  int64_t position_ = 0;
  AVIOContext* io_ = nullptr;
  AVFormatContext* format_ = nullptr;
  AVCodecContext* codec_ = nullptr;
  SwrContext* converter_ = nullptr;
  AVPacket* packet_ = nullptr;
  AVFrame* frame_ = nullptr;
  int stream_ = -1, channels_ = 0, rate_ = 0;
  int converterFormat_ = -1, converterChannels_ = 0, converterRate_ = 0;
  double skipTo_ = -1;
};

}  // namespace engine
