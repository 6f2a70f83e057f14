/*
 * Fills a row with an article and loads its picture. A row can be given another article later, so
 * iconUrl_ says which picture is wanted now and isIconThere_ whether it has arrived. Both
 * SetViewItemData and OnEnable go through LoadIcon, which does nothing once the picture is there.
 */
#include "content/articles/DailyArticlePreviewItem.h"

#include "content/articles/ArticleTag.h"
#include "content/articles/DailyArticleDetailNode.h"
#include "foundation/MiscUtils.h"
#include "foundation/MultilingualManager.h"
#include "foundation/Written.h"
#include "ui/PointerListener.h"

EXPOSE(DailyArticlePreviewItem, ImgIcon, TxtMainTitle, TxtSubTitle, TxtViewCount, TagItems,
       SetViewItemData, ShortCount)

void DailyArticlePreviewItem::OnWake() {
  // The id is read at the tap, so a refilled row opens the article that it shows by then.
  PointerListener::Get(this)->onClick.Add(this, [this] { DailyArticleDetailNode::OpenNode(id_); });
}

void DailyArticlePreviewItem::SetViewItemData(const wire::Article& article) {
  HOTFIX(article);
  constexpr int kSubTitle = 24;
  id_ = article.id();
  TxtMainTitle->SetText(MultilingualManager::GetTextDescribeFromId(article.title()));
  TxtSubTitle->SetText(MiscUtils::ReduceStringToLength(
      MultilingualManager::GetTextDescribeFromId(article.sub_title()), kSubTitle));
  TxtSubTitle->SetActive(!article.sub_title().empty());
  TxtViewCount->SetText(
      MultilingualManager::Format("351000783", ShortCount(article.review_count())));
  ArticleTag::ShowTags(*TagItems, article);
  // Stores the new address and compares the old one. The same address again ends here, which keeps
  // a picture that is already shown.
  if (std::exchange(iconUrl_, article.icon()) == article.icon()) return;
  isIconThere_ = false;
  LoadIcon();
}

// In a list that is hidden it begins when that is shown.
void DailyArticlePreviewItem::LoadIcon() {
  if (isIconThere_ || iconUrl_.empty()) return;
  (void)Start(MiscUtils::DownloadImage(
      iconUrl_,
      Bind(this, [this, url = iconUrl_](const SpriteRef& picture) { SetIcon(url, picture); })));
}

// Unless the row has got another article meanwhile.
void DailyArticlePreviewItem::SetIcon(const std::string& url, const SpriteRef& picture) {
  if (!picture || url != iconUrl_) return;
  isIconThere_ = true;
  ImgIcon->SetSprite(picture);
  ImgIcon->SetColor({1, 1, 1, 1});
}

std::string DailyArticlePreviewItem::ShortCount(int64_t count) {
  return Written::Count(count, 10'000, 1);
}
