#pragma once
#include "ui/Node.h"

// The user's profession, from the table of all:
//
//   ProfessionNode::OpenNode(Bind(this, &PersionalDataNode::SetProfession));
//
// A profession is the id of its name.
class ProfessionNode : public Node {
  COMPONENT(ProfessionNode, Node)
 public:
  Ref<SceneObject> confirmBtn;
  // The pattern of all items, with "Label" and "Icon", and where they go.
  Ref<SceneObject> professionItemPfb, SelectProfessionParent;
  Callback<int> chosen;

  static ProfessionNode* OpenNode(Callback<int> chosen);
  void Init() override;

 private:
  void Fill();
  void Confirm();

  int professionId_ = 0;
};
