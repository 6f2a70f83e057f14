#pragma once
#include <memory>
#include <string>

#include "account/LoginPage.h"
#include "account/UserInfoModel.h"
#include "backend/Backend.h"
#include "engine/controls/Button.h"
#include "engine/controls/TextField.h"
#include "engine/services/Preferences.h"
#include "engine/services/Services.h"
#include "engine/template/Template.h"
#include "foundation/EternalGameObject.h"
#include "foundation/LogUtils.h"
#include "foundation/MultilingualManager.h"
#include "foundation/NetWorkConfigUtils.h"
#include "foundation/Settings.h"
#include "net/LoginSession.h"
#include "net/MessageProcessor.h"
#include "share/RuntimeTool.h"
#include "tests/engine/StageTest.h"
#include "tests/engine/services/TempData.h"
#include "ui/NodeManager.h"
#include "ui/PageManager.h"
#include "ui/TipItem.h"
#include "ui/TipManager.h"

// The app from the login page on, with a back end of its own and fingers that tap.
class AccountTest : public TempData, protected engine::Fingers {
 protected:
  static constexpr int64_t kStart = 1'767'240'000'000;  // noon in Beijing

  void SetUp() override {
    TempData::SetUp();
    EternalGameObject::isDebugLog = false;
    Clock::UseSteps(kStart);
    server = std::make_unique<backend::Backend>(
        backend::Backend::Options{.dataFolder = folder, .bundleFolder = folder, .seed = 1});
    Files::Write(folder + "/settings.json", server->Settings());
    Settings::SetFile(folder + "/settings.json");
    Settings::Set("channel", "Official");
    StartApp();
  }
  void TearDown() override {
    EndApp();
    server.reset();
    TempData::TearDown();
  }

  void StartApp() {
    NetWorkConfigUtils::SetIpAndPort("");
    Stage::Open({1080, 1920});
    Stage::Outside().input = Pointers::Dispatch;
    Stage::Outside().jobs = Services::Frame;
    BundleManager::Instance().LoadFace();
    LoginSession::exitLogin = RuntimeTool::ExitLogin;
    RuntimeTool::forgetUser.Add(&Stage::Lasting(), &UserInfoModel::ClearLoginState);
    MessageProcessor::CommonMessageEventBind();
  }
  void EndApp() {
    Stage::Close();
    LogUtils::End();
    Services::Shutdown();
    Preferences::Reload();
    Stage::Outside() = {};
    Template::ForgetAll();
    Pointers::Reset();
    Keys::Reset();
    LoginSession::exitLogin = nullptr;
    LoginSession::currentToken.clear();
    LoginSession::logining = false;
  }
  LoginPage& OpenLogin(bool agrees = true) {
    auto& page = *PageManager::Instance().OpenPage<LoginPage>();
    if (agrees) page.toggleAgree->SetOn(true);
    Pass(0.1);
    return page;
  }

  template <class Condition>
  static bool Until(Condition condition, double seconds = 30) {
    for (double time = 0; time < seconds && !condition(); time += 0.02) Stage::Frame(0.02);
    return condition();
  }
  static bool IsPage(const std::string& name) {
    const auto& page = PageManager::Instance().currentPage;
    return page && page->Name() == name;
  }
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
    if (form.inputVerificationCode) {
      Tap(form.btnGetVerCode);
      ASSERT_TRUE(Until([&] { return !form.btnGetVerCode->ActiveSelf(); })) << Said();
      Pass(0.1);
      form.inputVerificationCode->SetText(server->LastCode());
    }
    if (form.inputPass) form.inputPass->SetText(password);
    TipManager::CloseAllTip();
    Tap(form.yesBtn);
  }
  void LogInByCode(const std::string& phone = "13800000001") {
    Fill(*OpenLogin().loginByPhoneWin->form, phone, "");
    ASSERT_TRUE(Until([] { return IsPage("WelcomePage"); })) << Said();
  }

  std::unique_ptr<backend::Backend> server;
};
