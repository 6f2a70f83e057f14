/*
 * Gives a visitor's account a phone number and a password. The confirm button sends the request; a
 * successful reply, or the form's number check when no reply came, leads to Bound, which updates
 * the record and closes the panel. Both ways read phone_, so it has to be set before the request
 * goes out.
 */
#include "account/VisitorBindPhoneNode.h"

#include "account/UserInfoModel.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "net/protocol/accounts.pb.h"
#include "ui/TipManager.h"
#include "ui/WaitingButton.h"

EXPOSE(VisitorBindPhoneNode, form, BindPhoneWithSetPassword, BindRespond, Bound)

void VisitorBindPhoneNode::Init() {
  HOTFIX();
  Node::Init();
  form->onConfirm.Add(this, &VisitorBindPhoneNode::BindPhoneWithSetPassword);
}

void VisitorBindPhoneNode::BindPhoneWithSetPassword() {
  HOTFIX();
  // A copy from the moment of sending: the field may change before the answer, and Bound must
  // record the number that was sent.
  phone_ = form->Phone();
  wire::GuestBindPhone_C2S request;
  request.set_code(form->Code());
  request.set_phone(phone_);
  request.set_password(form->Password());
  // A null refusal means silence, not failure: the server may have bound the number already, so
  // that is checked first.
  const auto unanswered = [this](const wire::CommonResult_S2C* refusal) {
    if (refusal) return ServerErrors::Tell(refusal);
    form->CheckNumber(phone_, Bind(this, &VisitorBindPhoneNode::Bound));
  };
  form->yesBtn->WaitFor(Request<wire::GuestBindPhone_S2C>(
      this, request, &VisitorBindPhoneNode::BindRespond, unanswered));
  // Whoever leaves before the answer has the new number, too.
  MessageProcessor::Send(wire::GetUserInfo_C2S());
}

void VisitorBindPhoneNode::BindRespond(const wire::GuestBindPhone_S2C& reply) {
  HOTFIX(reply);
  if (!reply.is_success()) {
    const std::string& why = reply.error_msg();
    return TipManager::OpenTip(TipType::AlertTip, why.empty() ? "900400001" : why);
  }
  Bound();
}

void VisitorBindPhoneNode::Bound() {
  HOTFIX();
  UserInfoModel& user = UserInfoModel::Instance();
  user.TakePhone(phone_);
  user.isSetPassWord = true;
  user.userInfoChange(user);
  TipManager::OpenTip(TipType::AlertTip, "350100018");
  Close(true);
}
