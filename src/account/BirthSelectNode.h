#pragma once
#include "foundation/DateTime.h"
#include "ui/DataContral.h"
#include "ui/Node.h"
#include "ui/ScrollRectChildCenter.h"

// Three wheels for a date of birth:
//
//   BirthSelectNode::OpenNode(Bind(this, &EvaQuestion::SetBirthday), birthday_);
//
// They begin with the one that was chosen before, else (0) with the user's own. `Birthday` turns
// the date into what the server keeps.
class BirthSelectNode : public Node {
  COMPONENT(BirthSelectNode, Node)
 public:
  Ref<SceneObject> confirmBtn;
  Ref<DataContral> yearContral, mouthContral, dayContral;
  Ref<ScrollRectChildCenter> yearCenter, mouthCenter, dayCenter;
  Callback<const DateTime&> chosen;

  static BirthSelectNode* OpenNode(Callback<const DateTime&> chosen, int64_t birthday);
  void Init() override;
  void Open() override;

 private:
  void Show(int64_t birthday);
  void ItemChanged(SceneObject& item, float distance);
  void Confirm();
};
