/*
 * Runs the login page. The stored token, the visitor, messenger and phone logins each become a
 * JSON document for LoginHttpRequest. The reply comes to CreateConnect, and Accepted then begins
 * the session or first asks a new user for details. Failures go through NoReply or Unreachable,
 * which has SignInLater try a stored token again. While `logining` is set, the user can't start a
 * second login; EndLogin clears it and uncovers the screen.
 */
#include "account/LoginPage.h"

#include <algorithm>

#include "account/AccountReply.h"
#include "account/AgreementNode.h"
#include "account/PhoneRegistNode.h"
#include "account/PhoneRegistSelfInfoNode.h"
#include "account/UserInfoModel.h"
#include "engine/Words.h"
#include "engine/services/Preferences.h"
#include "engine/services/SecureStore.h"
#include "foundation/ConstantUtils.h"
#include "foundation/EternalGameObject.h"
#include "foundation/LogUtils.h"
#include "foundation/MiscUtils.h"
#include "foundation/MultilingualManager.h"
#include "foundation/NetWorkConfigUtils.h"
#include "foundation/Settings.h"
#include "foundation/device/ThirdPartySdkManager.h"
#include "net/LoginSession.h"
#include "share/RuntimeTool.h"
#include "ui/LoadingPnl.h"
#include "ui/PageManager.h"
#include "ui/PointerListener.h"
#include "ui/TipItem.h"
#include "ui/UIUtils.h"

EXPOSE(LoginPage, loginByPhoneWin, face, loginPnl, btnQQLogin, btnWechatLogin, btnVisitorLogin,
       btnRegister, btnAgreement, btnPrivacy, thirdLoginPnl, netTip, welcome, toggleAgree,
       agreementCa, channelObj, channelPos, testBtnParent, isIntoApp, logining, isOldUser,
       isUsedCode, retryCount, LoginHttpRequest, HttpRegisterUrl, HttpRegistUpdateUserInfoUrl,
       TokenLogin, VisitorLogin, WechatLogin, QQLogin, CreateConnect, CheckAgreementStatu,
       LateShowCodePanl, ShowTestServers, ShowMessengers, CheckInvitation, CheckVisitor,
       ShowLastChannel, ShowNetTip, ToLogin, MessengerLogin, NoReply, Unreachable, SignInLater,
       PostLikeLogin, Accepted, EndLogin, ShowControls)

namespace {
constexpr int kLongestLogin = 60;  // seconds
// Seconds until the stored login is tried again, then twice as many.
constexpr int kFirstPause = 5, kLongestPause = 60;
constexpr const char *kNoConnection = "100100140", *kSignsInLater = "900600149";
constexpr const char* kPleaseAgree = "100100022";
// In milliseconds: 167 hours, one hour short of seven days.
constexpr int64_t kTokenLife = 601'200'000;  // a little less than seven days

// The order matters to CheckVisitor, which inserts the channel between these two.
Web::Fields DeviceForm() {
  return {{"machineCode", MiscUtils::GetDeviceId()}, {"version", MiscUtils::GetVersionName()}};
}

// The stored token, as long as the server takes it.
std::string StoredToken() {
  if (!Preferences::Has(ConstantUtils::TokenTimeKey)) return {};
  DateTime saved;
  if (!DateTime::Parse(Preferences::GetText(ConstantUtils::TokenTimeKey), saved)) {
    LogUtils::LogError("The time of the stored login can't be read");
    // A time that can't be read says nothing about the token's age, so the login is dropped and
    // the user has to sign in again.
    UserInfoModel::ForgetToken();
    return {};
  }
  const bool isFresh = DateTime::Now().Ticks() - saved.Ticks() <= kTokenLife;
  // A token that is too old is held back but not deleted here. Open takes the time still stored as
  // the sign that the user was away for too long.
  return isFresh ? SecureStore::Get(ConstantUtils::TokenKey) : "";
}
}  // namespace

bool LoginPage::isIntoApp = true;

// ---- The page

LoginPage* LoginPage::Current() {
  // Null while a page of another type is current; the phone panels then send nothing.
  return dynamic_cast<LoginPage*>(PageManager::Instance().currentPage.Get());
}

void LoginPage::Init() {
  HOTFIX();
  Page::Init();
  UIUtils::ShowWhole(Host());
  request_ = Host().Add<LoginRequest>();
  request_->answered = Bind(this, &LoginPage::CreateConnect);
  request_->unanswered = Bind(this, &LoginPage::NoReply);
  session_ = Host().Add<SessionStart>();
  session_->failed = Bind(this, &LoginPage::Unreachable);
  auto& messengers = ThirdPartySdkManager::Instance();
  // One receiver serves both messengers; what isn't from QQ is taken as WeChat's.
  messengers.loginReceiver = Bind(this, [this](Messenger messenger, const std::string& user) {
    messenger == Messenger::QQ ? QQLogin(user) : WechatLogin(user);
  });
  btnQQLogin->SetActive(messengers.IsQQInstalled());
  btnWechatLogin->SetActive(messengers.IsWechatInstalled());
  // Until the server says who may look around as a visitor: those who have no other easy way.
  const auto models = Words(Settings::Get("visitorModels"));
  // An entry of the setting needs to be just a part of the model name, so one entry can cover a
  // whole series.
  const std::string model = MiscUtils::GetPhoneModel();
  ShowMessengers(RuntimeTool::IsTestChannel() || !messengers.IsQQInstalled() ||
                 std::ranges::any_of(models, [&model](const std::string& each) {
                   return model.find(each) != std::string::npos;
                 }));
  ShowTestServers();

  const auto onClick = [this](const Ref<SceneObject>& button, auto run) {
    PointerListener::Get(button)->onClick.Add(this, run);
  };
  // The numbers are those ToLogin tells apart: 1 visitor, 2 QQ, 3 WeChat.
  onClick(btnVisitorLogin, [this] { ToLogin(1); });
  onClick(btnQQLogin, [this] { ToLogin(2); });
  onClick(btnWechatLogin, [this] { ToLogin(3); });
  onClick(btnRegister, [] { PhoneRegistNode::OpenNode(PhoneRegistNode::Status::phoneRegister); });
  onClick(btnAgreement, [] { AgreementNode::ShowAgreement("552000001", "552000002"); });
  onClick(btnPrivacy, [] { AgreementNode::ShowAgreement("551000001", "551000002"); });

  CheckInvitation();
  // Has to come before CheckVisitor, which sends its request to the chosen address and remembers
  // it in case of a failure.
  request_->addresses.Choose();
  CheckVisitor();
  ShowLastChannel();
  toggleAgree->SetOn(Preferences::GetInt(ConstantUtils::IsAgreement) == 1);
  // Once the box is touched, the request to agree is out of place. It is recognised by its text,
  // so that another tip stays open.
  toggleAgree->onChanged.Add(this, [](bool) {
    const TipItem* tip = TipManager::GetCurrentShowTip();
    if (tip &&
        tip->describeTxt->GetText() == MultilingualManager::GetTextDescribeFromId(kPleaseAgree))
      TipManager::CloseTipByType(TipType::SimpleTip);
  });
}

void LoginPage::Open() {
  HOTFIX();
  Page::Open();
  // The page may be opened again, so the state of an earlier login is cleared. This has to precede
  // TokenLogin, which sets `logining` anew.
  logining = false;
  repeats_ = 0;
  const std::string token = StoredToken();
  // Who comes from the start page has its face before them; after the introduction it's gone.
  const bool comesFromStart = isIntoApp && !EternalGameObject::Instance().firstRun;
  face->SetActive(!token.empty() || comesFromStart);
  // Who was signed in, and was away for too long, hears why it is asked for again.
  const bool wasLongAway = token.empty() && Preferences::Has(ConstantUtils::TokenTimeKey);
  welcome->SetTextId(wasLongAway ? "account.longAway" : "900600102");
  if (token.empty()) {
    ShowControls();
  } else {
    // Hidden while the stored login is tried; EndLogin brings the controls back if it fails.
    loginPnl->SetActive(false);
    TokenLogin(token);
  }
  // ShowNetTip never ends by itself, so an earlier one is stopped before the next starts.
  netTip_.Stop();
  netTip_ = Start(ShowNetTip());
}

void LoginPage::ShowTestServers() {
  HOTFIX();
  if (!testBtnParent) return;
  testBtnParent->SetActive(RuntimeTool::IsTestChannel());
  for (SceneObject* button : testBtnParent->Children())
    PointerListener::Get(button)->onClick.Add(this, [](SceneObject& tapped) {
      // The address is read from the tapped button's own text, so it can be changed there without
      // touching this code.
      NetWorkConfigUtils::SetIpAndPort("http://" + tapped.Need<Text>("IP").GetText());
    });
}

void LoginPage::ShowMessengers(bool isVisitorOffered) {
  HOTFIX(isVisitorOffered);
  btnVisitorLogin->SetActive(isVisitorOffered);
  // The panel goes when none of its three buttons is left. The states of the QQ and WeChat buttons
  // are read here, so they must be set before this is called.
  thirdLoginPnl->SetActive(isVisitorOffered || btnQQLogin->ActiveSelf() ||
                           btnWechatLogin->ActiveSelf());
}

void LoginPage::CheckInvitation() {
  HOTFIX();
  MiscUtils::SendHttpPostRequest(
      NetWorkConfigUtils::HttpInvitationCodeIsHaveCodeUrl(), DeviceForm(),
      Bind(this,
           [this](const Web::Reply& reply) { isUsedCode = AccountReply(reply.body).IsGood(); }),
      nullptr);
}

void LoginPage::CheckVisitor() {
  HOTFIX();
  Web::Fields form = DeviceForm();
  form.insert(form.begin() + 1, {"channel", MiscUtils::GetChannel()});
  const auto answered = [this](const Web::Reply& body) {
    const AccountReply reply(body.body);
    // Without both fields the buttons stay as Init has set them.
    if (!reply.data.Has("isOldUser") || !reply.data.Has("isGuestUser")) return;
    isOldUser = reply.data.TryGetBool("isOldUser");
    ShowMessengers(reply.data.TryGetBool("isGuestUser"));
  };
  // The address is captured before the request goes out. If another request has already moved on
  // from it, RefreshRandomLoginUrl leaves the new one alone. With kRetries at 3 there are up to
  // four requests: the first and three repeats.
  const auto failed = [this, address = NetWorkConfigUtils::ipAndPort()] {
    if (retryCount++ < LoginAddresses::kRetries) {
      request_->addresses.RefreshRandomLoginUrl(address);
      return CheckVisitor();
    }
    retryCount = 0;
  };
  MiscUtils::SendHttpPostRequest(NetWorkConfigUtils::HttpCheckIsVisitor(), std::move(form),
                                 Bind(this, answered), Bind(this, failed), 5);
}

void LoginPage::ShowLastChannel() {
  HOTFIX();
  const int64_t channel = Preferences::GetInt(ConstantUtils::loginChannel);
  // A login by phone gets no mark, as it has no button among the three below.
  channelObj->SetActive(channel > 0 && channel != wire::PHONE);
  SceneObject* button = channel == wire::WX      ? btnWechatLogin.Get()
                        : channel == wire::QQ    ? btnQQLogin.Get()
                        : channel == wire::GUEST ? btnVisitorLogin.Get()
                                                 : nullptr;
  if (button) channelObj->SetParent(button);
  channelObj->SetPosition(channelPos);
}

Routine LoginPage::ShowNetTip() {
  HOTFIX_ROUTINE();
  while (true) {
    co_await RealSeconds(3);
    netTip->SetActive(EternalGameObject::Instance().IsNetSlow());
  }
}

Routine LoginPage::LateShowCodePanl() {
  HOTFIX_ROUTINE();
  co_await EndOfFrame();
  co_await EndOfFrame();
  if (isIntoApp && isUsedCode && TypeInfo::ByName("InviteCodeNode"))
    NodeManager::OpenFloatNode("InviteCodeNode");
}

bool LoginPage::CheckAgreementStatu() {
  HOTFIX_RESULT();
  const bool agrees = toggleAgree->IsOn();
  // Stored whether the user agrees or not, so that Init restores the last state of the box.
  Preferences::SetInt(ConstantUtils::IsAgreement, agrees);
  if (agrees) return true;
  // The check also runs when a reply arrives, so a login under way has to be ended here, or
  // `logining` would block the next one.
  EndLogin();
  TipManager::Toast(kPleaseAgree);
  agreementCa->PlayAll();
  return false;
}

// ---- The ways to log in

void LoginPage::ToLogin(int type) {
  HOTFIX(type);
  if (logining) return TipManager::Toast("100100052");
  if (!CheckAgreementStatu()) return;
  if (type == 1) return VisitorLogin();
  // Covers the page while the messenger is at work; its result comes back through loginReceiver.
  // The visitor login needs no cover here, because LoginHttpRequest puts one up.
  LoadingPnl::OpenLoadingPnl();
  auto& messengers = ThirdPartySdkManager::Instance();
  type == 2 ? messengers.QQLogin() : messengers.WechatLogin();
}

void LoginPage::TokenLogin(const std::string& token) {
  HOTFIX(token);
  JsonData document = LoginRequest::Document(LoginRequest::Way::Token);
  document.Set("token", token);
  // As an automatic login it skips the agreement check before sending; CreateConnect makes up for
  // it when the reply is there.
  LoginHttpRequest(document, true);
}

void LoginPage::VisitorLogin() {
  HOTFIX();
  LoginHttpRequest(LoginRequest::Document(LoginRequest::Way::Visitor), false);
}
void LoginPage::WechatLogin(const std::string& user) {
  HOTFIX(user);
  MessengerLogin("wx", user);
}
void LoginPage::QQLogin(const std::string& user) {
  HOTFIX(user);
  MessengerLogin("qq", user);
}

void LoginPage::MessengerLogin(const char* channel, const std::string& userInfoJson) {
  HOTFIX(channel, userInfoJson);
  JsonData document = LoginRequest::Document(LoginRequest::Way::Messenger);
  document.Set("loginChannel", channel);
  document.Set("userInfoJson", userInfoJson);
  LoginHttpRequest(document, false);
}

// ---- The request

void LoginPage::LoginHttpRequest(const JsonData& jsonData, bool isAutoLogin) {
  HOTFIX(jsonData, isAutoLogin);
  // ToLogin has tested this too, but the phone panels and the messengers' results come here
  // without it.
  if (!isAutoLogin && logining) return TipManager::Toast("100100052");
  if (!isAutoLogin && !CheckAgreementStatu()) return;
  isAutomatic_ = isAutoLogin;
  // A repeat that is still waiting would otherwise send the stored login on top of this one.
  repeating_.Stop();
  // A registration is known by having both a code and a password. The code login sends the first
  // alone, the password login the second alone.
  isRegistration_ = jsonData.Has("verificationCode") && jsonData.Has("password");
  logining = true;
  // An automatic login runs without a cover, so the page stays visible meanwhile.
  if (!isAutoLogin) CoverScreen();
  request_->Send(jsonData);
}

// When the code is spent, the countdown is switched off on the form it belongs to: that of the
// registration panel if it is open, else the page's own. A test channel ends the login without a
// message or a repeat.
void LoginPage::NoReply(bool isCodeSpent) {
  HOTFIX(isCodeSpent);
  if (isCodeSpent) {
    const auto* panel = NodeManager::GetNode<PhoneRegistNode>();
    (panel ? panel->form : loginByPhoneWin->form)->SetCountdownActiveState(false);
    return Unreachable(TipType::AlertTip, "900600148");
  }
  RuntimeTool::IsTestChannel() ? EndLogin() : Unreachable(TipType::SimpleTip, kNoConnection);
}

void LoginPage::Unreachable(TipType type, const std::string& textId) {
  HOTFIX(type, textId);
  // Comes first, so the user has the controls back and can log in another way while the repeat
  // waits.
  EndLogin();
  // A stored token decides two things: whether a lost connection is announced with a promise to
  // sign in later, and whether SignInLater starts.
  const bool isRepeated = !StoredToken().empty();
  // What repeats itself has said so before.
  if (!isAutomatic_ || repeats_ == 0)
    TipManager::OpenTip(type, isRepeated && textId == kNoConnection ? kSignsInLater : textId);
  if (isRepeated) repeating_ = Start(SignInLater());
}

// At once when the network comes back, else less and less often.
Routine LoginPage::SignInLater() {
  HOTFIX_ROUTINE();
  // Gives 5, 10, 20 and 40 seconds, then 60 from the fifth time on. The shift is capped at 10, so
  // that a long row of repeats can't overflow the number.
  int pause = std::min(kFirstPause << std::min(repeats_, 10), kLongestPause);
  ++repeats_;
  // Checks once a second, at least one time. Being offline sets the pause to 0, so the first check
  // with a network ends the wait at once. While the page is in use the loop goes on, however long
  // the pause has been over.
  for (bool isAway = true; isAway || pause > 0 || IsInUse();) {
    co_await RealSeconds(1);
    isAway = !Web::HasNetwork(NetWorkConfigUtils::HttpLoginUrl());
    pause = isAway ? 0 : pause - 1;
  }
  // Read again, because the token may have become too old during the wait.
  if (const std::string token = StoredToken(); !token.empty()) TokenLogin(token);
}

// Whether the user reads something here, or is about to log in in another way.
bool LoginPage::IsInUse() const {
  // A number begun in the phone field counts as use, so the repeat doesn't break in on somebody
  // typing.
  return logining || NodeManager::GetLastNode(true) || TipManager::GetCurrentShowTip() ||
         !loginByPhoneWin->form->Phone().empty();
}

void LoginPage::CoverScreen() {
  // The cover hangs on login_, so ending that lifts it; kLongestLogin is its limit.
  login_ = Pending(this, kLongestLogin);
  LoadingPnl::WaitFor(login_);
}

void LoginPage::HttpRegistUpdateUserInfoUrl(Web::Fields wwwf, bool isAutoLogin) {
  HOTFIX(wwwf, isAutoLogin);
  PostLikeLogin(NetWorkConfigUtils::HttpUpdateUserInfoUrl(), std::move(wwwf), isAutoLogin);
}

void LoginPage::HttpRegisterUrl(Web::Fields wwwf, bool isAutoLogin) {
  HOTFIX(wwwf, isAutoLogin);
  PostLikeLogin(NetWorkConfigUtils::HttpRegisterUrl(), std::move(wwwf), isAutoLogin);
}

// Sends a form directly instead of through request_, so the retries and checks of LoginHttpRequest
// don't apply. A reply takes the same way as that of a login, through CreateConnect.
void LoginPage::PostLikeLogin(const std::string& url, Web::Fields form, bool isAutoLogin) {
  HOTFIX(url, form, isAutoLogin);
  if (!isAutoLogin) CoverScreen();
  form.emplace_back("version", MiscUtils::GetVersionName());
  MiscUtils::SendHttpPostRequest(
      url, std::move(form),
      Bind(this, [this](const Web::Reply& reply) { CreateConnect(reply.body); }),
      Bind(this, [this] {
        ShowControls();
        login_.End();
        TipManager::Toast("100100023");
      }));
}

// ---- The reply

void LoginPage::CreateConnect(const std::string& serverCallback) {
  HOTFIX(serverCallback);
  // The box may have been cleared since the request, and an automatic login hasn't been checked
  // yet. A refusal has ended the login already, so returning is enough.
  if (!CheckAgreementStatu()) return;
  if (const JsonData data = LoginRequest::Read(serverCallback))
    Accepted(data);
  else
    EndLogin();
}

void LoginPage::Accepted(const JsonData& data) {
  HOTFIX(data);
  if (!data.Has("isMaintain")) LogUtils::Log("isMaintain 数据不存在");
  // Stands before the token is taken over, so a login turned away for maintenance leaves
  // currentToken as it was. The online test channel gets in regardless.
  if (!RuntimeTool::IsTestOnlineChannel() && data.TryGetBool("isMaintain"))
    return Unreachable(TipType::AlertTip, "150500070");
  UserInfoModel::currentToken = data.TryGetString("token");
  LoginSession::SetDeleting({});  // it is still there, or somebody else's
  // The flag is cleared as it is read. The reply to the details a new user sends also arrives
  // here, and it then begins the session instead of opening the form again.
  if (!std::exchange(isRegistration_, false)) {
    PhoneRegistSelfInfoNode::Finish();
    return session_->Begin(data);
  }
  NodeManager::CloseNode<PhoneRegistNode>(false);
  LoadingPnl::CloseLoading();
  // The new user may say more, or go on with what the server has said already.
  auto* node = NodeManager::OpenNode<PhoneRegistSelfInfoNode>();
  // Holds its own copy of the data, since the reply is gone by the time the user skips the form.
  const auto goOn = [this, data] { session_->Begin(data); };
  // If the form can't be opened, the session begins right away, so the new user isn't left
  // waiting.
  node ? void(node->skipped = Bind(this, goOn)) : goOn();
}

// The common end of a login that didn't lead to a session: the controls return, the next login is
// allowed, and both the wait and the loading cover are closed.
void LoginPage::EndLogin() {
  HOTFIX();
  ShowControls();
  logining = false;
  login_.End();
  LoadingPnl::CloseLoading();
}

void LoginPage::ShowControls() {
  HOTFIX();
  // If the controls are already there, the face has been placed and must not move again.
  if (loginPnl->ActiveSelf()) return;
  loginPnl->SetActive(true);
  // The face moves to its mark only if Open has shown it.
  if (face->Host().ActiveSelf()) face->GoTo(*loginByPhoneWin->mark);
}
