/*
 * Fills a row of article previews from a page reply, once on waking from the remembered one and
 * again whenever a discover tab above it gets a new one.
 */
#include "content/articles/ArticleCards.h"

#include "content/articles/DailyArticlePreviewItem.h"
#include "home/LastReply.h"
#include "home/tabs/DisCoverPanl.h"

EXPOSE(ArticleCards, title, unknown, cards)

void ArticleCards::OnWake() {
  if (auto* tab = Host().GetAbove<DisCoverPanl>()) tab->articles.Add(this, &ArticleCards::Show);
  wire::RequestFindPageInfo_S2C last;
  if (LastReply::Read(last)) Show(last);
}

void ArticleCards::Show(const wire::RequestFindPageInfo_S2C& reply) {
  unknown->SetActive(false);
  // An empty reply takes the heading away too.
  title->SetActive(!reply.article().empty());
  cards->SetActive(true);
  cards->Show(reply.article(), &wire::Article::id, &DailyArticlePreviewItem::SetViewItemData);
}
