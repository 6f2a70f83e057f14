#pragma once
#include <string>

#include "ui/Node.h"

namespace engine {
class TextField;
}
namespace wire {
class Address;
class ResetAddress_S2C;
}  // namespace wire
class WaitingButton;

// Where the user wants to get prizes: one address, kept by the server.
class MailAdressNode : public Node {
  COMPONENT(MailAdressNode, Node)
 public:
  Ref<TextField> receiver, phone, adress, postCode;
  Ref<WaitingButton> saveBtn;
  // In its place until all is filled in; a tap says what is missing.
  Ref<SceneObject> unSaveBtn;

  // Leaves alone what the user has typed meanwhile.
  void SetDefaultInfo(const wire::Address& address);

  void Init() override;
  void Open() override;
  void Close(bool isActiveClose = true) override;

 private:
  void JudgeBtnStatus();
  void SaveBtnClick();
  void ResetAddress(const wire::ResetAddress_S2C& reply);
};
