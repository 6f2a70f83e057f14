/*
 * Looks after what lasts as long as the app: start-up, focus, the change of day, and reports to
 * the server. OnWake prepares preferences, the log and the font; OnStart then measures the canvas,
 * notes the current day and sends the device's data and old error logs. From then on OnFrame
 * watches the timer that closes the socket and looks for a new day, while OnFocus handles leaving
 * and coming back. The socket is reached only through function hooks, and other code reads the
 * shared state from static members.
 */
#include "foundation/EternalGameObject.h"

#include "engine/draw/Window.h"
#include "engine/services/Files.h"
#include "engine/services/Jobs.h"
#include "engine/services/Preferences.h"
#include "foundation/ConstantUtils.h"
#include "foundation/DeviceId.h"
#include "foundation/LogUtils.h"
#include "foundation/MiscUtils.h"
#include "foundation/NetWorkConfigUtils.h"
#include "foundation/Notice.h"
#include "foundation/Settings.h"
#include "foundation/Upload.h"

EXPOSE(EternalGameObject, Instance, isNeverSleep, isCheckNetDelay, currentDelayTime, firstRun,
       RefreshFirstRun, UploadDeviceInfo, UploadLogError, SocketSwitchTimer,
       onApplicationFocusListener, isLocalVersion, canvasWidth, canvasHeight, canvasWidthScale,
       canvasHeightScale, screenToCanvasScale, pixelWidth, pixelHeight, canvasMatchMethod, code)

namespace {
// What templates are drawn for, and from which width on the canvas takes the screen's height.
constexpr int kWidth = 1080, kHeight = 1920;
constexpr float kWide = 0.625f;
constexpr double kFocusSeconds = 20, kDayCheckSeconds = 10;

}  // namespace

BundleRef EternalGameObject::commonBgAb, EternalGameObject::commonBasicspriteAb,
    EternalGameObject::commonButtonAb, EternalGameObject::commonIconAb,
    EternalGameObject::otherSpriteAb, EternalGameObject::fontJdzytj;
// Atomic, so other threads can read them without a lock.
std::atomic<bool> EternalGameObject::isDebugLog = true, EternalGameObject::runInBackground = false;
bool EternalGameObject::isLocalVersion = false;
float EternalGameObject::canvasWidth = kWidth, EternalGameObject::canvasHeight = kHeight,
      EternalGameObject::canvasWidthScale = 1, EternalGameObject::canvasHeightScale = 1,
      EternalGameObject::screenToCanvasScale = 1, EternalGameObject::canvasMatchMethod = 0;
int EternalGameObject::pixelWidth = kWidth, EternalGameObject::pixelHeight = kHeight;
std::string EternalGameObject::code;
// These hooks stay empty until someone fills them in, so each is tested before its call. Without
// hasSocket the app counts as offline.
std::function<void()> EternalGameObject::whenStarted, EternalGameObject::wakeSocket,
    EternalGameObject::closeSocket;
std::function<bool()> EternalGameObject::hasSocket;

void EternalGameObject::OnWake() {
  // Set before RefreshFirstRun, which already writes a preference. It holds this, so OnDestroy has
  // to clear it.
  Preferences::notSaved = [this] { TellNotSaved(); };
  isLocalVersion = Settings::IsOn("localVersion");
  RefreshFirstRun();
  LogUtils::Begin();
  BundleManager::Instance().LoadFace();
}

void EternalGameObject::OnStart() {
  LogUtils::Log(Files::DataFolder(), true);
  UIDataInit();
  // The result is dropped on purpose: the call notes today's dates, so that the first check in
  // OnFrame doesn't take the start for a new day.
  HasNewDay();
  if (whenStarted) whenStarted();
  if (!DeviceId::IsKept()) TellNotSaved();
  UploadDeviceInfo();
  UploadLogError();
  MiscUtils::StartGPS(10, 10);
  probing_ = Start(NetDelayCheck());
  // The desktop may take a moment to answer, and the first page must not wait for it.
  Jobs::RunAt(Clock::RealTime() + 1,
              Bind(this, [this] { Window::KeepAwake(isNeverSleep && !runInBackground); }));
}

void EternalGameObject::RefreshFirstRun() {
  firstRun = !Preferences::Has(ConstantUtils::FirstRunKey);
  // firstRun stays true for the rest of this run, but a second call finds the key and makes it
  // false.
  if (firstRun) Preferences::SetInt(ConstantUtils::FirstRunKey, 0);
}

// Once a run: settings change all the time.
void EternalGameObject::TellNotSaved() {
  if (!std::exchange(isNotSavedTold_, true)) Notice::Alert("900100103");
}

void EternalGameObject::UIDataInit() {
  const Vec2 canvas = Stage::CanvasSize();
  // 1080 by 1920 is 0.5625 and gives 0; a 3 to 4 screen is 0.75 and gives 1. Exactly 0.625 still
  // gives 0.
  canvasMatchMethod = canvas.x / canvas.y > kWide ? 1 : 0;
  canvasWidth = canvas.x;
  canvasHeight = canvas.y;
  // With pixelWidth at its initial 1080, a canvas 1350 wide gives 1.25.
  canvasWidthScale = canvasWidth / static_cast<float>(pixelWidth);
  canvasHeightScale = canvasHeight / static_cast<float>(pixelHeight);
}

void EternalGameObject::UploadDeviceInfo() {
  if (!firstRun) return;
  const std::string imei = MiscUtils::GetDeviceIMEI_IDFA();
  MiscUtils::SendHttpPostRequest(NetWorkConfigUtils::HttpUploadDeviceOrAppInfo(),
                                 {{"machineCode", MiscUtils::GetDeviceId()},
                                  {"systemVersion", MiscUtils::GetSystemVersion()},
                                  {"channel", MiscUtils::GetChannel()},
                                  {"phoneModel", MiscUtils::GetPhoneModel()},
                                  {"version", MiscUtils::GetVersionName()},
                                  {"mac", MiscUtils::GetDeviceMacAddress()},
                                  {"imei", imei},
                                  {"idfa", imei},
                                  {"oaid", ""},
                                  {"androidID", MiscUtils::GetAndroidId()}},
                                 nullptr, nullptr);
}

void EternalGameObject::UploadLogError() {
  if (MiscUtils::IsTestChannel()) return;
  // File names are appended directly, so the path has to end in a slash.
  const std::string folder = ConstantUtils::LogErrorPath();
  for (const std::string& name : Files::List(folder))
    // This run still writes to its own.
    if (name.ends_with(".log") && folder + name != LogUtils::ErrorFile())
      oldLogs_.push_back(folder + name);
  // Logs go one at a time, the last of the list first; each outcome calls UploadNextLog again
  // until the list is empty.
  UploadNextLog();
}

void EternalGameObject::UploadNextLog() {
  if (oldLogs_.empty()) return;
  const std::string path = std::move(oldLogs_.back());
  oldLogs_.pop_back();
  const auto bytes = Files::Read(path);
  // An unreadable file is passed over and stays on disk.
  if (!bytes) return UploadNextLog();
  // The log is deleted only in the callback of this post, not as soon as it has an address. The
  // next upload doesn't wait for that.
  const auto report = [this, path](const std::string& address) {
    MiscUtils::SendHttpPostRequest(NetWorkConfigUtils::HttpUploadLogError(),
                                   {{"phoneModel", MiscUtils::GetPhoneModel()},
                                    {"systemVersion", MiscUtils::GetSystemVersion()},
                                    {"fileUrl", address},
                                    {"version", MiscUtils::GetVersionName()}},
                                   Bind(this, [path] { Files::Delete(path); }), nullptr);
    UploadNextLog();
  };
  std::string name = path.substr(path.rfind('/') + 1);
  // Earlier versions wrote the id itself.
  const std::string& id = DeviceId::Get();
  // The id leads back to an account, so only its hash may appear in the uploaded name.
  if (const size_t at = name.find(id); at != name.npos)
    name.replace(at, id.size(), DeviceId::Mark());
  Upload(*bytes, "ryka/error_log/" + name, Bind(this, report),
         Bind(this, &EternalGameObject::UploadNextLog), "text/plain");
}

Routine EternalGameObject::NetDelayCheck() {
  while (isCheckNetDelay) {
    // Each probe keeps its own starting time. An error reply counts as well, since it also took
    // the way there and back; only a missing network leaves the last value standing.
    const auto measure = [this, begun = Clock::RealTime()](const Web::Reply& reply) {
      if (isCheckNetDelay && reply.error != Web::Error::NoNetwork)
        currentDelayTime = static_cast<float>(Clock::RealTime() - begun);
    };
    MiscUtils::SendHttpPostRequest(NetWorkConfigUtils::HttpNetDelayCheck(), {}, Bind(this, measure),
                                   Bind(this, measure), 3);
    // The pause runs from the sending, not from the reply. Once isCheckNetDelay is false the loop
    // ends, and setting it again doesn't revive it.
    co_await Seconds(3);
  }
}

void EternalGameObject::OnFrame() {
  if (closeAt_ >= 0 && Clock::RealTime() >= closeAt_) {
    // A negative time means that no closing is due, so this makes it happen once.
    closeAt_ = -1;
    if (closeSocket) closeSocket();
    LogUtils::Log("关闭Socket并释放计时器");
  }
  // Some never close the app.
  if (runInBackground || !Clock::HasCome(dayCheckAt_)) return;
  dayCheckAt_ = Clock::RealTime() + kDayCheckSeconds;
  if (!HasNewDay()) return;
  newDay();
  // Listeners are told of a return to the app, though it never left, so that they act as they do
  // after one.
  if (hasSocket && hasSocket()) onApplicationFocusListener(true);
}

bool EternalGameObject::HasNewDay() {
  const DateTime today = DateTime::Now().Date();
  const DateTime serversToday =
      MiscUtils::GetChinaDateTimeByMilliseconds(Clock::UnixMillis()).Date();
  // Either date may turn first. If the server's turns while the device shows 16:00, newDay is
  // raised then and again at the device's midnight. A clock set back counts too.
  const bool isNew = today != today_ || serversToday != serversToday_;
  // Storing the dates uses the change up: whichever of OnFrame and OnFocus asks first sees it, so
  // a true result must not be ignored.
  today_ = today;
  serversToday_ = serversToday;
  return isNew;
}

void EternalGameObject::OnFocus(bool isFocus) {
  const bool isOnLine = hasSocket && hasSocket();
  // What is sent in this moment still goes out.
  if (isOnLine && !isFocus) onApplicationFocusListener(false);
  runInBackground = !isFocus;
  Window::KeepAwake(isFocus && isNeverSleep);
  // The system may end an app in the background without further notice, so settings are written
  // now.
  if (!isFocus) Preferences::SaveNow();
  if (isFocus && HasNewDay()) newDay();
  if (!isOnLine) return;
  SocketSwitchTimer(isFocus);
  if (!isFocus) return;
  if (wakeSocket) wakeSocket();
  onApplicationFocusListener(true);
}

void EternalGameObject::SocketSwitchTimer(bool isFocus) {
  LogUtils::Log(isFocus ? "获取焦点" : "失去焦点");
  // Losing focus at 100 s sets the closing for 120 s; coming back at 110 s calls it off.
  closeAt_ = isFocus ? -1 : Clock::RealTime() + kFocusSeconds;
}

void EternalGameObject::OnDestroy() {
  // These are static and outlive this object, so the bundles would stay held without the reset.
  for (BundleRef* bundle : {&commonBgAb, &commonBasicspriteAb, &commonButtonAb, &commonIconAb,
                            &otherSpriteAb, &fontJdzytj})
    bundle->reset();
  code.clear();
  runInBackground = false;
  Preferences::notSaved = nullptr;
  LogUtils::End();
}
