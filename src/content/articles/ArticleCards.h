#pragma once
#include "net/protocol/training.pb.h"
#include "ui/RowList.h"

// The newest articles, for any page: `<Use template="Prefab/Content/ArticleCards"/>`. They come
// with the answer to `RequestFindPageInfo`.
class ArticleCards : public Component {
  COMPONENT(ArticleCards, Component)
 public:
  Ref<SceneObject> title;
  Ref<RowList> cards;
  void OnWake() override;

 private:
  void Show(const wire::RequestFindPageInfo_S2C& reply);
};
