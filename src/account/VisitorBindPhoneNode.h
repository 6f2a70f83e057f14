#pragma once
#include "account/PhoneCodeForm.h"
#include "ui/Node.h"

namespace wire {
class GuestBindPhone_S2C;
}

// A visitor keeps what they have done: a phone number and a password make the account their own.
class VisitorBindPhoneNode : public Node {
  COMPONENT(VisitorBindPhoneNode, Node)
 public:
  Ref<PhoneCodeForm> form;

  void Init() override;
  void BindPhoneWithSetPassword();

 private:
  void BindRespond(const wire::GuestBindPhone_S2C& reply);
  void Bound();
  std::string phone_;  // that was asked for
};
