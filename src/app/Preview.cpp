/*
 * Takes the app to a signed-in state, opens a chosen page or panel, and rebuilds what is on screen
 * from its template. Open notes the last panel with its arguments, and Reload uses this note to
 * call the panel again in the same way; a page comes back by its folder instead, with the page
 * history kept.
 */
#include "app/Preview.h"

#include "account/LoginPage.h"
#include "account/UserInfoModel.h"
#include "engine/Words.h"
#include "engine/services/Preferences.h"
#include "engine/services/Web.h"
#include "engine/template/Template.h"
#include "foundation/CommonConfigManager.h"
#include "foundation/ConstantUtils.h"
#include "foundation/EternalGameObject.h"
#include "foundation/LogUtils.h"
#include "foundation/MultilingualManager.h"
#include "foundation/Settings.h"
#include "share/RuntimeTool.h"
#include "startup/GuideNode.h"
#include "startup/StartPage.h"
#include "ui/NodeManager.h"
#include "ui/PageManager.h"

namespace {

// The last panel that was opened here, with its arguments.
std::string opened;

// The login page with its controls: nobody is signed in, and nobody is about to be.
LoginPage* IdleLoginPage() {
  LoginPage* page = LoginPage::Current();
  return page && page->loginPnl->IsActive() && !page->logining ? page : nullptr;
}

std::string PathOf(const std::string& folder) {
  // A path that is itself a template is used as it stands; otherwise folder D leads to D/Prefab/
  // and the name that NameOf gives for D.
  return Template::Exists(folder) ? folder : folder + "/Prefab/" + PageManager::NameOf(folder);
}

}  // namespace

bool Preview::IsSignedIn() {
  return UserInfoModel::logining && !StartPage::Instance && !LoginPage::Current();
}

Routine Preview::SignIn(bool isNew) {
  // Either end counts: with a stored login the login page may never wait for input, and without
  // one nobody gets signed in by waiting.
  const auto isSettled = [] { return IsSignedIn() || IdleLoginPage(); };
  Preferences::SetInt(ConstantUtils::IsAgreement, 1);
  EternalGameObject::Instance().firstRun = false;
  if (NodeManager::GetNode<GuideNode>()) StartPage::Instance->VersionUpdateFinish({});
  co_await Until(isSettled);
  if (IsSignedIn()) {
    if (!isNew) co_return;
    RuntimeTool::ExitLogin();
  }
  // Shared with the callback that fills it while this routine waits. The optional tells no answer
  // yet from an answer with an empty token, which ends the routine below.
  const auto token = std::make_shared<std::optional<std::string>>();
  Web::Get(Settings::Get("server") + "/control?do=user", [token](const Web::Reply& reply) {
    *token = JsonData::Parse(reply.body)["data"].TryGetString("token");
  });
  co_await Until([token] { return token->has_value(); });
  LoginPage* page = IdleLoginPage();
  if (!page || (*token)->empty()) co_return;
  page->toggleAgree->SetOn(true);
  page->TokenLogin(**token);
  co_await Until(isSettled);
}

bool Preview::Open(const std::string& what) {
  const auto words = Words(what);
  if (words.empty()) return false;
  const std::string type = words[0].substr(0, words[0].find('.'));
  // GuideNode is plain and opens by name. UserRestReminderNode 20 has an argument and
  // GameReadyNode.OpenGameReadyNode names a method, so both go through CallOpener.
  const bool isPage = type.ends_with("Page"), isPlain = words[0] == type && words.size() == 1;
  if (isPage && isPlain) return PageManager::Instance().OpenPage(type) != nullptr;
  if (!isPage) opened = what;
  if (isPlain) return NodeManager::OpenNode(type) != nullptr;
  std::vector<Value> arguments;
  for (size_t i = 1; i < words.size(); ++i)
    arguments.push_back(words[i] == "none" ? Value() : Value(words[i]));
  NodeManager::CallOpener(words[0], arguments);
  return isPage ? PageManager::Instance().currentPage->Name() == type
                : NodeManager::GetNode(type) != nullptr;
}

std::string Preview::Reload() {
  CommonConfigManager::Clear();
  MultilingualManager::LoadLanguageConfig();
  BundleManager::Instance().LoadFace();
  PageManager& pages = PageManager::Instance();
  Node* const node = NodeManager::GetLastNode(false);
  const std::string folder =
      node ? node->directoryPath + "/" + node->nodePath : pages.currentPage->resourceDirectory;
  // Checked before anything is closed: a faulty template leaves the screen as it is.
  const auto faults = Template::Check(PathOf(folder));
  if (!faults.empty()) return faults[0];
  if (node) {
    const std::string path = node->nodePath, directory = node->directoryPath;
    node->Node::Close(false);  // not its own: that may say or do something
    // The separator keeps FooNode from matching a note for FooNodeList 3. A panel noted without
    // arguments or method has no separator and takes the other branch.
    if (opened.starts_with(path + " ") || opened.starts_with(path + "."))
      Open(opened);
    else
      NodeManager::OpenNode(path, directory);
  } else {
    // Closing and opening a page may change the history, so a copy is put back afterwards.
    const auto history = PageManager::pageHistory;
    pages.DestroyCurrentPage(pages.currentPage->Name());
    pages.OpenPage(
        folder.substr(std::string_view(PageManager::DefaultPageDirectoryPath).size() + 1));
    PageManager::pageHistory = history;
  }
  return {};
}
