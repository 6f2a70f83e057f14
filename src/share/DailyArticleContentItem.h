#pragma once
#include <functional>
#include <string>

#include "engine/Engine.h"
#include "net/protocol/content.pb.h"
#include "ui/FilmControls.h"

class RowList;

// A film between the blocks of an article: it waits for the user, and can fill the screen.
class DailyArticeContentVideo : public FilmControls {
  COMPONENT(DailyArticeContentVideo, FilmControls)
 public:
  Ref<SceneObject> btnEnlarge;
  void Init(const std::string& videoUrl);
  void OnWake() override;

 private:
  void Enlarge();
  std::string currentVideoUrl;
};

// A block of an article, a question, an answer or a message: a text, a picture or a film, as wide
// as its column. A picture may lead somewhere; `linkTapped` says where to.
class DailyArticleContentItem : public Component {
  COMPONENT(DailyArticleContentItem, Component)
 public:
  Ref<Text> ContentText;
  Ref<Image> ContentImage;
  Ref<DailyArticeContentVideo> contentVideoPlayer;
  static Event<const wire::SchemaItem&> linkTapped;
  // Shows where a link leads in the place of its picture, as a card below the block. None where it
  // gives none.
  static std::function<SceneObject*(const wire::SchemaItem&, SceneObject& block)> makeLink;

  // `isPlain`: what users have written, never one of the app's own texts.
  void SetContent(const wire::ArticleContentItem& content, bool isPlain = false);
  void OnWake() override;

 private:
  void ShowPicture(const SpriteRef& picture);
  wire::ArticleContentItem content_;
  Ref<SceneObject> link_;
};

// The blocks below each other:
//
//   <Use name="blocks" template="Prefab/Share/ArticleBlocks" width="968"/>
//
//   blocks->Show(article.items());
class ArticleBlocks : public Component {
  COMPONENT(ArticleBlocks, Component)
 public:
  using Items = google::protobuf::RepeatedPtrField<wire::ArticleContentItem>;
  void Show(const Items& items, bool isPlain = false);
};
