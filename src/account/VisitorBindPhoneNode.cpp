#include "account/VisitorBindPhoneNode.h"

#include "account/UserInfoModel.h"
#include "net/MessageProcessor.h"
#include "net/protocol/wrappers.pb.h"
#include "ui/TipManager.h"

EXPOSE(VisitorBindPhoneNode, form, BindPhoneWithSetPassword)

void VisitorBindPhoneNode::Init() {
  HOTFIX();
  Node::Init();
  form->onConfirm.Add(this, &VisitorBindPhoneNode::BindPhoneWithSetPassword);
  Listen<wire::GuestBindPhone_S2C>(this, &VisitorBindPhoneNode::BindRespond);
}

void VisitorBindPhoneNode::BindPhoneWithSetPassword() {
  HOTFIX();
  phone_ = form->Phone();
  wire::GuestBindPhone_C2S request;
  request.set_code(form->Code());
  request.set_phone(phone_);
  request.set_password(form->Password());
  MessageProcessor::Send(request);
}

void VisitorBindPhoneNode::BindRespond(const wire::GuestBindPhone_S2C& reply) {
  HOTFIX(reply);
  if (!reply.is_success()) return TipManager::OpenTip(TipType::AlertTip, reply.error_msg());
  UserInfoModel& user = UserInfoModel::Instance();
  user.isVisitor = false;
  user.phone = phone_;
  user.isSetPassWord = true;
  user.userInfoChange(user);
  TipManager::OpenTip(TipType::AlertTip, "350100018");
  Close(true);
}
