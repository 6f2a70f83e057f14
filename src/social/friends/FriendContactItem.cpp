#include "social/friends/FriendContactItem.h"

#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "share/RuntimeTool.h"
#include "social/friends/AddFriendButton.h"
#include "social/friends/FriendContactNode.h"
#include "social/friends/InvitedNumbers.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"

EXPOSE(FriendContactItem, btnAddFriend, InviteBtn, InvitedBtn, InviteBtnClick, InitItem)

void FriendContactItem::OnWake() {
  UserRow::OnWake();
  PointerListener::Get(InviteBtn)->onClick.Add(this, &FriendContactItem::InviteBtnClick);
}

void FriendContactItem::InitItem(const wire::ContactItem& contact) {
  HOTFIX(contact);
  _phoneNum = contact.phone_num();
  const bool isUser = contact.status() != wire::CONTACT_UN_REGISTERED;
  Show(contact.friend_user_id(), contact.nick_name(), isUser ? contact.sex() : wire::DEFAULT,
       contact.logo_url());
  if (contact.logo_url().empty()) head->headImg->SetSprite("Common/Icon/common_default_head");
  btnAddFriend->SetActive(isUser);
  btnAddFriend->Show(contact.friend_user_id(), contact.status() == wire::CONTACT_REGISTERED_FRIEND);
  if (isUser) {
    InviteBtn->SetActive(false);
    InvitedBtn->SetActive(false);
  } else {
    ShowInvited();
  }
}

void FriendContactItem::ShowInvited() {
  const bool isInvited = InvitedNumbers::Has(_phoneNum);
  InviteBtn->SetActive(!isInvited);
  InvitedBtn->SetActive(isInvited);
}

// The reply counts also when this page is gone.
void FriendContactItem::InviteBtnClick() {
  HOTFIX();
  if (!RuntimeTool::IsRightTelNum(_phoneNum)) return TipManager::Toast("351000699");
  wire::InvitationBySMS_C2S request;
  request.set_phone_num(_phoneNum);
  InviteBtn->WaitFor(Request<wire::InvitationBySMS_S2C>(
      &Stage::Lasting(), request,
      [phone = _phoneNum](const wire::InvitationBySMS_S2C& reply) {
        if (!reply.is_success()) return TipManager::Toast(reply.error_msg());
        InvitedNumbers::Add(phone);
        TipManager::Toast("351000708");
        if (auto* page = NodeManager::GetNode<FriendContactNode>()) page->ShowInvited();
      },
      &ServerErrors::Tell));
}
