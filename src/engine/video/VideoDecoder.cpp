/*
 * Numbers the pictures of a `MediaStream` by their time and turns them into RGBA pictures that are
 * at most 1920 long on the longer side. `Next` pulls frames until one has reached the wanted
 * index, and hands that one to `Convert`, which scales it through a converter kept from frame to
 * frame. `Seek` moves the stream where it can and leaves the rest to `skipTo_`, by which `Next`
 * drops what comes too early. Index and time are tied by `rate_`, which is fixed when the decoder
 * is made.
 */
#include "engine/video/VideoDecoder.h"

#include <algorithm>
#include <cmath>

#include "engine/services/Codecs.h"

namespace engine {
namespace {
// Larger films are shown smaller: no phone shows more.
constexpr int kLongest = 1920;
}  // namespace

std::unique_ptr<VideoDecoder> VideoDecoder::Open(std::shared_ptr<MediaInput> input) {
  auto stream = MediaStream::Open(input, MediaStream::Kind::Pictures);
  if (!stream) return {};
  return std::unique_ptr<VideoDecoder>(new VideoDecoder(std::move(input), std::move(stream)));
}

std::unique_ptr<VideoDecoder> VideoDecoder::OpenCamera(const char* kind, const char* name) {
  auto stream = MediaStream::OpenCamera(kind, name);
  if (!stream) return {};
  return std::unique_ptr<VideoDecoder>(new VideoDecoder(nullptr, std::move(stream)));
}

VideoDecoder::VideoDecoder(std::shared_ptr<MediaInput> input, std::unique_ptr<MediaStream> stream)
    : input_(std::move(input)), stream_(std::move(stream)) {
  // The average rate comes first, then the other one; 25 stays when neither is usable. 30000/1001
  // gives 29.97. The lower bound of 1 also keeps the divisions by `rate_` sound.
  for (const AVRational rate : {stream_->Stream().avg_frame_rate, stream_->Stream().r_frame_rate}) {
    if (rate.num <= 0 || rate.den <= 0) continue;
    rate_ = std::clamp(static_cast<double>(rate.num) / rate.den, 1.0, 240.0);
    break;
  }
}

VideoDecoder::~VideoDecoder() { stream_->Library().sws_freeContext(converter_); }

int64_t VideoDecoder::FrameCount() const {
  // A count of 0 means that the file doesn't tell it. Then 10 seconds at 25 a second are taken for
  // 250 frames.
  const int64_t known = stream_->Stream().nb_frames;
  return known > 0 ? known : std::llround(stream_->Length() * rate_);
}

double VideoDecoder::Length() const {
  const double length = stream_->Length();
  return length > 0 ? length : static_cast<double>(FrameCount()) / rate_;
}

VideoFrame VideoDecoder::Next(int64_t earliest) {
  while (const AVFrame* frame = stream_->Next()) {
    const double time = stream_->TimeOf(*frame);
    // The index comes from the time, so that a gap in the film doesn't shift what follows: 2
    // seconds at 25 a second is frame 50. A frame without a time follows the one before.
    const int64_t index = std::isnan(time) ? next_ : std::llround(time * rate_);
    next_ = index + 1;
    // Skipped frames are unpacked but not converted. `skipTo_` lasts over several calls until it
    // is reached, `earliest` only for this one.
    if (index < std::max(skipTo_, earliest)) continue;
    skipTo_ = 0;
    if (Picture picture = Convert(*frame))
      return {std::move(picture), index, static_cast<double>(index) / rate_};
  }
  return {{}, next_, static_cast<double>(next_) / rate_};
}

// A film that was opened while it was loading can only run on: it is opened anew to go back.
void VideoDecoder::Seek(int64_t frame) {
  frame = std::clamp<int64_t>(frame, 0, std::max<int64_t>(FrameCount() - 1, 0));
  const double time = static_cast<double>(frame) / rate_;
  skipTo_ = frame;
  // Nothing more is needed when the stream has moved, or when the target lies ahead and the film
  // is still loading: `Next` then runs on to it.
  if (stream_->Seek(time) || (frame >= next_ && !input_->IsComplete())) return;
  auto again = MediaStream::Open(input_, MediaStream::Kind::Pictures);
  if (!again) return;
  stream_ = std::move(again);
  // The new stream starts at the beginning. Should the seek below not work, `skipTo_` still holds
  // back what lies before the target.
  next_ = 0;
  (void)stream_->Seek(time);
}

void VideoDecoder::ChooseConverter(const AVFrame& frame, const Picture& picture) {
  const std::array<int, 5> kind{frame.format, frame.width, frame.height, picture.Width(),
                                picture.Height()};
  if (kind == converterKind_) return;
  // Noted before the attempt, so that a kind for which no converter can be made isn't tried again
  // with each frame.
  converterKind_ = kind;
  const Codecs& codecs = stream_->Library();
  codecs.sws_freeContext(converter_);
  converter_ = codecs.sws_getContext(
      frame.width, frame.height, static_cast<AVPixelFormat>(frame.format), picture.Width(),
      picture.Height(), AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr);
  if (!converter_) return;
  // What says nothing of its colours follows its size, as films do.
  const bool isHigh = frame.height >= 720;
  const int space = frame.colorspace == AVCOL_SPC_UNSPECIFIED
                        ? (isHigh ? SWS_CS_ITU709 : SWS_CS_ITU601)
                        : static_cast<int>(frame.colorspace);
  // Full range goes in only when the frame says so, and comes out in any case. `1 << 16` is 1.0 in
  // fixed point, which leaves contrast and saturation as they are.
  codecs.sws_setColorspaceDetails(
      converter_, codecs.sws_getCoefficients(space), frame.color_range == AVCOL_RANGE_JPEG,
      codecs.sws_getCoefficients(SWS_CS_DEFAULT), 1, 0, 1 << 16, 1 << 16);
}

Picture VideoDecoder::Convert(const AVFrame& frame) {
  if (frame.width <= 0 || frame.height <= 0) return {};
  const AVRational pixel = frame.sample_aspect_ratio;
  double width = frame.width, height = frame.height;
  // Pixels needn't be square: 720 of them at 16:15 are shown 768 wide.
  if (pixel.num > 0 && pixel.den > 0) width = width * pixel.num / pixel.den;
  const double scale = std::min(1.0, kLongest / std::max(width, height));
  Picture picture(std::max(1, static_cast<int>(width * scale)),
                  std::max(1, static_cast<int>(height * scale)));

  ChooseConverter(frame, picture);
  if (!converter_) return {};
  // The library writes in whole blocks, past the end of a row that is none.
  const size_t row = static_cast<size_t>(picture.Width()) * 4, wide = (row + 127) / 64 * 64;
  // A row of 100 pixels has 400 bytes and gets 512: rounded up to a multiple of 64, and 64 more.
  // The 64 at the very end make up for what the aligned start gives away, 63 at most.
  pixels_.resize(wide * static_cast<size_t>(picture.Height()) + 64);
  uint8_t* const start = pixels_.data() + (-reinterpret_cast<uintptr_t>(pixels_.data()) & 63);
  const int stride = static_cast<int>(wide);
  stream_->Library().sws_scale(converter_, frame.data, frame.linesize, 0, frame.height, &start,
                               &stride);
  for (int y = 0; y < picture.Height(); ++y)
    std::copy_n(start + static_cast<size_t>(y) * wide, row, picture.At(0, y));
  picture.Premultiply();
  return picture;
}

}  // namespace engine
