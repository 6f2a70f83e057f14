/*
 * Looks panels up in the page manager's tree each time, so the tree is the register; nodeHistory
 * and currentNode are kept beside it. Opening reuses a panel of that name or makes one under the
 * current page, runs its Open and plays the enter animation. Only then does it close the panel
 * that is replaced, record the new one and make it current; until then replaced_ remembers who has
 * to go. A panel's own code may close panels on the way, which Ref and Survives serve to notice.
 */
#include "ui/NodeManager.h"

#include "foundation/LogUtils.h"
#include "ui/PageManager.h"
#include "ui/TouchBlocker.h"
#include "ui/UISwitchAnimation.h"

EXPOSE_RECORD(NodeManager, nodeHistory, currentNode, (OpenNode, std::string_view),
              (OpenNode, std::string_view, std::string_view, bool, bool, bool),
              (OpenFloatNode, std::string_view),
              (OpenFloatNode, std::string_view, std::string_view), (GetNode, std::string_view),
              (GetLastNode, bool), (GetLastNode, bool, bool), (CloseNode, std::string_view),
              (CloseNode, std::string_view, bool), RefreshHistory, ClearNodeHistory,
              DontDestroyAtChangePage)

std::vector<Ref<Node>> NodeManager::nodeHistory;
Ref<Node> NodeManager::currentNode;

namespace {

// "Type, SomePanel" and "Folder/SomePanel.xml" both mean "SomePanel".
std::string NormalName(std::string_view name) {
  // "Type, SomePanel, Other" loses what comes before the first comma and after the second, which
  // leaves " SomePanel" for the trim below.
  if (const size_t comma = name.find(','); comma != std::string_view::npos) {
    name.remove_prefix(comma + 1);
    name = name.substr(0, name.find(','));
  }
  // In a name of blanks only the search gives npos; the cap turns that into an empty name.
  name.remove_prefix(std::min(name.find_first_not_of(' '), name.size()));
  return PageManager::NameOf(name);
}

std::vector<Node*> AllNodes() { return PageManager::Instance().Host().GetAllBelow<Node>(); }

}  // namespace

Node* NodeManager::OpenNode(std::string_view nodePath, std::string_view directoryPath,
                            bool isAutoPlayEnter, bool isCloseLastNode, bool isAddToRecord) {
  return OpenNodeAc(nodePath, directoryPath, isAutoPlayEnter, isCloseLastNode, isAddToRecord);
}

Node* NodeManager::OpenFloatNode(std::string_view nodePath, std::string_view directoryPath) {
  return OpenNodeAc(nodePath, directoryPath, true, false, false);
}

void NodeManager::CallOpener(std::string_view opener, std::span<const engine::Value> arguments) {
  // Without a dot the whole string is the class and the method is OpenNode.
  const size_t dot = opener.find('.');
  const std::string_view method = dot == opener.npos ? "OpenNode" : opener.substr(dot + 1);
  const TypeInfo* panel = TypeInfo::ByName(opener.substr(0, dot));
  const Member* open = panel ? panel->Find(method) : nullptr;
  const auto report = [&](const std::string& what) {
    Log::Error("NodeManager::Open(" + std::string(opener) + "): " + what);
  };
  if (!panel) return report("there is no such class");
  if (!open || !open->call || !open->isStatic)
    return report("it exposes no static " + std::string(method));
  try {
    // Arguments that don't fit end up in the log and don't reach the caller as an exception.
    open->For(arguments).call(nullptr, arguments);
  } catch (const engine::BadValue& fault) {
    report(fault.what());
  }
}

Node* NodeManager::OpenNodeAc(std::string_view nodePath, std::string_view directoryPath,
                              bool isAutoPlayEnter, bool isCloseLastNode, bool isAddToRecord) {
  // Has to be found before CreateNode, after which the new panel could be the topmost one itself.
  const Ref<Node> last = isCloseLastNode ? GetReplaceable() : nullptr;
  Node* node = CreateNode(nodePath, directoryPath);
  // A panel that is still moving is handed back as it is, without a second Open or a change of
  // order.
  if (!node || (node->animationMian && node->animationMian->IsPlaying())) return node;
  const Ref<Node> opened = node;
  node->Host().SetLast();
  // A panel that was visible before and closes itself in Open may leave with its animation; a new
  // one goes at once.
  if (!node->Survives(&Node::Open, node->IsActive())) return nullptr;
  if (node->Host().TouchMode() != Touch::None) TouchBlocker::TakeSecondTap();
  // Asked for again, it is no longer one that goes.
  for (Node* other : AllNodes())
    if (other->replaced_ == node) other->replaced_ = nullptr;
  // A panel asked for while it is on top would be its own predecessor and close itself.
  node->replaced_ = last == node ? nullptr : last;
  // Reads replaced_ only when the animation has ended, as the older panel may have been asked for
  // again meanwhile.
  const auto entered = [=] {
    CloseLastNodeAndRefreshData(isCloseLastNode, node, node->replaced_.Get(), isAddToRecord);
  };
  if (isAutoPlayEnter)
    node->PlayAnimation(true, Bind(node, entered));
  else
    entered();
  return opened.Get();
}

Node* NodeManager::CreateNode(std::string_view nodePath, std::string_view directoryPath) {
  if (nodePath.empty()) return nullptr;
  if (Node* node = GetNode(nodePath)) return node;
  PageManager& pages = PageManager::Instance();
  if (!pages.currentPage) {
    LogUtils::LogError("No page for the panel " + std::string(nodePath));
    return nullptr;
  }
  const std::string path = std::string(directoryPath) + "/" + std::string(nodePath);
  BundleRef sprites;
  SceneObject* object = PageManager::Instantiate(path, &pages.currentPage->Host(), sprites);
  if (!object) return nullptr;
  auto* node = PageManager::FindOrAdd<Node>(*object);
  if (!node) {
    LogUtils::Log("找不到预制体上包含的Node组件: " + object->Name(), true);
    object->Destroy();
    return nullptr;
  }
  if (!node->animationMian) node->animationMian = object->Get<UISwitchAnimation>();
  if (!node->animationMian && node->main)
    node->animationMian = node->main->Get<UISwitchAnimation>();
  node->SetSpriteAB(std::move(sprites));
  node->nodePath = nodePath;
  node->directoryPath = directoryPath;
  // Init may close the panel; it then goes without an animation and the caller gets null.
  return node->Survives(&Node::Init, false) ? node : nullptr;
}

// The panel that a new one takes the place of: the topmost one, also when it still slides in. What
// runs above all pages keeps its place.
Node* NodeManager::GetReplaceable() {
  Node* top = GetLastNode(false);
  return top && top->Host().Parent() != &PageManager::Instance().Host() ? top : nullptr;
}

void NodeManager::CloseLastNodeAndRefreshData(bool isCloseLastNode, Node* newNode, Node* lastNode,
                                              bool isAddToRecord) {
  newNode->replaced_ = nullptr;
  // One that goes before it has arrived takes along what it was to replace.
  for (Ref<Node> last = isCloseLastNode ? lastNode : nullptr; last;) {
    // If B was still to replace A when C came to replace B, this closes B and then A. The link is
    // read first, since Close may destroy the panel that holds it.
    const Ref<Node> below = last->replaced_;
    if (!last->IsClosing()) last->Close(false);
    last = below;
  }
  // Closing the older panels runs their own code, which may have closed the new one too.
  if (!newNode->IsAlive() || newNode->IsClosing()) return;
  if (isAddToRecord) RefreshHistory(newNode);
  // Comes last because Close sets currentNode as well, to whatever is topmost then.
  currentNode = newNode;
}

Node* NodeManager::GetNode(std::string_view nodeName) {
  const std::string name = NormalName(nodeName);
  if (name.empty()) return nullptr;
  for (Node* node : AllNodes())
    if (node->Name() == name && !node->IsClosing()) return node;
  return nullptr;
}

Node* NodeManager::GetLastNode(bool includeInactive, bool includeClosing) {
  const auto nodes = AllNodes();
  Node* above = nullptr;
  for (auto it = nodes.rbegin(); it != nodes.rend(); ++it) {
    Node* node = *it;
    if ((!includeInactive && !node->IsActive()) || (!includeClosing && node->IsClosing())) continue;
    if (node->Host().Parent() != &PageManager::Instance().Host()) return node;
    // Only remembered: a panel inside a page is preferred, even one that lies further back. The
    // first one met is the topmost.
    if (!above) above = node;
  }
  return above;
}

bool NodeManager::IsInFront(const SceneObject& object) {
  const Node* top = GetLastNode();
  return object.IsActive() && (!top || object.IsInside(top->Host()));
}

void NodeManager::CloseNode(std::string_view nodeName, bool isActiveClose) {
  if (Node* node = GetNode(nodeName)) node->Close(isActiveClose);
}

void NodeManager::RefreshHistory(Node* node) { nodeHistory.emplace_back(node); }
void NodeManager::ClearNodeHistory() { nodeHistory.clear(); }

// Being a direct child of the manager's object is the mark by which GetLastNode and GetReplaceable
// know such a panel.
void NodeManager::DontDestroyAtChangePage(Node* node) {
  if (node) node->Host().SetParent(&PageManager::Instance().Host());
}
