#include "share/RuntimeTool.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <unordered_map>

#include "engine/Words.h"
#include "engine/controls/Characters.h"
#include "engine/controls/TextField.h"
#include "engine/controls/Toggle.h"
#include "engine/draw/Canvas.h"
#include "engine/motion/Tween.h"
#include "engine/template/Styles.h"
#include "foundation/BundleManager.h"
#include "foundation/ConfigConstantUtils.h"
#include "foundation/ConstantUtils.h"
#include "foundation/EternalGameObject.h"
#include "foundation/GlobalVariableUtils.h"
#include "foundation/MiscUtils.h"
#include "foundation/MultilingualManager.h"
#include "foundation/device/NativeMusicTools.h"
#include "foundation/device/NativeNewBarTools.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "net/SocketClient.h"
#include "net/protocol/accounts.pb.h"
#include "net/protocol/games.pb.h"
#include "net/protocol/reports.pb.h"
#include "share/Ability.h"
#include "share/HeadPictures.h"
#include "ui/CommonAnimation.h"
#include "ui/NodeManager.h"
#include "ui/PageManager.h"
#include "ui/RadioButton.h"
#include "ui/SequenceAnimation.h"
#include "ui/TipManager.h"
#include "ui/UIEvents.h"
#include "ui/UIUtils.h"

EXPOSE_RECORD(RuntimeTool, GetHeadSpriteWithSex, GetSexIcon, ReduceNickNameToLength,
              IsIllicitContent, IsRightTelNum, InputPassOnEndEdit, IsPostalcode,
              SetStatusBarActivity, SetPanelStatusBarColor, SetNodeIsRespondKeyBoard, ShakeScreen,
              GetBrainTip, GetCurrentTimeStage, SetDayText, GetAgeByNow, ConvertPointNum,
              NumberToChinese, BrainColor, ExitLogin, SignInAgain, AnalyisErrorCode,
              SendMessageGetOtherUserInfo, SendMessageGetOtherBrainValue, SendMessageGetShareData,
              IsTestChannel, IsTestOnlineChannel, RecordTrack, RecordTrackByHttp, UploadFileToOSS,
              UploadFilesToOSS, EncodeString2QRCode)

std::vector<std::string> RuntimeTool::illicitTxtDlls;
Event<bool> RuntimeTool::forgetUser;
std::function<SceneObject*()> RuntimeTool::gameRoot;

// ---- Head pictures

SpriteRef RuntimeTool::GetHeadSpriteWithSex(wire::SEX sex) {
  return BundleManager::Instance().GetSprite(
      std::string("Common/Icon/") + (sex == wire::MALE ? ConstantUtils::DefaultBoyHeadIconName
                                                       : ConstantUtils::DefaultGirlHeadIconName));
}

SpriteRef RuntimeTool::GetSexIcon(wire::SEX sex) {
  return BundleManager::Instance().GetSprite("Common/Icon/common_sex_" +
                                             std::to_string(static_cast<int>(sex)));
}

void RuntimeTool::LoadHeadbySexOrUrl(wire::SEX sex, const std::string& headUrl,
                                     Callback<const SpriteRef&> callback, int side) {
  if (headUrl.empty()) return callback(GetHeadSpriteWithSex(sex));
  HeadPictures& heads = HeadPictures::Instance();
  heads.Load(headUrl, side, Bind(&heads, [sex, callback](const SpriteRef& head) {
               callback(head ? head : GetHeadSpriteWithSex(sex));
             }));
}

void RuntimeTool::LoadHeadbySexOrUrl(wire::SEX sex, const std::string& headUrl, Image* image,
                                     Action callback) {
  // The number of the newest request for each image that waits.
  static std::unordered_map<const Image*, int> newest;
  static int count = 0;
  if (!image) return;
  const int number = newest[image] = ++count;
  const auto show = [number, callback, key = image,
                     image = Ref<Image>(image)](const SpriteRef& head) {
    const auto waiting = newest.find(key);
    if (waiting == newest.end() || waiting->second != number) return;
    newest.erase(waiting);
    if (image) image->SetSprite(head);
    callback();
  };
  // A window can become larger.
  const float side = image->Host().Width() * std::max(1.f, Canvas::PixelsPerUnit());
  LoadHeadbySexOrUrl(sex, headUrl, Bind(&EternalGameObject::Instance(), show),
                     static_cast<int>(std::ceil(side)));
}

// ---- What users type

std::string RuntimeTool::ReduceNickNameToLength(std::string_view str, int length) {
  return MiscUtils::ReduceStringToLength(str, length);
}

void RuntimeTool::LimitWidth(TextField& field, int widest) {
  field.filter = [&field, widest](std::string_view piece) {
    const auto width = &MiscUtils::GetStringLengthByGBK;
    // What is selected gives way.
    const int room = widest - width(field.GetText()) + width(field.Selected());
    size_t end = 0;
    while (end < piece.size()) {
      const size_t next = engine::Characters::Next(piece, end);
      if (width(piece.substr(0, next)) > room) break;
      end = next;
    }
    return std::string(piece.substr(0, end));
  };
}

bool RuntimeTool::HasIllicitWords(std::string_view content) {
  if (illicitTxtDlls.empty()) {
    const std::string list = BundleManager::Instance().GetCommonJson(
        ConfigConstantUtils::IllicitTxtConfig, GlobalVariableUtils::CommonResourcesFolderName);
    illicitTxtDlls = Words(list, "|\r\n");
  }
  return std::ranges::any_of(illicitTxtDlls, [content](const std::string& word) {
    return content.find(word) != content.npos;
  });
}

bool RuntimeTool::IsIllicitContent(std::string_view content) {
  const bool isFound = HasIllicitWords(content);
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

bool RuntimeTool::IsPostalcode(std::string_view postalcode) {
  return postalcode.size() == 6 &&
         std::ranges::all_of(postalcode, [](char c) { return c >= '0' && c <= '9'; });
}

int RuntimeTool::GetCharactersLen(std::string_view message, const Text& text) {
  return static_cast<int>(std::ceil(text.WidthOf(message)));
}

// ---- Bars, controls and effects

void RuntimeTool::SetStatusBarActivity(bool isShowBar, bool, bool, bool isShowStatu) {
  auto& bars = NativeNewBarTools::Instance();
  if (!isShowBar) return bars.SetStatusBar(false, true);
  if (isShowStatu)
    bars.SetStatusBarShow();
  else
    bars.SetStatusHideShowNav();
}

void RuntimeTool::SetPanelStatusBarColor(bool, bool isShowStatu) {
  SetStatusBarActivity(true, false, false, isShowStatu);
}

void RuntimeTool::SetNodeIsRespondKeyBoard(bool isTrue) {
  if (Node* node = NodeManager::GetLastNode(true)) node->isRespondDeviceKeyboard = isTrue;
}

void RuntimeTool::ShakeScreen(bool isLightScreen, bool isShake, bool isRed) {
  if (Page* page = PageManager::Instance().currentPage.Get(); page && isShake) {
    constexpr float kStep = 0.02f;
    SceneObject& object = page->Host();
    const Vec2 away{4, 4};
    Tween::Offset(object, away, kStep)
        .From(Vec2())
        .Then(Tween::Offset(object, away * -1, kStep))
        .Then(Tween::Offset(object, away, kStep))
        .Then(Tween::Offset(object, away * -1, kStep))
        .Then(Tween::Offset(object, {}, kStep));
  }
  SceneObject* root = isLightScreen && gameRoot ? gameRoot() : nullptr;
  SceneObject* light = root ? root->Find("LightScreen") : nullptr;
  if (!light) return;
  // Faint, since a game may flash often.
  if (auto* image = light->Get<Image>())
    image->SetColor((isRed ? Styles::ColorOf("wrong") : engine::Color()).WithAlpha(0.12f));
  light->SetActive(true);
  UIUtils::DelayDesOrDisObject(light, 0.1f, false);
}

void RuntimeTool::TogSelectAnim(Toggle& toggle) {
  auto* animation = toggle.Host().GetBelow<CommonAnimation>();
  if (!animation) return;
  animation->isAutoPlay = toggle.IsOn();
  if (toggle.IsOn()) animation->Play();
}

void RuntimeTool::ChangeDefStatus(SequenceAnimation& sAnim, const RadioButton& radioButton) {
  if (radioButton.IsTrue()) {
    sAnim.Stop();
    auto* image = sAnim.Host().Get<Image>();
    if (image && !sAnim.SpriteFrames.empty()) image->SetSprite(sAnim.SpriteFrames.front());
  } else {
    sAnim.AutoPlay = true;
    sAnim.Play();
  }
}

// ---- Dates, numbers and colours

std::string RuntimeTool::SetDayText(int dayOfWeek) {
  constexpr const char* kDays[] = {"200200390", "200200330", "200200340", "200200350",
                                   "200200360", "200200370", "200200380"};
  if (dayOfWeek < 0 || dayOfWeek > 6) return {};
  const bool isToday = dayOfWeek == DateTime::Now().DayOfWeek();
  return MultilingualManager::GetTextDescribeFromId(isToday ? "200200320" : kDays[dayOfWeek]);
}

int RuntimeTool::GetAgeByNow(const DateTime& birthday) {
  const DateTime now = DateTime::Now();
  const auto dayOf = [](const DateTime& day) { return day.Month() * 100 + day.Day(); };
  return now.Year() - birthday.Year() - (dayOf(now) < dayOf(birthday) ? 1 : 0);
}

float RuntimeTool::ConvertPointNum(float num, int count) {
  // What people read is cut: 87.6 itself is a little less in a float.
  std::string text = MiscUtils::Format("{0}", num);
  const size_t point = text.find('.'), length = point + (count > 0 ? count + 1u : 0u);
  if (point != text.npos && length < text.size()) text.resize(length);
  std::from_chars(text.data(), text.data() + text.size(), num);
  return num;
}

std::string RuntimeTool::NumberToChinese(int number) { return MiscUtils::NumToString(number); }

engine::Color RuntimeTool::BrainColor(int num) {
  return Ability::Of(num).type == num ? Ability::Of(num).color : engine::Color{};
}

// ---- Login, server and channel

namespace {
void OpenLoginPage(bool isLogout) {
  if (SocketClient::GetSocketClient()) SocketClient::Instance().DestroySocket();
  std::vector<Pending> answers;
  // What was changed goes out when the same user is back.
  if (!isLogout) UIEvents::leaving(answers);
  RuntimeTool::forgetUser(isLogout);
  EternalGameObject::code.clear();
  PageManager::Instance().OpenPage("LoginPage");
  NativeMusicTools::Instance().ReleaseMusicPlayer();
}
}  // namespace

void RuntimeTool::ExitLogin() { OpenLoginPage(true); }
void RuntimeTool::SignInAgain() { OpenLoginPage(false); }

Wait RuntimeTool::UntilSignedIn() {
  return Until([] {
    const auto& page = PageManager::Instance().currentPage;
    return !page || page->Name() != "LoginPage";
  });
}

void RuntimeTool::AnalyisErrorCode(int code) { ServerErrors::Show(code); }

void RuntimeTool::SendMessageGetOtherUserInfo(const std::string& displayId,
                                              const std::string& userId) {
  wire::GetOtherUserInfo_C2S request;
  request.set_display_id(displayId);
  request.set_user_id(userId);
  MessageProcessor::Send(request);
}

void RuntimeTool::SendMessageGetOtherBrainValue(const std::string& userId) {
  wire::GetBrainValue_C2S request;
  request.set_user_id(userId);
  MessageProcessor::Send(request, true);
}

void RuntimeTool::SendMessageGetShareData(wire::ShareType shareType) {
  wire::GetShareData_C2S request;
  request.set_share_type(shareType);
  MessageProcessor::Send(request);
}

bool RuntimeTool::IsTestChannel() { return MiscUtils::IsTestChannel(); }
bool RuntimeTool::IsTestOnlineChannel() { return MiscUtils::GetChannel() == "TestOnline"; }
