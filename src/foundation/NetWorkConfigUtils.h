#pragma once
#include <string>

#include "engine/scene/Type.h"

// The addresses of everything that is not the socket, from the settings: the server's HTTP
// services, the bundles in the object storage, and the web pages that users share. "{0}" and the
// like in a page's address are for the caller to fill in. The release channel "Test" has a server
// of its own.
class NetWorkConfigUtils {
  RECORD(NetWorkConfigUtils)

  // The test server, up to its port.
  static std::string IP();
  static constexpr const char* LoginPort = "17653";
  static constexpr const char* ServerStatusPort = "14545";

  static std::string DefaultLoginUrl();
  static std::string DefaultServerStatusUrl();
  // The base of the services below. The login page may choose another host than the default.
  static std::string ipAndPort();
  static void SetIpAndPort(std::string address);

  static std::string HttpGetServerStatusUrl();
  static std::string HttpGetNoticeUrl();

  static std::string HttpLoginUrl() { return ipAndPort() + "/quellan/user/login"; }
  static std::string HttpRegisterUrl() { return ipAndPort() + "/quellan/user/register"; }
  static std::string HttpUpdateUserInfoUrl() {
    return ipAndPort() + "/quellan/user/updateUserInfo";
  }
  static std::string HttpSendCodeUrl() { return ipAndPort() + "/quellan/user/sendCode"; }
  static std::string HttpverificationRegisterCodeUrl() {
    return ipAndPort() + "/quellan/user/verificationRegisterCode";
  }
  static std::string HttpResetPasswordUrl() { return ipAndPort() + "/quellan/user/resetPassword"; }
  static std::string HttpInvitationCodeCodeUrl() {
    return ipAndPort() + "/quellan/user/validateInvitationCode";
  }
  static std::string HttpInvitationCodeIsHaveCodeUrl() {
    return ipAndPort() + "/quellan/user/validateInvitationCodeIsHave";
  }
  static std::string HttpCheckIsVisitor() { return ipAndPort() + "/quellan/user/isOldUser"; }
  static std::string HttpCheckVersion() { return ipAndPort() + "/quellan/version/checkVersion"; }
  static std::string HttpUploadLogError() { return ipAndPort() + "/quellan/appLog/errorLog"; }
  static std::string HttpUploadDeviceOrAppInfo() {
    return ipAndPort() + "/quellan/appInfo/reportDownload";
  }
  static std::string HttpUploadReportTrack() {
    return ipAndPort() + "/quellan/appInfo/reportTrack";
  }
  static std::string HttpNetDelayCheck() { return ipAndPort() + "/quellan/user/checkDelay"; }

  // Folders; they end in "/".
  static std::string APKDownloadUrl();
  static std::string BundleDownLoadUrl();
  static std::string BundleDownLoadCommonUrl();

  static std::string InviteFriendQRcodeUrl();
  static std::string DayArticleUrl();
  static std::string DailyTopicUrl();
  static std::string InviteRewardsUrl();
  static std::string HelpActiveUrl();
  static std::string NewYearActiveUrl();

  // Asks whether the server is under maintenance. Exactly one of the two is called.
  static void CheckServerStatus(engine::Callback<bool> successAction, engine::Action failAction);
  // The same with one request, for who asks again and again.
  static void AskServerStatus(engine::Callback<bool> successAction, engine::Action failAction);
};
