/*
 * Lets the user edit one address and sends it to the server. Init ties drafts, warnings and
 * buttons to the fields and asks for the stored address, with which SetDefaultInfo fills what is
 * still empty. Changes of the required fields lead to JudgeBtnStatus, which shows either the save
 * button or the one in its place. SaveBtnClick checks the formats and sends, and ResetAddress
 * closes the node once the server has accepted.
 */
#include "account/MailAdressNode.h"

#include "account/Draft.h"
#include "engine/Words.h"
#include "engine/controls/Characters.h"
#include "engine/controls/TextField.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "net/protocol/accounts.pb.h"
#include "share/RuntimeTool.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"
#include "ui/WaitingButton.h"

EXPOSE(MailAdressNode, receiver, phone, adress, postCode, saveBtn, unSaveBtn, SetDefaultInfo,
       JudgeBtnStatus, SaveBtnClick, ResetAddress)

namespace {
// What fits on a parcel's label. Longer ones can be saved, too.
constexpr int kLongName = 10, kLongAddress = 60;

// Init and Close must build the same key, or a draft would not be found again; the four fields
// therefore need different names.
std::string PurposeOf(const TextField& field) { return "address." + field.Name(); }
}  // namespace

void MailAdressNode::Init() {
  HOTFIX();
  Node::Init();
  for (const auto& field : {receiver, phone, adress, postCode})
    Draft::Keep(*field, PurposeOf(*field));
  // The postcode is left out because it may stay empty and JudgeBtnStatus doesn't look at it.
  for (const auto& field : {receiver, phone, adress})
    field->onChanged.Add(this, &MailAdressNode::JudgeBtnStatus);
  const auto warnWhenLong = [this](const Ref<TextField>& field, int length, const char* textId) {
    // Length and text id are captured by value, as the listener outlives this call.
    field->onDone.Add(this, [length, textId](const std::string& text) {
      if (Characters::Count(text) >= length) TipManager::Toast(textId);
    });
  };
  warnWhenLong(receiver, kLongName, "700100554");
  warnWhenLong(adress, kLongAddress, "700100553");
  PointerListener::Get(saveBtn)->onClick.Add(this, &MailAdressNode::SaveBtnClick);
  PointerListener::Get(unSaveBtn)->onClick.Add(this, [] { TipManager::Toast("700100551"); });
  // Refused as long as there is none.
  Request<wire::RequestAddressDetail_S2C>(
      this, wire::RequestAddressDetail_C2S(),
      [this](const wire::RequestAddressDetail_S2C& reply) { SetDefaultInfo(reply.address()); },
      UntilAnswered());
}

void MailAdressNode::Open() {
  HOTFIX();
  Node::Open();
  JudgeBtnStatus();
}

// What was typed outlives only trouble: whoever leaves sees the stored address again, to which
// prizes go.
void MailAdressNode::Close(bool isActiveClose) {
  HOTFIX(isActiveClose);
  if (isActiveClose)
    for (const auto& field : {receiver, phone, adress, postCode}) Draft::Forget(PurposeOf(*field));
  Node::Close(isActiveClose);
}

void MailAdressNode::SetDefaultInfo(const wire::Address& address) {
  HOTFIX(address);
  // Each field is judged alone: a phone number already typed stays while an empty receiver next to
  // it is filled.
  const auto fill = [](const Ref<TextField>& field, const std::string& text) {
    if (field->GetText().empty()) field->SetText(text, false);
  };
  fill(receiver, address.receiver());
  fill(phone, address.mobile());
  fill(adress, address.address());
  fill(postCode, address.post_code());
  JudgeBtnStatus();
}

void MailAdressNode::JudgeBtnStatus() {
  HOTFIX();
  // Blanks alone don't count as a receiver or an address. The phone number is only tested for
  // being there; its format is checked on saving.
  const bool isFilled = !Trimmed(receiver->GetText()).empty() && !phone->GetText().empty() &&
                        !Trimmed(adress->GetText()).empty();
  saveBtn->SetActive(isFilled);
  unSaveBtn->SetActive(!isFilled);
}

void MailAdressNode::SaveBtnClick() {
  HOTFIX();
  if (!RuntimeTool::IsRightTelNum(phone->GetText())) return TipManager::Toast("100200017");
  const std::string& code = postCode->GetText();
  // An empty postcode passes, any other has to have the right format.
  if (!code.empty() && !RuntimeTool::IsPostalcode(code)) return TipManager::Toast("150500220");
  wire::ResetAddress_C2S request;
  wire::Address& address = *request.mutable_address();
  address.set_receiver(receiver->GetText());
  address.set_mobile(phone->GetText());
  address.set_address(adress->GetText());
  address.set_post_code(code);
  saveBtn->WaitFor(Request<wire::ResetAddress_S2C>(this, request, &MailAdressNode::ResetAddress,
                                                   &ServerErrors::Tell));
}

void MailAdressNode::ResetAddress(const wire::ResetAddress_S2C& reply) {
  HOTFIX(reply);
  // An answer can still be a refusal. The node then stays open with the text in its fields, so
  // that the user can correct it.
  if (!reply.result()) return ServerErrors::Show(reply.code());
  TipManager::Toast("700100550");
  // Closing as the user would also drops the drafts, which the server's copy now replaces.
  Close(true);
}
