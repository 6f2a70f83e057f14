#pragma once
#include <string>

#include "ui/Node.h"
#include "ui/WaitingButton.h"

class AccountReply;
namespace engine {
class TextField;
}

// Whoever was invited tells by whom. Before the login an accepted code waits for the main page.
class InviteCodeNode : public Node {
  COMPONENT(InviteCodeNode, Node)
 public:
  Ref<WaitingButton> activeBtn;
  Ref<TextField> inputCode;
  // Signed in: the server hears it at once.
  bool isTrue = false;

  static void OpenNode(bool isTrue);
  void Init() override;

 private:
  void Check();
  void Checked(const std::string& code, const AccountReply& reply);
  void RequestGameInvitationCode();
};
