/*
 * Shows two paged lists of articles, of which one toggle decides the visible one. Opening starts
 * both; each asks for its pages through AskPage, and the replies are added to the list that asked.
 * ChangeList alters the kept list on the spot, without another request.
 */
#include "content/articles/DailyArticleHistoryNode.h"

#include "content/articles/DailyArticlePreviewItem.h"
#include "net/MessageProcessor.h"

EXPOSE(DailyArticleHistoryNode, tabRead, tabKept, read, kept, ChangeList)

void DailyArticleHistoryNode::Init() {
  HOTFIX();
  Node::Init();
  // ShowList looks at this toggle alone, so the other needs no listener.
  tabKept->onChanged.Add(this, [this](bool) { ShowList(); });
}

void DailyArticleHistoryNode::Open() {
  HOTFIX();
  Node::Open();
  // Both are asked for at once, so that neither tab has to wait.
  for (const auto& list : {read, kept}) list->SetActive(true);
  read->Start(this, &DailyArticleHistoryNode::RequestArticleDetailHistoryC2S);
  kept->Start(this, &DailyArticleHistoryNode::RequestCollectC2S);
  // Comes last, since it hides one of the lists that were just made active for their start.
  ShowList();
}

void DailyArticleHistoryNode::ShowList() {
  read->SetActive(!tabKept->IsOn());
  kept->SetActive(tabKept->IsOn());
}

namespace {
// The caller names the reply, the request is deduced. Both pairs of messages have the same field
// names, which lets one template serve them.
template <class Reply, class Request>
Pending AskPage(DailyArticleHistoryNode* node, Request request, int page, PagedList& list) {
  request.set_page(page);
  request.set_page_count(PagedList::PageSize);
  // The list is held by reference, so it must outlive the request.
  const auto add = [&list](const Reply& reply) {
    list.AddPage(reply.page(), reply.article(), &wire::Article::id,
                 &DailyArticlePreviewItem::SetViewItemData);
  };
  return ::Request<Reply>(node, request, add);
}
}  // namespace

Pending DailyArticleHistoryNode::RequestArticleDetailHistoryC2S(int page) {
  return AskPage<wire::RequestArticleDetailHistory_S2C>(
      this, wire::RequestArticleDetailHistory_C2S(), page, *read);
}

Pending DailyArticleHistoryNode::RequestCollectC2S(int page) {
  return AskPage<wire::RequestArticleDetailCollection_S2C>(
      this, wire::RequestArticleDetailCollection_C2S(), page, *kept);
}

void DailyArticleHistoryNode::ChangeList(const wire::Article& article, bool isAdd) {
  HOTFIX(article, isAdd);
  if (isAdd)
    kept->PutFirst(article, &wire::Article::id, &DailyArticlePreviewItem::SetViewItemData);
  else
    kept->Remove(std::to_string(article.id()));
}
