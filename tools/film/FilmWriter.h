#pragma once
#include <cstdint>
#include <string>

#include "engine/draw/Picture.h"

struct AVCodecContext;
struct AVFormatContext;
struct AVFrame;
struct AVPacket;
struct SwsContext;

// Writes pictures of one size as an MP4 file that can be played while it loads. Throws when that
// can't be done.
class FilmWriter {
 public:
  FilmWriter(const std::string& path, int width, int height, int framesPerSecond);
  ~FilmWriter();
  void Add(const engine::Picture& picture);
  void Finish();

 private:
  // Passes on what the encoder has ready; without a frame it is asked for the rest.
  void Encode(const AVFrame* frame);

  AVFormatContext* file_ = nullptr;
  AVCodecContext* encoder_ = nullptr;
  AVFrame* frame_ = nullptr;
  AVPacket* packet_ = nullptr;
  SwsContext* scaler_ = nullptr;
  int64_t count_ = 0;
};
