/*
 * Asks the server which version is the latest and offers it with its notes if it is newer than
 * this one. During the start, an outcome without an update leads back to the start page's next
 * check; from elsewhere the user gets the panel or a toast. Accepting hands the version and size
 * over to the update panel.
 */
#include "startup/UpdateVersionTipNode.h"

#include "engine/services/Preferences.h"
#include "foundation/LanguageConstantUtils.h"
#include "foundation/MultilingualManager.h"
#include "startup/ServerNotice.h"
#include "startup/StartPage.h"
#include "startup/UpdateVersionNode.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"

EXPOSE(UpdateVersionTipNode, updateTitleTxt, updateContentTxt, btnUpdate, notes, version, size,
       (OpenNode), (OpenNode, const std::string&))

namespace {

constexpr const char* kLastOffered = "lastUpdateTipKey";
// Longer notes scroll.
constexpr float kNotesHeight = 620;

// Goes on with the start of the app, where this was a part of it.
void GoOn() {
  if (StartPage::Instance) StartPage::Instance->CheckNewVersion();
}

void OnFailure() {
  if (!StartPage::Instance) return TipManager::Toast(LanguageConstantUtils::OthLanguage22);
  GoOn();
}

void OnNotice(const Web::Reply& reply) {
  const JsonData notice = JsonData::Parse(reply.body);
  const std::string offered = notice.TryGetString("lastVersion");
  const std::optional<bool> isNewer = StartPage::IsNewer(offered);
  // No value means that the versions couldn't be compared, which counts as a failure and not as
  // being up to date.
  if (!isNewer) return OnFailure();
  if (!*isNewer) {
    TipManager::Toast("900500103");
    return GoOn();
  }
  auto* node = NodeManager::OpenFloatNode<UpdateVersionTipNode>();
  if (!node) return GoOn();
  // Both are kept for the update button, which passes them on when it is tapped.
  node->version = offered;
  node->size = notice.TryGetString("size");
  node->updateTitleTxt->SetText(MultilingualManager::Format("900500104", offered));
  Text& notes = *node->updateContentTxt;
  notes.SetText(notice.TryGetString("updateContent"));
  node->notes->SetActive(!notes.GetText().empty());
  // Short notes take only the height they need: 400 stays 400, but 900 is cut to 620.
  node->notes->SetHeight(std::min(kNotesHeight, notes.PreferredHeight(notes.Host().Width())));
  // Remembered only once the panel is really there, so a failed request doesn't use up the offer.
  Preferences::SetText(kLastOffered, offered);
}

}  // namespace

void UpdateVersionTipNode::OpenNode(const std::string& version) {
  if (!version.empty() && Preferences::GetText(kLastOffered) == version) return GoOn();
  AskServerNotice(Bind(&Stage::Lasting(), OnNotice), Bind(&Stage::Lasting(), OnFailure));
}

void UpdateVersionTipNode::Init() {
  Node::Init();
  PointerListener::Get(btnUpdate)->onClick.Add(this, [this] {
    // When the update panel takes over, this closes with false and the start doesn't go on beside
    // the download. When only a page was opened, it closes with true and the start continues.
    if (!IsClosing()) Close(!UpdateVersionNode::UpdateApk(version, size));
  });
}

void UpdateVersionTipNode::Close(bool isActiveClose) {
  // A second call while closing would otherwise let the start go on twice.
  if (IsClosing()) return;
  Node::Close(isActiveClose);
  if (isActiveClose) GoOn();
}
