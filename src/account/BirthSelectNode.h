#pragma once
#include "foundation/DateTime.h"
#include "ui/DataContral.h"
#include "ui/Node.h"
#include "ui/ScrollRectChildCenter.h"

// Three wheels for a date of birth, beginning with the user's own:
//
//   BirthSelectNode::OpenNode(Bind(this, &PersionalDataNode::SetBirthday));
//
// `Birthday` turns the date into what the server keeps.
class BirthSelectNode : public Node {
  COMPONENT(BirthSelectNode, Node)
 public:
  Ref<SceneObject> confirmBtn;
  Ref<DataContral> yearContral, mouthContral, dayContral;
  Ref<ScrollRectChildCenter> yearCenter, mouthCenter, dayCenter;
  Callback<const DateTime&> chosen;

  static BirthSelectNode* OpenNode(Callback<const DateTime&> chosen);
  void Init() override;
  void Open() override;

 private:
  void ItemChanged(SceneObject& item, float distance);
  void Confirm();
};
