#pragma once
#include "engine/controls/Toggle.h"
#include "net/protocol/content.pb.h"
#include "ui/Node.h"
#include "ui/PagedList.h"

// The articles that the user has read, and those that they keep.
class DailyArticleHistoryNode : public Node {
  COMPONENT(DailyArticleHistoryNode, Node)
 public:
  Ref<Toggle> tabRead, tabKept;
  Ref<PagedList> read, kept;

  void Init() override;
  void Open() override;
  // The reader has kept an article, or given it up.
  void ChangeList(const wire::Article& article, bool isAdd);

 private:
  void ShowList();
  Pending RequestArticleDetailHistoryC2S(int page);
  Pending RequestCollectC2S(int page);
};
