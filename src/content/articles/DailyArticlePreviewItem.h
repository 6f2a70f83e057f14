#pragma once
#include "net/protocol/content.pb.h"
#include "ui/RowList.h"

// An article in a list. A tap opens it.
class DailyArticlePreviewItem : public Component {
  COMPONENT(DailyArticlePreviewItem, Component)
 public:
  Ref<Image> ImgIcon;
  Ref<Text> TxtMainTitle, TxtSubTitle, TxtViewCount;
  Ref<RowList> TagItems;

  void SetViewItemData(const wire::Article& article);
  void OnWake() override;
  void OnEnable() override { LoadIcon(); }

  // 12345 is 1.2 and the word for ten thousands, or 12.3K.
  static std::string ShortCount(int64_t count);

 private:
  void LoadIcon();
  void SetIcon(const std::string& url, const SpriteRef& picture);
  int id_ = 0;
  std::string iconUrl_;
  bool isIconThere_ = false;
};
