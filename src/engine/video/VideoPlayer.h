#pragma once
#include <deque>
#include <memory>
#include <string>

#include "engine/draw/Image.h"
#include "engine/services/Archive.h"
#include "engine/services/Sound.h"
#include "engine/video/VideoDecoder.h"

namespace engine {

// Shows a film in the rectangle of its object, with its sound. It is unpacked a few frames ahead on
// another thread, from a file, from bytes at hand, or from a web address while that loads. Frames
// are counted from 0.
//
//   film->SetSource("https://…/intro.mp4");
//   film->Play();
class VideoPlayer : public Image {
  COMPONENT(VideoPlayer, Image)
 public:
  // A frame is shown.
  Event<int64_t> onFrame;
  // The last one has had its time.
  Event<> onEnd;
  // There is no film, or none that can be read; it has no source any more.
  Event<> onFailed;

  // The first frame is shown as soon as it is there.
  void SetSource(const std::string& pathOrUrl);
  void SetSource(Bytes film, const std::string& name);
  bool HasSource() const { return film_ != nullptr; }

  // After the end it begins anew.
  void Play();
  void Pause();
  bool IsPlaying() const { return isPlaying_; }
  void Seek(int64_t frame);

  int64_t Frame() const { return frame_; }
  // 0 until the beginning has been read.
  int64_t FrameCount() const { return isOpen_ ? film_->frameCount : 0; }
  double Length() const { return isOpen_ ? film_->length : 0; }
  double Time() const { return time_; }

  void OnAnimate() override;
  void OnFocus(bool focused) override;
  void Build(Shape& shape) override;
  void OnDisable() override { Pause(); }
  void OnDestroy() override { Close(); }

 private:
  // Belongs to the thread that unpacks while `isBusy_`. What it tells of itself stays once it is
  // open.
  struct Film {
    std::shared_ptr<MediaInput> input;
    std::string name;
    std::unique_ptr<VideoDecoder> decoder;
    double rate = 25, length = 0;
    int64_t frameCount = 0;
    bool hasSound = false;
    // It could not be opened, and nothing more of it will come.
    bool isBroken = false;

    VideoFrame Next(int64_t seekTo, int64_t earliest);
  };

  void Open(std::shared_ptr<MediaInput> input, const std::string& name);
  void Close();
  bool IsReady() const;
  void Fetch();
  void Take(const std::shared_ptr<Film>& film, int round, VideoFrame frame);
  void ShowNext();
  void MoveOn();
  void PlaySound();

  std::shared_ptr<Film> film_;
  std::shared_ptr<Texture> screen_;
  Sound sound_;
  std::deque<VideoFrame> ahead_;
  bool isOpen_ = false, isPlaying_ = false, isBusy_ = false, isAtEnd_ = false, resumes_ = false;
  bool isSounding_ = false;
  // The next frame is shown even while it stands still.
  bool isNew_ = false;
  // Frames of an earlier round, before a seek, are dropped.
  int round_ = 0;
  int64_t seekTo_ = -1, frame_ = 0;
  double time_ = 0;
};

}  // namespace engine
