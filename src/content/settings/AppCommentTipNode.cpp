/*
 * Asks for an opinion of the app and remembers when not to ask. An answer sets a lasting mark, and
 * opening the page sets one for the day; Offer opens the page only while neither is set.
 */
#include "content/settings/AppCommentTipNode.h"

#include "engine/services/Preferences.h"
#include "foundation/DateTime.h"
#include "foundation/MiscUtils.h"
#include "foundation/device/NativeMarketTools.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"

EXPOSE(AppCommentTipNode, GoodBtn, BadBtn, CloseBtn, GetAppCommentStatus, SetAppCommentStatus)

namespace {

constexpr const char* kAnswered = "getAppAComment";

std::string KeyOfToday() {
  const DateTime today = DateTime::Now();
  return MiscUtils::Format("AppCommentOpen{0}{1}{2}", today.Year(), today.Month(), today.Day());
}

}  // namespace

bool AppCommentTipNode::GetAppCommentStatus() {
  return !Preferences::GetInt(kAnswered) && !Preferences::GetInt(KeyOfToday());
}

void AppCommentTipNode::SetAppCommentStatus() { Preferences::SetInt(kAnswered, 1); }

void AppCommentTipNode::Offer() {
  if (GetAppCommentStatus()) NodeManager::OpenFloatNode<AppCommentTipNode>();
}

void AppCommentTipNode::Init() {
  HOTFIX();
  Node::Init();
  // Set on opening, so a page left without an answer isn't offered again today.
  Preferences::SetInt(KeyOfToday(), 1);
  const auto answer = [this](const Ref<SceneObject>& button, auto then) {
    PointerListener::Get(button)->onClick.Add(this, [this, then] {
      // Stored first, as the next step may lead out of the app.
      SetAppCommentStatus();
      then();
      Close();
    });
  };
  answer(GoodBtn, [] { NativeMarketTools::Instance().OpenMarket(); });
  answer(BadBtn, [] { NativeMarketTools::Instance().GotoFeedback(); });
  // Sets no lasting mark: the question may come again on another day.
  PointerListener::Get(CloseBtn)->onClick.Add(this, [this] { Close(); });
}
