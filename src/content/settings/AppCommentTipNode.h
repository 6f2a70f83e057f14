#pragma once
#include "ui/Node.h"

// Asks whether the app pleases: on the 5th, 10th and 30th day of training, once a day at most, and
// never again after an answer.
class AppCommentTipNode : public Node {
  COMPONENT(AppCommentTipNode, Node)
 public:
  Ref<SceneObject> GoodBtn, BadBtn, CloseBtn;

  // It may be offered now.
  static bool GetAppCommentStatus();
  static void SetAppCommentStatus();
  // The phone has a store, and a moment that suits: opens it, if it may.
  static void Offer();

  void Init() override;
};
