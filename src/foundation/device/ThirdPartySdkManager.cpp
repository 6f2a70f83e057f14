/*
 * Registers the app with the messengers on waking, carries their login answers to a receiver, and
 * reads packaged files. A login goes out through the device and comes back to the matching
 * callback, which shows a tip for a failure or else calls `bindReceiver`, or `loginReceiver` where
 * that is not set. The receiver is chosen when the answer comes, not when the login starts.
 */
#include "foundation/device/ThirdPartySdkManager.h"

#include "engine/services/Files.h"
#include "foundation/GlobalVariableUtils.h"
#include "foundation/LogUtils.h"
#include "foundation/Notice.h"
#include "foundation/Settings.h"

EXPOSE(ThirdPartySdkManager, Instance, bindReceiver, loginReceiver, isRegisterToWechat,
       isRegisterToQQ, RegisterAppWechat, RegisterAppQQ, IsWechatInstalled, IsQQInstalled,
       IsWechatInstalled_, WechatLogin, QQLogin, WechatLoginCallback, QQLoginCallback,
       GetDeviceOAID, CopyToClipboard, FileExistByStreaming, GetFileByStreaming)

namespace {

// Cuts the folder off a whole path before joining, so it is not there twice: with the folder
// "/pkg/", both "/pkg/a.txt" and "a.txt" are joined as "a.txt".
std::optional<std::string> PackagedPath(std::string_view path) {
  const std::string folder = GlobalVariableUtils::StreamingAssetBundleFolderPath();
  return Files::Join(folder, path.starts_with(folder) ? path.substr(folder.size()) : path);
}

}  // namespace

void ThirdPartySdkManager::OnWake() {
  RegisterAppWechat();
  RegisterAppQQ();
}

bool ThirdPartySdkManager::RegisterAppWechat() {
  // A failed registration leaves the flag false, so the next call tries again; after a success
  // nothing more is sent.
  if (!isRegisterToWechat)
    isRegisterToWechat = Device::Current().Register(Messenger::Wechat, Settings::Get("wechatAppId"),
                                                    Settings::Get("wechatAppSecret"));
  return isRegisterToWechat;
}

void ThirdPartySdkManager::RegisterAppQQ() {
  if (!isRegisterToQQ) Device::Current().Register(Messenger::QQ, Settings::Get("qqAppId"), "");
  // Set whatever the device answered: unlike Wechat, QQ is registered once and not tried again.
  // `QQLogin` needs this flag.
  isRegisterToQQ = true;
}

void ThirdPartySdkManager::WechatLogin() {
  Device::Current().LogIn(Messenger::Wechat,
                          Bind(this, &ThirdPartySdkManager::WechatLoginCallback));
}

void ThirdPartySdkManager::QQLogin() {
  if (isRegisterToQQ)
    Device::Current().LogIn(Messenger::QQ, Bind(this, &ThirdPartySdkManager::QQLoginCallback));
}

void ThirdPartySdkManager::WechatLoginCallback(const std::string& callBackInfo) {
  const JsonData user = JsonData::Parse(callBackInfo);
  // Covers an answer that is empty or not JSON as well as one of another kind, such as a bare
  // number.
  if (!user.IsObject()) return Notice::Tip("100100043");
  // An object may still carry an error; the tip then depends on whether an account was being bound
  // or logged in.
  if (!user.TryGetString("errcode").empty())
    return Notice::Tip(bindReceiver ? "100100150" : "100100043");
  (bindReceiver ? bindReceiver : loginReceiver)(Messenger::Wechat, callBackInfo);
}

void ThirdPartySdkManager::QQLoginCallback(const std::string& callBackInfo) {
  // Only an empty answer counts as a failure here; anything else reaches the receiver unparsed.
  if (callBackInfo.empty()) return Notice::Tip("100100043");
  (bindReceiver ? bindReceiver : loginReceiver)(Messenger::QQ, callBackInfo);
}

bool ThirdPartySdkManager::FileExistByStreaming(std::string_view path) const {
  const auto file = PackagedPath(path);
  // False too when no path could be formed.
  return file && Files::Exists(*file);
}

std::string ThirdPartySdkManager::GetFileByStreaming(std::string_view path) const {
  const auto file = PackagedPath(path);
  const auto text = file ? Files::Read(*file) : std::nullopt;
  // The caller gets an empty text for an unreadable file just as for an empty one; only the log
  // tells them apart.
  if (!text) LogUtils::Log("文件读取失败！path：" + std::string(path), true);
  return text.value_or("");
}
