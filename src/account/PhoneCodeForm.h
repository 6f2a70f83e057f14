#pragma once
#include <string>

#include "engine/Engine.h"
#include "ui/Pending.h"

class Timer;
class WaitingButton;
namespace wire {
class PhoneCode_S2C;
class UpdatePhone_S2C;
}  // namespace wire
namespace engine {
class TextField;
class Toggle;
}  // namespace engine

// A phone number, the code that proves it, and a password, as far as a panel has fields for them:
// the rules that all phone panels share, and the requests that several of them make. The panel says
// what its confirm button does:
//
//   form->onConfirm.Add(this, &ResetPasswordNode::CheckCode);
class PhoneCodeForm : public Component {
  COMPONENT(PhoneCodeForm, Component)
 public:
  Ref<TextField> inputPhone;
  Optional<TextField> inputVerificationCode, inputPass;
  Optional<SceneObject> clearPhoneBtn, clearPasswordBtn;
  // Gives way to the countdown, which lies in a parent of its own.
  Optional<SceneObject> btnGetVerCode;
  Optional<Timer> countdownTimer;
  // On: the password can be read.
  Optional<Toggle> toggle;
  // Can be pressed once every field is filled.
  Ref<WaitingButton> yesBtn;
  // The password is to be set, so it must be one that the login takes.
  bool isNewPassword = false;
  // Only a number without an account gets a code.
  bool isNewPhone = false;
  // The countdown doesn't wait for the answer.
  bool isCountingAtOnce = false;

  Event<> onGetCode, onConfirm;
  // Asks for the code in another way than over the web.
  Action sendCode;

  std::string Phone() const;
  std::string Code() const;
  std::string Password() const;

  void SetCountdownActiveState(bool isActivity);
  // Shows the buttons that fit what is typed.
  void Refresh();

  // For the signed-in user: the game server sends the code, and tells it here.
  void AskForCode();
  // What is typed is the number that got the last code, and that code.
  bool IsProven() const;

  // After silence on a request that uses up the code: `done` if the server has this number for the
  // user all the same (empty: none). Else the user is told that a new code is needed.
  void CheckNumber(const std::string& phone, const Action& done);

  // Gives what allows to set a new password; wrong codes are told to the user here.
  void VerificationRegisterCode(const Callback<const std::string&>& allowed);
  // The code has been used up, or nobody knows: another one can be had at once.
  void NeedsNewCode();
  // A refusal is told to the user here.
  void SetPassword(const std::string& codeToken, const Action& done);

  void OnWake() override;

 private:
  void BindClear(SceneObject* button, TextField* field);
  void ToggleClick(bool isShow);
  void SendVerCodeClick();
  void Confirm();
  void GetVerCode(const wire::PhoneCode_S2C& notice);
  void NoCode(const wire::UpdatePhone_S2C& refusal);

  // Of the last code that the game server has sent.
  std::string code_, phone_;
  Pending codeAnswer_;
  bool isAskingForCode_ = false;
};
