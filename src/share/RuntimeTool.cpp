#include "share/RuntimeTool.h"

#include <algorithm>
#include <vector>

#include "engine/controls/Toggle.h"
#include "foundation/BundleManager.h"
#include "foundation/ConfigConstantUtils.h"
#include "foundation/ConstantUtils.h"
#include "foundation/EternalGameObject.h"
#include "foundation/GlobalVariableUtils.h"
#include "foundation/MiscUtils.h"
#include "foundation/device/NativeMusicTools.h"
#include "net/LoginSession.h"
#include "net/MessageProcessor.h"
#include "net/NetWorkConfigUtils.h"
#include "net/ServerErrors.h"
#include "net/SocketClient.h"
#include "net/protocol/wrappers.pb.h"
#include "ui/CommonAnimation.h"
#include "ui/PageManager.h"
#include "ui/TipManager.h"

EXPOSE_RECORD(RuntimeTool, IsIllicitContent, IsRightTelNum, InputPassOnEndEdit, TogSelectAnim,
              ExitLogin, AnalyisErrorCode, IsTestChannel, IsTestOnlineChannel, RecordTrack)

Event<> RuntimeTool::forgetUser;

// ---- Head pictures

SpriteRef RuntimeTool::GetHeadSpriteWithSex(wire::SEX sex) {
  return BundleManager::Instance().GetSprite(
      std::string("Common/Icon/") + (sex == wire::MALE ? ConstantUtils::DefaultBoyHeadIconName
                                                       : ConstantUtils::DefaultGirlHeadIconName));
}

void RuntimeTool::LoadHeadbySexOrUrl(wire::SEX sex, const std::string& headUrl,
                                     Callback<const SpriteRef&> callback) {
  if (headUrl.empty()) return callback(GetHeadSpriteWithSex(sex));
  auto& root = EternalGameObject::Instance();
  const auto arrived = [sex, callback](const SpriteRef& head) {
    callback(head ? head : GetHeadSpriteWithSex(sex));
  };
  (void)root.Start(MiscUtils::DownloadImage(headUrl, Bind(&root, arrived)));
}

// ---- What users type

bool RuntimeTool::IsIllicitContent(std::string_view content) {
  static const std::vector<std::string> words = [] {
    std::string list = BundleManager::Instance().GetCommonJson(
        ConfigConstantUtils::IllicitTxtConfig, GlobalVariableUtils::CommonResourcesFolderName);
    std::vector<std::string> found;
    for (size_t at = 0; at < list.size();) {
      const size_t end = std::min(list.find_first_of("|\r\n", at), list.size());
      // An empty piece is in every text.
      if (end > at) found.push_back(list.substr(at, end - at));
      at = end + 1;
    }
    return found;
  }();
  const bool isFound = std::ranges::any_of(
      words, [content](const std::string& word) { return content.find(word) != content.npos; });
  if (isFound) TipManager::OpenTip(TipType::AlertTip, "100300011");
  return isFound;
}

bool RuntimeTool::IsRightTelNum(std::string_view telNum) {
  const auto begins = [](char c) { return (c & 0xC0) != 0x80; };  // a character, not its rest
  return telNum.starts_with('1') && std::ranges::count_if(telNum, begins) == 11;
}

bool RuntimeTool::InputPassOnEndEdit(std::string_view passText) {
  return std::ranges::any_of(passText, [](char c) { return c == ' ' || (c & 0x80); });
}

// ---- Controls

void RuntimeTool::TogSelectAnim(Toggle& toggle) {
  auto* animation = toggle.Host().GetBelow<CommonAnimation>();
  if (!animation) return;
  animation->isAutoPlay = toggle.IsOn();
  if (toggle.IsOn()) animation->Play();
}

// ---- Login, server and channel

void RuntimeTool::ExitLogin() {
  if (SocketClient::GetSocketClient()) SocketClient::Instance().DestroySocket();
  forgetUser();
  EternalGameObject::code.clear();
  PageManager::Instance().OpenPage("LoginPage");
  NativeMusicTools::Instance().ReleaseMusicPlayer();
}

void RuntimeTool::AnalyisErrorCode(int code) { ServerErrors::Show(code); }
bool RuntimeTool::IsTestChannel() { return MiscUtils::GetChannel() == "Test"; }
bool RuntimeTool::IsTestOnlineChannel() { return MiscUtils::GetChannel() == "TestOnline"; }

void RuntimeTool::RecordTrack(const std::string& trackName) {
  if (LoginSession::logining) {
    wire::PlayerTrack_C2S track;
    track.set_page_name(trackName);
    return MessageProcessor::Send(track);
  }
  MiscUtils::SendHttpPostRequest(NetWorkConfigUtils::HttpUploadReportTrack(),
                                 {{"machineCode", MiscUtils::GetDeviceId()},
                                  {"pageName", trackName},
                                  {"version", MiscUtils::GetVersionName()}},
                                 nullptr, nullptr);
}
