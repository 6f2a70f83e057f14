#include "social/friends/FriendNode.h"

#include "engine/Words.h"
#include "foundation/ConstantUtils.h"
#include "foundation/MultilingualManager.h"
#include "foundation/device/NativePermissionTool.h"
#include "foundation/device/ThirdPartySdkManager.h"
#include "share/ShareManager.h"
#include "social/friends/FriendListPnl.h"
#include "social/friends/FriendSearchPnl.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"

EXPOSE(FriendNode, inpFindRequirement, friendSearchPnl, friendListPnl, btnCloseSearch, btnRecommend,
       btnQrCode, btnContact, btnWechatShare, btnQQShare, btnInvite, CancelSearch,
       GetTargetTypeFriend)

void FriendNode::Init() {
  HOTFIX();
  Node::Init();
  inpFindRequirement->onChanged.Add(this, [this](const std::string& text) {
    btnCloseSearch->SetActive(!text.empty());
    if (text.empty()) CancelSearch();
  });
  inpFindRequirement->onDone.Add(this, &FriendNode::GetTargetTypeFriend);
  friendSearchPnl->cancelled.Add(this, &FriendNode::CancelSearch);
  PointerListener::Get(btnCloseSearch)->onClick.Add(this, &FriendNode::CancelSearch);
  PointerListener::Get(btnRecommend)->onClick.Add(this, [] {
    NodeManager::OpenNode("FriendRecommendBigNode");
  });

  const ThirdPartySdkManager& messengers = ThirdPartySdkManager::Instance();
  btnContact->SetActive(Device::Current().HasContacts());
  btnWechatShare->SetActive(messengers.IsWechatInstalled());
  btnQQShare->SetActive(messengers.IsQQInstalled());
  PointerListener::Get(btnQrCode)->onClick.Add(
      this, [] { NodeManager::Open("QrCodeNode.OpenScanOrCodePanl", true); });
  PointerListener::Get(btnContact)->onClick.Add(this, [this] {
    if (NativePermissionTool::Instance().RequestPermission(
            {PermissionCode::READ_CONTACTS, PermissionCode::WRITE_EXTERNAL_STORAGE},
            Bind(this, &FriendNode::OpenContacts)))
      OpenContacts();
  });
  const auto share = [](auto send) {
    ShareManager::shareComponent = "ShareFriendNode";
    send(ShareManager::Instance(), ConstantUtils::WebAdd(),
         MultilingualManager::GetTextDescribeFromId("450200020"),
         MultilingualManager::GetTextDescribeFromId("450200021"));
  };
  PointerListener::Get(btnWechatShare)->onClick.Add(this, [share] {
    share([](ShareManager& by, const auto&... what) {
      by.WechatShareUrl(ShareManager::WechatShareScene::Friend, what...);
    });
  });
  PointerListener::Get(btnQQShare)->onClick.Add(this, [share] {
    share([](ShareManager& by, const auto&... what) { by.QQShareUrl(what...); });
  });
  PointerListener::Get(btnInvite)->onClick.Add(this,
                                               [] { NodeManager::OpenNode("FriendInviteNode"); });
}

void FriendNode::CancelSearch() {
  HOTFIX();
  btnCloseSearch->SetActive(false);
  inpFindRequirement->Clear(false);
  friendSearchPnl->Close();
}

void FriendNode::GetTargetTypeFriend(const std::string& text) {
  HOTFIX(text);
  const std::string wanted(Trimmed(text));
  if (wanted.empty())
    CancelSearch();
  else
    friendSearchPnl->Find(wanted);
}

void FriendNode::OpenContacts() { NodeManager::OpenNode("FriendContactNode"); }
