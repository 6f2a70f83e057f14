#include "social/friends/FriendContactNode.h"

#include "account/UserInfoModel.h"
#include "foundation/device/NativeContactTools.h"
#include "foundation/device/NativePermissionTool.h"
#include "net/MessageProcessor.h"
#include "social/friends/FriendContactItem.h"
#include "social/friends/InvitedNumbers.h"

EXPOSE(FriendContactNode, sections, TopTitleLine, topCard, NoFriendTip, silence, listRegiFriends,
       others, SendRequestContact, RefreshReportContactS2C)

void FriendContactNode::Init() {
  HOTFIX();
  Node::Init();
}

void FriendContactNode::RequestData() {
  Node::RequestData();
  if (sections->ActiveSelf()) return;
  if (NativePermissionTool::Instance().RequestPermission(
          PermissionCode::READ_CONTACTS, Bind(this, &FriendContactNode::SendRequestContact)))
    SendRequestContact();
}

void FriendContactNode::SendRequestContact() {
  HOTFIX();
  book_.clear_items();
  for (const Contact& each : NativeContactTools::Instance().GetContactInfo()) {
    const std::string phone = InvitedNumbers::Plain(each.phone);
    if (phone.empty()) continue;
    wire::ContactItem& item = *book_.add_items();
    item.set_nick_name(each.name);
    item.set_phone_num(phone);
  }
  NoFriendTip->SetActive(book_.items().empty());
  if (!book_.items().empty()) silence->Start(this, &FriendContactNode::Ask);
}

Pending FriendContactNode::Ask() {
  return Request<wire::ReportContact_S2C>(this, book_, &FriendContactNode::RefreshReportContactS2C);
}

// The user's own number, as many have it in their address book, is left out.
void FriendContactNode::RefreshReportContactS2C(const wire::ReportContact_S2C& reply) {
  HOTFIX(reply);
  silence->End();
  sections->SetActive(true);
  std::vector<wire::ContactItem> users;
  for (const wire::ContactItem& each : reply.register_users())
    if (each.phone_num() != UserInfoModel::Instance().phone) users.push_back(each);
  TopTitleLine->SetActive(!users.empty());
  topCard->SetActive(!users.empty());
  listRegiFriends->Show(users, &wire::ContactItem::phone_num, &FriendContactItem::InitItem);
  int place = 0;  // several people may have one number
  others->Show(
      reply.un_register_users(), [&](const wire::ContactItem&) { return place++; },
      &FriendContactItem::InitItem);
}

void FriendContactNode::ShowInvited() {
  for (SceneObject* row : others->Rows()) row->Get<FriendContactItem>()->ShowInvited();
}
