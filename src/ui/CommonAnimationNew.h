#pragma once
#include <array>
#include <vector>

#include "ui/AnimationItems.h"

// Plays steps one after another, each with its own keys, delay, time and end action. The seven
// channels have a list of steps each and run side by side:
//
//   <With><CommonAnimationNew point="true">
//     <pointAnimationList>
//       <Item pointList="0,400,0 0,0,0" playTime="0.3"/>
//       <Item pointList="0,0,0 0,-2000,0" playTime="0.2" delayTime="1"/>
//     </pointAnimationList>
//   </CommonAnimationNew></With>
//
// A new play ends what runs on the same channel, without its end action.
class CommonAnimationNew : public Component {
  COMPONENT(CommonAnimationNew, Component)
 public:
  bool point = false, scale = false, alpha = false, color = false, size = false, angle = false,
       fillAmount = false;
  bool isLoop = false;
  // Each pass of a loop takes the steps the other way round.
  bool isPingPong = false;
  bool isFoward = true;
  // Returns to the start of the first step when it is through.
  bool isBackInit = false;
  // Plays all whenever it is enabled; otherwise only the steps with `autoPlay`.
  bool isAutoPlay = false;
  // Goes on while the object is hidden.
  bool isPlayOnDisable = false;
  // Removes the object in the end, as `disType` says.
  bool isDisappear = false;
  DisappearType disType = DisappearType::Destroy;
  // When nothing plays any more.
  Action lastEndAction;
  std::vector<CommonAnimationPoint> pointAnimationList;
  std::vector<CommonAnimationAngle> angleAnimationList;
  std::vector<CommonAnimationScale> scaleAnimationList;
  std::vector<CommonAnimationColor> colorAnimationList;
  std::vector<CommonAnimationAlpha> alphaAnimationList;
  std::vector<CommonAnimationSize> sizeAnimationList;
  std::vector<CommonAnimationFillAmount> fillAmountAnimationList;

  void PlayAll();
  // One step, or all of them for -1; nothing while the channel is switched off.
  CommonAnimationNew* PlayPoint(int index) { return Play(AnimationType::Point, index); }
  CommonAnimationNew* PlayAngle(int index) { return Play(AnimationType::Angle, index); }
  CommonAnimationNew* PlayScale(int index) { return Play(AnimationType::Scale, index); }
  CommonAnimationNew* PlayColor(int index) { return Play(AnimationType::Color, index); }
  CommonAnimationNew* PlayAlpha(int index) { return Play(AnimationType::Alpha, index); }
  CommonAnimationNew* PlaySize(int index) { return Play(AnimationType::Size, index); }
  CommonAnimationNew* PlayFillAmount(int index) { return Play(AnimationType::FillAmount, index); }
  // Leaves the object where it is; no end action runs.
  void Stop();
  void Pause() { isPause = true; }
  void Continue() { isPause = false; }
  // No steps, and all settings but the channel switches as they were at first.
  void Clear();
  bool IsPlaying() const;

  void OnEnable() override;
  void OnDisable() override;
  void OnAnimate() override;

 private:
  static constexpr int kChannels = 7;
  // The way of one channel through its steps.
  struct Run {
    bool active = false, waiting = false;
    int play = 0;            // which play it belongs to
    std::vector<int> steps;  // in the order of this pass
    size_t at = 0;
    int segment = 0;
    float progress = 0;
    double until = 0;
    int64_t since = 0;
  };

  bool IsOn(AnimationType type) const;
  int StepCount(AnimationType type) const;
  // Null where there is none, or one that has no way to go.
  CommonAnimationBase* StepAt(AnimationType type, int index);
  Run& RunOf(AnimationType type) { return runs_[static_cast<size_t>(type) - 1]; }

  CommonAnimationNew* Play(AnimationType type, int index);
  void Play(AnimationType type, std::vector<int> steps);
  void BeginStep(AnimationType type);
  void Advance(AnimationType type);
  void EndStep(AnimationType type);
  void Finish(AnimationType type);
  void Unfade();

  bool isPause = false;
  std::array<Run, kChannels> runs_;
  int plays_ = 0;
  // It was opaque before a step faded it, and will be again when it has been hidden.
  bool wasOpaque_ = false;
};
