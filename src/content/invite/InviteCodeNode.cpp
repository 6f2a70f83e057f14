/*
 * Checks an invitation code over HTTP and keeps an accepted one in EternalGameObject::code. If
 * isTrue is set, RequestGameInvitationCode then sends it to the game server; otherwise the stored
 * code stays and the reply's message is shown.
 */
#include "content/invite/InviteCodeNode.h"

#include "account/AccountReply.h"
#include "engine/controls/TextField.h"
#include "foundation/EternalGameObject.h"
#include "foundation/MiscUtils.h"
#include "foundation/NetWorkConfigUtils.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "net/protocol/content.pb.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"

EXPOSE(InviteCodeNode, activeBtn, inputCode, isTrue, OpenNode, Check, Checked,
       RequestGameInvitationCode)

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
  // The code travels along by copy, so typing on while the check runs doesn't change what gets
  // stored.
  const auto checked = [this, code](const AccountReply& reply) { Checked(code, reply); };
  AccountReply::Post(NetWorkConfigUtils::HttpInvitationCodeCodeUrl(),
                     {{"invitationCode", code}, {"version", MiscUtils::GetVersionName()}},
                     "100100023", Bind(this, checked));
}

// What was refused is forgotten.
void InviteCodeNode::Checked(const std::string& code, const AccountReply& reply) {
  HOTFIX(code, reply);
  if (!reply.IsGood()) return reply.ShowMessage();
  // Has to be stored first: RequestGameInvitationCode reads it from there.
  EternalGameObject::code = code;
  isTrue ? RequestGameInvitationCode() : reply.ShowMessage();
  Close();
}

// One's own code exists, but brings nothing. The toast of the result is common to all pages.
void InviteCodeNode::RequestGameInvitationCode() {
  HOTFIX();
  wire::RequestGameInvitationCode_C2S request;
  request.set_invitation_code(EternalGameObject::code);
  const auto heard = [](const wire::CommonResult_S2C&) { EternalGameObject::code.clear(); };
  const auto none = [](const wire::CommonResult_S2C* refusal) {
    // A refusal settles the matter, so the code is dropped. Without one there was no verdict: the
    // code is kept and the user is told.
    refusal ? EternalGameObject::code.clear() : ServerErrors::Tell(nullptr);
  };
  // Bound to the lasting stage, because Checked closes this node right after the call.
  Request<wire::CommonResult_S2C>(&Stage::Lasting(), request, heard, none);
}
