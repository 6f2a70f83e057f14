/*
 * Builds file paths and web addresses anew at each call from the data folder, the config folder
 * and the settings, so a changed setting shows at the next call. No folder is created here.
 */
#include "foundation/ConstantUtils.h"

#include "engine/services/Files.h"
#include "foundation/GlobalVariableUtils.h"
#include "foundation/Settings.h"

// Ends with a slash, so that a file name can be appended directly.
std::string ConstantUtils::LogErrorPath() { return engine::Files::DataFolder() + "/LogError/"; }
std::string ConstantUtils::PrintScreenPath() {
  return engine::Files::DataFolder() + "/PrintScreen/shareImg.jpg";
}
std::string ConstantUtils::VersionConfigPath() {
  // Nothing is put in between, so the config folder's path has to end with a slash.
  return GlobalVariableUtils::ConfigFolderPath() + "Version.json";
}
std::string ConstantUtils::SetConfigPath() {
  return GlobalVariableUtils::ConfigFolderPath() + "Set.json";
}
std::string ConstantUtils::LoginConfigPath() {
  return GlobalVariableUtils::ConfigFolderPath() + "Login.json";
}
std::string ConstantUtils::TonkenConfigPath() {
  return GlobalVariableUtils::ConfigFolderPath() + "Token.json";
}

// This and the next two end in an open query parameter, to which the caller appends the value.
std::string ConstantUtils::SharePrintScreenUrl() { return Settings::Get("shareServer") + "/?id="; }
std::string ConstantUtils::ShareHomeUrl() { return Settings::Get("pageServer") + "/h5/uShare?d="; }
std::string ConstantUtils::QdCodeUrl() { return WebAdd() + "?dis="; }
std::string ConstantUtils::WebAdd() { return Settings::Get("webSite"); }
std::string ConstantUtils::QQServiceNumber() { return Settings::Get("serviceQQ"); }
std::string ConstantUtils::WechatServiceNumber() { return Settings::Get("serviceWechat"); }
