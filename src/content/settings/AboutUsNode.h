#pragma once
#include "ui/Node.h"

// The app's version, its terms, and how to reach the people behind it.
class AboutUsNode : public Node {
  COMPONENT(AboutUsNode, Node)
 public:
  Ref<SceneObject> btnAgreement, btnPrivacy, btnCheckVerion, btnQQ, btnWechat, iconBtn;
  Ref<Text> currentVersion;

  void Init() override;

 private:
  // Takes the contact along on the clipboard.
  Routine Contact(std::string number, bool isInstalled, std::string copied, bool isWechat);
  int count = 0;
};
