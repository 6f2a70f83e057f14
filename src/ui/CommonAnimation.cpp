/*
 * Moves one object's properties along key lists, one Run for each channel. Play, PlayOne and
 * PlayTo number the play in BeginPlay and set up runs in Begin; OnAnimate then takes each active
 * run through Step, which shows the blended keys by Show and Apply. At the end of a pass PassOver
 * starts the next one or hands over to Complete, which calls the end actions and counts finished
 * channels against animationNum. Those actions may destroy the object or start a new play, so
 * Complete checks for both after each call.
 */
#include "ui/CommonAnimation.h"

#include "ui/HiddenAnimations.h"

EXPOSE(CommonAnimation, point, angle, scale, color, alpha, size, fillAmount, pointEndAction,
       angleEndAction, scaleEndAction, colorEndAction, alphaEndAction, sizeEndAction,
       fillAmountEndAction, lastEndAction, pointList, angleList, scaleList, colorList, alphaList,
       sizeList, fillAmountList, pointDelayTime, angleDelayTime, scaleDelayTime, colorDelayTime,
       alphaDelayTime, sizeDelayTime, fillAmountDelayTime, pointTime, angleTime, scaleTime,
       colorTime, alphaTime, sizeTime, fillAmountTime, caSpace, isLoop, isPingPong, isFoward,
       isAutoPlay, isBackInit, isPlayOnDisable, isDisappear, isPause, isStop, disType, easeIn,
       easeOut, Play, PlayPoint, PlayAngle, PlayScale, PlayColor, PlayAlpha, PlaySize,
       PlayFillAmount, PlayTo, Stop, Pause, Continue, Init, Clear, IsPlaying)

struct CommonAnimation::Channel {
  bool CommonAnimation::* isOn;
  Action CommonAnimation::* endAction;
  float CommonAnimation::* delay;
  float CommonAnimation::* time;
};
using CA = CommonAnimation;
// Rows stand in the order of AnimationType, because Index and TypeOf only shift by one: Point is 1
// and has row 0, FillAmount is 7 and has row 6.
const CA::Channel CA::channels_[kChannels] = {
    {&CA::point, &CA::pointEndAction, &CA::pointDelayTime, &CA::pointTime},
    {&CA::angle, &CA::angleEndAction, &CA::angleDelayTime, &CA::angleTime},
    {&CA::scale, &CA::scaleEndAction, &CA::scaleDelayTime, &CA::scaleTime},
    {&CA::color, &CA::colorEndAction, &CA::colorDelayTime, &CA::colorTime},
    {&CA::alpha, &CA::alphaEndAction, &CA::alphaDelayTime, &CA::alphaTime},
    {&CA::size, &CA::sizeEndAction, &CA::sizeDelayTime, &CA::sizeTime},
    {&CA::fillAmount, &CA::fillAmountEndAction, &CA::fillAmountDelayTime, &CA::fillAmountTime}};

namespace {

// The most that the first moving frame of a PlayTo may count: a frame of 0.3 is taken as 0.02.
constexpr float kFirstStep = 0.02f;

int Index(AnimationType type) { return static_cast<int>(type) - 1; }
AnimationType TypeOf(int channel) { return static_cast<AnimationType>(channel + 1); }

}  // namespace

void SetPlace(SceneObject& object, CASpace space, Vec2 place) {
  if (space == CASpace::TransformSelf)
    object.SetPosition(place);
  else if (space == CASpace::TransformWorld)
    object.SetWorldPosition(place);
  else
    object.SetOffset(place);
}

// ---- Keys ---------------------------------------------------------------------------------------

size_t CommonAnimation::KeyCount(int channel) const {
  switch (TypeOf(channel)) {
    case AnimationType::Point:
      return pointList.size();
    case AnimationType::Angle:
      return angleList.size();
    case AnimationType::Scale:
      return scaleList.size();
    case AnimationType::Color:
      return colorList.size();
    case AnimationType::Alpha:
      return alphaList.size();
    case AnimationType::Size:
      return sizeList.size();
    case AnimationType::FillAmount:
      return fillAmountList.size();
  }
  return 0;
}

CommonAnimation::Key CommonAnimation::KeyAt(int channel, size_t index) const {
  const auto of = [](const Vec3& v) { return Key{v.x, v.y, v.z, 0}; };
  switch (TypeOf(channel)) {
    case AnimationType::Point:
      return of(pointList[index]);
    case AnimationType::Angle:
      return of(angleList[index]);
    case AnimationType::Scale:
      return of(scaleList[index]);
    case AnimationType::Color: {
      const engine::Color& c = colorList[index];
      return {c.r, c.g, c.b, c.a};
    }
    case AnimationType::Alpha:
      return {alphaList[index]};
    case AnimationType::Size:
      return {sizeList[index].x, sizeList[index].y};
    case AnimationType::FillAmount:
      return {fillAmountList[index]};
  }
  return {};
}

void CommonAnimation::Apply(int channel, const Key& key) {
  SceneObject& object = Host();
  const Vec2 place{key[0], key[1]};
  switch (TypeOf(channel)) {
    case AnimationType::Point:
      SetPlace(object, caSpace, place);
      break;
    case AnimationType::Angle:
      object.SetAngles({key[0], key[1], key[2]});
      break;
    case AnimationType::Scale:
      object.SetScale(place);
      break;
    case AnimationType::Color:
      if (Graphic* graphic = object.GetGraphic())
        graphic->SetColor({key[0], key[1], key[2], key[3]});
      break;
    case AnimationType::Alpha:
      object.SetOpacity(key[0]);
      break;
    case AnimationType::Size:
      object.SetSize(place);
      break;
    case AnimationType::FillAmount:
      if (auto* image = Get<Image>()) image->SetFillAmount(key[0]);
      break;
  }
}

// Needs the switch and at least two keys. Three or more always count, but two must differ: at all
// for alpha and fill, by a squared distance of 1e-10 for the rest. Scale keys 0.000001 apart give
// 1e-12 and do not play.
bool CommonAnimation::IsPlayable(int channel) const {
  if (!(this->*channels_[channel].isOn)) return false;
  const size_t count = KeyCount(channel);
  if (count != 2) return count > 2;
  const Key a = KeyAt(channel, 0), b = KeyAt(channel, 1);
  float distance = 0;
  for (size_t i = 0; i < a.size(); ++i) distance += (a[i] - b[i]) * (a[i] - b[i]);
  const bool isPlain =
      TypeOf(channel) == AnimationType::Alpha || TypeOf(channel) == AnimationType::FillAmount;
  return isPlain ? a != b : distance >= 1e-10f;
}

// ---- Playing ------------------------------------------------------------------------------------

bool CommonAnimation::BeginPlay() {
  // Runs of an earlier play on other channels go on, but their old number keeps them out of the
  // new count. The earlier PlayTo callback is dropped uncalled.
  ++play_;
  animationNum = currentFisishNum = 0;
  playEnd_ = nullptr;
  return IsActive() && (isPlayOnDisable || IsRunning());
}

void CommonAnimation::Play() {
  const bool canPlay = BeginPlay();
  for (int i = 0; canPlay && i < kChannels; ++i) Begin(i);
  // Nothing to play also ends what an earlier play left running, and puts it back on its starting
  // key.
  if (animationNum == 0) Stop();
}

void CommonAnimation::PlayOne(AnimationType type) {
  if (BeginPlay())
    Begin(Index(type));
  else
    Stop();
}

void CommonAnimation::PlayTo(bool isForward, Action end) {
  isFoward = isForward;
  // Copied because Begin overwrites the runs, and GoBack needs to know where they were.
  const auto before = runs_;
  Play();
  if (animationNum > 0) {
    for (int i = 0; i < kChannels; ++i) GoBack(i, before[static_cast<size_t>(i)]);
    // A window that was made for this play may have taken long: that is no part of its way.
    for (Run& run : runs_) run.isNew = true;
    // Set only now, since BeginPlay inside Play has cleared it.
    playEnd_ = std::move(end);
    return;
  }
  isFoward = !isForward;  // what is hidden is found where the play would have left it
  Init();
  isFoward = isForward;
  end();
}

// Lets a channel that turns round go on from its present place. Easing depends on the direction,
// so the same progress would jump: with easeOut, progress 0.5 forwards shows 0.875 of the way,
// which backwards belongs to about 0.956. PartAt rises with progress in both directions, so
// halving the range 16 times finds the match. A channel still in its first delay is left alone.
void CommonAnimation::GoBack(int channel, const Run& before) {
  Run& run = runs_[static_cast<size_t>(channel)];
  if (!run.begun || !before.active || !before.begun || before.forward == run.forward) return;
  run.segment = before.segment;
  const float part = PartAt(before.progress, before.forward);
  float low = 0, high = 1;
  for (int i = 0; i < 16; ++i) {
    run.progress = (low + high) / 2;
    (PartAt(run.progress, run.forward) < part ? low : high) = run.progress;
  }
  Show(channel);
}

void CommonAnimation::Begin(int channel) {
  if (!IsPlayable(channel)) return;
  ++animationNum;
  isStop = false;
  Run& run = runs_[static_cast<size_t>(channel)];
  run = {.active = true, .waiting = true, .play = play_};
  const float delay = this->*channels_[channel].delay;
  run.until = Clock::RealTime() + delay;
  if (delay <= 0) Step(channel);
  if (isPlayOnDisable) HiddenAnimations::Add(*this);
}

void CommonAnimation::Init() {
  for (int i = 0; i < kChannels; ++i)
    if (this->*channels_[i].isOn) InitChannel(i);
}

void CommonAnimation::InitChannel(int channel) {
  if (const size_t count = KeyCount(channel))
    Apply(channel, KeyAt(channel, isFoward ? 0 : count - 1));
  // These flags are shared, so putting one channel on its key lifts the pause for all.
  isPause = isStop = false;
}

void CommonAnimation::Stop() {
  for (int i = 0; i < kChannels; ++i) {
    Run& run = runs_[static_cast<size_t>(i)];
    // A channel still in its first delay has shown nothing yet and keeps its present look.
    if (run.active && run.begun) InitChannel(i);
    run.active = false;
  }
  playEnd_ = nullptr;
  // After the loop, because InitChannel clears it.
  isStop = true;
}

// Leaves the object looking as it does, unlike Stop, and calls no end action.
void CommonAnimation::Clear() {
  const bool playsOnDisable = isPlayOnDisable;
  for (int i = 0; i < kChannels; ++i) {
    const Channel& channel = channels_[i];
    this->*channel.isOn = false;
    this->*channel.endAction = nullptr;
    this->*channel.delay = this->*channel.time = 0;
    runs_[static_cast<size_t>(i)].active = false;
  }
  lastEndAction = playEnd_ = nullptr;
  pointList.clear();
  angleList.clear();
  scaleList.clear();
  colorList.clear();
  alphaList.clear();
  sizeList.clear();
  fillAmountList.clear();
  isStop = isDisappear = isPause = isAutoPlay = isBackInit = isLoop = isPingPong = easeIn =
      easeOut = false;
  disType = DisappearType::Destroy;
  caSpace = CASpace::TransformSelf;
  isFoward = true;
  isPlayOnDisable = playsOnDisable;
}

bool CommonAnimation::IsPlaying() const {
  return std::any_of(runs_.begin(), runs_.end(), [](const Run& run) { return run.active; });
}

float CommonAnimation::LongestTime() const {
  float longest = 0;
  for (const Channel& channel : channels_)
    if (this->*channel.isOn) longest = std::max(longest, this->*channel.time);
  return longest;
}

void CommonAnimation::OnEnable() {
  if (isAutoPlay) Play();
}

void CommonAnimation::OnDisable() {
  if (isPlayOnDisable) return;
  for (Run& run : runs_) run.active = false;
}

void CommonAnimation::OnAnimate() {
  if (!IsPlaying()) return;
  // The flag may also be set directly; the next frame then carries out the full stop.
  if (isStop) {
    Stop();
    return;
  }
  for (int i = 0; i < kChannels && IsAlive(); ++i)
    if (runs_[static_cast<size_t>(i)].active) Step(i);
}

// Of the way between two keys.
float CommonAnimation::PartAt(float progress, bool forward) const {
  // Time runs from the key the channel leaves, so easing follows the direction of travel.
  const float time = forward ? progress : 1 - progress;
  float way = time;
  if (easeIn && easeOut)
    way = time * time * (3 - 2 * time);
  else if (easeOut)
    way = 1 - std::pow(1 - time, 3.0f);
  else if (easeIn)
    way = std::pow(time, 3.0f);
  return forward ? way : 1 - way;
}

void CommonAnimation::Show(int channel) {
  Run& run = runs_[static_cast<size_t>(channel)];
  // The list may have been shortened meanwhile: segment 3 of five keys becomes 1 when three are
  // left.
  run.segment = std::min(run.segment, static_cast<int>(KeyCount(channel)) - 2);
  const float part = PartAt(run.progress, run.forward);
  const Key a = KeyAt(channel, static_cast<size_t>(run.segment));
  const Key b = KeyAt(channel, static_cast<size_t>(run.segment) + 1);
  Key key;
  for (size_t i = 0; i < key.size(); ++i) key[i] = Lerp(a[i], b[i], part);
  Apply(channel, key);
}

void CommonAnimation::Step(int channel) {
  Run& run = runs_[static_cast<size_t>(channel)];
  const auto count = static_cast<int>(KeyCount(channel));
  if (count < 2) {  // emptied while it ran
    run.active = false;
    return;
  }
  // A delay runs on during a pause. The begun flag tells the first one, which ends by showing the
  // starting key, from those between passes of a loop.
  if (run.waiting) {
    if (!Clock::HasCome(run.until)) return;
    run.waiting = false;
    if (!run.begun) {
      run.begun = true;
      run.forward = isFoward;
      run.segment = run.forward ? 0 : count - 2;
      run.progress = run.forward ? 0.0f : 1.0f;
      InitChannel(channel);
    }
    run.since = Clock::Frame();
    return;
  }
  // The frame that shows the starting key moves nothing yet.
  if (isPause || run.since == Clock::Frame()) return;
  run.since = Clock::Frame();

  const float passed =
      std::exchange(run.isNew, false) ? std::min(Clock::Delta(), kFirstStep) : Clock::Delta();
  const float time = this->*channels_[channel].time;
  // The time covers all keys: three keys in 0.25 are two stretches, so 0.05 moves 0.4 of one. A
  // time of 0 takes one stretch a frame.
  const float step = time > 0 ? static_cast<float>(count - 1) / time * passed : 1;
  run.progress = std::clamp(run.progress + (run.forward ? step : -step), 0.0f, 1.0f);
  Show(channel);

  if (run.progress != (run.forward ? 1.0f : 0.0f)) return;
  const int next = run.segment + (run.forward ? 1 : -1);
  if (next >= 0 && next <= count - 2) {
    run.segment = next;
    run.progress = run.forward ? 0.0f : 1.0f;
  } else {
    PassOver(channel);
  }
}

void CommonAnimation::PassOver(int channel) {
  // A loop never comes to Complete, so its end actions wait until isLoop is off.
  if (!isLoop) {
    Complete(channel);
    return;
  }
  Run& run = runs_[static_cast<size_t>(channel)];
  if (isPingPong) run.forward = !run.forward;
  // Turning round stays on the same stretch: with three keys, a forward pass ends on segment 1 at
  // progress 1, and the way back begins right there.
  run.segment = run.forward ? 0 : static_cast<int>(KeyCount(channel)) - 2;
  run.progress = run.forward ? 0.0f : 1.0f;
  const float delay = this->*channels_[channel].delay;
  run.waiting = delay > 0;
  run.until = Clock::RealTime() + delay;
}

void CommonAnimation::Complete(int channel) {
  const Run& run = runs_[static_cast<size_t>(channel)];
  // Kept aside, as the action may start the channel anew and overwrite its run.
  const int play = run.play;
  // Off before the action, so that an active run afterwards can only be a new one.
  runs_[static_cast<size_t>(channel)].active = false;
  (this->*channels_[channel].endAction)();
  if (!IsAlive() || run.active) return;  // gone, or played anew
  if (isBackInit) InitChannel(channel);
  // With two channels the first to end makes 1 of 2 and stops here; the second goes on to the last
  // action.
  if (play != play_ || ++currentFisishNum != animationNum) return;
  lastEndAction();
  if (!IsAlive() || play != play_) return;
  // Emptied before the call, so that a PlayTo inside it can set its own callback.
  std::exchange(playEnd_, nullptr)();
  if (!IsAlive() || play != play_ || !isDisappear) return;
  if (disType == DisappearType::Disable)
    SetActive(false);
  else
    Host().Destroy();
}
