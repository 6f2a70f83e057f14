#pragma once
#include "net/protocol/content.pb.h"
#include "ui/Node.h"
#include "ui/RowList.h"
#include "ui/WaitingPage.h"

class ArticleBlocks;

// An article to read: its cover, one column, and at the end something to try today.
class DailyArticleDetailNode : public Node {
  COMPONENT(DailyArticleDetailNode, Node)
 public:
  Ref<Image> cover, seletIcon;
  Ref<Text> MainTitleText, CreateTimeText, ViewCountText, tryTxt;
  Ref<RowList> TagItems;
  Ref<ArticleBlocks> TransItemsParent;
  Ref<Image> tryCard;
  // Behind the buttons, once the text has come up to them.
  Ref<SceneObject> head;
  // What can be done with the article, once it is there.
  Ref<SceneObject> tools;
  Ref<SceneObject> page, shareBtn, btnCollect, shareArticleGuide;
  Ref<WaitingPage> silence;

  static void OpenNode(int id);

  void Init() override;
  void Open() override;
  bool KeepsRestReminder() const override { return true; }
  void RefreshGuideObjStatus();

 private:
  Pending Ask();
  void ShowArticle(const wire::RequestArticleDetail_S2C& reply);
  void ShowCover(const SpriteRef& picture);
  void ShowHead();
  void Collect();
  void Share();

  static int wanted_;
  wire::Article article;
};
