/*
 * Plays lists of steps, one list and one Run for each channel, and the channels do not wait for
 * each other. Play picks the steps that can move and fills the run; BeginStep waits out a step's
 * delay and readies it, Advance moves it frame by frame, EndStep goes on to the next and Finish
 * closes the channel. Runs keep indices and look steps up again through StepAt, since end actions
 * may change the lists. The last end action runs when no channel is left playing.
 */
#include "ui/CommonAnimationNew.h"

#include "ui/HiddenAnimations.h"

EXPOSE(CommonAnimationNew, point, scale, alpha, color, size, angle, fillAmount, isLoop, isPingPong,
       isFoward, isBackInit, isAutoPlay, isPlayOnDisable, isDisappear, disType, lastEndAction,
       pointAnimationList, angleAnimationList, scaleAnimationList, colorAnimationList,
       alphaAnimationList, sizeAnimationList, fillAmountAnimationList, PlayAll, PlayPoint,
       PlayAngle, PlayScale, PlayColor, PlayAlpha, PlaySize, PlayFillAmount, Stop, Pause, Continue,
       Clear, IsPlaying)

namespace {

constexpr AnimationType kTypes[] = {
    AnimationType::Point, AnimationType::Angle, AnimationType::Scale,     AnimationType::Color,
    AnimationType::Alpha, AnimationType::Size,  AnimationType::FillAmount};

// Calls `use` with the list of that channel.
template <class Animation, class F>
auto WithSteps(Animation& animation, AnimationType type, F use) {
  switch (type) {
    case AnimationType::Point:
      return use(animation.pointAnimationList);
    case AnimationType::Angle:
      return use(animation.angleAnimationList);
    case AnimationType::Scale:
      return use(animation.scaleAnimationList);
    case AnimationType::Color:
      return use(animation.colorAnimationList);
    case AnimationType::Alpha:
      return use(animation.alphaAnimationList);
    case AnimationType::Size:
      return use(animation.sizeAnimationList);
    case AnimationType::FillAmount:
      break;
  }
  return use(animation.fillAmountAnimationList);
}

}  // namespace

bool CommonAnimationNew::IsOn(AnimationType type) const {
  const bool on[] = {point, angle, scale, color, alpha, size, fillAmount};
  return on[static_cast<size_t>(type) - 1];
}

int CommonAnimationNew::StepCount(AnimationType type) const {
  return WithSteps(*this, type, [](const auto& steps) { return static_cast<int>(steps.size()); });
}

CommonAnimationBase* CommonAnimationNew::StepAt(AnimationType type, int index) {
  if (index < 0 || index >= StepCount(type)) return nullptr;
  // The result type is spelled out because WithSteps must return the same type whichever list it
  // hands over.
  auto* step = WithSteps(*this, type, [index](auto& steps) -> CommonAnimationBase* {
    return &steps[static_cast<size_t>(index)];
  });
  // A step with fewer than two keys has nowhere to go and counts as missing.
  return step->GetAnimationListCount() > 1 ? step : nullptr;
}

// ---- Playing ------------------------------------------------------------------------------------

void CommonAnimationNew::PlayAll() {
  for (const AnimationType type : kTypes) Play(type, -1);
}

CommonAnimationNew* CommonAnimationNew::Play(AnimationType type, int index) {
  if (!IsOn(type)) return this;
  std::vector<int> steps;
  // A negative index takes all steps; one beyond the list takes none, and a running play then goes
  // on untouched.
  for (int i = 0; i < StepCount(type); ++i)
    if (index < 0 || index == i) steps.push_back(i);
  Play(type, std::move(steps));
  return this;
}

void CommonAnimationNew::Play(AnimationType type, std::vector<int> steps) {
  if (!(isPlayOnDisable ? IsActive() : IsRunning())) return;
  std::erase_if(steps, [&](int i) { return !StepAt(type, i); });
  if (steps.empty()) return;
  // Turns round only the order of the steps; each still moves in its own direction.
  if (!isFoward) std::reverse(steps.begin(), steps.end());
  if (type == AnimationType::Alpha && Host().Opacity() == 1) wasOpaque_ = true;
  isPause = false;
  // Replaces what ran on the channel without its end action. The fresh number lets EndStep notice
  // such a replacement.
  RunOf(type) = {.active = true, .play = ++plays_, .steps = std::move(steps)};
  BeginStep(type);
  if (isPlayOnDisable) HiddenAnimations::Add(*this);
}

void CommonAnimationNew::Stop() {
  for (Run& run : runs_) run.active = false;
}

// The channel switches, isPlayOnDisable and lastEndAction stay as they are.
void CommonAnimationNew::Clear() {
  for (const AnimationType type : kTypes)
    WithSteps(*this, type, [](auto& steps) { steps.clear(); });
  Stop();
  isPause = isDisappear = isAutoPlay = isLoop = isPingPong = isBackInit = false;
  isFoward = true;
  disType = DisappearType::Destroy;
}

bool CommonAnimationNew::IsPlaying() const {
  return std::any_of(runs_.begin(), runs_.end(), [](const Run& run) { return run.active; });
}

void CommonAnimationNew::OnEnable() {
  // What went on while hidden is not started over.
  if (isPlayOnDisable && IsPlaying()) return;
  for (const AnimationType type : kTypes) {
    if (isAutoPlay) {
      Play(type, -1);
    } else if (IsOn(type)) {
      std::vector<int> steps;
      for (int i = 0; i < StepCount(type); ++i)
        if (const auto* step = StepAt(type, i); step && step->autoPlay) steps.push_back(i);
      Play(type, std::move(steps));
    }
  }
}

void CommonAnimationNew::OnDisable() {
  // Stop comes first, because Unfade does nothing while the alpha run is active.
  if (!isPlayOnDisable) Stop();
  Unfade();
}

void CommonAnimationNew::OnAnimate() {
  if (isPause) return;
  for (const AnimationType type : kTypes)
    if (IsAlive() && RunOf(type).active) Advance(type);
}

// ---- The way through the steps ------------------------------------------------------------------

void CommonAnimationNew::BeginStep(AnimationType type) {
  Run& run = RunOf(type);
  CommonAnimationBase* step = StepAt(type, run.steps[run.at]);
  if (!step) {  // taken away meanwhile
    run.active = false;
    return;
  }
  // With a delay this runs twice: the first call sets the time and returns, and Advance calls
  // again when it has come. Without one it falls through at once.
  if (!run.waiting) {
    run.until = Clock::RealTime() + step->delayTime;
    run.waiting = true;
    if (step->delayTime > 0) return;
  }
  run.waiting = false;
  step->Init(Host());
  run.segment = step->GetCurrentStartIndex();
  run.progress = step->foward ? 0.0f : 1.0f;
  run.since = Clock::Frame();
}

void CommonAnimationNew::Advance(AnimationType type) {
  Run& run = RunOf(type);
  if (run.waiting) {
    if (Clock::HasCome(run.until)) BeginStep(type);
    return;
  }
  CommonAnimationBase* step = StepAt(type, run.steps[run.at]);
  if (!step) {
    run.active = false;
    return;
  }
  // The frame that shows the starting key moves nothing yet.
  if (run.since == Clock::Frame()) return;
  const bool forward = step->foward;
  const int last = step->GetAnimationListCount() - 2;
  // Without a play time each frame covers one whole stretch between two keys.
  const float way = step->playTime > 0 ? step->GetSpeed() * Clock::Delta() : 1;
  const float end = forward ? 1 : 0;
  run.progress = std::clamp(run.progress + (forward ? way : -way), 0.0f, 1.0f);
  if (std::abs(run.progress - end) < 1e-5f) run.progress = end;  // rounding is no further frame
  run.segment = std::min(run.segment, last);
  step->PlayAnimation(run.segment, run.progress);

  if (run.progress != end) return;
  // With four keys the segments are 0 to 2; forwards the step ends after 2, backwards after 0.
  if (forward ? run.segment < last : run.segment > 0) {
    run.segment += forward ? 1 : -1;
    run.progress = 1 - end;
  } else {
    EndStep(type);
  }
}

void CommonAnimationNew::EndStep(AnimationType type) {
  Run& run = RunOf(type);
  const int play = run.play;
  CommonAnimationBase* step = StepAt(type, run.steps[run.at]);
  if (step->pingPong) step->foward = !step->foward;
  const Action end = step->endAction;  // it may change the list
  end();
  if (!IsAlive() || run.play != play) return;  // gone, or played anew
  const bool isLast = run.at + 1 == run.steps.size();
  // An action that calls Stop keeps further steps from starting, but after the last step Finish
  // still follows.
  if (isLast && !isLoop) {
    Finish(type);
  } else if (run.active) {
    // Steps 0, 1, 2 become 2, 1, 0, so step 2 comes twice in a row.
    if (isLast && isPingPong) std::reverse(run.steps.begin(), run.steps.end());
    run.at = isLast ? 0 : run.at + 1;
    BeginStep(type);
  }
}

void CommonAnimationNew::Finish(AnimationType type) {
  Run& run = RunOf(type);
  // Off before the question below, so that only other channels can count as playing.
  run.active = false;
  if (isBackInit)
    if (CommonAnimationBase* first = StepAt(type, run.steps.front())) first->Init(Host());
  if (!IsActive()) Unfade();
  if (IsPlaying()) return;
  const int plays = plays_;
  const Action end = lastEndAction;
  end();
  // A new play started by the action, on whichever channel, cancels the removal.
  if (!IsAlive() || plays != plays_ || !isDisappear) return;
  if (disType == DisappearType::Disable)
    SetActive(false);
  else
    Host().Destroy();
}

void CommonAnimationNew::Unfade() {
  // Full opacity returns only if an alpha play found it, and only once, so an object hidden in
  // mid-fade is not still faint when it is shown again.
  if (!RunOf(AnimationType::Alpha).active && std::exchange(wasOpaque_, false)) Host().SetOpacity(1);
}
