/*
 * Fixture for tests that run the app from its login page against the test server. Connect ties the
 * session, the user model and the messages together, and Forget clears the session's static state,
 * which outlives a test as well as a restart within one. The helpers tap through the forms and let
 * frames pass until a condition holds.
 */
#pragma once
#include <string>

#include "account/LoginPage.h"
#include "account/UserInfoModel.h"
#include "engine/controls/TextField.h"
#include "foundation/MultilingualManager.h"
#include "foundation/NetWorkConfigUtils.h"
#include "net/LoginSession.h"
#include "net/MessageProcessor.h"
#include "share/RuntimeTool.h"
#include "tests/net/AppTest.h"
#include "ui/NodeManager.h"
#include "ui/PageManager.h"
#include "ui/TipItem.h"
#include "ui/TipManager.h"
#include "ui/WaitingButton.h"

// The app from the login page on.
class AccountTest : public AppTest {
 protected:
  void SetUp() override {
    AppTest::SetUp();
    Connect();
  }
  void TearDown() override {
    AppTest::TearDown();
    // A test may have switched the network off, and the switch is not part of what it built, so
    // the next one would start without it.
    Web::SetNetwork(true);
    Forget();
  }
  static void Restart() {
    AppTest::Restart();
    Forget();
    Connect();
  }
  LoginPage& OpenLogin(bool agrees = true) {
    auto& page = *PageManager::Instance().OpenPage<LoginPage>();
    if (agrees) page.toggleAgree->SetOn(true);
    Pass(0.1);
    return page;
  }

  template <class Condition>
  static bool Until(Condition condition, double seconds = 30) {
    // Time is counted in frames: 30 seconds are about 1500 of 0.02 each. A condition that holds
    // from the start costs no frame.
    for (double time = 0; time < seconds && !condition(); time += 0.02) Stage::Frame(0.02);
    return condition();
  }
  static bool IsPage(const std::string& name) {
    const auto& page = PageManager::Instance().currentPage;
    return page && page->Name() == name;
  }
  // Takes a scene object as it is, and a component by the object that it sits on.
  template <class T>
  static void Tap(const Ref<T>& target) {
    if constexpr (std::is_same_v<T, SceneObject>)
      Fingers::Tap(*target);
    else
      Fingers::Tap(target->Host());
  }
  // The text of the tip that is shown.
  static std::string Said() {
    const TipItem* tip = TipManager::GetCurrentShowTip();
    return tip ? tip->describeTxt->GetText() : "";
  }
  static std::string TextOf(std::string_view id) {
    return MultilingualManager::GetTextDescribeFromId(id);
  }
  // Fills the form, with the code that the back end has sent, and confirms it.
  void Fill(PhoneCodeForm& form, const std::string& phone, const std::string& password) {
    form.inputPhone->SetText(phone);
    // Forms without a field for a code go straight on to the password.
    if (form.inputVerificationCode) {
      Tap(form.btnGetVerCode);
      // The button disappears when the code has been sent, so LastCode() is the one for this
      // phone. A failed ASSERT leaves this helper but not the test that called it.
      ASSERT_TRUE(Until([&] { return !form.btnGetVerCode->ActiveSelf(); })) << Said();
      Pass(0.1);
      form.inputVerificationCode->SetText(server->LastCode());
    }
    if (form.inputPass) form.inputPass->SetText(password);
    // Tips from the request for the code go first, so that Said() afterwards tells of the
    // confirmation alone.
    TipManager::CloseAllTip();
    Tap(form.yesBtn);
  }
  void LogInByCode(const std::string& phone = "13800000001") {
    Fill(*OpenLogin().loginByPhoneWin->form, phone, "");
    ASSERT_TRUE(Until([] { return IsPage("MainPage"); })) << Said();
  }

 private:
  // What the program itself ties together.
  static void Connect() {
    NetWorkConfigUtils::SetIpAndPort("");
    BundleManager::Instance().LoadFace();
    LoginSession::exitLogin = RuntimeTool::ExitLogin;
    LoginSession::signInAgain = RuntimeTool::SignInAgain;
    RuntimeTool::forgetUser.Add(&Stage::Lasting(), &UserInfoModel::ClearLoginState);
    MessageProcessor::CommonMessageEventBind();
  }
  static void Forget() {
    LoginSession::exitLogin = LoginSession::signInAgain = nullptr;
    LoginSession::currentToken.clear();
    LoginSession::logining = false;
  }
};
