#pragma once
#include "ui/Node.h"

// Says that the report on the year is there, and leads to it. Like the rest reminder it waits until
// the user is done with what they do.
class AnnalsMessageTipNode : public Node {
  COMPONENT(AnnalsMessageTipNode, Node)
 public:
  Ref<SceneObject> confirmBtnClick;

  // From now on it opens by itself when the server announces the report.
  static void Connect();
  void Init() override;
};
