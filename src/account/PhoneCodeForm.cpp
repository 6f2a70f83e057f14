/*
 * Runs a form for a phone number, a code and a password, of which a page may lack some controls;
 * inputPhone and yesBtn have to be there. OnWake connects the controls, Refresh decides whether
 * the form can be confirmed, and SetCountdownActiveState switches between asking for a code and
 * waiting. SendVerCodeClick has a code sent through sendCode or a web request, and
 * VerificationRegisterCode lets the server check it. AskForCode instead receives code and number
 * in a message, and IsProven compares them with the fields.
 */
#include "account/PhoneCodeForm.h"

#include "account/AccountReply.h"
#include "account/UserInfoModel.h"
#include "engine/controls/TextField.h"
#include "engine/controls/Toggle.h"
#include "foundation/MiscUtils.h"
#include "foundation/MultilingualManager.h"
#include "foundation/NetWorkConfigUtils.h"
#include "foundation/Timer.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "net/protocol/accounts.pb.h"
#include "share/RuntimeTool.h"
#include "ui/LoadingPnl.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"
#include "ui/WaitingButton.h"

EXPOSE(PhoneCodeForm, inputPhone, inputVerificationCode, inputPass, clearPhoneBtn, clearPasswordBtn,
       btnGetVerCode, countdownTimer, toggle, yesBtn, isNewPassword, isNewPhone, isCountingAtOnce,
       onGetCode, onConfirm, Phone, Code, Password, SetCountdownActiveState, Refresh, AskForCode,
       IsProven, VerificationRegisterCode, SetPassword, CheckNumber, NeedsNewCode, BindClear,
       ToggleClick, SendVerCodeClick, Confirm, GetVerCode, NoCode)

namespace {
// A field that the page lacks reads as empty.
std::string TextOf(const Ref<TextField>& field) { return field ? field->GetText() : ""; }
}  // namespace

std::string PhoneCodeForm::Phone() const { return TextOf(inputPhone); }
std::string PhoneCodeForm::Code() const { return TextOf(inputVerificationCode); }
std::string PhoneCodeForm::Password() const { return TextOf(inputPass); }

void PhoneCodeForm::OnWake() {
  HOTFIX();
  for (TextField* field : {inputPhone.Get(), inputVerificationCode.Get(), inputPass.Get()})
    if (field) field->onChanged.Add(this, &PhoneCodeForm::Refresh);
  // A number from the address book may begin with the country.
  inputPhone->filter = [](std::string_view piece) {
    // Only a piece of exactly 13 characters is shortened: "8612345678901" becomes "12345678901",
    // while a number of 11 that happens to begin with 86 stays whole.
    return std::string(piece.size() == 13 && piece.starts_with("86") ? piece.substr(2) : piece);
  };
  BindClear(clearPhoneBtn.Get(), inputPhone.Get());
  BindClear(clearPasswordBtn.Get(), inputPass.Get());
  if (inputPass)
    inputPass->onDone.Add(this, [](const std::string& password) {
      // True means that the password is not acceptable; Refresh uses the same test for new
      // passwords.
      if (RuntimeTool::InputPassOnEndEdit(password)) TipManager::Toast("150500140");
    });
  if (toggle) toggle->onChanged.Add(this, &PhoneCodeForm::ToggleClick);
  if (btnGetVerCode)
    PointerListener::Get(btnGetVerCode)->onClick.Add(this, &PhoneCodeForm::SendVerCodeClick);
  if (countdownTimer) {
    countdownTimer->timeTxtFormat = MultilingualManager::GetTextDescribeFromId("900600124");
    countdownTimer->endAction = Bind(this, [this] { SetCountdownActiveState(false); });
  }
  PointerListener::Get(yesBtn)->onClick.Add(this, &PhoneCodeForm::Confirm);
  SetCountdownActiveState(false);
  Refresh();
}

void PhoneCodeForm::BindClear(SceneObject* button, TextField* field) {
  HOTFIX(button, field);
  if (!button || !field) return;
  // The listener outlives the parameter and so holds a Ref of its own.
  PointerListener::Get(button)->onClick.Add(this, [field = Ref<TextField>(field)] {
    field->Clear();
    field->Focus();
  });
}

void PhoneCodeForm::Refresh() {
  HOTFIX();
  if (clearPhoneBtn) clearPhoneBtn->SetActive(inputPhone->IsInteractable() && !Phone().empty());
  if (clearPasswordBtn) clearPasswordBtn->SetActive(!Password().empty());
  bool isReady = true;
  // A missing field doesn't stand in the way, an empty one does: without a code field, number and
  // password are enough.
  for (const TextField* field : {inputPhone.Get(), inputVerificationCode.Get(), inputPass.Get()})
    isReady = isReady && !(field && field->GetText().empty());
  // The rules for passwords apply only where a new one is chosen; elsewhere it just has to be
  // filled in.
  if (isNewPassword) isReady = isReady && !RuntimeTool::InputPassOnEndEdit(Password());
  yesBtn->SetInteractable(isReady);
}

void PhoneCodeForm::ToggleClick(bool isShow) {
  HOTFIX(isShow);
  inputPass->SetContent(isShow ? TextField::Content::OpenPassword : TextField::Content::Password);
  inputPass->Focus();
}

// Countdown and button take turns, so no further code can be asked for by a tap until the time is
// up or a caller passes false.
void PhoneCodeForm::SetCountdownActiveState(bool isActivity) {
  HOTFIX(isActivity);
  // The timer begins whenever it is shown.
  if (countdownTimer) countdownTimer->Host().Parent()->SetActive(isActivity);
  if (btnGetVerCode) btnGetVerCode->SetActive(!isActivity);
  if (isActivity && inputVerificationCode) inputVerificationCode->Focus();
}

void PhoneCodeForm::SendVerCodeClick() {
  HOTFIX();
  // Called before the number is checked, so it hears of taps with a wrong number, too.
  onGetCode();
  if (!RuntimeTool::IsRightTelNum(Phone())) return TipManager::Toast("100200017");
  if (isCountingAtOnce) SetCountdownActiveState(true);
  // Whoever sets sendCode takes over from here; unless isCountingAtOnce is set, starting the
  // countdown is also left to them.
  if (sendCode) return sendCode();
  Web::Fields form{{"mobile", Phone()},
                   {"version", MiscUtils::GetVersionName()},
                   {"machineCode", MiscUtils::GetDeviceId()}};
  if (isNewPhone) form.emplace_back("verifyPhoneNum", "True");
  // A reply without a status doesn't start the countdown, so the button stays and the user can try
  // again.
  const auto answered = [this](const AccountReply& reply) {
    reply.ShowMessage();
    // Status 2 says that no code was sent.
    if (!isCountingAtOnce && reply.status && reply.status != 2) SetCountdownActiveState(true);
  };
  AccountReply::Post(NetWorkConfigUtils::HttpSendCodeUrl(), std::move(form), "100100044",
                     Bind(this, answered));
}

void PhoneCodeForm::Confirm() {
  HOTFIX();
  if (!RuntimeTool::IsRightTelNum(Phone())) return TipManager::Toast("100200017");
  onConfirm();
}

// The code, a refusal or the lack of an answer can end this. Each of them clears isAskingForCode_,
// and the two failing ways do nothing once it is false, so a failure is told only once.
void PhoneCodeForm::AskForCode() {
  HOTFIX();
  SetCountdownActiveState(true);
  isAskingForCode_ = true;
  wire::UpdatePhone_C2S request;
  request.set_phone(Phone());
  request.set_type(0);
  request.set_machine_code(MiscUtils::GetDeviceId());
  // A refusal comes as another message than the code.
  Listen<wire::UpdatePhone_S2C>(this, &PhoneCodeForm::NoCode);
  const auto unanswered = [this](const wire::CommonResult_S2C* refusal) {
    if (!std::exchange(isAskingForCode_, false)) return;
    SetCountdownActiveState(false);
    ServerErrors::Tell(refusal);
  };
  // Kept so that NoCode can end the wait when the refusal comes as a message of its own.
  codeAnswer_ = Request<wire::PhoneCode_S2C>(this, request, &PhoneCodeForm::GetVerCode, unanswered);
  LoadingPnl::WaitFor(codeAnswer_);
}

// The number is stored with the code because the user may still change the field; IsProven needs
// both to match.
void PhoneCodeForm::GetVerCode(const wire::PhoneCode_S2C& notice) {
  HOTFIX(notice);
  isAskingForCode_ = false;
  code_ = notice.code();
  phone_ = notice.phone();
}

void PhoneCodeForm::NoCode(const wire::UpdatePhone_S2C& refusal) {
  HOTFIX(refusal);
  // The order matters: a success returns before the flag is touched, which leaves it set for the
  // code still to come. A refusal that arrives while no code is awaited is ignored.
  if (refusal.is_success() || !std::exchange(isAskingForCode_, false)) return;
  // The flag is already cleared, so unanswered would have no effect if it ran after this.
  codeAnswer_.End();
  SetCountdownActiveState(false);
  RuntimeTool::AnalyisErrorCode(refusal.code());
}

bool PhoneCodeForm::IsProven() const {
  // Without the first test, an empty field would match before a code has come.
  return !code_.empty() && Phone() == phone_ && Code() == code_;
}

// Asks the server for the user's data and calls done only if the number there is the given one.
// The stored user data is refreshed in either case. Another number and a missing answer both lead
// to NeedsNewCode.
void PhoneCodeForm::CheckNumber(const std::string& phone, const Action& done) {
  HOTFIX(phone, done);
  const auto answered = [=, this](const wire::GetUserInfo_S2C& reply) {
    UserInfoModel::Instance().RefreshUserData(reply.user_info());
    reply.user_info().phone() == phone ? done() : NeedsNewCode();
  };
  yesBtn->WaitFor(Request<wire::GetUserInfo_S2C>(this, wire::GetUserInfo_C2S(), answered,
                                                 &PhoneCodeForm::NeedsNewCode));
}

// Brings back the button for a code without waiting for the countdown; the phone number stays as
// it is.
void PhoneCodeForm::NeedsNewCode() {
  HOTFIX();
  if (inputVerificationCode) inputVerificationCode->SetText("");
  SetCountdownActiveState(false);
  TipManager::OpenTip(TipType::AlertTip, "900600148");
}

void PhoneCodeForm::VerificationRegisterCode(const Callback<const std::string&>& allowed) {
  HOTFIX(allowed);
  // Only a good reply calls allowed, with the token that SetPassword takes; a refusal is shown,
  // and the form stays as it was.
  const auto answered = [allowed](const AccountReply& reply) {
    if (reply.IsGood())
      allowed(reply.data.TryGetString("codeToken"));
    else
      reply.ShowMessage();
  };
  AccountReply::Post(
      NetWorkConfigUtils::HttpverificationRegisterCodeUrl(),
      {{"mobile", Phone()}, {"verificationCode", Code()}, {"version", MiscUtils::GetVersionName()}},
      "100100043", Bind(this, answered));
}

void PhoneCodeForm::SetPassword(const std::string& codeToken, const Action& done) {
  HOTFIX(codeToken, done);
  const auto answered = [done](const AccountReply& reply) {
    // Without a status it is open whether the password was changed, so this case has a text of its
    // own and done is not called.
    if (!reply.status) return TipManager::OpenTip(TipType::AlertTip, "account.passwordUnknown");
    reply.ShowMessage();
    if (reply.IsGood()) done();
  };
  AccountReply::Post(NetWorkConfigUtils::HttpResetPasswordUrl(),
                     {{"phoneNumber", Phone()},
                      {"newPassword", Password()},
                      {"codeToken", codeToken},
                      {"version", MiscUtils::GetVersionName()}},
                     "100100023", Bind(this, answered));
}
