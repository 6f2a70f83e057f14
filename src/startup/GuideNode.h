#pragma once
#include <string>

#include "ui/Node.h"
#include "ui/PanelScrollRectCenter.h"

// Greets who starts the app for the first time: a few pages to swipe through, whose pictures move
// in as each page arrives, and a button that leads on from every one of them.
class GuideNode : public Node {
  COMPONENT(GuideNode, Node)
 public:
  Ref<PanelScrollRectCenter> panelView;
  // The dots, named like the pages.
  Ref<SceneObject> tips;
  // The film's button is there when the setting "introMovie" names its address.
  Ref<SceneObject> btnPlayMovie, btnEnter;
  std::string version;

  static void OpenGuideNode(const std::string& version);
  void Init() override;

 private:
  void ShowPage(SceneObject& page);
};
