#pragma once
#include "net/protocol/training.pb.h"
#include "ui/RowList.h"

// The newest articles, as the discover tab gets them. Elsewhere those that it got last.
class ArticleCards : public Component {
  COMPONENT(ArticleCards, Component)
 public:
  Ref<SceneObject> title;
  // Holds their place until they are known.
  Ref<SceneObject> unknown;
  Ref<RowList> cards;
  void OnWake() override;

 private:
  void Show(const wire::RequestFindPageInfo_S2C& reply);
};
