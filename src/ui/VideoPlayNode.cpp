#include "ui/VideoPlayNode.h"

#include "foundation/device/Device.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"

EXPOSE(VideoPlayNode, controls, btnReduce, closeCallback, RefreshMovieUI, PlayMovieByUrl,
       PlayMovieByClip, FullScreenPlayVideo)

VideoPlayNode* VideoPlayNode::PlayMovieByUrl(const std::string& url) {
  auto* node = NodeManager::OpenFloatNode<VideoPlayNode>();
  if (!node || url.empty()) return nullptr;
  node->controls->Load(url);
  node->controls->Play();
  return node;
}

VideoPlayNode* VideoPlayNode::PlayMovieByClip(const std::string& clip) {
  auto* node = NodeManager::OpenFloatNode<VideoPlayNode>();
  if (!node) return nullptr;
  VideoPlayer& film = *node->controls->movieRectTransform;
  if (auto bytes = BundleManager::Instance().GetBundleBytes(clip))
    film.SetSource(std::move(*bytes), clip);
  if (!film.HasSource()) return nullptr;
  node->controls->Play();
  return node;
}

void VideoPlayNode::FullScreenPlayVideo(const std::string& url, int64_t startFrame,
                                        Callback<int64_t> closeCallback) {
  VideoPlayNode* node = PlayMovieByUrl(url);
  if (!node) return;
  if (node->btnClose) node->btnClose->SetActive(false);
  node->btnReduce->SetActive(true);
  node->closeCallback = std::move(closeCallback);
  if (startFrame > 0) node->controls->movieRectTransform->Seek(startFrame);
}

void VideoPlayNode::Init() {
  Node::Init();
  RefreshMovieUI();
  PointerListener::SetClick(btnReduce, this, &VideoPlayNode::Reduce);
}

// A machine that can't be turned shows the film upright, as wide as its screen.
void VideoPlayNode::RefreshMovieUI() {
  const bool isTurned = Device::Current().IsHandheld();
  const Vec2 canvas = Stage::CanvasSize();
  main->SetAngle(isTurned ? -90 : 0);
  main->SetSize(isTurned ? Vec2{canvas.y, canvas.x} : canvas);
}

void VideoPlayNode::Reduce() {
  closeCallback(controls->movieRectTransform->Frame());
  Close();
}
