#pragma once
#include <string>
#include <string_view>

#include "engine/Engine.h"
#include "engine/input/Clipboard.h"
#include "foundation/device/Device.h"

// Login through a messenger, the clipboard, and the files that came with the program.
//
// What a messenger answers goes to whoever wants it now: to `bindReceiver` as long as one is set
// and alive, else to `loginReceiver`, else nowhere.
class ThirdPartySdkManager : public Component {
  COMPONENT(ThirdPartySdkManager, Component)
 public:
  MANAGER(ThirdPartySdkManager)

  // The user's data as JSON: "openid", perhaps "unionid".
  using Receiver = Callback<Messenger, std::string>;
  Receiver bindReceiver, loginReceiver;
  bool isRegisterToWechat = false, isRegisterToQQ = false;

  bool RegisterAppWechat();
  void RegisterAppQQ();
  // Whether to offer it. A phone may still say that the app is missing.
  bool IsWechatInstalled() const { return Device::Current().HasMessengers(); }
  bool IsQQInstalled() const { return Device::Current().HasMessengers(); }
  // Whether it is really there.
  bool IsWechatInstalled_() const { return Device::Current().IsInstalled(Messenger::Wechat); }
  void WechatLogin();
  void QQLogin();
  void WechatLoginCallback(const std::string& callBackInfo);
  void QQLoginCallback(const std::string& callBackInfo);

  std::string GetDeviceOAID() const { return {}; }
  void CopyToClipboard(const std::string& input) { Clipboard::Set(input); }
  // By a path in the package, whole or seen from there.
  bool FileExistByStreaming(std::string_view path) const;
  std::string GetFileByStreaming(std::string_view path) const;

  void OnWake() override;
};
