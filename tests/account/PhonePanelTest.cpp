/*
 * Drives the phone, code and password forms by taps and keys, and compares the message, the
 * buttons, the open panels and the user's record with what is expected. A tap may start a request
 * to the server, so the tests wait with Until for a visible effect, while Pass lets a stated time
 * go by for countdowns and limits. Where the next message must come from the next step, the
 * earlier ones are closed first. Trouble is arranged with Misbehave before the tap that is to meet
 * it, and one test answers the requests itself through a web server of its own.
 */
#include "account/BindPhoneNode.h"
#include "account/LoginByPhoneNode.h"
#include "account/PhoneRegistNode.h"
#include "account/ResetPasswordNode.h"
#include "account/VisitorBindPhoneNode.h"
#include "foundation/ConstantUtils.h"
#include "net/SocketClient.h"
#include "tests/account/AccountTest.h"
#include "tests/engine/services/TestServer.h"

namespace {

using PhonePanelTest = AccountTest;

TEST_F(PhonePanelTest, OnlyARightNumberGetsACode) {
  PhoneCodeForm& form = *OpenLogin().loginByPhoneWin->form;
  // One number is a digit short, one has eleven digits but begins with 2, and one is empty. The
  // refusal is expected right after the tap, with no wait for a reply.
  for (const char* phone : {"1380000000", "23800000001", ""}) {
    form.inputPhone->SetText(phone);
    Tap(form.btnGetVerCode);
    EXPECT_EQ(Said(), TextOf("100200017")) << phone;
    EXPECT_TRUE(form.btnGetVerCode->ActiveSelf());
  }
  // The count at the server proves that the form itself refused the three numbers; a message alone
  // could also have come from a reply.
  EXPECT_EQ(server->TimesAsked("/quellan/user/sendCode"), 0);
  form.inputPhone->SetText("13800000001");
  Tap(form.btnGetVerCode);
  ASSERT_TRUE(Until([&] { return !form.btnGetVerCode->ActiveSelf(); }));
  // The button makes way for a countdown of about a minute: still hidden after 59 seconds, back
  // after 61.
  Pass(59);
  EXPECT_FALSE(form.btnGetVerCode->ActiveSelf());
  Pass(2);
  EXPECT_TRUE(form.btnGetVerCode->ActiveSelf());
}

TEST_F(PhonePanelTest, ANumberWithAnAccountGetsNoCodeForANewOne) {
  // Leaves the number with an account, which is what the request further down must run into.
  LogInByCode("13800000001");
  RuntimeTool::ExitLogin();
  OpenLogin();
  auto* node = PhoneRegistNode::OpenNode(PhoneRegistNode::Status::phoneRegister);
  Pass(0.4);
  node->form->inputPhone->SetText("13800000001");
  Tap(node->form->btnGetVerCode);
  // Whether a number is taken is known to the server, so this refusal has to be waited for, unlike
  // that of a malformed number.
  ASSERT_TRUE(Until([] { return !Said().empty(); }));
  EXPECT_EQ(Said(), TextOf("150500520"));
  // A refused request starts no countdown, so another number can be tried at once.
  EXPECT_TRUE(node->form->btnGetVerCode->ActiveSelf());
}

TEST_F(PhonePanelTest, ANewPasswordMustBeOneThatTheLoginTakes) {
  OpenLogin();
  auto* node = PhoneRegistNode::OpenNode(PhoneRegistNode::Status::passwardCallBack);
  Pass(0.4);
  PhoneCodeForm& form = *node->form;
  form.inputPhone->SetText("13800000001");
  form.inputVerificationCode->SetText("123456");
  const struct {
    const char* password;
    bool isGood;
  } cases[] = {{"", false}, {"secret-1", true}, {"my secret", false}, {"密码密码", false}};
  // The button follows the text while it is typed, but the message waits until the field is left.
  // An empty field disables the button without a message; a space or Chinese characters bring
  // both.
  for (const auto& [password, isGood] : cases) {
    form.inputPass->Focus();
    form.inputPass->SetText(password);
    EXPECT_EQ(form.yesBtn->IsInteractable(), isGood) << password;
    // Closed before the focus goes, so that Said can hold nothing but what leaving the field
    // brings up.
    TipManager::CloseAllTip();
    form.inputPass->LeaveFocus();
    EXPECT_EQ(Said(), isGood || !*password ? "" : TextOf("150500140")) << password;
  }
  form.inputPass->Focus();
  // The text is still in composition when the clear button is clicked. Leaving the field
  // afterwards must not bring it back as the password.
  form.inputPass->Compose("secret", 6);
  Pointers::Click(*form.clearPasswordBtn);
  form.inputPass->LeaveFocus();
  EXPECT_EQ(form.Password(), "") << "also what was being composed";
}

TEST_F(PhonePanelTest, AForgottenPasswordIsReplaced) {
  LogInByCode("13800000001");
  RuntimeTool::ExitLogin();
  OpenLogin();
  auto* login = NodeManager::OpenNode<LoginByPhoneNode>();
  Pass(0.4);
  // Typed so that there is something to lose: the login panel stays open beneath the other one,
  // and its old password must be gone after the reset.
  login->form->inputPass->SetText("forgotten");
  auto* node = PhoneRegistNode::OpenNode(PhoneRegistNode::Status::passwardCallBack);
  Pass(0.4);
  Fill(*node->form, "13800000001", "new-secret");
  ASSERT_TRUE(Until([] { return !NodeManager::GetNode<PhoneRegistNode>(); })) << Said();
  EXPECT_EQ(Said(), TextOf("150500530"));
  Pass(0.4);
  EXPECT_EQ(login->form->Password(), "");
  // Logging in with the new password shows that the server has really taken it, which the message
  // alone would not.
  Fill(*login->form, "13800000001", "new-secret");
  EXPECT_TRUE(Until([] { return IsPage("MainPage"); })) << Said();
}

TEST_F(PhonePanelTest, ARefusedResetStaysOpenAndTheSessionKeepsItsToken) {
  LogInByCode("13800000001");
  const std::string token = UserInfoModel::currentToken;
  // Atomic because the web server's handler reads them while the test changes them between
  // attempts.
  std::atomic<bool> refuses = true, isBroken = false;
  // Requests other than the reset get a token, and the reset has to bring that token back. The
  // space in it shows that the form body is encoded: "one change" must arrive as "one%20change".
  TestServer web([&](const TestServer::Request& request) {
    if (request.head.find("resetPassword") == std::string::npos)
      return request.Reply("200 OK",
                           R"({"status":1,"message":"","data":{"codeToken":"one change"}})");
    EXPECT_NE(request.body.find("codeToken=one%20change"), std::string::npos) << request.body;
    // The broken reply goes before the refusal. The three attempts therefore get a refusal (true,
    // false), a page that is no JSON (true, true) and a success (both false).
    request.Reply("200 OK", isBroken  ? "<html>"
                            : refuses ? R"({"status":0,"message":"100100038"})"
                                      : R"({"status":1,"message":"150500530"})");
  });
  // Comes after the login, which needs the fixture's server; this one knows nothing of accounts.
  NetWorkConfigUtils::SetIpAndPort(web.Url(""));
  PhoneCodeForm& form = *NodeManager::OpenNode<ResetPasswordNode>()->form;
  Pass(0.4);
  // The number is that of the session and can't be edited, so the code and the password are all
  // that is typed here.
  EXPECT_EQ(form.Phone(), "13800000001");
  EXPECT_FALSE(form.inputPhone->IsInteractable());
  form.inputVerificationCode->SetText("123456");
  form.inputPass->SetText("new-secret");
  form.inputPass->Focus();
  form.inputPass->Press(TextField::Key::Enter);  // as a tap on the button does
  ASSERT_TRUE(Until([] { return !Said().empty(); }));
  EXPECT_EQ(Said(), TextOf("100100038"));
  // Longer than the 2.1 seconds in which a successful reset leads to the login page, so a logout
  // wrongly begun by the refusal would show by now.
  Pass(3);
  EXPECT_TRUE(NodeManager::GetNode<ResetPasswordNode>());
  EXPECT_EQ(UserInfoModel::currentToken, token);

  TipManager::CloseAllTip();
  isBroken = true;
  Tap(form.yesBtn);
  ASSERT_TRUE(Until([] { return !Said().empty(); }));
  // A reply that can't be read doesn't tell whether the password was changed, so it has a message
  // of its own and, like a refusal, leaves the panel open.
  EXPECT_EQ(Said(), TextOf("account.passwordUnknown"));
  Pass(3);
  EXPECT_TRUE(NodeManager::GetNode<ResetPasswordNode>());
  TipManager::CloseAllTip();
  Pass(0.5);

  refuses = isBroken = false;
  Tap(form.yesBtn);
  ASSERT_TRUE(Until([] { return !Said().empty(); }));
  EXPECT_EQ(Said(), TextOf("150500530"));
  // The main page stays for a moment so that the message can be read, but the socket must be gone
  // already.
  EXPECT_TRUE(IsPage("MainPage"));
  EXPECT_FALSE(SocketClient::GetSocketClient()) << "the server would say that the token is old";
  Pass(2.1);
  EXPECT_TRUE(IsPage("LoginPage"));
}

TEST_F(PhonePanelTest, TheLoadingOverlayGoesWithAFailureAndWithThePanel) {
  OpenLogin();
  auto* node = PhoneRegistNode::OpenNode(PhoneRegistNode::Status::phoneRegister);
  Pass(0.4);
  node->form->inputPhone->SetText("13800000001");
  server->Misbehave({.what = backend::Trouble::Error, .at = "sendCode", .code = 503});
  Tap(node->form->btnGetVerCode);
  ASSERT_TRUE(Until([] { return !Said().empty(); }));
  // The overlay hangs on the stage's overlays and not on the panel, so the reference can still be
  // used after the panel has closed.
  const SceneObject& overlay = *Stage::Overlays().Find("LoadingPnl");
  Pass(0.1);
  EXPECT_FALSE(overlay.IsActive());

  // The reply is due after 9 seconds and the panel is closed after 1, so the overlay has to go
  // while the request is still out.
  server->Misbehave({.what = backend::Trouble::Late, .at = "sendCode", .seconds = 9});
  Tap(node->form->btnGetVerCode);
  Pass(1);
  EXPECT_TRUE(overlay.IsActive());
  Keys::PressBack();
  Pass(0.5);
  EXPECT_FALSE(NodeManager::GetNode<PhoneRegistNode>());
  EXPECT_FALSE(overlay.IsActive());
}

TEST_F(PhonePanelTest, NobodyWaitsLongerThanTenSecondsForACode) {
  OpenLogin();
  auto* node = PhoneRegistNode::OpenNode(PhoneRegistNode::Status::phoneRegister);
  Pass(0.4);
  const PhoneCodeForm& form = *node->form;
  form.inputPhone->SetText("13800000001");
  // The two taps in the loop meet these in order. The second reply comes after 15 seconds, about 5
  // after the panel has given up at 10, hence the wait of 6 at the end.
  server->Misbehave({.what = backend::Trouble::Lost, .at = "sendCode"});
  server->Misbehave({.what = backend::Trouble::Late, .at = "sendCode", .seconds = 15});
  const auto isFree = [] { return !Stage::Overlays().Find("LoadingPnl")->IsActive(); };
  for (int i = 0; i < 2; ++i) {
    Tap(form.btnGetVerCode);
    ASSERT_TRUE(Until([] { return !Said().empty(); }, 10.2));
    EXPECT_EQ(Said(), TextOf("100100026"));
    EXPECT_TRUE(isFree());
    TipManager::CloseAllTip();
  }
  // The first one has run out meanwhile; the second one is only late.
  ASSERT_TRUE(Until([&] { return !form.btnGetVerCode->ActiveSelf(); }, 6));
  // A late success still counts: it starts the countdown and must not be reported as a timeout.
  EXPECT_NE(Said(), TextOf("100100026"));
}

TEST_F(PhonePanelTest, AVisitorBecomesAMember) {
  Tap(OpenLogin().btnVisitorLogin);
  ASSERT_TRUE(Until([] { return IsPage("MainPage"); })) << Said();
  // A copy, since the login further down fills the same model again. The equal id at the end
  // proves that the visitor's account was kept and no second one made.
  const std::string userId = UserInfoModel::Instance().userId;
  NodeManager::OpenNode<VisitorBindPhoneNode>();
  Pass(0.4);
  Fill(*NodeManager::GetNode<VisitorBindPhoneNode>()->form, "13800000004", "secret-4");
  ASSERT_TRUE(Until([] { return !NodeManager::GetNode<VisitorBindPhoneNode>(); })) << Said();
  EXPECT_EQ(Said(), TextOf("350100018"));
  EXPECT_EQ(UserInfoModel::Instance().phone, "13800000004");
  RuntimeTool::ExitLogin();

  OpenLogin();
  auto* login = NodeManager::OpenNode<LoginByPhoneNode>();
  Pass(0.4);
  Fill(*login->form, "13800000004", "secret-4");
  ASSERT_TRUE(Until([] { return IsPage("MainPage"); })) << Said();
  EXPECT_EQ(UserInfoModel::Instance().userId, userId);
}

// In the settings, where everybody links and changes a number.
TEST_F(PhonePanelTest, AVisitorWithANumberComesBackByIt) {
  Tap(OpenLogin().btnVisitorLogin);
  ASSERT_TRUE(Until([] { return IsPage("MainPage"); })) << Said();
  const std::string userId = UserInfoModel::Instance().userId;
  auto* node = NodeManager::OpenNode<BindPhoneNode>();
  Pass(0.4);
  Fill(*node->form, "13800000004", "");
  ASSERT_TRUE(Until([] { return !NodeManager::GetNode<BindPhoneNode>(); })) << Said();
  // The remembered channel changes along with the number; the login page opened next depends on
  // it.
  EXPECT_EQ(Preferences::GetInt(ConstantUtils::loginChannel), wire::PHONE);
  RuntimeTool::ExitLogin();
  EXPECT_FALSE(OpenLogin().channelObj->ActiveSelf()) << "the visitors' way leads elsewhere";
  LogInByCode("13800000004");
  EXPECT_EQ(UserInfoModel::Instance().userId, userId);
  EXPECT_EQ(UserInfoModel::Instance().loginChannelEnum, wire::PHONE);
}

TEST_F(PhonePanelTest, AfterALostReplyTheServerIsAskedForTheNumber) {
  Tap(OpenLogin().btnVisitorLogin);
  ASSERT_TRUE(Until([] { return IsPage("MainPage"); })) << Said();
  // The trouble is for the request itself, not for that of the code.
  const auto confirm = [this](PhoneCodeForm& form, const char* phone, backend::Trouble trouble) {
    form.inputPhone->SetText(phone);
    Tap(form.btnGetVerCode);
    // The hidden button is the sign that the code was sent, so LastCode is read after it. A failed
    // ASSERT in here leaves the lambda, not the test.
    ASSERT_TRUE(Until([&] { return !form.btnGetVerCode->ActiveSelf(); })) << Said();
    Pass(0.1);
    form.inputVerificationCode->SetText(server->LastCode());
    // Not each form passed in has a password field.
    if (form.inputPass) form.inputPass->SetText("secret-4");
    TipManager::CloseAllTip();
    server->Misbehave(trouble);
    Tap(form.yesBtn);
  };
  NodeManager::OpenNode<BindPhoneNode>();
  Pass(0.4);
  PhoneCodeForm& form = *NodeManager::GetNode<BindPhoneNode>()->form;
  // With the connection closed the binding counts as failed: the number stays empty and the panel
  // stays open for another try.
  confirm(form, "13800000004", {.what = backend::Trouble::Close, .at = "UPDATE_PHONE_C2S"});
  ASSERT_TRUE(Until([] { return !Said().empty(); }));
  EXPECT_EQ(Said(), TextOf("900600148"));
  EXPECT_TRUE(form.btnGetVerCode->ActiveSelf()) << "a new code can be had at once";
  EXPECT_EQ(UserInfoModel::Instance().phone, "");
  TipManager::CloseAllTip();
  Pass(0.5);
  // Here the reply alone is missing. The number is found at the server, so the panel closes as
  // after a normal success.
  confirm(form, "13800000004", {.what = backend::Trouble::Lost, .at = "UPDATE_PHONE_C2S"});
  ASSERT_TRUE(Until([] { return !NodeManager::GetNode<BindPhoneNode>(); })) << Said();
  EXPECT_EQ(Said(), TextOf("150500380"));
  EXPECT_EQ(UserInfoModel::Instance().phone, "13800000004");
  EXPECT_EQ(Preferences::GetInt(ConstantUtils::loginChannel), wire::PHONE);

  NodeManager::OpenNode<VisitorBindPhoneNode>();
  Pass(0.4);
  // Each step takes a number not used before, so the final check can't be met by what the previous
  // step left in the model.
  confirm(*NodeManager::GetNode<VisitorBindPhoneNode>()->form, "13800000005",
          {.what = backend::Trouble::Lost, .at = "GUEST_BIND_PHONE_C2S"});
  ASSERT_TRUE(Until([] { return !NodeManager::GetNode<VisitorBindPhoneNode>(); })) << Said();
  EXPECT_EQ(Said(), TextOf("350100018"));
  EXPECT_EQ(UserInfoModel::Instance().phone, "13800000005");

  // Nobody waits for the reply.
  TipManager::CloseAllTip();
  Pass(0.5);
  NodeManager::OpenNode<VisitorBindPhoneNode>();
  Pass(0.4);
  confirm(*NodeManager::GetNode<VisitorBindPhoneNode>()->form, "13800000006",
          {.what = backend::Trouble::Late, .at = "GUEST_BIND_PHONE_C2S"});
  // The panel goes while the reply is still out. The model must take the new number all the same,
  // so that work can't depend on the panel being alive.
  Keys::PressBack();
  Pass(0.5);
  EXPECT_FALSE(NodeManager::GetNode<VisitorBindPhoneNode>());
  EXPECT_TRUE(Until([] { return UserInfoModel::Instance().phone == "13800000006"; }));
}

TEST_F(PhonePanelTest, ANumberIsProvedBeforeAnotherTakesItsPlace) {
  LogInByCode("13800000001");
  auto* node = NodeManager::OpenNode<BindPhoneNode>();
  Pass(0.4);
  // Of the eleven digits the first three and the last four are shown.
  EXPECT_NE(node->bindTextMark->GetText().find("138****0001"), std::string::npos);
  EXPECT_FALSE(node->btnRemoveBind->ActiveSelf());
  Tap(node->btnRetBind);

  PhoneCodeForm& form = *node->form;
  // At this stage the form takes the number already bound and no other; the new one is refused
  // until the old one is proved.
  form.inputPhone->SetText("13800000005");
  Tap(form.btnGetVerCode);
  EXPECT_EQ(Said(), TextOf("150500010"));
  // Counted after the refusal, so the difference below belongs to the next Fill alone.
  const int asked = server->TimesAsked("10008");
  Fill(form, "13800000001", "");
  EXPECT_EQ(node->phoneType, BindPhoneNode::PhoneType::NewBindPhone) << Said();
  EXPECT_EQ(server->TimesAsked("10008"), asked + 1);  // the code alone
  // Both fields must be empty for the second stage, or the old number and its spent code would be
  // left standing there.
  EXPECT_EQ(form.Phone() + form.Code(), "");

  // The same form now stands for the new number, and this time confirming it changes the record
  // and closes the panel.
  Fill(form, "13800000005", "");
  ASSERT_TRUE(Until([] { return !NodeManager::GetNode<BindPhoneNode>(); })) << Said();
  EXPECT_EQ(Said(), TextOf("150500280"));
  EXPECT_EQ(UserInfoModel::Instance().phone, "13800000005");
}

}  // namespace
