#include "social/friends/FriendContactNode.h"

#include "account/UserInfoModel.h"
#include "foundation/device/NativeContactTools.h"
#include "foundation/device/NativePermissionTool.h"
#include "net/MessageProcessor.h"
#include "social/friends/FriendContactItem.h"
#include "social/friends/InvitedNumbers.h"
#include "ui/LoadingPnl.h"
#include "ui/PointerListener.h"

EXPOSE(FriendContactNode, sections, TopTitleLine, topCard, NoFriendTip, silence, btnAgain,
       listRegiFriends, others, SendRequestContact)

void FriendContactNode::Init() {
  HOTFIX();
  Node::Init();
  PointerListener::Get(btnAgain)->onClick.Add(this, &FriendContactNode::SendRequestContact);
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
  wire::ReportContact_C2S request;
  for (const Contact& each : NativeContactTools::Instance().GetContactInfo()) {
    const std::string phone = InvitedNumbers::Plain(each.phone);
    if (phone.empty()) continue;
    wire::ContactItem& item = *request.add_items();
    item.set_nick_name(each.name);
    item.set_phone_num(phone);
  }
  silence->SetActive(false);
  NoFriendTip->SetActive(request.items().empty());
  if (request.items().empty()) return;
  LoadingPnl::WaitFor(Request<wire::ReportContact_S2C>(this, request,
                                                       &FriendContactNode::RefreshReportContactS2C,
                                                       [this] { silence->SetActive(true); }));
}

// The user's own number, as many have it in their address book, is left out.
void FriendContactNode::RefreshReportContactS2C(const wire::ReportContact_S2C& reply) {
  HOTFIX(reply);
  silence->SetActive(false);
  sections->SetActive(true);
  std::vector<wire::ContactItem> users;
  for (const wire::ContactItem& each : reply.register_users())
    if (each.phone_num() != UserInfoModel::Instance().phone) users.push_back(each);
  TopTitleLine->SetActive(!users.empty());
  topCard->SetActive(!users.empty());
  listRegiFriends->Show(users, &wire::ContactItem::phone_num, &FriendContactItem::InitItem);
  others->Show(reply.un_register_users(), &wire::ContactItem::phone_num,
               &FriendContactItem::InitItem);
}

void FriendContactNode::ShowInvited() {
  for (SceneObject* row : others->Rows()) row->Get<FriendContactItem>()->ShowInvited();
}
