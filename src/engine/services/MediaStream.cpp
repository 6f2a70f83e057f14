/*
 * Decodes one stream of a media file or camera with the FFmpeg libraries, reached through the
 * `Codecs` table. `Begin` connects the container reader to a `MediaInput` by callbacks, and
 * `Choose` then picks the stream and opens its decoder; cameras skip the first step. After that
 * `Next` pulls frames, feeding packets by `Read` and `Unpack` whenever the decoder runs dry.
 * Packet and frame are single objects used again and again.
 */
#include "engine/services/MediaStream.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <thread>

#include "engine/services/Codecs.h"

namespace engine {
namespace {
constexpr int kBuffer = 32 << 10;
// Only files that hold their media themselves, never lists that name other files.
constexpr char kFormats[] = "mp3,ogg,wav,flac,aac,mov,matroska,yuv4mpegpipe";
}  // namespace

std::unique_ptr<MediaStream> MediaStream::Open(std::shared_ptr<MediaInput> input, Kind kind) {
  const Codecs* codecs = Codecs::Get();
  if (!codecs || !input) return {};
  std::unique_ptr<MediaStream> stream(new MediaStream(*codecs, std::move(input)));
  if (!stream->Begin(kind)) return {};
  return stream;
}

std::unique_ptr<MediaStream> MediaStream::OpenCamera(const char* kind, const char* name) {
  if (!Codecs::LoadDevices()) return {};
  const Codecs& codecs = *Codecs::Get();
  const AVInputFormat* format = codecs.av_find_input_format(kind);
  std::unique_ptr<MediaStream> stream(new MediaStream(codecs, nullptr));
  // The device is read by the library itself, so there is neither `input_` nor `io_`; such a
  // stream can't seek and always counts as ready.
  if (!format || codecs.avformat_open_input(&stream->format_, name, format, nullptr) < 0) return {};
  if (!stream->Choose(Kind::Pictures)) return {};
  return stream;
}

// `canSeek_` looks at the member `input_`, which must therefore stay declared before it. It is
// settled here: a download that completes later doesn't make the stream seekable.
MediaStream::MediaStream(const Codecs& codecs, std::shared_ptr<MediaInput> input)
    : codecs_(codecs), input_(std::move(input)), canSeek_(input_ && input_->IsComplete()) {}

MediaStream::~MediaStream() {
  codecs_.av_frame_free(&frame_);
  codecs_.av_packet_free(&packet_);
  codecs_.avcodec_free_context(&codec_);
  codecs_.avformat_close_input(&format_);
  // Closing the format leaves an I/O context that was supplied from outside, so it is freed here,
  // and only after the format that used it. The buffer is taken from the context because the
  // library may have replaced the one first given.
  if (!io_) return;
  codecs_.av_free(io_->buffer);
  codecs_.avio_context_free(&io_);
}

int MediaStream::OnRead(void* self, uint8_t* to, int size) {
  auto* stream = static_cast<MediaStream*>(self);
  const int got = stream->input_->Read(stream->position_, to, size);
  // The library expects an error code at the end, not 0.
  if (got == 0) return AVERROR_EOF;
  if (got < 0) return AVERROR(EIO);
  stream->position_ += got;
  return got;
}

int64_t MediaStream::OnSeek(void* self, int64_t offset, int whence) {
  auto* stream = static_cast<MediaStream*>(self);
  const int64_t size = stream->input_->Size();
  // This is a question about the size, not a move, so the position stays.
  if (whence & AVSEEK_SIZE) return size < 0 ? AVERROR(ENOSYS) : size;
  switch (whence & ~AVSEEK_FORCE) {
    case SEEK_CUR:
      offset += stream->position_;
      break;
    case SEEK_END:
      offset += size;
      break;
  }
  // The end itself is allowed. With 1000 bytes, -100 from the end gives 900. An unknown size is
  // -1, which turns down every move.
  if (offset < 0 || offset > size) return AVERROR(EINVAL);
  return stream->position_ = offset;
}

bool MediaStream::Begin(Kind kind) {
  auto* buffer = static_cast<unsigned char*>(codecs_.av_malloc(kBuffer));
  io_ = codecs_.avio_alloc_context(buffer, kBuffer, 0, this, &OnRead, nullptr, &OnSeek);
  // Keeps the library from jumping about in an input that was still loading when the stream was
  // made.
  io_->seekable = canSeek_ ? AVIO_SEEKABLE_NORMAL : 0;
  format_ = codecs_.avformat_alloc_context();
  format_->pb = io_;
  AVDictionary* options = nullptr;
  codecs_.av_dict_set(&options, "format_whitelist", kFormats, 0);
  const int opened = codecs_.avformat_open_input(&format_, nullptr, nullptr, &options);
  // Opening leaves the options it didn't use in the dictionary, which is still ours to free.
  codecs_.av_dict_free(&options);
  return opened >= 0 && Choose(kind);
}

bool MediaStream::Choose(Kind kind) {
  if (codecs_.avformat_find_stream_info(format_, nullptr) < 0) return false;
  const bool isSound = kind == Kind::Sound;
  const AVCodec* codec = nullptr;
  stream_ = codecs_.av_find_best_stream(format_, isSound ? AVMEDIA_TYPE_AUDIO : AVMEDIA_TYPE_VIDEO,
                                        -1, -1, &codec, 0);
  // The search also names the decoder; a stream that can't be decoded is as good as none.
  if (stream_ < 0 || !codec) return false;
  codec_ = codecs_.avcodec_alloc_context3(codec);
  if (codecs_.avcodec_parameters_to_context(codec_, Stream().codecpar) < 0) return false;
  // Tells the decoder the unit of the packets' time stamps.
  codec_->pkt_timebase = Stream().time_base;
  // Pictures get at most four threads: 8 cores give 4, 2 give 2. An unknown number of cores is 0,
  // which leaves the choice to the library.
  codec_->thread_count =
      isSound ? 1 : static_cast<int>(std::min(4u, std::thread::hardware_concurrency()));
  if (codecs_.avcodec_open2(codec_, codec, nullptr) < 0) return false;
  packet_ = codecs_.av_packet_alloc();
  frame_ = codecs_.av_frame_alloc();
  return true;
}

const AVStream& MediaStream::Stream() const { return *format_->streams[stream_]; }

bool MediaStream::HasSound() const {
  return codecs_.av_find_best_stream(format_, AVMEDIA_TYPE_AUDIO, -1, -1, nullptr, 0) >= 0;
}

double MediaStream::Length() const {
  const int64_t length = format_->duration;
  // An unknown duration is a negative marker and becomes 0 here.
  return length > 0 ? static_cast<double>(length) / AV_TIME_BASE : 0;
}

const AVFrame* MediaStream::Next() {
  while (true) {
    const int received = codecs_.avcodec_receive_frame(codec_, frame_);
    if (received >= 0) return frame_;
    // `EAGAIN` means that the decoder needs another packet. Anything else, the end after draining
    // or an error, finishes the stream.
    if (received != AVERROR(EAGAIN)) return nullptr;
    if (Read())
      Unpack();
    else
      codecs_.avcodec_send_packet(codec_, nullptr);  // gives out what is left
  }
}

// Reads on from the present place and drops packets unopened; the first one at or after `until`
// goes to the decoder, so that `Next` continues there. The comparison is negated so that a time
// that is not a number stops the skipping too.
void MediaStream::PassOver(double until) {
  // Frames still waiting in the decoder belong to the time before the skip.
  codecs_.avcodec_flush_buffers(codec_);
  while (Read()) {
    // What has no time can't be passed over.
    if (!(Time(packet_->pts) < until)) return Unpack();
    codecs_.av_packet_unref(packet_);
  }
}

// On true, `packet_` holds data that the caller must release, as `Unpack` and `PassOver` do.
bool MediaStream::Read() {
  while (codecs_.av_read_frame(format_, packet_) >= 0) {
    if (packet_->stream_index == stream_) return true;
    codecs_.av_packet_unref(packet_);
  }
  return false;
}

void MediaStream::Unpack() {
  // Must come before sending, since the decoder takes the trimming from the packet.
  if (codec_->codec_id == AV_CODEC_ID_VORBIS) MendEnd();
  // A damaged packet is left out; the next one may be good.
  codecs_.avcodec_send_packet(codec_, packet_);
  codecs_.av_packet_unref(packet_);
}

// The first packet of Vorbis only prepares the second. In an Ogg file of a single page the library
// counts it as heard, and would cut off as much at the end.
void MediaStream::MendEnd() {
  if (firstPage_ < 0) {
    firstPage_ = packet_->pos;
    // Counts only when the track starts at 0; otherwise nothing is taken off the cut.
    firstDuration_ = packet_->pts == 0 ? packet_->duration : 0;
  }
  size_t size = 0;
  uint8_t* cut = codecs_.av_packet_get_side_data(packet_, AV_PKT_DATA_SKIP_SAMPLES, &size);
  // The data holds two 32-bit little-endian numbers: samples to skip at the start, then at the
  // end. A packet from a later page is left alone.
  if (!cut || size < 8 || packet_->pos != firstPage_) return;
  const uint32_t atEnd = AV_RL32(cut + 4);
  // With 500 to cut and a first packet of 128, 372 remain. The minimum keeps a cut smaller than
  // that from wrapping below 0.
  AV_WL32(cut + 4, atEnd - std::min(atEnd, static_cast<uint32_t>(firstDuration_)));
}

double MediaStream::TimeOf(const AVFrame& piece) const { return Time(piece.best_effort_timestamp); }

double MediaStream::Time(int64_t stamp) const {
  const AVStream& stream = Stream();
  if (stamp == AV_NOPTS_VALUE) return NAN;
  const int64_t start = stream.start_time == AV_NOPTS_VALUE ? 0 : stream.start_time;
  // With a time base of 1/48000 and a start of 48000, the stamp 96000 is second 1.
  return static_cast<double>(stamp - start) * stream.time_base.num / stream.time_base.den;
}

bool MediaStream::Seek(double seconds) {
  if (!canSeek_) return false;
  const AVRational base = Stream().time_base;
  const int64_t start = Stream().start_time;
  // The reverse of `Time`: 2 seconds with a base of 1/90000 and a start of 900 give 180900.
  const auto at =
      static_cast<int64_t>(seconds * base.den / base.num) + (start == AV_NOPTS_VALUE ? 0 : start);
  if (codecs_.av_seek_frame(format_, stream_, at, AVSEEK_FLAG_BACKWARD) < 0) return false;
  // Drops frames from the old place, and lets a decoder that was drained at the end take packets
  // again.
  codecs_.avcodec_flush_buffers(codec_);
  return true;
}

}  // namespace engine
