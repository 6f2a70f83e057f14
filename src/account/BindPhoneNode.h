#pragma once
#include <string>

#include "account/PhoneCodeForm.h"
#include "ui/Node.h"

namespace wire {
class UpdatePhone_S2C;
}  // namespace wire

// Binds a phone number to the signed-in account, changes it, or removes it where that is allowed.
// The number that is bound has to be proved before another one takes its place.
class BindPhoneNode : public Node {
  COMPONENT(BindPhoneNode, Node)
 public:
  enum class PhoneType {
    NotBindPhone = 0,
    ReBindPhone = 1,
    HistoryBindPhone = 2,
    NewBindPhone = 3,
    RemoveBindPhone = 4
  };

  Ref<PhoneCodeForm> form;
  Ref<Text> title, inputPhoneTitle, confirmText;
  // The fields and the confirm button.
  Ref<SceneObject> inputConten;
  Ref<SceneObject> btnRetBind, btnRemoveBind;
  // What is said without a bound number, and with one.
  Ref<Text> unBindTextMark, bindTextMark;
  PhoneType phoneType = PhoneType::NotBindPhone;

  void Init() override;
  // "138****0001"
  static std::string Masked(const std::string& phone);

 private:
  void InitTitle();
  void BtnRetBindClick();
  void BtnRemoveBindClick();
  void NewBind();
  void ShowStep(PhoneType step, const char* notice, const char* caption, const char* confirm);
  void SendVerCode();
  void BindPhoneAllStatus();
  void UpdatePhoneC2S(int type);
  void RefreshBindPhone(const wire::UpdatePhone_S2C& reply);
  // The server has done it.
  void Done(int type, const std::string& phone);
};
