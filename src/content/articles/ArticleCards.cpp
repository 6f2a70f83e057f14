#include "content/articles/ArticleCards.h"

#include "content/articles/DailyArticlePreviewItem.h"
#include "home/LastReply.h"
#include "home/tabs/DisCoverPanl.h"

EXPOSE(ArticleCards, title, cards)

void ArticleCards::OnWake() {
  if (auto* tab = Host().GetAbove<DisCoverPanl>()) tab->articles.Add(this, &ArticleCards::Show);
  wire::RequestFindPageInfo_S2C last;
  if (LastReply::Read(last)) Show(last);
}

void ArticleCards::Show(const wire::RequestFindPageInfo_S2C& reply) {
  title->SetActive(!reply.article().empty());
  cards->Show(reply.article(), &wire::Article::id, &DailyArticlePreviewItem::SetViewItemData);
}
