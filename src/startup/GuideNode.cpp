/*
 * Shows the introduction and then hands the version it was opened with to StartPage, whose last
 * step begins at btnEnter. Where the node can't be opened, OpenGuideNode begins that step itself,
 * so that the start goes on.
 */
#include "startup/GuideNode.h"

#include "engine/controls/Toggle.h"
#include "foundation/Settings.h"
#include "startup/StartPage.h"
#include "ui/CommonAnimation.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"
#include "ui/VideoPlayNode.h"

EXPOSE(GuideNode, panelView, tips, btnPlayMovie, btnEnter, version)

void GuideNode::OpenGuideNode(const std::string& version) {
  if (auto* node = NodeManager::OpenFloatNode<GuideNode>())
    node->version = version;
  else if (StartPage::Instance)
    StartPage::Instance->VersionUpdateFinish(version);
}

void GuideNode::Init() {
  Node::Init();
  panelView->onItemChanged.Add(this, &GuideNode::ShowPage);
  const std::string movie = Settings::Get("introMovie");
  btnPlayMovie->SetActive(!movie.empty());
  PointerListener::Get(btnPlayMovie)->onClick.Add(this, [movie] {
    VideoPlayNode::PlayMovieByUrl(movie);
  });
  // The version is read at the click, since OpenGuideNode sets it only after the node has been
  // opened.
  PointerListener::Get(btnEnter)->onClick.Add(this, [this] {
    if (StartPage::Instance) StartPage::Instance->VersionUpdateFinish(version);
  });
}

void GuideNode::ShowPage(SceneObject& page) {
  for (SceneObject* other : panelView->content->Children())
    for (CommonAnimation* animation : other->GetAllBelow<CommonAnimation>()) {
      animation->Init();  // also for those that come later
      if (other == &page) animation->Play();
    }
  // Page and dot are matched by name; a page without a dot leaves the dots as they are.
  if (SceneObject* dot = tips->Find(page.Name())) dot->Get<Toggle>()->SetOn(true);
}
