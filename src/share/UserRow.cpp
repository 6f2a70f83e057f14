/*
 * Fills a list row with a user's head and shortened name, and keeps the id given to Show, so that
 * a later tap can open that user's page.
 */
#include "share/UserRow.h"

#include "share/RuntimeTool.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"

EXPOSE(UserRow, head, nameTxt, opensProfile, nameLength, Show, UserId, OpenProfile)

void UserRow::OnWake() {
  PointerListener::Get(this)->onClick.Add(this, [this] {
    // The flag is read at the tap, not here, so it may also be cleared after this listener was
    // added.
    if (opensProfile) OpenProfile(userId_);
  });
}

void UserRow::Show(const std::string& userId, const std::string& nick, wire::SEX sex,
                   const std::string& headUrl, int matchRank) {
  HOTFIX(userId, nick, sex, headUrl, matchRank);
  userId_ = userId;
  head->SetHeadFrame(matchRank, sex, headUrl);
  nameTxt->SetText(RuntimeTool::ReduceNickNameToLength(nick, nameLength));
}

void UserRow::OpenProfile(const std::string& userId) {
  constexpr const char* kProfile = "OtherPersionDataNode";
  if (TypeInfo::ByName(kProfile) && !userId.empty())
    NodeManager::Open("OtherPersionDataNode.OpenOtherPersionDataNodeById", "", userId, true);
}
