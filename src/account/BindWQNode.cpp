/*
 * Links a WeChat or QQ account to the user, or leads them to deleting their account; OpenNode sets
 * which of the two the panel is for. If the record holds a phone number, the form has to prove it
 * before either part shows. A link starts with the messenger's own login, whose JSON goes through
 * RequestUserBindC2S to the server, and OnBound writes the reply into UserInfoModel, whose
 * userInfoChange redraws the panel. A deletion goes through ConfirmLogoutContent, where a typed
 * phrase and a second question come before the request.
 */
#include "account/BindWQNode.h"

#include "account/BindPhoneNode.h"
#include "account/UserInfoModel.h"
#include "engine/controls/TextField.h"
#include "foundation/DelegateManager.h"
#include "foundation/JsonData.h"
#include "foundation/MultilingualManager.h"
#include "foundation/device/ThirdPartySdkManager.h"
#include "net/LoginSession.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "share/RuntimeTool.h"
#include "ui/LoadingPnl.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"

EXPOSE(ConfirmLogoutContent, inputField, confirmBtn, phraseTxt, ConfirmLogoutBtnStatus,
       ConfirmBtnClick, ConfirmLogoutId)
EXPOSE(BindWQNode, title, tipDescribe, phoneTxt, verifyPhoneObj, directBindObj, logoutStatumentObj,
       form, wechatBtn, QQBtn, wechatBtnBind, QQBtnBind, confirmLogoutBtn, confirmLogoutContent,
       curUseType, OpenNode, RequestUserBindC2S, DefaultStatus, ObjShowStatus, SendVerCodeClick,
       BindBtnClick)

namespace {
// The hint and the comparison both read the phrase here, so what the user is told to type is what
// is accepted.
std::string Phrase() { return MultilingualManager::GetTextDescribeFromId("463000055"); }

// Works without the panel, because the request belongs to UserInfoModel. The receiver is cleared
// on a refusal too, so a later messenger result isn't taken for this link.
void OnBound(const wire::RequestUserBind_S2C& reply) {
  ThirdPartySdkManager::Instance().bindReceiver = nullptr;
  if (!reply.is_success()) return RuntimeTool::AnalyisErrorCode(reply.code());
  // The link types are flags: a user with WeChat who now links QQ has to end up with both, hence
  // the OR.
  UserInfoModel& user = UserInfoModel::Instance();
  // The reply may name the new link alone.
  user.userBindType = static_cast<wire::UserBindType>(user.userBindType | reply.bind_type());
  // There is another way in now, so they can do without the number.
  if (user.loginChannelEnum == wire::PHONE) user.unBind = true;
  // Listeners are told after both fields are set, as DefaultStatus reads the links from the
  // record.
  user.userInfoChange(user);
  TipManager::Toast("150500410");
  NodeManager::CloseNode<BindWQNode>();
}
}  // namespace

// ---- The last step of a deletion

void ConfirmLogoutContent::OnStart() {
  PopUp::OnStart();
  phraseTxt->SetText(MultilingualManager::Format("account.typePhrase", Phrase()));
  PointerListener::Get(confirmBtn)->onClick.Add(this, &ConfirmLogoutContent::ConfirmBtnClick);
  inputField->onChanged.Add(this, &ConfirmLogoutContent::ConfirmLogoutBtnStatus);
  // Sets the button for the text the field starts with, before a change is reported.
  ConfirmLogoutBtnStatus(inputField->GetText());
}

void ConfirmLogoutContent::OnDisable() {
  PopUp::OnDisable();
  // The phrase has to be typed again the next time the window is shown.
  inputField->SetText("");
}

void ConfirmLogoutContent::ConfirmLogoutBtnStatus(const std::string& text) {
  HOTFIX(text);
  // The match is exact: one more space or another letter case keeps the button off.
  confirmBtn->SetInteractable(text == Phrase());
}

void ConfirmLogoutContent::ConfirmBtnClick() {
  HOTFIX();
  // Nothing is sent yet; the request goes out from ConfirmLogoutId, which the tip receives as its
  // callback.
  TipManager::OpenTip(TipType::ChooseTip, "463000090", 0,
                      Bind(this, &ConfirmLogoutContent::ConfirmLogoutId));
  Close();
}

// After a success the way leads to the login page by itself.
void ConfirmLogoutContent::ConfirmLogoutId() {
  HOTFIX();
  // The mark is set before the request leaves and is cleared once the server has spoken, be it
  // with the reply, a refusal, or an answer to the later question below.
  LoginSession::SetDeleting(LoginSession::userId);
  const auto isThere = [] { LoginSession::SetDeleting({}); };
  const auto answered = [isThere](const wire::CommonResult_S2C& result) {
    if (!result.result()) ServerErrors::Show(result.code());
    isThere();
  };
  // Without a refusal it isn't known whether the deletion went through, so the mark stays and the
  // user's info is requested until an answer comes. That request belongs to the lasting stage,
  // since this window may be gone by then.
  const auto unanswered = [isThere](const wire::CommonResult_S2C* refusal) {
    ServerErrors::Tell(refusal);
    if (refusal) return isThere();
    (void)Request<wire::GetUserInfo_S2C>(&Stage::Lasting(), wire::GetUserInfo_C2S(), isThere,
                                         UntilAnswered());
  };
  LoadingPnl::WaitFor(
      Request<wire::CommonResult_S2C>(this, wire::RequestDeleteSelf_C2S(), answered, unanswered));
}

// ---- The panel

BindWQNode* BindWQNode::OpenNode(UseType useType) {
  HOTFIX_STATIC_RESULT(useType);
  auto* node = NodeManager::OpenNode<BindWQNode>();
  if (!node) return nullptr;
  // Has to be set before DefaultStatus runs, which picks the texts and the visible part by it.
  node->curUseType = useType;
  UserInfoModel& user = UserInfoModel::Instance();
  DelegateManager::AddDelegate(user.userInfoChange, node, &BindWQNode::DefaultStatus);
  // Draws the panel once by hand; the delegate covers later changes of the record.
  node->DefaultStatus(user);
  return node;
}

void BindWQNode::Init() {
  HOTFIX();
  Node::Init();
  const auto bindBy = [this](const Ref<WaitingButton>& button, wire::UserBindType type,
                             void (ThirdPartySdkManager::*logIn)()) {
    PointerListener::Get(button)->onClick.Add(this, [this, type, logIn] {
      auto& messengers = ThirdPartySdkManager::Instance();
      // The receiver is set before the messenger's login starts, so that the result finds it. It
      // remembers the link type of the tapped button, and a later tap replaces it.
      messengers.bindReceiver = Bind(this, [type](Messenger, const std::string& callBack) {
        RequestUserBindC2S(type, callBack);
      });
      (messengers.*logIn)();
    });
  };
  bindBy(wechatBtn, wire::USER_WX_BIND, &ThirdPartySdkManager::WechatLogin);
  bindBy(QQBtn, wire::USER_QQ_BIND, &ThirdPartySdkManager::QQLogin);
  PointerListener::Get(confirmLogoutBtn)->onClick.Add(this, [this] {
    confirmLogoutContent->Open();
  });
  form->sendCode = Bind(this, &BindWQNode::SendVerCodeClick);
  form->onConfirm.Add(this, &BindWQNode::BindBtnClick);
}

void BindWQNode::DefaultStatus(UserInfoModel& user) {
  HOTFIX(user);
  phoneTxt->SetText(
      MultilingualManager::Format("account.proveNumber", BindPhoneNode::Masked(user.phone)));
  // A user without a number has nothing to prove and passes at once.
  ObjShowStatus(user.phone.empty() || isProven_);
  // A linked account shows its mark, an unlinked one its button. If it is unlinked and the
  // messenger isn't installed, neither is shown.
  const auto show = [&user](const auto& button, const auto& mark, int type, bool isThere) {
    const bool isBound = user.userBindType & type;
    button->SetActive(!isBound && isThere);
    mark->SetActive(isBound);
  };
  const auto& messengers = ThirdPartySdkManager::Instance();
  show(wechatBtn, wechatBtnBind, wire::USER_WX_BIND, messengers.IsWechatInstalled());
  show(QQBtn, QQBtnBind, wire::USER_QQ_BIND, messengers.IsQQInstalled());
}

// Exactly one of the three parts is visible: the phone form before the proof, and after it either
// the statement on deletion or the link buttons, depending on curUseType.
void BindWQNode::ObjShowStatus(bool isUnBindOrPass) {
  HOTFIX(isUnBindOrPass);
  const bool isDeleting = curUseType == UseType::LogOutID;
  title->SetTextId(isDeleting ? "account.delete" : "account.link");
  tipDescribe->SetTextId(isDeleting ? "463000020" : "463100045");
  verifyPhoneObj->SetActive(!isUnBindOrPass);
  logoutStatumentObj->SetActive(isUnBindOrPass && isDeleting);
  directBindObj->SetActive(isUnBindOrPass && !isDeleting);
}

void BindWQNode::SendVerCodeClick() {
  HOTFIX();
  const std::string phone = form->Phone();
  // The code may go to the bound number alone. A well-formed number that differs gets another
  // message than a malformed one.
  if (phone != UserInfoModel::Instance().phone)
    return TipManager::Toast(RuntimeTool::IsRightTelNum(phone) ? "150500010" : "100200017");
  form->AskForCode();
}

void BindWQNode::BindBtnClick() {
  HOTFIX();
  if (!form->IsProven()) return TipManager::Toast("150500020");
  // Remembered, so that a change of the user record, which runs DefaultStatus again, doesn't bring
  // the phone form back.
  isProven_ = true;
  ObjShowStatus(true);
}

void BindWQNode::RequestUserBindC2S(wire::UserBindType bindType, const std::string& callBack) {
  HOTFIX_STATIC(bindType, callBack);
  const JsonData messengerUser = JsonData::Parse(callBack);
  const std::string unionId = messengerUser.TryGetString("unionid");
  wire::RequestUserBind_C2S request;
  request.set_uid(messengerUser.TryGetString("openid"));
  // The openid is what identifies the messenger's user, so without it no request is sent. The
  // unionid is optional.
  if (request.uid().empty()) return TipManager::Toast("100100150");
  if (!unionId.empty()) request.set_union_id(unionId);
  request.set_bind_type(bindType);
  // The record has to follow also when the panel is gone by then.
  const Pending answer = Request<wire::RequestUserBind_S2C>(&UserInfoModel::Instance(), request,
                                                            &OnBound, &ServerErrors::Tell);
  auto* node = NodeManager::GetNode<BindWQNode>();
  if (!node) return;
  // Both buttons wait for the same answer, whichever was tapped.
  node->wechatBtn->WaitFor(answer);
  node->QQBtn->WaitFor(answer);
}
