/*
 * Ties the cards in the scrolling view to their dots and to the full-size cards that are shared. A
 * card that is moved to leaves its name in curName; when the share buttons ask for the card, the
 * full-size one of that name is shown. An invitation fills itself from the user model.
 */
#include "social/cards/FriendInviteNode.h"

#include "account/UserInfoModel.h"
#include "engine/controls/Toggle.h"
#include "foundation/DelegateManager.h"
#include "foundation/MiscUtils.h"
#include "foundation/NetWorkConfigUtils.h"
#include "share/RuntimeTool.h"
#include "ui/PanelScrollRectCenter.h"
#include "ui/PointerListener.h"

EXPOSE(InviteCardItem, nickName, qrCodeImage, Refresh)
EXPOSE(FriendInviteNode, panelView, tips, sharePnl, shareWays, btnDetial, detialPanl, curName)

void InviteCardItem::OnWake() {
  UserInfoModel& user = UserInfoModel::Instance();
  DelegateManager::AddDelegate(user.userInfoChange, this, &InviteCardItem::Refresh);
  Refresh(user);
  constexpr int kCode = 200;
  // The code is made once, on waking; a change of the model redraws the name alone.
  qrCodeImage->SetPicture(RuntimeTool::EncodeString2QRCode(
      MiscUtils::Format(NetWorkConfigUtils::InviteFriendQRcodeUrl(), user.displayUserId), kCode,
      kCode));
}

void InviteCardItem::Refresh(UserInfoModel& userInfo) {
  HOTFIX(userInfo);
  constexpr int kNameLength = 13;
  nickName->SetText(RuntimeTool::ReduceNickNameToLength(userInfo.nick, kNameLength));
}

void FriendInviteNode::Init() {
  HOTFIX();
  Node::Init();
  panelView->onItemChanged.Add(this, &FriendInviteNode::Chosen);
  PointerListener::Get(btnDetial)->onClick.Add(this, [this] { detialPanl->Open(); });
  shareWays->component = "ShareFriendInviteNode";
  shareWays->card = [this] { return SharedCard(); };
}

void FriendInviteNode::Chosen(SceneObject& card) {
  curName = card.Name();
  tips->Need(curName).Get<Toggle>()->SetOn(true);
}

SceneObject* FriendInviteNode::SharedCard() {
  // The others are hidden as well, since a different card may have been shown for an earlier
  // share.
  for (SceneObject* card : sharePnl->Need("cards").Children())
    card->SetActive(card->Name() == curName);
  return sharePnl.Get();
}
