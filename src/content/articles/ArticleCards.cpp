#include "content/articles/ArticleCards.h"

#include "content/articles/DailyArticlePreviewItem.h"
#include "home/LastReply.h"
#include "net/MessageProcessor.h"

EXPOSE(ArticleCards, title, cards)

void ArticleCards::OnWake() {
  Listen<wire::RequestFindPageInfo_S2C>(this, [this](const wire::RequestFindPageInfo_S2C& reply) {
    LastReply::Keep(reply);
    Show(reply);
  });
  wire::RequestFindPageInfo_S2C last;
  if (LastReply::Read(last)) Show(last);
}

void ArticleCards::Show(const wire::RequestFindPageInfo_S2C& reply) {
  title->SetActive(!reply.article().empty());
  cards->Show(reply.article(), &wire::Article::id, &DailyArticlePreviewItem::SetViewItemData);
}
