/*
 * Opens a floating panel and plays a film in it from an address or out of a bundle.
 * FullScreenPlayVideo builds on PlayMovieByUrl: it offers btnReduce instead of the close button,
 * moves to the start frame and keeps the callback, to which Close hands the frame that was
 * reached.
 */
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
  // A bundle that gave no bytes shows here, since nothing has set a source.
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
  node->startFrame_ = startFrame;
  if (startFrame > 0) node->controls->movieRectTransform->Seek(startFrame);
}

void VideoPlayNode::Init() {
  Node::Init();
  RefreshMovieUI();
  PointerListener::SetClick(btnReduce, this, [this] { Close(); });
}

// A machine that can't be turned shows the film upright, as wide as its screen.
void VideoPlayNode::RefreshMovieUI() {
  const bool isTurned = Device::Current().IsHandheld();
  const Vec2 canvas = Stage::CanvasSize();
  main->SetAngle(isTurned ? -90 : 0);
  // The sides are swapped before the turn: on a canvas of 1080 by 1920 the film gets 1920 by 1080,
  // which covers the canvas once it is turned by 90 degrees.
  main->SetSize(isTurned ? Vec2{canvas.y, canvas.x} : canvas);
}

void VideoPlayNode::Close(bool isActiveClose) {
  // Whoever leaves before the first picture is where they came from.
  const VideoPlayer& film = *controls->movieRectTransform;
  const int64_t frame = film.GetSprite() ? film.Frame() : startFrame_;
  // The callback is taken out before it is called, so closing again from within it reports nothing
  // twice. A close with isActiveClose false leaves it uncalled.
  if (isActiveClose) std::exchange(closeCallback, nullptr)(frame);
  Node::Close(isActiveClose);
}
