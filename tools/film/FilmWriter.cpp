/*
 * Encodes pictures as H.264 video in an MP4 file with the FFmpeg libraries. The constructor opens
 * the file and the encoder and writes the header; each Add converts one picture and sends it
 * through Encode, which writes whatever packets are ready. Finish must come once, after the last
 * Add: it fetches the frames the encoder still holds and writes the end of the file. The
 * destructor only releases things and completes nothing.
 */
#include "tools/film/FilmWriter.h"

#include <stdexcept>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswscale/swscale.h>
}

namespace {
// FFmpeg reports errors as negative numbers; zero and above is success.
void Check(int result, const char* what) {
  if (result < 0) throw std::runtime_error(std::string("the film can't be written: ") + what);
}
}  // namespace

FilmWriter::FilmWriter(const std::string& path, int width, int height, int framesPerSecond) {
  av_log_set_level(AV_LOG_ERROR);
  Check(avformat_alloc_output_context2(&file_, nullptr, "mp4", path.c_str()), "format");
  const AVCodec* codec = avcodec_find_encoder(AV_CODEC_ID_H264);
  Check(codec ? 0 : -1, "no encoder");
  encoder_ = avcodec_alloc_context3(codec);
  encoder_->width = width;
  encoder_->height = height;
  encoder_->pix_fmt = AV_PIX_FMT_YUV420P;
  // Time is counted in frames: at 30 per second, frame 45 stands at 1.5 seconds.
  encoder_->time_base = {1, framesPerSecond};
  encoder_->framerate = {framesPerSecond, 1};
  encoder_->bit_rate = 1'500'000;
  // MP4 keeps the encoder's parameters in the file's header and not in the stream. The flag must
  // be set before the encoder is opened, so that they are there to be copied to the stream below.
  encoder_->flags |= AV_CODEC_FLAG_GLOBAL_HEADER;
  Check(avcodec_open2(encoder_, codec, nullptr), "encoder");

  AVStream* stream = avformat_new_stream(file_, nullptr);
  stream->time_base = encoder_->time_base;
  Check(avcodec_parameters_from_context(stream->codecpar, encoder_), "parameters");
  Check(avio_open(&file_->pb, path.c_str(), AVIO_FLAG_WRITE), "file");
  AVDictionary* options = nullptr;
  // Moves the index to the front when the film is finished; a player can then begin before it has
  // the whole file.
  av_dict_set(&options, "movflags", "faststart", 0);
  const int begun = avformat_write_header(file_, &options);
  // Freed before the result is checked, as the check may throw.
  av_dict_free(&options);
  Check(begun, "header");

  packet_ = av_packet_alloc();
  frame_ = av_frame_alloc();
  frame_->format = encoder_->pix_fmt;
  frame_->width = width;
  frame_->height = height;
  Check(av_frame_get_buffer(frame_, 0), "memory");
}

FilmWriter::~FilmWriter() {
  sws_freeContext(scaler_);
  av_frame_free(&frame_);
  av_packet_free(&packet_);
  avcodec_free_context(&encoder_);
  // The file is closed first, because its handle lives in the context freed next.
  if (file_) avio_closep(&file_->pb);
  avformat_free_context(file_);
}

void FilmWriter::Add(const engine::Picture& picture) {
  // The scaler is kept while the sizes stay the same and made anew when they change. A picture of
  // another size is scaled to that of the film.
  scaler_ = sws_getCachedContext(scaler_, picture.Width(), picture.Height(), AV_PIX_FMT_RGBA,
                                 frame_->width, frame_->height, AV_PIX_FMT_YUV420P, SWS_BICUBIC,
                                 nullptr, nullptr, nullptr);
  // The encoder may still hold the buffer of the frame before; then this gives the frame a new one
  // instead of writing over it.
  Check(av_frame_make_writable(frame_), "memory");
  // The scaler reads four planes, whatever the format has.
  const uint8_t* const rows[4] = {picture.At(0, 0)};
  const int length[4] = {picture.Width() * 4};
  sws_scale(scaler_, rows, length, 0, picture.Height(), frame_->data, frame_->linesize);
  frame_->pts = count_++;
  Encode(frame_);
}

void FilmWriter::Encode(const AVFrame* frame) {
  Check(avcodec_send_frame(encoder_, frame), "frame");
  // One frame may yield no packet or several. The loop ends when the encoder wants more input or
  // has given its last.
  while (avcodec_receive_packet(encoder_, packet_) == 0) {
    packet_->duration = 1;
    // Writing the header may change the time base of the stream, so the frame counts are
    // converted. If it were 1/15360 at 30 frames per second, frame 2 would become 1024.
    av_packet_rescale_ts(packet_, encoder_->time_base, file_->streams[0]->time_base);
    Check(av_interleaved_write_frame(file_, packet_), "disk");
  }
}

void FilmWriter::Finish() {
  Encode(nullptr);
  Check(av_write_trailer(file_), "end");
}
