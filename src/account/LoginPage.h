#pragma once
#include <string>

#include "account/LoginByCodePanl.h"
#include "account/LoginRequest.h"
#include "account/SessionStart.h"
#include "account/StartFace.h"
#include "engine/controls/Toggle.h"
#include "engine/services/Web.h"
#include "foundation/device/Device.h"
#include "ui/CommonAnimationNew.h"
#include "ui/Page.h"
#include "ui/Pending.h"

// Where everybody begins who is not signed in, and where the stored token signs the others in
// without a word, after trouble with the network as soon as that is over. All ways to log in end in
// one `LoginRequest`; what follows an accepted one is `SessionStart`'s.
class LoginPage : public Page {
  COMPONENT(LoginPage, Page)
 public:
  Ref<LoginByCodePanl> loginByPhoneWin;
  // Either this, while the stored token is tried, or all controls.
  Ref<StartFace> face;
  Ref<SceneObject> loginPnl;
  Ref<SceneObject> btnQQLogin, btnWechatLogin, btnVisitorLogin, btnRegister, btnAgreement,
      btnPrivacy;
  Ref<SceneObject> thirdLoginPnl;
  Ref<SceneObject> netTip;
  Ref<Text> welcome;
  Ref<Toggle> toggleAgree;
  // Points at the toggle.
  Ref<CommonAnimationNew> agreementCa;
  // Marks the way of the last login, at this place on its button.
  Ref<SceneObject> channelObj;
  Vec2 channelPos;
  // On test channels: buttons named by the servers that they choose.
  Optional<SceneObject> testBtnParent;

  // Until the first logout of this run.
  static bool isIntoApp;
  bool logining = false;
  bool isOldUser = false, isUsedCode = false;
  int retryCount = 0;

  // Null while another page is open.
  static LoginPage* Current();
  void Init() override;
  void Open() override;

  // Sends what the user logs in with: an object with "loginType" and the members of that way.
  void LoginHttpRequest(const JsonData& jsonData, bool isAutoLogin);
  void TokenLogin(const std::string& token);
  void VisitorLogin();
  void WechatLogin(const std::string& wechatCallback);
  void QQLogin(const std::string& qqCallback);
  // These are answered like a login.
  void HttpRegistUpdateUserInfoUrl(Web::Fields wwwf, bool isAutoLogin);
  void HttpRegisterUrl(Web::Fields wwwf, bool isAutoLogin);
  void CreateConnect(const std::string& serverCallback);
  // Whether the user has agreed; asks for it if not.
  bool CheckAgreementStatu();
  // Asks for an invitation code, where that is wanted.
  Routine LateShowCodePanl();

 private:
  void ToLogin(int type);
  void MessengerLogin(const char* channel, const std::string& userInfoJson);
  void NoReply(bool isCodeSpent);
  // The login didn't get through, and nobody has refused it.
  void Unreachable(TipType type, const std::string& textId);
  Routine SignInLater();
  bool IsInUse() const;
  void CoverScreen();
  void PostLikeLogin(const std::string& url, Web::Fields form, bool isAutoLogin);
  void Accepted(const JsonData& data);
  // Back to the controls.
  void EndLogin();
  void ShowControls();

  void ShowTestServers();
  void CheckInvitation();
  void CheckVisitor();
  void ShowMessengers(bool isVisitorOffered);
  void ShowLastChannel();
  Routine ShowNetTip();

  Ref<LoginRequest> request_;
  Ref<SessionStart> session_;
  // The login under way makes a new account.
  bool isRegistration_ = false;
  // It uses the stored token, and is repeated until it gets through.
  bool isAutomatic_ = false;
  int repeats_ = 0;
  Routine repeating_;
  Pending login_;
  Routine netTip_;
};
