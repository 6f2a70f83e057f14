#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/draw/Picture.h"
#include "engine/services/MediaStream.h"

struct SwsContext;

namespace engine {

struct VideoFrame {
  Picture picture;  // none after the last one
  int64_t index = 0;
  double time = 0;
};

// Turns a film into pictures, frame by frame. For one thread at a time.
class VideoDecoder {
 public:
  // None when there are no pictures in it.
  static std::unique_ptr<VideoDecoder> Open(std::shared_ptr<MediaInput> input);
  // See `MediaStream`. `Next` waits for its next picture.
  static std::unique_ptr<VideoDecoder> OpenCamera(const char* kind, const char* name);
  ~VideoDecoder();
  VideoDecoder(const VideoDecoder&) = delete;
  VideoDecoder& operator=(const VideoDecoder&) = delete;

  double Rate() const { return rate_; }
  double Length() const;
  // Perhaps estimated.
  int64_t FrameCount() const;
  bool HasSound() const { return stream_->HasSound(); }
  bool IsReady() const { return stream_->IsReady(); }

  // The first one from here on that is not before `earliest`: those in between cost less.
  VideoFrame Next(int64_t earliest = 0);
  // The next one is this one.
  void Seek(int64_t frame);

 private:
  VideoDecoder(std::shared_ptr<MediaInput> input, std::unique_ptr<MediaStream> stream);
  Picture Convert(const AVFrame& frame);
  // Makes one from this frame to this picture, unless the last one serves.
  void ChooseConverter(const AVFrame& frame, const Picture& picture);

  const std::shared_ptr<MediaInput> input_;
  std::unique_ptr<MediaStream> stream_;
  double rate_ = 25;
  int64_t next_ = 0, skipTo_ = 0;
  SwsContext* converter_ = nullptr;
  std::array<int, 5> converterKind_{};  // format and size of what comes in, size of what goes out
  std::vector<uint8_t> pixels_;
};

}  // namespace engine
