/*
 * Opens the main page, hands the chosen tab on to its MainNode, and makes objects from the prefabs
 * of the current page.
 */
#include "home/MainPage.h"

#include "foundation/EternalGameObject.h"
#include "home/MainNode.h"
#include "ui/PageManager.h"

EXPOSE(MainPage, (OpenMainPage, int), GetPanl)

void MainPage::OpenMainPage(int tabIndex) {
  if (!PageManager::Instance().OpenPage<MainPage>()) return;
  // A MainNode that is already there is kept and only told the tab.
  auto* node = NodeManager::GetNode<MainNode>();
  if (!node) node = NodeManager::OpenNode<MainNode>(true, true);
  if (node) node->OpenMainNode(tabIndex);
}

SceneObject* MainPage::GetPanl(std::string_view name) {
  const auto& page = PageManager::Instance().currentPage;
  return page ? page->OpenPrefab(name) : nullptr;
}

void MainPage::Close() {
  Page::Close();
  EternalGameObject::code.clear();
}
