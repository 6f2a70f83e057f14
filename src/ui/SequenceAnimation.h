#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/Engine.h"

// A flip-book: shows its frames one after another on the image of its object. Templates name the
// frames "Game9/Sprite/Board/walk_1", "…_2" and so on by `frames="Game9/Sprite/Board/walk"`.
class SequenceAnimation : public Component {
  COMPONENT(SequenceAnimation, Component)
 public:
  // Frames a second at most.
  float FPS = 5;
  std::vector<SpriteRef> SpriteFrames;
  bool IsPlaying = false;
  bool Foward = true;
  // Plays whenever it is enabled.
  bool AutoPlay = false;
  bool PingPong = false;
  bool Loop = false;
  // Hides the object at the end.
  bool isAutoDisable = false;
  bool isSetNativeSize = true;
  // Real time before the first frame.
  float delayTime = 0;
  // At the end of a forward play, once.
  Action onPlayEndCall;
  bool IsStart = false;

  int FrameCount() const { return static_cast<int>(SpriteFrames.size()); }
  // Goes on from the frame that it stands at; `Rewind` begins with the first one.
  void Play();
  // Turns a play that is under way.
  void PlayReverse();
  void Pause() { IsPlaying = false; }
  void Continue() { IsPlaying = true; }
  void Stop();
  void Rewind();
  // Whenever that frame is shown.
  void AddActionAtFrame(int frame, Action action) { diu[frame] = std::move(action); }

  void OnEnable() override;
  void OnDisable() override;
  void OnAnimate() override;
  void Changed() override;
  void CopyFrom(const Component& other) override;

 private:
  void Show(int frame);
  void Tick();
  void End();

  std::string frames, found_;
  // The next one; one past the ends before it turns or ends.
  int mCurFrame = 0;
  float mDelta = 0;
  std::map<int, Action> diu;
  bool running_ = false;
  double startAt_ = 0;
};
