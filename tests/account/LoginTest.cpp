/*
 * Plays the login from the form to the main page against a test back end, and checks what the
 * phone keeps, what the user is told and what is sent. Many tests come in through LogInByCode or
 * OpenLogin, let the server misbehave or push a message, and wait with Until for a page or a tip.
 * The last ones look at the line itself: TestServer records the login requests, and GateServer the
 * messages that follow a login.
 */
#include <algorithm>

#include "account/FirstRequests.h"
#include "account/LoginByPhoneNode.h"
#include "account/OwnMarks.h"
#include "account/PhoneRegistNode.h"
#include "account/PhoneRegistSelfInfoNode.h"
#include "backend/LoginKey.h"
#include "engine/services/Preferences.h"
#include "engine/services/SecureStore.h"
#include "net/CommonOperateResultManager.h"
#include "net/SocketClient.h"
#include "net/protocol/wrappers.pb.h"
#include "tests/account/AccountTest.h"
#include "tests/engine/services/TestServer.h"
#include "tests/net/GateServer.h"

namespace {

// The path of the login at the back end, by which requests are counted and trouble is aimed at
// them.
constexpr const char* kLogin = "/quellan/user/login";

using LoginTest = AccountTest;

// The first login leaves a token that signs in after a restart without the form, and the logout
// takes it away. The text in the preferences tells the two starts apart: the first start of the
// day clears it, the second must leave it alone.
TEST_F(LoginTest, TheSecondStartSignsInByItselfUntilTheLogout) {
  Preferences::SetText("TodayInvitePhoneNumbers", "yesterday's");
  LogInByCode();
  const std::string userId = UserInfoModel::Instance().userId;
  ASSERT_TRUE(Until([] { return UserInfoModel::Instance().isTodayFirstStart; }));
  EXPECT_EQ(Preferences::GetText("TodayInvitePhoneNumbers"), "");
  Preferences::SetText("TodayInvitePhoneNumbers", "today's");
  // The token may not turn up in the plain preferences file.
  EXPECT_EQ(
      Files::Read(folder + "/preferences.json").value_or("").find(UserInfoModel::currentToken),
      std::string::npos);
  Restart();
  // While the stored token is tried, the panel with the ways to log in stays hidden.
  EXPECT_FALSE(PageManager::Instance().OpenPage<LoginPage>()->loginPnl->ActiveSelf());
  ASSERT_TRUE(Until([] { return IsPage("MainPage"); })) << Said();
  EXPECT_EQ(UserInfoModel::Instance().userId, userId);
  // Leaves time for what follows a login, which would clear the text if it took this for the first
  // start of the day again.
  Pass(1);
  EXPECT_EQ(Preferences::GetText("TodayInvitePhoneNumbers"), "today's");

  RuntimeTool::ExitLogin();
  EXPECT_TRUE(IsPage("LoginPage"));
  EXPECT_EQ(UserInfoModel::Instance().userId, "");
  EXPECT_FALSE(UserInfoModel::logining);
  Restart();
  EXPECT_TRUE(OpenLogin(false).loginPnl->ActiveSelf());
  Pass(1);
  // One request by code and one by the stored token: the start after the logout has added none.
  EXPECT_EQ(server->TimesAsked(kLogin), 2);
}

// Two users take turns on one phone. In the first round the second user finds 0 marks and leaves
// 1, and the first gets all 3 back. Before the second round the first user's marks are deleted:
// now the second finds the 1 from last time, and the first finds 0.
TEST_F(LoginTest, EachUserOfAPhoneFindsTheirOwnMarks) {
  constexpr const char *kInvited = "TodayInvitePhoneNumbers", *kClosed = "isShowApplyGuide",
                       *kNews = "isSystemMessage", *kFailures = "SeriesFailed2";
  const auto marks = [] {
    return Preferences::GetInt(kClosed) + Preferences::GetInt(kNews) +
           Preferences::GetInt(kFailures);
  };
  LogInByCode("13800000001");
  ASSERT_TRUE(Until([] { return UserInfoModel::Instance().isTodayFirstStart; }));
  const std::string first = UserInfoModel::Instance().userId;
  EXPECT_EQ(device->pushAlias, first);
  Preferences::SetText(kInvited, "#13800000009");
  for (const char* key : {kClosed, kNews, kFailures}) Preferences::SetInt(key, 1);
  for (const bool isDeleted : {false, true}) {
    SCOPED_TRACE(isDeleted);
    // Deleted while this user is still logged in, so the logout that follows must not write the
    // marks down again.
    if (isDeleted) OwnMarks::Delete(first);
    RuntimeTool::ExitLogin();
    EXPECT_EQ(device->pushAlias, "") << "the last one's messages still come";
    LogInByCode("13800000002");
    EXPECT_EQ(Preferences::GetText(kInvited), "");
    // The key is there even where its value is 0, so Has and GetInt answer different questions.
    EXPECT_TRUE(Preferences::Has(kClosed));
    EXPECT_EQ(marks(), isDeleted ? 1 : 0) << "what the second one has left last time";
    Preferences::SetInt(kFailures, 1);
    RuntimeTool::ExitLogin();
    LogInByCode("13800000001");
    Pass(1);
    EXPECT_EQ(Preferences::GetText(kInvited), isDeleted ? "" : "#13800000009");
    EXPECT_EQ(marks(), isDeleted ? 0 : 3);
  }
}

// The line is closed at a heartbeat while the web is off too, and the user is led to the login
// page. The stored login must survive this and be used by itself as soon as the network is back.
TEST_F(LoginTest, TroubleWithTheNetworkKeepsTheLogin) {
  LogInByCode();
  const std::string userId = UserInfoModel::Instance().userId;
  server->Misbehave({.what = backend::Trouble::Close, .at = "SYSTEM_HEART"});
  Web::SetNetwork(false);
  ASSERT_TRUE(Until([] { return Said() == TextOf("100100027.goesOn"); }));
  Tap(TipManager::GetCurrentShowTip()->btnSure);
  EXPECT_TRUE(IsPage("LoginPage"));
  EXPECT_EQ(Said(), TextOf("900600149"));
  // The user is gone from memory here, though the login is not given up: the same id comes back
  // below.
  EXPECT_EQ(UserInfoModel::Instance().userId, "");
  Pass(30);
  EXPECT_TRUE(LoginPage::Current()->loginPnl->ActiveSelf()) << "other ways are open meanwhile";
  EXPECT_EQ(Said(), "") << "it is said once";
  // Counted just before the network returns, so the check at the end allows for exactly one
  // request after it.
  const int asked = server->TimesAsked(kLogin);
  Web::SetNetwork(true);
  // Three seconds instead of the usual thirty: the login has to follow closely on the return of
  // the network.
  ASSERT_TRUE(Until([] { return IsPage("MainPage"); }, 3)) << Said();
  EXPECT_EQ(UserInfoModel::Instance().userId, userId);
  EXPECT_EQ(server->TimesAsked(kLogin), asked + 1);
}

// Three messages end a login for good: a kick, an error about the token and the confirmed deletion
// of the account. After each the stored token must be gone and the user must read the matching
// reason on the login page. Then stored tokens are refused at the start of the page, with the same
// outcome.
TEST_F(LoginTest, WhatTheServerEndsIsForgotten) {
  CommonOperateResultManager::Instance().Init();
  wire::SystemError_S2C error;
  error.set_code(wire::ERROR_TOKEN);
  wire::CommonResult_S2C deleted;
  deleted.set_proto_id(wire::REQUEST_DELETE_SELF_C2S);
  deleted.set_result(true);
  const struct {
    std::unique_ptr<google::protobuf::Message> message;
    std::string text;
  } cases[] = {{std::make_unique<wire::KickOffline_S2C>(), "net.elsewhere"},
               {std::make_unique<wire::SystemError_S2C>(error), "450100056"},
               {std::make_unique<wire::CommonResult_S2C>(deleted), "150500420"}};
  std::string replaced;
  for (const auto& [message, text] : cases) {
    LogInByCode();
    EXPECT_NE(SecureStore::Get("tk"), "");
    // Keeps the token of the first login. The logins after it put newer ones in its place, and
    // below the server answers this one with another reason than a token it has never given out.
    if (replaced.empty()) replaced = SecureStore::Get("tk");
    server->Push(*message);
    ASSERT_TRUE(Until([&] { return Said() == TextOf(text); })) << text;
    // Accepts both ways: the page has changed by itself, or it does so once the tip is confirmed.
    if (!IsPage("LoginPage")) Tap(TipManager::GetCurrentShowTip()->btnSure);
    ASSERT_TRUE(Until([] { return IsPage("LoginPage"); }));
    EXPECT_EQ(SecureStore::Get("tk"), "") << text;
    TipManager::CloseAllTip();
  }
  // Refused at the next start.
  for (const auto& [token, text] :
       {std::pair<std::string, const char*>{"old", "900405000"}, {replaced, "net.elsewhere"}}) {
    SecureStore::Set("tk", token);
    // The time beside the token makes it new enough to be tried at all.
    Preferences::SetText("tkt", DateTime::Now().ToString());
    OpenLogin();
    ASSERT_TRUE(Until([&] { return Said() == TextOf(text); })) << Said();
    EXPECT_EQ(SecureStore::Get("tk"), "");
    TipManager::CloseAllTip();
  }
  // The answer to the deletion was lost with the line.
  SecureStore::Set("tk", "old");
  Preferences::SetText("tkt", DateTime::Now().ToString());
  // With user 7 marked as being deleted, a refused token counts as the word that the deletion went
  // through, not as a login that ran out.
  LoginSession::SetDeleting("7");
  std::string whose;
  // Listeners must still find the id of the deleted user in the model, which is empty again at the
  // end.
  LoginSession::accountDeleted.Add(&Stage::Lasting(),
                                   [&] { whose = UserInfoModel::Instance().userId; });
  OpenLogin();
  ASSERT_TRUE(Until([] { return Said() == TextOf("150500420"); })) << Said();
  EXPECT_EQ(whose, "7");
  EXPECT_EQ(UserInfoModel::Instance().userId, "");
}

// The socket is closed before the second login, so no message about it can arrive. The app must
// find out when the socket is woken up again.
TEST_F(LoginTest, WhoSleptWhileAnotherDeviceSignedInHearsOfIt) {
  Tap(OpenLogin().btnVisitorLogin);
  ASSERT_TRUE(Until([] { return IsPage("MainPage"); })) << Said();
  SocketClient::Instance().CloseSocket();
  // A bare request plays the other device: it goes past the page, so nothing in the app's own
  // login state tells of it.
  auto* other = Stage::Lasting().Add<LoginRequest>();
  bool isIn = false;
  other->answered = Bind(other, [&isIn](const std::string&) { isIn = true; });
  other->Send(LoginRequest::Document(LoginRequest::Way::Visitor));
  ASSERT_TRUE(Until([&isIn] { return isIn; }));
  SocketClient::Instance().ActivationThread();
  ASSERT_TRUE(Until([] { return Said() == TextOf("net.elsewhere"); })) << Said();
  EXPECT_TRUE(IsPage("LoginPage"));
}

// Sending the same code twice could fail at a server that has already used it up, so a login is
// repeated only when the first request can't have arrived. Three cases follow: a slow answer, a
// lost one, and an address that takes no connection.
TEST_F(LoginTest, ACodeIsSentOnceUnlessItCannotHaveArrived) {
  const std::string address = NetWorkConfigUtils::ipAndPort();
  // Keeps the working address in the list, because the last case puts a dead one in its place as
  // the current one.
  Settings::Set("loginServers", address);
  // Slowly.
  server->Misbehave({.what = backend::Trouble::Late, .at = kLogin, .seconds = 15});
  LogInByCode("13800000001");
  // Fifteen seconds of waiting must not lead to a second request.
  EXPECT_EQ(server->TimesAsked(kLogin), 1);
  RuntimeTool::ExitLogin();
  // Not at all.
  server->Misbehave({.what = backend::Trouble::Lost, .at = kLogin});
  Fill(*OpenLogin().loginByPhoneWin->form, "13800000001", "");
  ASSERT_TRUE(Until([] { return !Said().empty(); }));
  EXPECT_EQ(Said(), TextOf("900600148"));
  // One from the slow case and the lost one: a repetition would make it 3.
  EXPECT_EQ(server->TimesAsked(kLogin), 2);
  TipManager::CloseAllTip();
  // At an address where nobody listens.
  Pass(60);
  PhoneCodeForm& form = *LoginPage::Current()->loginByPhoneWin->form;
  Tap(form.btnGetVerCode);
  ASSERT_TRUE(Until([&] { return !form.btnGetVerCode->ActiveSelf(); })) << Said();
  Pass(0.1);
  form.inputVerificationCode->SetText(server->LastCode());
  TipManager::CloseAllTip();
  // A refused connection has carried nothing away, so the code is unused and may go to the next
  // address.
  NetWorkConfigUtils::SetIpAndPort("http://127.0.0.1:1");
  Tap(form.yesBtn);
  EXPECT_TRUE(Until([] { return IsPage("MainPage"); })) << Said();
}

// A damaged status says nothing about the token. The user gets a tip and the controls, and the
// token stays for the next start, which signs in by itself.
TEST_F(LoginTest, AServerInTroubleKeepsTheStoredToken) {
  LogInByCode();
  Restart();
  // Two damaged answers are enough to make this start give up, and the server is well again for
  // the next one.
  server->Misbehave({.what = backend::Trouble::Damaged, .at = "server/status", .times = 2});
  LoginPage& page = *PageManager::Instance().OpenPage<LoginPage>();
  ASSERT_TRUE(Until([] { return !Said().empty(); }));
  EXPECT_EQ(Said(), TextOf("150500340"));
  TipManager::CloseTargetTip(TipManager::GetCurrentShowTip());
  EXPECT_TRUE(page.loginPnl->ActiveSelf());
  Restart();
  PageManager::Instance().OpenPage<LoginPage>();
  EXPECT_TRUE(Until([] { return IsPage("MainPage"); })) << Said();
}

// The limit lies an hour below seven days: 604,800 - 3,600 = 601,200 seconds. The two ages stand
// one second to either side of it.
TEST_F(LoginTest, AStoredTokenIsUsedForLessThanSevenDays) {
  const struct {
    int64_t age;  // seconds
    bool isUsed;
  } cases[] = {{601'199, true}, {601'201, false}};
  for (const auto& [age, isUsed] : cases) {
    SecureStore::Set("tk", "old");
    Preferences::SetText("tkt", DateTime::Now().AddMillis(-age * 1000).ToString());
    LoginPage& page = *PageManager::Instance().OpenPage<LoginPage>();
    EXPECT_EQ(page.logining, isUsed) << age;
    EXPECT_EQ(page.loginPnl->ActiveSelf(), !isUsed) << age;
    // A token past the limit is not tried but stays in the store. Further down, a date that can't
    // be read has it removed.
    EXPECT_EQ(SecureStore::Get("tk"), "old");
    // An attempt that has begun must end before the next case opens the page, or it would change
    // what that case looks at.
    Until([&] { return !page.logining; });
  }
  Preferences::SetText("tkt", "yesterday");
  EXPECT_TRUE(PageManager::Instance().OpenPage<LoginPage>()->loginPnl->ActiveSelf());
  EXPECT_EQ(SecureStore::Get("tk"), "");
}

// One new user gives a name and a sex, the other closes the panel. Both must reach the main page,
// the second with the sex still at DEFAULT.
TEST_F(LoginTest, NewUsersMaySayWhoTheyAreBeforeTheyGoOn) {
  for (const bool tells : {true, false}) {
    LoginPage& page = OpenLogin();
    Tap(page.btnRegister);
    // Gives the panel time to come in before its form is used.
    Pass(0.4);
    auto* registration = NodeManager::GetNode<PhoneRegistNode>();
    // Each round registers a number of its own, and the first one is used again below to log in by
    // password.
    Fill(*registration->form, tells ? "13800000002" : "13800000003", "secret-1");
    ASSERT_TRUE(Until([] { return NodeManager::GetNode<PhoneRegistSelfInfoNode>(); })) << Said();
    Pass(0.4);
    auto* node = NodeManager::GetNode<PhoneRegistSelfInfoNode>();
    if (tells) {
      node->nickName->SetText("小林");
      Tap(node->toggleWomen);
      Tap(node->finishBtn);
    } else {
      Tap(node->btnClose);
    }
    ASSERT_TRUE(Until([] { return IsPage("MainPage"); })) << Said();
    // One line checks both rounds: the name must be there when it was told, and must not be when
    // the panel was closed.
    EXPECT_EQ(UserInfoModel::Instance().nick == "小林", tells);
    EXPECT_EQ(UserInfoModel::Instance().sex, tells ? wire::FEMALE : wire::DEFAULT);
    RuntimeTool::ExitLogin();
  }
  // The password that was set is one to log in with.
  Tap(OpenLogin().loginByPhoneWin->loginByPasswordBtn);
  Pass(0.4);
  Fill(*NodeManager::GetNode<LoginByPhoneNode>()->form, "13800000002", "secret-1");
  EXPECT_TRUE(Until([] { return IsPage("MainPage"); })) << Said();
}

// The tap gets its tip at once. A second later the server must still not have been asked, so a
// request that merely came late would show as well.
TEST_F(LoginTest, NothingIsSentBeforeTheUserAgrees) {
  LoginPage& page = OpenLogin(false);
  Tap(page.btnVisitorLogin);
  EXPECT_EQ(Said(), TextOf("100100022"));
  Pass(1);
  EXPECT_EQ(server->TimesAsked(kLogin), 0);
}

// Feeds replies straight into CreateConnect, without a request. A text id or a known error name
// gets its own text, and what is unknown, incomplete or unreadable gets a general one. A token
// without a gate that can be reached has a text of its own. In each case the panel must come back
// and logining must end.
TEST_F(LoginTest, EveryReplyLeavesTheUserWithAWordAndTheControls) {
  const struct {
    std::string reply, textId;
  } cases[] = {
      {R"({"status":0,"message":"100200016"})", "100200016"},
      {R"({"status":0,"message":"ERROR_PHONE_NUM"})", "900405044"},
      {R"({"status":0,"message":"whatever"})", "100100043"},
      {R"({"status":0})", "100100043"},
      {R"({"status":1})", "100100043"},
      {"<html>", "100100043"},
      {"", "100100043"},
      {R"({"status":1,"data":{"token":"t","isMaintain":true}})", "150500070"},
      {R"({"status":1,"data":{"token":"t"}})", "100100026"},
      {R"({"status":1,"data":{"token":"t","gateServerInfo":{"address":"127.0.0.1","port":1}}})",
       "100100026"},
  };
  LoginPage& page = OpenLogin();
  for (const auto& [reply, textId] : cases) {
    TipManager::CloseAllTip();
    page.loginPnl->SetActive(false);  // as while the stored token is tried
    page.logining = true;
    page.CreateConnect(reply);
    // The result is not checked here: if no tip comes, the comparison below fails and names the
    // reply.
    Until([] { return !Said().empty(); });
    EXPECT_EQ(Said(), TextOf(textId)) << reply;
    EXPECT_TRUE(page.loginPnl->ActiveSelf()) << reply;
    EXPECT_FALSE(page.logining) << reply;
  }
}

// The gate takes the connection and never answers. The login must give up after about twenty
// seconds and still keep the token, since silence is no refusal.
TEST_F(LoginTest, AMissingReplyAfterTheLoginKeepsTheStoredToken) {
  GateServer silent([](GateServer& gate) {
    auto line = gate.Accept();
    char byte;
    // Reads and drops what comes until the app closes the line, so that the gate neither answers
    // nor hangs up first.
    while (line.ReadBytes(&byte, 1)) {
    }
  });
  SecureStore::Set("tk", "old");
  LoginPage& page = OpenLogin();
  page.logining = true;
  page.CreateConnect(
      R"({"status":1,"data":{"token":"new","gateServerInfo":{"address":"127.0.0.1","port":)" +
      std::to_string(silent.port) + "}}}");
  ASSERT_TRUE(Await([] { return UserInfoModel::logining; }));
  // Nineteen seconds are still within the limit, and two more, 21 in all, are past it.
  Pass(19);
  EXPECT_TRUE(page.logining);
  Pass(2);
  EXPECT_FALSE(page.logining);
  EXPECT_FALSE(UserInfoModel::logining);
  EXPECT_EQ(Said(), TextOf("100100026"));
  EXPECT_TRUE(page.loginPnl->ActiveSelf());
  // The token of the reply was stored in place of the old one before the gate was heard, and the
  // failure has not removed it.
  EXPECT_EQ(SecureStore::Get("tk"), "new");
}

// The gate closes the line in the middle of the login. The page must notice this within 5 seconds,
// well before the limit for a silent gate, and free the controls so that the next tap gets
// through.
TEST_F(LoginTest, ALoginThatBreaksOffHalfwayCanBeRepeated) {
  LoginPage& page = OpenLogin();
  server->Misbehave({.what = backend::Trouble::Close, .at = "10113"});
  Tap(page.btnVisitorLogin);
  ASSERT_TRUE(Until([] { return !Said().empty(); }, 5));  // without waiting for what can't come
  EXPECT_EQ(Said(), TextOf("100100026"));
  EXPECT_FALSE(page.logining);
  Tap(page.btnVisitorLogin);
  EXPECT_TRUE(Until([] { return IsPage("MainPage"); })) << Said();
}

// Functions in the script's table run in place of the page's methods of the same name and go on to
// those through self.instance, which must not lead back into the script. Each leaves a trace:
// VisitorLogin shows btnQQLogin, and LoginHttpRequest shows btnWechatLogin because a tap is no
// automatic login.
TEST_F(LoginTest, AScriptMayStepIn) {
  ASSERT_TRUE(Hotfix::LoadTrusted(R"(
    local Login = {}
    TumoHotFix.LoginPageHotFix = Login
    function Login:VisitorLogin()
      self.instance.btnQQLogin:SetActive(true)
      self.instance:VisitorLogin()
    end
    function Login:LoginHttpRequest(document, isAutoLogin)
      self.instance.btnWechatLogin:SetActive(not isAutoLogin)
      self.instance:LoginHttpRequest(document, isAutoLogin)
    end)"));
  LoginPage& page = OpenLogin();
  Tap(page.btnVisitorLogin);
  EXPECT_TRUE(page.btnQQLogin->ActiveSelf());
  EXPECT_TRUE(page.btnWechatLogin->ActiveSelf());
  EXPECT_TRUE(Until([] { return IsPage("MainPage"); })) << Said();
  Hotfix::Unload();
}

// ---- The request itself

std::string Field(const std::string& form, const std::string& name) {
  // The "&" in front lets the first field match like the others and keeps a name from matching the
  // end of a longer one. It also shifts the positions by one, so `at` is where the name begins in
  // `form`: for "data=x" that is 0, and the value starts at 0 + 4 + 1 = 5.
  const size_t at = ("&" + form).find("&" + name + "=");
  if (at == std::string::npos) return "";
  std::string text;
  for (size_t i = at + name.size() + 1; i < form.size() && form[i] != '&'; ++i) {
    if (form[i] != '%') {
      text += form[i] == '+' ? ' ' : form[i];
      continue;
    }
    // Two hex digits follow the sign: "%2B" becomes "+", while a bare "+" means a space. The loop
    // itself steps over the third character.
    text += static_cast<char>(std::stoi(form.substr(i + 1, 2), nullptr, 16));
    i += 2;
  }
  return text;
}

// The server answers each login with an error, so the app goes through its whole list and then to
// the default address. Every request must carry the same document, sealed anew.
TEST_F(LoginTest, TriesEveryAddressWithAFreshlySealedDocument) {
  std::mutex lock;
  std::vector<std::string> addresses, forms;
  TestServer web([&](const TestServer::Request& request) {
    const size_t end = request.head.find(kLogin);
    // Other requests get an empty object and are not recorded.
    if (end == std::string::npos) return request.Reply("200 OK", "{}");
    // Requests may come in side by side, and an address and its form must end up at the same
    // index.
    std::lock_guard hold(lock);
    // "POST /a/quellan/user/login" leaves "/a".
    addresses.push_back(request.head.substr(5, end - 5));  // behind "POST "
    forms.push_back(request.body);
    request.Reply("500 Broken", "");
  });
  const backend::LoginKey key;
  Settings::Set("serverKey", key.PublicXml());
  Settings::Set("server", web.Url("/default"));
  Settings::Set("loginServers", web.Url("/a") + " " + web.Url("/b") + " " + web.Url("/c"));

  LoginPage& page = OpenLogin();
  page.TokenLogin("the token");
  ASSERT_TRUE(Until([&] { return !page.logining; }));
  EXPECT_EQ(Said(), TextOf("100100140"));
  EXPECT_TRUE(page.loginPnl->ActiveSelf());
  EXPECT_EQ(Preferences::GetText("lastLoginUrl"), web.Url("/default"));

  // Stops the test here if one is missing, since the lines below reach for fixed places.
  ASSERT_EQ(addresses.size(), 4u);
  // The three from the list may arrive in any order, so they are sorted. The fourth stays out of
  // the sort, as the default has to come last.
  std::sort(addresses.begin(), addresses.begin() + 3);
  EXPECT_EQ(addresses, (std::vector<std::string>{"/a", "/b", "/c", "/default"}));
  const std::string expected = R"({"loginType":2,"token":"the token","machineCode":")" +
                               MiscUtils::GetDeviceId() + R"(","version":")" +
                               MiscUtils::GetVersionName() + "\"}";
  for (const std::string& form : forms)
    EXPECT_EQ(key.Open(Field(form, "data"), Field(form, "param")), expected);
  // The content is the same but the sealed text differs, so it was not simply sent again.
  EXPECT_NE(Field(forms[0], "data"), Field(forms[1], "data"));
}

// ---- After the login

// The id of the next request, heartbeats passed over; 0 at the end of the line.
int ReadId(GateServer::Line& line) {
  // Four bytes with the highest first give the length of the message behind them: 0, 0, 0, 5
  // announces five bytes.
  uint32_t length;
  while (line.ReadBytes(reinterpret_cast<char*>(&length), sizeof length)) {
    std::string bytes(ntohl(length), '\0');
    if (!line.ReadBytes(bytes.data(), bytes.size())) break;
    const int id = wire::Decode<wire::Msg_C2S>(bytes).proto_id();
    if (id != wire::SYSTEM_HEART) return id;
  }
  return 0;
}

// The gate writes down the id of each request and answers two of them. The list at the end fixes
// both which requests follow a login and their order.
TEST_F(LoginTest, AsksForWhatTheFirstScreensNeedInOrder) {
  Settings::Set("mapServer", "");  // the city is told when it is found
  wire::GetUserInfo_S2C user;
  user.mutable_user_info()->set_user_id("7");
  user.mutable_user_info()->set_nick("小林");
  user.mutable_user_info()->set_sex(wire::MALE);
  user.mutable_user_info()->set_age("");
  user.mutable_user_info()->set_display_user_id("10000007");
  std::vector<int> asked;
  GateServer gate([&](GateServer& gate) {
    auto line = gate.Accept();
    while (const int id = ReadId(line)) {
      asked.push_back(id);
      if (id == wire::GET_USER_INFO_C2S) line.Write(user);
      // The remaining answers wait for the last request of the list. A change of name that arrives
      // after it must reach the model without setting off the requests again.
      if (id != wire::REQUEST_DEPTH_EVALUATION_REPORT_C2S) continue;
      user.mutable_user_info()->set_nick("小林二");  // the second one asks for nothing more
      line.Write(user);
      wire::RequestQuestions_S2C questions;
      questions.set_is_survey(true);
      line.Write(questions);
    }
  });
  // Each of the three hooks sends a single request, whose place among the recorded ids shows when
  // the hook was called.
  FirstRequests::noviceGuides = [] { MessageProcessor::Send(wire::NoviceGuideIsPlay_C2S()); };
  FirstRequests::followedUsers = [] {
    wire::GetFriendlyList_C2S request;
    request.set_current_page(1);
    request.set_limit(20);
    request.set_type(wire::ME_FOLLOW);
    MessageProcessor::Send(request);
  };
  FirstRequests::deepEvaluation = [] {
    MessageProcessor::Send(wire::RequestDepthEvaluationReport_C2S());
  };
  OpenLogin().CreateConnect(
      R"({"status":1,"data":{"token":"t","gateServerInfo":{"address":"127.0.0.1","port":)" +
      std::to_string(gate.port) + "}}}");
  ASSERT_TRUE(Await([] { return IsPage("MainPage"); })) << Said();
  EXPECT_EQ(UserInfoModel::Instance().nick, "小林二");
  // The logout closes the line, so ReadId returns 0 and the gate's function ends. The ids are
  // compared after that, when nothing adds to them any more.
  RuntimeTool::ExitLogin();
  Await([&] { return gate.isDone.load(); });
  // The hooks are static, and what is left in them would be called by the logins of later tests.
  FirstRequests::noviceGuides = FirstRequests::followedUsers = FirstRequests::deepEvaluation =
      nullptr;
  EXPECT_EQ(asked, (std::vector<int>{wire::REPORT_APP_INFO_C2S, wire::GET_USER_INFO_C2S,
                                     wire::NOVICE_GUIDE_ISPLAY_C2S, wire::REQUEST_QUESTIONS_C2S,
                                     wire::GET_FRIENDLY_LIST_C2S, wire::GET_BRAIN_VALUE_C2S,
                                     wire::GET_TRAINING_REMINDER_C2S, wire::SIGN_INFO_C2S,
                                     wire::REQUEST_DEPTH_EVALUATION_REPORT_C2S}));
}

}  // namespace
