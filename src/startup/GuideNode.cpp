#include "startup/GuideNode.h"

#include "engine/controls/Toggle.h"
#include "foundation/Settings.h"
#include "startup/StartPage.h"
#include "ui/CommonAnimation.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"

EXPOSE(GuideNode, panelView, tips, btnPlayMovie, btnEnter, version)

std::function<void(const std::string& url)> GuideNode::playMovie;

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
  btnPlayMovie->SetActive(playMovie && !movie.empty());
  PointerListener::Get(btnPlayMovie)->onClick.Add(this, [movie] { playMovie(movie); });
  PointerListener::Get(btnEnter)->onClick.Add(this, [this] {
    if (StartPage::Instance) StartPage::Instance->VersionUpdateFinish(version);
  });
}

void GuideNode::ShowPage(SceneObject& page) {
  for (SceneObject* other : panelView->content->Children())
    for (CommonAnimation* animation : other->GetAllBelow<CommonAnimation>())
      other == &page ? animation->Play() : animation->Init();
  if (SceneObject* dot = tips->Find(page.Name())) dot->Get<Toggle>()->SetOn(true);
}
