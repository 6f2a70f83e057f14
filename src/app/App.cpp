/*
 * Brings the parts of the app up in a fixed order, runs them frame by frame and takes them down
 * again. Quitting is a phase of its own: End raises UIEvents::leaving and collects the pending
 * answers of its listeners, and HasEnded turns true once these are over or the time limit has
 * come. Close belongs after that, since it shuts the services down.
 */
#include "app/App.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <optional>

#include "app/Rooms.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/SceneRenderer.h"
#include "engine/draw/Window.h"
#include "engine/input/Pointer.h"
#include "engine/input/SystemInput.h"
#include "engine/services/Files.h"
#include "engine/services/FolderLock.h"
#include "engine/services/Services.h"
#include "foundation/EternalGameObject.h"
#include "foundation/LogFile.h"
#include "foundation/MultilingualManager.h"
#include "ui/UIEvents.h"

namespace {

constexpr Color kPage{0xF4 / 255.f, 0xF5 / 255.f, 0xFB / 255.f, 1};
// With what the end itself takes, the window is gone within two seconds.
constexpr double kLongestEnd = 1.7;

struct Ending {
  double latest = 0;  // in real time
  std::vector<Pending> answers;
};
std::optional<Ending> ending;

void End() {
  // A second request to quit must neither move the deadline nor raise leaving again. After a first
  // one at 100 s of real time it stays at 101.7 s.
  if (ending) return;
  ending.emplace().latest = Clock::RealTime() + kLongestEnd;
  UIEvents::leaving(ending->answers);
}

// Whoever named another language than Chinese reads English more likely.
LanguageType SystemLanguage() {
  // The first variable that is set and not empty decides. de_DE.UTF-8 gives English, zh_CN.UTF-8
  // Chinese; C.UTF-8 and POSIX name no language and give Chinese, too.
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* value = std::getenv(name);
    if (!value || !*value) continue;
    const std::string_view locale = value;
    const bool isNamed = locale != "C" && !locale.starts_with("C.") && locale != "POSIX";
    return isNamed && !locale.starts_with("zh") ? LanguageType::English
                                                : LanguageType::ChineseSimplified;
  }
  return LanguageType::ChineseSimplified;
}

}  // namespace

bool App::Options::Take(const std::string& name, const std::string& value) {
  if (name == "--lang") {
    language = value;
    return value == "zh" || value == "en";
  }
  char more = 0;
  // The trailing %c catches leftovers: 800x600 converts two values and passes, 800x600px converts
  // three and is refused, as is 800x with one.
  return name == "--size" && std::sscanf(value.c_str(), "%dx%d%c", &width, &height, &more) == 2 &&
         width > 0 && height > 0;
}

bool App::Open(const Options& options, std::string& why) {
  if (!options.dataFolder.empty()) Files::SetDataFolder(options.dataFolder);
  const LanguageType language = options.language == "en"   ? LanguageType::English
                                : options.language == "zh" ? LanguageType::ChineseSimplified
                                                           : SystemLanguage();
  if (!FolderLock::Take()) {
    // The texts lie in bundles, which only an open app reads.
    why = language == LanguageType::English ? "Tessel is already open" : "Tessel 已经打开了";
    return false;
  }
  // Only with the lock held, so that a second start leaves the log of the running app alone.
  if (options.isQuiet) {
    const std::string file = Files::DataFolder() + "/tessel.log";
    Log::Info("What the app does stands in " + file);
    LogFile::Open(file);
  }
  if (!Window::Open({options.width, options.height, options.offscreen}, why)) return false;
  Stage::Open(Canvas::Size());
  SceneRenderer::SetBackground(kPage);
  Stage::Steps& steps = Stage::Outside();
  steps.jobs = Services::Frame;
  if (options.offscreen) {
    steps.input = Pointers::Dispatch;
  } else {
    SystemInput::Install();
    SceneRenderer::Install();
  }
  EternalGameObject::Instance();  // settings, log and fonts; the rooms need them
  MultilingualManager::SetLanguageType(language);
  ConnectRooms();
  UIEvents::quit.Add(&Stage::Lasting(), End);
  EternalGameObject::Instance().onApplicationFocusListener.Add(&Stage::Lasting(), [](bool isBack) {
    std::vector<Pending> answers;
    if (!isBack) UIEvents::leaving(answers);
  });
  return true;
}

void App::Frame(double seconds) { Stage::Frame(seconds); }

bool App::HasEnded() {
  if (SystemInput::WantsToQuit()) End();
  // With no answers to wait for, all_of is true for the empty list and the app ends at once.
  return ending &&
         (Clock::HasCome(ending->latest) || std::ranges::all_of(ending->answers, &Pending::IsOver));
}

void App::Close() {
  ending.reset();
  Stage::Close();
  Hotfix::Unload();
  Services::Shutdown();
  Stage::Outside() = {};
  LogFile::Close();
  // Last, so that no other start takes the data folder while the services and the log are still
  // closing.
  FolderLock::Release();
}
