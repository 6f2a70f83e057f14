#pragma once
#include <cstdint>
#include <memory>

#include "engine/services/MediaInput.h"

struct AVCodecContext;
struct AVFormatContext;
struct AVFrame;
struct AVIOContext;
struct AVPacket;
struct AVStream;

namespace engine {

struct Codecs;

// The sound or the pictures of a media file, unpacked piece by piece. For one thread at a time.
class MediaStream {
 public:
  enum class Kind { Sound, Pictures };
  // None when there is nothing of that kind in it.
  static std::unique_ptr<MediaStream> Open(std::shared_ptr<MediaInput> input, Kind kind);
  // The pictures of a camera, by the media library's names for its kind and for itself. None when
  // there is no such camera, or another program has it.
  static std::unique_ptr<MediaStream> OpenCamera(const char* kind, const char* name);
  ~MediaStream();
  MediaStream(const MediaStream&) = delete;
  MediaStream& operator=(const MediaStream&) = delete;

  const Codecs& Library() const { return codecs_; }
  const AVCodecContext& Codec() const { return *codec_; }
  const AVStream& Stream() const;
  bool HasSound() const;
  // In seconds, perhaps estimated; 0 when unknown.
  double Length() const;

  // The next piece, good until the following one; null at the end.
  const AVFrame* Next();
  // From the beginning, in seconds; not a number when unknown.
  double TimeOf(const AVFrame& piece) const;
  // Whether the input has been complete from the beginning.
  bool CanSeek() const { return canSeek_; }
  // To about the last place before that time where the file can be entered.
  bool Seek(double seconds);
  // Leaves out what comes before that time, by the clock of `TimeOf`, without unpacking it.
  void PassOver(double until);
  // Whether the next piece can be unpacked without waiting for input.
  bool IsReady() const { return !input_ || input_->IsReady(position_); }

 private:
  MediaStream(const Codecs& codecs, std::shared_ptr<MediaInput> input);
  static int OnRead(void* self, uint8_t* to, int size);
  static int64_t OnSeek(void* self, int64_t offset, int whence);
  bool Begin(Kind kind);
  bool Choose(Kind kind);
  bool Read();
  void Unpack();
  void MendEnd();
  double Time(int64_t stamp) const;

  const Codecs& codecs_;
  const std::shared_ptr<MediaInput> input_;
  const bool canSeek_;
  int64_t position_ = 0;
  AVIOContext* io_ = nullptr;
  AVFormatContext* format_ = nullptr;
  AVCodecContext* codec_ = nullptr;
  AVPacket* packet_ = nullptr;
  AVFrame* frame_ = nullptr;
  int stream_ = -1;
  int64_t firstPage_ = -1, firstDuration_ = 0;
};

}  // namespace engine
