#pragma once
#include "ui/Node.h"

// Says that it is time for a rest, and after how many hours. The room `net` opens it by name.
class UserRestReminderNode : public Node {
  COMPONENT(UserRestReminderNode, Node)
 public:
  Ref<Text> describe;
  Ref<SceneObject> confirmBtn;

  static void OpenNode(int minutes);
  void Init() override;
};
