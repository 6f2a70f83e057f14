#include "content/invite/InviteCodeNode.h"

#include "account/AccountReply.h"
#include "engine/controls/TextField.h"
#include "foundation/EternalGameObject.h"
#include "foundation/MiscUtils.h"
#include "foundation/NetWorkConfigUtils.h"
#include "net/MessageProcessor.h"
#include "net/protocol/content.pb.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"

EXPOSE(InviteCodeNode, activeBtn, inputCode, isTrue, OpenNode)

void InviteCodeNode::OpenNode(bool isTrue) {
  HOTFIX_STATIC(isTrue);
  if (auto* node = NodeManager::OpenFloatNode<InviteCodeNode>()) node->isTrue = isTrue;
}

void InviteCodeNode::Init() {
  HOTFIX();
  Node::Init();
  PointerListener::Get(activeBtn)->onClick.Add(this, &InviteCodeNode::Check);
}

void InviteCodeNode::Check() {
  HOTFIX();
  const std::string code = inputCode->GetText();
  const auto checked = [this, code](const AccountReply& reply) { Checked(code, reply); };
  AccountReply::Post(NetWorkConfigUtils::HttpInvitationCodeCodeUrl(),
                     {{"invitationCode", code}, {"version", MiscUtils::GetVersionName()}},
                     "100100023", Bind(this, checked));
}

// What was refused is forgotten.
void InviteCodeNode::Checked(const std::string& code, const AccountReply& reply) {
  HOTFIX(code, reply);
  if (!reply.IsGood()) return reply.ShowMessage();
  EternalGameObject::code = code;
  isTrue ? RequestGameInvitationCode() : reply.ShowMessage();
  Close();
}

void InviteCodeNode::RequestGameInvitationCode() {
  HOTFIX();
  wire::RequestGameInvitationCode_C2S request;
  request.set_invitation_code(EternalGameObject::code);
  MessageProcessor::Send(request, true);
}
