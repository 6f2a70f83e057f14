/*
 * Plays a film by keeping a short queue of unpacked pictures and showing each at its time.
 * `OnAnimate` drives it: `Fetch` sends one job at a time to the pool, `Take` puts its picture into
 * `ahead_`, `MoveOn` advances `time_`, and `ShowNext` brings the front one to the screen. After a
 * new source or a seek `isNew_` is set, and time and sound wait for the first picture. `round_`
 * tells the results of earlier jobs from those still wanted.
 */
#include "engine/video/VideoPlayer.h"

#include "engine/Clock.h"
#include "engine/scene/Stage.h"
#include "engine/services/Jobs.h"
#include "engine/services/Log.h"

namespace engine {
namespace {
constexpr size_t kAhead = 3;
// The length and the sizes stand at the beginning of a film that is made for the web.
constexpr int64_t kBeginning = 256 << 10;
}  // namespace

EXPOSE(VideoPlayer, Play, Pause, IsPlaying, Seek, Frame, FrameCount, Length, Time)

// ---- The film -----------------------------------------------------------------------------------

void VideoPlayer::SetSource(const std::string& pathOrUrl) {
  if (auto input = MediaInput::Open(pathOrUrl))
    Open(std::move(input), pathOrUrl);
  else
    Close();
}

void VideoPlayer::SetSource(Bytes film, const std::string& name) {
  Open(MediaInput::Of(std::move(film)), name);
}

void VideoPlayer::Open(std::shared_ptr<MediaInput> input, const std::string& name) {
  Close();
  film_ = std::make_shared<Film>();
  film_->input = std::move(input);
  film_->name = name;
  isNew_ = true;
}

void VideoPlayer::Close() {
  isOpen_ = isPlaying_ = isBusy_ = isAtEnd_ = isSounding_ = resumes_ = false;
  sound_.Stop();
  if (film_) film_->input->Abort();
  // A job that is still running has its own share of the film, so it isn't destroyed under it.
  film_ = nullptr;
  ahead_.clear();
  ++round_;
  seekTo_ = -1;
  frame_ = 0;
  time_ = 0;
}

VideoFrame VideoPlayer::Film::Next(int64_t seekTo, int64_t earliest) {
  if (!decoder) {
    // Asked before the attempt: if the rest arrives while it is being opened, a failure isn't
    // final yet, and a later job tries again.
    const bool isAllHere = input->IsComplete() || input->HasFailed();
    decoder = VideoDecoder::Open(input);
    isBroken = !decoder && (isAllHere || input->HasFailed());
    if (!decoder) return {};
    rate = decoder->Rate();
    length = decoder->Length();
    frameCount = decoder->FrameCount();
    hasSound = decoder->HasSound();
  }
  if (seekTo >= 0) decoder->Seek(seekTo);
  return decoder->Next(earliest);
}

// A thread of the pool must not wait for the network. Some films have their list of contents at
// the end: they are opened once all is there.
bool VideoPlayer::IsReady() const {
  if (isOpen_) return film_->decoder->IsReady();
  // Before the film is open, `isAtEnd_` means that an attempt with the beginning alone has failed.
  // From then on only the complete film will do.
  return film_->input->IsComplete() || (!isAtEnd_ && film_->input->IsReady(kBeginning));
}

void VideoPlayer::Fetch() {
  isBusy_ = true;
  // A seek goes with one job only. A later `Seek` sets it again for the next.
  const int64_t seekTo = std::exchange(seekTo_, -1);
  // When unpacking is slower than playing, some frames are left out.
  const int64_t due = isPlaying_ && !isNew_ ? static_cast<int64_t>(time_ * film_->rate) : 0;
  // The job works on the film alone and doesn't touch the player, which may be gone when the
  // picture arrives. At 2 seconds and 25 frames a second `due` is 50, and what comes before isn't
  // converted.
  Jobs::Run([film = film_, seekTo, due] { return film->Next(seekTo, due); },
            [self = Ref<VideoPlayer>(this), film = film_, round = round_](VideoFrame frame) {
              if (self) self->Take(film, round, std::move(frame));
            });
}

void VideoPlayer::Take(const std::shared_ptr<Film>& film, int round, VideoFrame frame) {
  // The result of a film that has been replaced changes nothing, not even `isBusy_`, which by now
  // speaks of the new one.
  if (film != film_) return;
  isBusy_ = false;
  isOpen_ = film->decoder != nullptr;
  if (film->isBroken) {
    Log::Error("Broken film " + film->name);
    // Closed before the event, so that a listener can set another source without losing it again.
    Close();
    onFailed();
  } else if (round == round_) {
    // No picture means the end, or that the film couldn't be opened yet; `IsReady` tells the two
    // apart by `isOpen_`. A result from before a seek must not set this, or the film would seem
    // over.
    isAtEnd_ = !frame.picture;
    if (!isAtEnd_) ahead_.push_back(std::move(frame));
  }
}

// ---- Playing ------------------------------------------------------------------------------------

void VideoPlayer::Play() {
  if (!film_ || isPlaying_) return;
  if (isOpen_ && isAtEnd_ && ahead_.empty() && !isNew_) Seek(0);
  isPlaying_ = true;
  // While a first picture is awaited, `OnAnimate` starts the sound together with it.
  if (!isNew_) PlaySound();
}

void VideoPlayer::Pause() {
  isPlaying_ = resumes_ = false;
  if (isSounding_) sound_.Pause();
}

void VideoPlayer::OnFocus(bool focused) {
  // Read first, as `Pause` clears `resumes_`. A film that was paused before the focus went stays
  // paused when it returns.
  const bool goesOn = focused ? resumes_ : isPlaying_;
  if (focused && goesOn) Play();
  if (!focused) Pause();
  resumes_ = !focused && goesOn;
}

void VideoPlayer::Seek(int64_t frame) {
  if (!film_) return;
  seekTo_ = std::max<int64_t>(frame, 0);
  ++round_;
  ahead_.clear();
  // Before the film is open this flag has its other meaning, to wait for the whole of it, and a
  // seek must not undo that.
  if (isOpen_) isAtEnd_ = false;
  isNew_ = true;
  sound_.Stop();
  isSounding_ = false;
}

void VideoPlayer::PlaySound() {
  if (!film_->hasSound) return;
  if (isSounding_)
    sound_.Resume();
  else
    sound_ = Sound::Stream(film_->input, film_->name, {.from = time_});
  isSounding_ = true;
}

void VideoPlayer::OnAnimate() {
  if (!film_) return;
  // `isBusy_` has to be asked before `IsReady`, which reads the decoder that a running job is
  // using.
  if (!isBusy_ && !(isOpen_ && isAtEnd_) && ahead_.size() < kAhead && IsReady()) Fetch();
  if (!isNew_) {
    if (isPlaying_) MoveOn();
  } else if (!ahead_.empty()) {
    isNew_ = false;
    time_ = ahead_.front().time;
    if (isPlaying_) PlaySound();
    ShowNext();
  } else if (isOpen_ && isAtEnd_) {
    // The seek led past the last picture. Without this the player would wait for one forever, and
    // `MoveOn` could not come to the end.
    isNew_ = false;
  }
}

// The sound leads; without one the clock does, and stands still while a frame is missing.
void VideoPlayer::MoveOn() {
  // Afterwards a picture is dropped when the one behind it is due as well: at 1.0 seconds, of
  // 0.92, 0.96 and 1.0 only the last is shown.
  if (sound_.IsPlaying())
    time_ = sound_.Position();
  else if (!ahead_.empty() || isAtEnd_)
    time_ += Clock::RealDelta();
  while (ahead_.size() > 1 && ahead_[1].time <= time_) ahead_.pop_front();
  if (!ahead_.empty()) {
    if (ahead_.front().time <= time_) ShowNext();
  } else if (isAtEnd_ && time_ * film_->rate >= static_cast<double>(frame_ + 1)) {
    // The last picture keeps its full time: number 99 at 25 a second stands until 4.0 seconds.
    isPlaying_ = isSounding_ = false;
    sound_.Stop();
    // Comes last, when the state is settled: a listener may call `Play`, which then begins anew.
    onEnd();
  }
}

void VideoPlayer::ShowNext() {
  VideoFrame frame = std::move(ahead_.front());
  ahead_.pop_front();
  frame_ = frame.index;
  const int width = frame.picture.Width(), height = frame.picture.Height();
  // A picture of the same size goes into the texture that is there, and only the drawing has to be
  // asked for.
  if (screen_ && GetSprite() && screen_->Width() == width && screen_->Height() == height) {
    screen_->Update(std::move(frame.picture));
    Stage::RequestDrawing();
  } else {
    screen_ = std::make_shared<Texture>(std::move(frame.picture));
    SetSprite(std::make_shared<Sprite>(screen_));
  }
  onFrame(frame_);
}

void VideoPlayer::Build(Shape& shape) {
  if (GetSprite()) Super::Build(shape);
}

}  // namespace engine
