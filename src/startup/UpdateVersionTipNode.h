#pragma once
#include <string>

#include "ui/Node.h"

// Offers a new version of the app that the user may skip. At the start each version is offered
// once, and whoever closes this goes on with the version that is there.
class UpdateVersionTipNode : public Node {
  COMPONENT(UpdateVersionTipNode, Node)
 public:
  Ref<Text> updateTitleTxt, updateContentTxt;
  Ref<SceneObject> btnUpdate, notes;
  std::string version, size;

  // Without a version, as from the about page, it always answers: with this or with a toast.
  static void OpenNode(const std::string& version = {});

  void Init() override;
  void Close(bool isActiveClose = true) override;
};
