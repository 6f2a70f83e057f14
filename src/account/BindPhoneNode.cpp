/*
 * Lets a user bind a phone number, change it or remove it. The page moves through steps kept in
 * phoneType, and the form's two buttons act according to it: SendVerCode asks for a code,
 * BindPhoneAllStatus confirms. A change first proves the old number, then goes on to the new one
 * through NewBind; a removal proves the old number and goes straight to the server. Success ends
 * in Done, which updates the shared UserInfoModel and closes the page.
 */
#include "account/BindPhoneNode.h"

#include <regex>

#include "account/UserInfoModel.h"
#include "engine/controls/TextField.h"
#include "foundation/MiscUtils.h"
#include "foundation/MultilingualManager.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "net/protocol/accounts.pb.h"
#include "share/RuntimeTool.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"
#include "ui/WaitingButton.h"

EXPOSE(BindPhoneNode, form, title, inputPhoneTitle, confirmText, inputConten, btnRetBind,
       btnRemoveBind, unBindTextMark, bindTextMark, phoneType, Masked, InitTitle, ShowStep,
       BtnRetBindClick, BtnRemoveBindClick, NewBind, SendVerCode, BindPhoneAllStatus,
       UpdatePhoneC2S, RefreshBindPhone, Done)

namespace {
enum Step { kBind = 1, kRemove = 2 };
}  // namespace

std::string BindPhoneNode::Masked(const std::string& phone) {
  HOTFIX_STATIC_RESULT(phone);
  // Matches eleven digits and keeps the first three and last four: 12345678901 becomes
  // 123****8901. A text without such a run, an empty one included, comes back unchanged.
  static const std::regex number(R"((\d{3})\d{4}(\d{4}))");
  return std::regex_replace(phone, number, "$1****$2");
}

void BindPhoneNode::Init() {
  HOTFIX();
  Node::Init();
  PointerListener::Get(btnRetBind)->onClick.Add(this, &BindPhoneNode::BtnRetBindClick);
  PointerListener::Get(btnRemoveBind)->onClick.Add(this, &BindPhoneNode::BtnRemoveBindClick);
  form->sendCode = Bind(this, &BindPhoneNode::SendVerCode);
  form->onConfirm.Add(this, &BindPhoneNode::BindPhoneAllStatus);
  InitTitle();
}

void BindPhoneNode::InitTitle() {
  HOTFIX();
  const UserInfoModel& user = UserInfoModel::Instance();
  const bool isBound = !user.phone.empty();
  title->SetTextId("350100012");
  unBindTextMark->SetActive(!isBound);
  bindTextMark->SetActive(isBound);
  bindTextMark->SetText(MultilingualManager::Format("651000074", Masked(user.phone)));
  // With a number bound, the input stays hidden until one of the two buttons picks a step;
  // ShowStep then brings it back.
  inputConten->SetActive(!isBound);
  btnRetBind->SetActive(isBound);
  btnRemoveBind->SetActive(isBound && user.unBind);
  confirmText->SetTextId("350100017");
}

void BindPhoneNode::ShowStep(PhoneType step, const char* notice, const char* caption,
                             const char* confirm) {
  HOTFIX(step, notice, caption, confirm);
  // Set before anything is typed or sent, since the form's buttons read it to tell which step they
  // serve.
  phoneType = step;
  title->SetTextId(step == PhoneType::RemoveBindPhone ? "462800040" : "350100012");
  bindTextMark->SetTextId(notice);
  inputPhoneTitle->SetTextId(caption);
  confirmText->SetTextId(confirm);
  inputConten->SetActive(true);
  btnRetBind->SetActive(false);
  btnRemoveBind->SetActive(false);
}

void BindPhoneNode::BtnRetBindClick() {
  HOTFIX();
  ShowStep(PhoneType::ReBindPhone, "651000075", "651000076", "350100039");
}

void BindPhoneNode::BtnRemoveBindClick() {
  HOTFIX();
  ShowStep(PhoneType::RemoveBindPhone, "462800020", "651000076", "350100039");
}

void BindPhoneNode::NewBind() {
  HOTFIX();
  ShowStep(PhoneType::NewBindPhone, "651000077", "651000078", "350100017");
  // The form still holds the old number and its code, which prove nothing about the new one.
  form->inputPhone->SetText("");
  form->inputVerificationCode->SetText("");
  form->SetCountdownActiveState(false);
}

void BindPhoneNode::SendVerCode() {
  HOTFIX();
  const bool provesOld =
      phoneType == PhoneType::ReBindPhone || phoneType == PhoneType::RemoveBindPhone;
  // In these steps the code has to go to the number already bound, so another one is turned away
  // before a code is asked for. The steps that bind a number take what was typed.
  if (provesOld && form->Phone() != UserInfoModel::Instance().phone)
    return TipManager::Toast("150500010");
  form->AskForCode();
}

void BindPhoneNode::BindPhoneAllStatus() {
  HOTFIX();
  const bool isRight = form->IsProven();
  // Proving the old number is just the first half of a change: nothing is sent to the server yet,
  // and the next confirmation arrives here as NewBindPhone.
  if (phoneType == PhoneType::ReBindPhone)
    return isRight ? NewBind() : TipManager::Toast("150500020");
  if (!isRight) return TipManager::Toast("100100038");
  UpdatePhoneC2S(phoneType == PhoneType::RemoveBindPhone ? kRemove : kBind);
}

void BindPhoneNode::UpdatePhoneC2S(int type) {
  HOTFIX(type);
  wire::UpdatePhone_C2S request;
  request.set_phone(form->Phone());
  request.set_machine_code(MiscUtils::GetDeviceId());
  request.set_type(type);
  request.set_code(form->Code());
  // Gets a refusal from the server, or null when no answer came. In that case the change may have
  // been carried out all the same, so the form checks for the number expected afterwards, an empty
  // one for a removal, and Done is handed over as what follows. The phone is copied now because
  // the input can change while waiting.
  const auto unanswered = [this, type,
                           phone = form->Phone()](const wire::CommonResult_S2C* refusal) {
    if (refusal) return ServerErrors::Tell(refusal);
    form->CheckNumber(type == kRemove ? "" : phone,
                      Bind(this, [this, type, phone] { Done(type, phone); }));
  };
  form->yesBtn->WaitFor(
      Request<wire::UpdatePhone_S2C>(this, request, &BindPhoneNode::RefreshBindPhone, unanswered));
  // Whoever leaves before the answer has the new number, too.
  MessageProcessor::Send(wire::GetUserInfo_C2S());
}

void BindPhoneNode::RefreshBindPhone(const wire::UpdatePhone_S2C& reply) {
  HOTFIX(reply);
  if (!reply.is_success()) {
    form->SetCountdownActiveState(false);  // another number needs another code
    return RuntimeTool::AnalyisErrorCode(reply.code());
  }
  // Type and number are taken from the reply, not from what the form holds by now.
  Done(reply.type(), reply.phone());
}

void BindPhoneNode::Done(int type, const std::string& phone) {
  HOTFIX(type, phone);
  UserInfoModel& user = UserInfoModel::Instance();
  const bool isRemoved = type == kRemove;
  // Tells a changed number from a first one: after NewBind the step is NewBindPhone, while a user
  // without a number binds as NotBindPhone.
  const bool isChanged = type == kBind && phoneType != PhoneType::NotBindPhone;
  isRemoved ? user.phone.clear() : user.TakePhone(phone);
  // Who logs in another way can do without the number.
  user.unBind = !user.phone.empty() &&
                (user.loginChannelEnum == wire::WX || user.loginChannelEnum == wire::QQ);
  // Told after both phone and unBind are set, so that listeners don't see one without the other.
  user.userInfoChange(user);
  TipManager::Toast(isRemoved ? "150500370" : isChanged ? "150500280" : "150500380");
  Close(true);
}
