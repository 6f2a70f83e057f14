#pragma once
#include <string>

#include "engine/Engine.h"
#include "engine/controls/Slider.h"
#include "engine/video/VideoPlayer.h"
#include "ui/CommonAnimationNew.h"

// The buttons, bars and the slider of a film. They leave three seconds after it has begun to play,
// and come back at a tap on the `ground`, and at the end. Until the first picture is there, a ring
// turns; when none comes, a sentence says so, and a tap tries again. Beneath another panel it
// pauses.
class FilmControls : public Component {
  COMPONENT(FilmControls, Component)
 public:
  Ref<VideoPlayer> movieRectTransform;
  Ref<SceneObject> ground;
  Optional<CommonAnimationNew> topAnimation, bottomAnimation;
  Ref<Slider> playSlider;
  Ref<SceneObject> btnPlay, btnPause, btnReplay;
  Ref<Text> currentTimeTxt, allTimeTxt;
  Ref<SceneObject> waiting, failed;

  // A web address or a file.
  void Load(const std::string& film);
  void Play();
  void Pause();
  // "01:15" or "01:02:05".
  static std::string GetTimeStr(int time);

  void OnWake() override;
  void OnFrame() override;

 private:
  void ShowBars(bool isShown);
  // Of those in the middle.
  void ShowButton(const Ref<SceneObject>& shown);
  void HideBarsSoon();
  Routine HideBars();
  void ShowControls();
  void ShowFrame(int64_t frame);
  void ShowFailure();

  std::string film_;
  Routine hiding_;
  // A finger holds the slider.
  bool isDown = false;
  bool hasPicture_ = false;
  bool areBarsShown_ = true;
};
