#pragma once
#include <array>
#include <vector>

#include "engine/Engine.h"

enum class AnimationType { Point = 1, Angle, Scale, Color, Alpha, Size, FillAmount };
// Where position keys are measured: from the parent, in the world, or from the object's anchors.
enum class CASpace { TransformSelf = 0, TransformWorld = 1, RectTransformSelf = 2 };
void SetPlace(SceneObject& object, CASpace space, Vec2 place);

enum class DisappearType { Destroy = 0, Disable = 1 };

// Moves, turns, scales, colours, fades, resizes or fills its object along lists of keys. Each of
// these seven channels has a switch, keys, a delay and a time; all share direction and loop:
//
//   <With><CommonAnimation scale="true" scaleList="0 1.1 1" scaleTime="0.25"
//   isAutoPlay="true"/></With>
//
// A new play ends what runs on the same channel, without its end action.
class CommonAnimation : public Component {
  COMPONENT(CommonAnimation, Component)
 public:
  bool point = false, angle = false, scale = false, color = false, alpha = false, size = false,
       fillAmount = false;
  // Each when its channel is through; the last one when all channels of the last play are.
  Action pointEndAction, angleEndAction, scaleEndAction, colorEndAction, alphaEndAction,
      sizeEndAction, fillAmountEndAction, lastEndAction;
  std::vector<Vec3> pointList, angleList, scaleList;
  std::vector<engine::Color> colorList;
  std::vector<float> alphaList;
  std::vector<Vec2> sizeList;
  std::vector<float> fillAmountList;
  // Real time, before the start and before every further pass of a loop.
  float pointDelayTime = 0, angleDelayTime = 0, scaleDelayTime = 0, colorDelayTime = 0,
        alphaDelayTime = 0, sizeDelayTime = 0, fillAmountDelayTime = 0;
  // For one pass over all keys.
  float pointTime = 1, angleTime = 1, scaleTime = 1, colorTime = 1, alphaTime = 1, sizeTime = 1,
        fillAmountTime = 1;
  CASpace caSpace = CASpace::TransformSelf;
  bool isLoop = false;
  bool isPingPong = false;
  bool isFoward = true;
  // Plays whenever it is enabled.
  bool isAutoPlay = false;
  // Returns to the starting key when it is through.
  bool isBackInit = false;
  // Goes on while the object is hidden.
  bool isPlayOnDisable = false;
  // Removes the object in the end, as `disType` says.
  bool isDisappear = false;
  bool isPause = false;
  bool isStop = false;
  DisappearType disType = DisappearType::Destroy;
  // Sets off softly from each key, and slows down towards the next, instead of moving evenly.
  bool easeIn = false, easeOut = false;

  void Play();
  void PlayPoint() { PlayOne(AnimationType::Point); }
  void PlayAngle() { PlayOne(AnimationType::Angle); }
  void PlayScale() { PlayOne(AnimationType::Scale); }
  void PlayColor() { PlayOne(AnimationType::Color); }
  void PlayAlpha() { PlayOne(AnimationType::Alpha); }
  void PlaySize() { PlayOne(AnimationType::Size); }
  void PlayFillAmount() { PlayOne(AnimationType::FillAmount); }
  // Plays in that direction and calls back when this play is over; at once when nothing can move
  // (a hidden object, no keys). What runs the other way turns round where it is.
  void PlayTo(bool isForward, Action end);
  // Puts what runs back on its starting key; no end action runs.
  void Stop();
  void Pause() { isPause = true; }
  void Continue() { isPause = false; }
  // Puts every channel that is switched on on its starting key.
  void Init();
  // Blank, to be filled anew; times are 0.
  void Clear();
  bool IsPlaying() const;
  // Of the channels that are switched on.
  float LongestTime() const;

  void OnEnable() override;
  void OnDisable() override;
  void OnAnimate() override;

 private:
  static constexpr int kChannels = 7;
  using Key = std::array<float, 4>;
  struct Channel;
  static const Channel channels_[kChannels];
  // The way of one channel through its keys.
  struct Run {
    bool active = false, waiting = false, begun = false, isNew = false, forward = true;
    int play = 0, segment = 0;
    float progress = 0;
    double until = 0;
    int64_t since = 0;
  };

  size_t KeyCount(int channel) const;
  Key KeyAt(int channel, size_t index) const;
  void Apply(int channel, const Key& key);
  bool IsPlayable(int channel) const;
  bool BeginPlay();
  void PlayOne(AnimationType type);
  void Begin(int channel);
  void GoBack(int channel, const Run& before);
  void InitChannel(int channel);
  float PartAt(float progress, bool forward) const;
  void Show(int channel);
  void Step(int channel);
  void PassOver(int channel);
  void Complete(int channel);

  std::array<Run, kChannels> runs_;
  Action playEnd_;
  int play_ = 0;
  int animationNum = 0, currentFisishNum = 0;
};
