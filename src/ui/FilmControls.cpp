/*
 * Ties a video player to its buttons, slider and bars. Load sets the source and Play starts it;
 * after that the player's frame, end and failure events keep the controls up to date. hasPicture_
 * tells Play whether to show the ring or the pause button, and hiding_ holds the routine that puts
 * the bars away.
 */
#include "ui/FilmControls.h"

#include "foundation/LogUtils.h"
#include "foundation/MiscUtils.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"
#include "ui/UIUtils.h"

EXPOSE(FilmControls, movieRectTransform, ground, topAnimation, bottomAnimation, playSlider, btnPlay,
       btnPause, btnReplay, currentTimeTxt, allTimeTxt, waiting, failed, Load, Play, Pause,
       GetTimeStr)

namespace {
constexpr float kBarsStay = 3;
}

std::string FilmControls::GetTimeStr(int time) {
  return time < 3600 ? UIUtils::GetTimeStrToMS(time) : UIUtils::GetTimeStrToHMS(time);
}

void FilmControls::OnWake() {
  PointerListener::SetClick(ground, this, &FilmControls::ShowControls);
  PointerListener::SetClick(btnPlay, this, &FilmControls::Play);
  PointerListener::SetClick(btnPause, this, &FilmControls::Pause);
  PointerListener::SetClick(btnReplay, this, &FilmControls::Play);
  PointerListener* finger = PointerListener::Get(playSlider);
  finger->onDown.Add(this, [this] { isDown = true; });
  finger->onUp.Add(this, [this] { isDown = false; });
  // The film seeks when the slider reports that it is done. Until the finger lifts, isDown keeps
  // ShowFrame from pulling the slider back to the current frame.
  playSlider->onDone.Add(
      this, [this] { movieRectTransform->Seek(static_cast<int64_t>(playSlider->Value())); });
  movieRectTransform->onFrame.Add(this, &FilmControls::ShowFrame);
  movieRectTransform->onEnd.Add(this, [this] {
    // Stopped first, or a pending HideBars would take the bars away again after the end.
    hiding_.Stop();
    ShowBars(true);
    ShowButton(btnReplay);
  });
  movieRectTransform->onFailed.Add(this, &FilmControls::ShowFailure);
}

void FilmControls::Load(const std::string& film) {
  film_ = film;
  hasPicture_ = false;
  failed->SetActive(false);
  // A name without "://" counts as a file and skips the address check. An address that fails the
  // check isn't given to the player and ends in ShowFailure.
  const bool isSafe = film.find("://") == film.npos || MiscUtils::IsSafeAddress(film);
  if (!isSafe) LogUtils::LogError("Not a safe address，异常地址：" + film);
  if (isSafe) movieRectTransform->SetSource(film);
  if (!isSafe || !movieRectTransform->HasSource()) ShowFailure();
}

void FilmControls::ShowFailure() {
  hiding_.Stop();
  ShowBars(true);
  ShowButton(nullptr);
  waiting->SetActive(false);
  failed->SetActive(true);
}

void FilmControls::ShowBars(bool isShown) {
  // Without this, each tap on the ground would play the bars' entry again while they are already
  // there.
  if (isShown == areBarsShown_) return;
  areBarsShown_ = isShown;
  for (const auto& bar : {topAnimation, bottomAnimation}) {
    if (!bar) continue;
    // One step serves both ways; its direction is set before each play.
    bar->pointAnimationList.at(0).foward = isShown;
    bar->PlayPoint(0);
  }
}

void FilmControls::ShowButton(const Ref<SceneObject>& shown) {
  // A null reference matches no button and so hides all three.
  for (const auto& button : {btnPlay, btnPause, btnReplay}) button->SetActive(button == shown);
}

// Ends the earlier wait, so that each call starts the three seconds anew.
void FilmControls::HideBarsSoon() {
  hiding_.Stop();
  hiding_ = Start(HideBars());
}

Routine FilmControls::HideBars() {
  // A finger that is on the slider when the three seconds are over starts the wait again: pressed
  // at second 2 and held until second 5, the bars leave at second 8.
  do {
    co_await Until([this] { return !isDown; });
    co_await RealSeconds(kBarsStay);
  } while (isDown);
  ShowBars(false);
  btnPause->SetActive(false);
}

void FilmControls::ShowControls() {
  if (failed->ActiveSelf()) {
    // Load clears the failure first; if it fails again, Play returns at once for want of a source.
    Load(film_);
    return Play();
  }
  ShowBars(true);
  if (!movieRectTransform->IsPlaying()) return;
  ShowButton(btnPause);
  HideBarsSoon();
}

void FilmControls::Play() {
  if (!movieRectTransform->HasSource()) return;
  movieRectTransform->Play();
  waiting->SetActive(!hasPicture_);
  ShowButton(hasPicture_ ? btnPause : Ref<SceneObject>());
  if (hasPicture_) HideBarsSoon();
}

void FilmControls::Pause() {
  movieRectTransform->Pause();
  waiting->SetActive(false);
  ShowButton(btnPlay);
  hiding_.Stop();
}

void FilmControls::OnFrame() {
  // Checked each frame, so a panel that opens in front stops the film without having to know of
  // it.
  if (movieRectTransform->IsPlaying() && !NodeManager::IsInFront(Host())) Pause();
}

void FilmControls::ShowFrame(int64_t frame) {
  const VideoPlayer& film = *movieRectTransform;
  // True for the first frame after Load while the film plays. The exchange sets hasPicture_ before
  // Play reads it, so this second Play swaps the ring for the pause button and starts the wait
  // that hides the bars.
  if (!std::exchange(hasPicture_, true) && film.IsPlaying()) Play();
  // The range and the total time are set again when the frame count differs, as after loading
  // another film.
  if (playSlider->High() != static_cast<float>(film.FrameCount())) {
    playSlider->SetRange(0, static_cast<float>(film.FrameCount()));
    allTimeTxt->SetText(GetTimeStr(static_cast<int>(film.Length())));
  }
  if (!isDown) playSlider->SetValue(static_cast<float>(frame), false);
  currentTimeTxt->SetText(GetTimeStr(static_cast<int>(film.Time())));
}
