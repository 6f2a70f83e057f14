/*
 * Swaps pages under the manager's object and remembers the names that lead back. OpenPageAc runs
 * through CreatePage, which builds the new object first, then destroys the old page and notes the
 * new name, and only after that makes the new page current and calls its Init. currentPage belongs
 * to the component, while pageHistory and the node state are static, so OnDestroy resets them by
 * hand.
 */
#include "ui/PageManager.h"

#include "engine/template/Template.h"
#include "foundation/LogUtils.h"
#include "foundation/Notice.h"
#include "ui/InputUtils.h"
#include "ui/TipManager.h"
#include "ui/UIEvents.h"
#include "ui/UIUtils.h"

EXPOSE(PageManager, Instance, currentPage, CreatePage, OpenPageAc, OpenLastPage, pageHistory,
       (OpenPage, std::string_view), DestroyCurrentPage, DestroyPage)

std::vector<std::string> PageManager::pageHistory;

PageManager& PageManager::Instance() { return *Stage::Pages().GetOrAdd<PageManager>(); }

void PageManager::OnWake() {
  Notice::show = [](std::string_view textId, bool isAlert, Action again) {
    // Read before `again` is moved into OpenTip: afterwards its content can't be relied on.
    const bool canTryAgain = isAlert && again;
    TipManager::OpenTip(isAlert ? TipType::AlertTip : TipType::SimpleTip, textId, 0,
                        std::move(again));
    if (canTryAgain) TipManager::NameSure("900500119");
  };
}

void PageManager::OnFrame() { InputUtils::GetTouchEscape(); }

void PageManager::OnDestroy() {
  Notice::show = nullptr;
  pageHistory.clear();
  NodeManager::ClearNodeHistory();
  NodeManager::currentNode = nullptr;
  InputUtils::ProhibitDeviceBack = InputUtils::quitTipShow = false;
}

// Without a dot rfind gives npos and substr keeps the whole rest: "Shop/ShopPage" and
// "Shop/ShopPage.x" both give "ShopPage".
std::string PageManager::NameOf(std::string_view path) {
  path.remove_prefix(path.rfind('/') + 1);  // from the start when there is none
  return std::string(path.substr(0, path.rfind('.')));
}

SceneObject* PageManager::Instantiate(const std::string& path, SceneObject* parent,
                                      BundleRef& sprites) {
  BundleManager& bundles = BundleManager::Instance();
  SceneObject* object = nullptr;
  if (Template::Exists(path)) {
    object = bundles.GetGameObjectByUI(path, parent);
  } else {
    // For "Page/Shop" this is "Page/Shop/Prefab/Shop". Only this branch fills `sprites`.
    const std::string inFolder = path + "/Prefab/" + NameOf(path);
    sprites = bundles.GetSpriteBundle("DefaultLoad", path);
    object = bundles.GetGameObjectByUI(inFolder, parent);
    if (!object) LogUtils::LogError("找不到路径: " + inFolder);
  }
  if (object) UIUtils::AttachAndReset(object, parent);
  return object;
}

Page* PageManager::OpenPageAc(std::string_view pagePath) {
  const Ref<Page> before = currentPage, page = CreatePage(pagePath);
  if (!page) return nullptr;
  page->Host().SetFirst();
  page->Open();
  // Asked again, since the Ref is empty if Open has destroyed the page. A page that was current
  // already gets no second music event.
  if (page && page != before)
    UIEvents::pageMusic(NameOf(pagePath), DefaultPageDirectoryPath + ("/" + std::string(pagePath)));
  return page.Get();
}

Page* PageManager::CreatePage(std::string_view pagePath) {
  if (pagePath.empty()) return nullptr;
  const std::string name = NameOf(pagePath);
  if (currentPage && currentPage->Name() == name) return currentPage.Get();
  if (auto* first = Host().GetBelow<Page>(); first && first->Name() == pagePath) return first;

  const std::string directory = DefaultPageDirectoryPath + ("/" + std::string(pagePath));
  BundleRef sprites;
  // Built while the old page still stands: if this or the search for the Page fails, the current
  // page and the history stay as they were.
  SceneObject* object = Instantiate(directory, &Host(), sprites);
  if (!object) return nullptr;
  auto* page = FindOrAdd<Page>(*object);
  if (!page) {
    LogUtils::Log("找不到预制体上包含的Page组件: " + name, true);
    object->Destroy();
    return nullptr;
  }
  page->InitData(std::move(sprites), directory);
  DestroyCurrentPage(name);
  currentPage = page;
  page->Init();
  return page;
}

void PageManager::DestroyCurrentPage(std::string_view newPageName) {
  if (currentPage) {
    DestroyPage(currentPage.Get());
    NodeManager::ClearNodeHistory();
  }
  RefreshHistory(newPageName);
}

void PageManager::DestroyPage(Page* page) {
  const Ref<Page> closed = page;
  page->Close();
  // The Ref tells whether the page has survived its own Close; the bare pointer could dangle here.
  if (closed) closed->Host().Destroy();
}

void PageManager::RefreshHistory(std::string_view type) {
  // Going back to an earlier page cuts off what came after it: with A, B, C noted, opening B
  // leaves A, B.
  const auto at = std::find(pageHistory.begin(), pageHistory.end(), type);
  if (at == pageHistory.end() || at + 1 == pageHistory.end())
    pageHistory.emplace_back(type);
  else
    pageHistory.erase(at + 1, pageHistory.end());
}

void PageManager::OpenLastPage() {
  // Copied, because opening changes pageHistory while the name is still being read.
  if (pageHistory.size() > 1) OpenPageAc(std::string(pageHistory[pageHistory.size() - 2]));
}

Routine PageManager::ShowBarsOf(Ref<Node> node) {
  co_await EndOfFrame();
  if (node) node->ApplySystemBars();
}

Routine PageManager::TellPanelOnTop() {
  co_await EndOfFrame();
  // Looked up after the wait, so that panels opened or closed within this frame count.
  Node* top = NodeManager::GetLastNode(false);
  if (!top) co_return;
  top->RestoreSystemBars();
  UIEvents::panelOnTopAgain(*top);
}
