#pragma once
#include <string>

#include "engine/Engine.h"
#include "engine/controls/Slider.h"
#include "engine/video/VideoPlayer.h"
#include "ui/CommonAnimationNew.h"
#include "ui/Node.h"

// Plays a film over the whole screen, lengthwise on phones. Its bars leave after three seconds and
// come back at a tap.
//
//   VideoPlayNode::PlayMovieByUrl(url);
//   VideoPlayNode::FullScreenPlayVideo(url, inlineFilm->Frame(), Bind(this, &ArticleNode::GoOn));
class VideoPlayNode : public Node {
  COMPONENT(VideoPlayNode, Node)
 public:
  Ref<CommonAnimationNew> topAnimation, bottomAnimation;
  // Carries the player.
  Ref<SceneObject> movieRectTransform;
  Ref<Slider> playSlider;
  Ref<SceneObject> btnPlay, btnPause, btnReplay, btnReduce;
  Ref<Text> currentTimeTxt, allTimeTxt;
  // Gets the frame that was reached when the panel is left by its shrink button.
  Callback<int64_t> closeCallback;

  // Null when there is nothing to play; the panel then stays open without a film.
  static VideoPlayNode* PlayMovieByUrl(const std::string& url);
  // `clip` is a bundle: "CommonResources/Video/intro".
  static VideoPlayNode* PlayMovieByClip(const std::string& clip);
  static void FullScreenPlayVideo(const std::string& url, int64_t startFrame,
                                  Callback<int64_t> closeCallback);
  // "01:15" or "01:02:05".
  static std::string GetTimeStr(int time);
  void RefreshMovieUI();

  void Init() override;
  void Open() override;

 private:
  void ShowBars(bool isShown);
  // Of those in the middle.
  void ShowButton(const Ref<SceneObject>& shown);
  void HideBarsSoon();
  Routine DelayCloseTop();
  void ShowControls();
  void Play();
  void Pause();
  void Reduce();
  void ShowFrame(int64_t frame);

  Ref<VideoPlayer> videoPlayer;
  Routine delayCloseTopCoroutine;
  // A finger holds the slider.
  bool isDown = false;
  bool areBarsShown_ = true;
};
