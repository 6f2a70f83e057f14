#include "ui/VideoPlayNode.h"

#include "foundation/device/Device.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"
#include "ui/UIUtils.h"

EXPOSE(VideoPlayNode, topAnimation, bottomAnimation, movieRectTransform, playSlider, btnPlay,
       btnPause, btnReplay, btnReduce, currentTimeTxt, allTimeTxt, closeCallback, GetTimeStr,
       RefreshMovieUI, PlayMovieByUrl, PlayMovieByClip, FullScreenPlayVideo)

namespace {
constexpr float kBarsStay = 3;
}

VideoPlayNode* VideoPlayNode::PlayMovieByUrl(const std::string& url) {
  auto* node = NodeManager::OpenFloatNode<VideoPlayNode>();
  if (!node || url.empty()) return nullptr;
  node->videoPlayer->SetSource(url);
  node->videoPlayer->Play();
  return node;
}

VideoPlayNode* VideoPlayNode::PlayMovieByClip(const std::string& clip) {
  auto* node = NodeManager::OpenFloatNode<VideoPlayNode>();
  if (!node) return nullptr;
  if (auto film = BundleManager::Instance().GetBundleBytes(clip))
    node->videoPlayer->SetSource(std::move(*film), clip);
  if (!node->videoPlayer->HasSource()) return nullptr;
  node->videoPlayer->Play();
  return node;
}

void VideoPlayNode::FullScreenPlayVideo(const std::string& url, int64_t startFrame,
                                        Callback<int64_t> closeCallback) {
  VideoPlayNode* node = PlayMovieByUrl(url);
  if (!node) return;
  if (node->btnClose) node->btnClose->SetActive(false);
  node->btnReduce->SetActive(true);
  node->closeCallback = std::move(closeCallback);
  if (startFrame > 0) node->videoPlayer->Seek(startFrame);
}

std::string VideoPlayNode::GetTimeStr(int time) {
  return time < 3600 ? UIUtils::GetTimeStrToMS(time) : UIUtils::GetTimeStrToHMS(time);
}

void VideoPlayNode::Init() {
  Node::Init();
  videoPlayer = movieRectTransform->Get<VideoPlayer>();
  RefreshMovieUI();
  PointerListener::SetClick(maskLayer, this, &VideoPlayNode::ShowControls);
  PointerListener::SetClick(btnPlay, this, &VideoPlayNode::Play);
  PointerListener::SetClick(btnPause, this, &VideoPlayNode::Pause);
  PointerListener::SetClick(btnReplay, this, &VideoPlayNode::Play);
  PointerListener::SetClick(btnReduce, this, &VideoPlayNode::Reduce);
  PointerListener* finger = PointerListener::Get(playSlider);
  finger->onDown.Add(this, [this] { isDown = true; });
  finger->onUp.Add(this, [this] { isDown = false; });
  playSlider->onDone.Add(this,
                         [this] { videoPlayer->Seek(static_cast<int64_t>(playSlider->Value())); });
  videoPlayer->onFrame.Add(this, &VideoPlayNode::ShowFrame);
  videoPlayer->onEnd.Add(this, [this] {
    delayCloseTopCoroutine.Stop();
    ShowBars(true);
    ShowButton(btnReplay);
  });
}

// A machine that can't be turned shows the film upright, as wide as its screen.
void VideoPlayNode::RefreshMovieUI() {
  const bool isTurned = Device::Current().IsHandheld();
  const Vec2 canvas = Stage::CanvasSize();
  main->SetAngle(isTurned ? -90 : 0);
  main->SetSize(isTurned ? Vec2{canvas.y, canvas.x} : canvas);
}

// ---- The controls -------------------------------------------------------------------------------

void VideoPlayNode::Open() {
  Node::Open();
  ShowButton(btnPause);
  HideBarsSoon();
}

void VideoPlayNode::ShowBars(bool isShown) {
  if (isShown == areBarsShown_) return;
  areBarsShown_ = isShown;
  for (const auto& bar : {topAnimation, bottomAnimation}) {
    bar->pointAnimationList.at(0).foward = isShown;
    bar->PlayPoint(0);
  }
}

void VideoPlayNode::ShowButton(const Ref<SceneObject>& shown) {
  for (const auto& button : {btnPlay, btnPause, btnReplay}) button->SetActive(button == shown);
}

void VideoPlayNode::HideBarsSoon() {
  delayCloseTopCoroutine.Stop();
  delayCloseTopCoroutine = Start(DelayCloseTop());
}

Routine VideoPlayNode::DelayCloseTop() {
  co_await RealSeconds(kBarsStay);
  ShowBars(false);
  btnPause->SetActive(false);
}

void VideoPlayNode::ShowControls() {
  ShowBars(true);
  if (!videoPlayer->IsPlaying()) return;
  ShowButton(btnPause);
  HideBarsSoon();
}

void VideoPlayNode::Play() {
  videoPlayer->Play();
  ShowButton(btnPause);
  HideBarsSoon();
}

void VideoPlayNode::Pause() {
  videoPlayer->Pause();
  ShowButton(btnPlay);
  delayCloseTopCoroutine.Stop();
}

void VideoPlayNode::Reduce() {
  closeCallback(videoPlayer->Frame());
  Close();
}

void VideoPlayNode::ShowFrame(int64_t frame) {
  if (playSlider->High() != static_cast<float>(videoPlayer->FrameCount())) {
    playSlider->SetRange(0, static_cast<float>(videoPlayer->FrameCount()));
    allTimeTxt->SetText(GetTimeStr(static_cast<int>(videoPlayer->Length())));
  }
  if (!isDown) playSlider->SetValue(static_cast<float>(frame), false);
  currentTimeTxt->SetText(GetTimeStr(static_cast<int>(videoPlayer->Time())));
}
