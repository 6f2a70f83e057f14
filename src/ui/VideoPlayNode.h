#pragma once
#include <string>

#include "ui/FilmControls.h"
#include "ui/Node.h"

// Plays a film over the whole screen, lengthwise on phones.
//
//   VideoPlayNode::PlayMovieByUrl(url);
//   VideoPlayNode::FullScreenPlayVideo(url, inlineFilm->Frame(), Bind(this, &ArticleNode::GoOn));
class VideoPlayNode : public Node {
  COMPONENT(VideoPlayNode, Node)
 public:
  Ref<FilmControls> controls;
  Ref<SceneObject> btnReduce;
  // Gets the frame that was reached when the user leaves.
  Callback<int64_t> closeCallback;

  // Null when there is nothing to play; the panel then stays open without a film.
  static VideoPlayNode* PlayMovieByUrl(const std::string& url);
  // `clip` is a bundle: "CommonResources/Video/intro".
  static VideoPlayNode* PlayMovieByClip(const std::string& clip);
  static void FullScreenPlayVideo(const std::string& url, int64_t startFrame,
                                  Callback<int64_t> closeCallback);
  void RefreshMovieUI();

  void Init() override;
  void Close(bool isActiveClose = true) override;

 private:
  int64_t startFrame_ = 0;
};
