/*
 * Serves the app on a Linux desktop by starting helper programs for notes, file dialogs and links.
 * Reminders are kept in memory and looked at by a job that schedules its own successor until none
 * are left. The shared flag isPicking_ does double duty: it marks an open dialog, and weak
 * pointers to it tell late callbacks whether the device still exists.
 */
#include "foundation/device/DesktopDevice.h"

#include <SDL_error.h>

#include <algorithm>
#include <cstdlib>

#include "engine/Clock.h"
#include "engine/services/Files.h"
#include "engine/services/Jobs.h"
#include "engine/video/Camera.h"
#include "foundation/LogUtils.h"
#include "foundation/MultilingualManager.h"
#include "foundation/device/Program.h"

using engine::Clock;
using engine::Files;
using engine::Jobs;

namespace {

// The machine may sleep through a reminder, so the time is looked at this often.
constexpr double kLookEvery = 20;

std::string Variable(const char* name) {
  // getenv gives null for a variable that is not set, and a std::string can't be made from null.
  const char* value = std::getenv(name);
  return value ? value : "";
}

// As a desktop's notes want it, which may hold markup.
std::string WithoutMarkup(std::string_view text) {
  std::string plain;
  for (const char c : text)
    if (c == '&')
      plain += "&amp;";
    else if (c == '<')
      plain += "&lt;";
    else if (c == '>')
      plain += "&gt;";
    else
      plain += c;
  return plain;
}

// Text as the program takes it that carries notes to the desktop.
std::string Quoted(std::string_view text) {
  // The note's arguments are parsed as typed values, so a quote or backslash inside must be
  // escaped: it's becomes 'it\'s'.
  std::string quoted = "'";
  for (const char c : text) {
    if (c == '\'' || c == '\\') quoted += '\\';
    quoted += c;
  }
  return quoted + "'";
}

}  // namespace

Device::Viewfinder DesktopDevice::OpenViewfinder() {
  constexpr const char* kFirst = "/dev/video0";
  if (!Files::Exists(kFirst)) return {};
  // The returned function owns the camera, which therefore lives as long as the caller keeps the
  // function.
  return [camera = engine::Camera("video4linux2", kFirst)]() mutable { return camera.Take(); };
}

void DesktopDevice::ShowNote(const std::string& title, const std::string& message) {
  const bool isShown = Program::Start(
      {"gdbus", "call", "--session", "--dest", "org.freedesktop.Notifications", "--object-path",
       "/org/freedesktop/Notifications", "--method", "org.freedesktop.Notifications.Notify",
       "'Tessel'", "uint32 0", "''", Quoted(title), Quoted(WithoutMarkup(message)), "@as []",
       "@a{sv} {}", "int32 -1"});
  if (!isShown) LogUtils::Log("Nothing here shows notes", true);
}

bool DesktopDevice::PickPhoto(bool, PhotoAnswer done) {
  // While a dialog is open, a further request counts as accepted, but its `done` is dropped and
  // never called.
  if (*isPicking_) return true;
  const std::string title = MultilingualManager::GetTextDescribeFromId("900100101");
  const std::string named = MultilingualManager::GetTextDescribeFromId("device.pictures");
  const std::string kinds = "*.png *.jpg *.jpeg *.webp *.PNG *.JPG *.JPEG *.WEBP";
  const auto picked = [done = std::move(done), weak = std::weak_ptr(isPicking_)](int code,
                                                                                 std::string path) {
    // If the device has been replaced meanwhile, the answer is discarded. Otherwise the flag is
    // cleared before `done` runs, so that `done` may open the next dialog.
    const auto isPicking = weak.lock();
    if (!isPicking) return;
    *isPicking = false;
    // The dialog programs print the path with a line break, which is not part of the file's name.
    if (path.ends_with('\n')) path.pop_back();
    done(code == 0 ? path : std::string());
  };
  *isPicking_ = Program::Start({"zenity", "--file-selection", "--title=" + title,
                                "--file-filter=" + named + " | " + kinds},
                               picked) ||
                Program::Start({"kdialog", "--title", title, "--getopenfilename", PictureFolder(),
                                named + " (" + kinds + ")"},
                               picked);
  // The second program is tried only if the first did not start; false means that neither did.
  return *isPicking_;
}

std::string DesktopDevice::PictureFolder() {
  const std::string home = Variable("HOME");
  if (home.empty()) return {};
  const std::string given = Variable("XDG_CONFIG_HOME");
  // A relative XDG_CONFIG_HOME is ignored in favour of the default folder.
  const std::string config = given.starts_with('/') ? given : home + "/.config";
  // A line such as XDG_PICTURES_DIR="$HOME/Bilder".
  const std::string lines = "\n" + Files::Read(config + "/user-dirs.dirs").value_or("");
  // The line break in the key ties the match to the start of a line, so a commented-out entry is
  // passed over. The one put before the file's text lets its first line match too.
  const std::string key = "\nXDG_PICTURES_DIR=\"";
  const size_t begin = lines.find(key), end = lines.find('"', begin + key.size());
  if (begin != lines.npos && end != lines.npos) {
    const std::string folder = lines.substr(begin + key.size(), end - begin - key.size());
    if (folder.starts_with('/')) return folder;
    // Dropping the five characters of "$HOME" turns "$HOME/Bilder" into the home folder plus
    // "/Bilder". A bare "$HOME/" names no folder of its own and falls through to the default.
    if (folder.starts_with("$HOME/") && folder.size() > 6) return home + folder.substr(5);
  }
  return home + "/Pictures";
}

void DesktopDevice::Browse(const std::string& url) {
  if (!Program::Start({"xdg-open", url})) LogUtils::Log("Nothing here opens links", true);
}

void DesktopDevice::Remind(Reminder reminder) {
  reminders_.push_back(std::move(reminder));
  // Only one chain of jobs may run. A reminder added while it does waits for the next look, at
  // most about 20 seconds away.
  if (!isWatching_) WatchReminders();
}

void DesktopDevice::WatchReminders() {
  const int64_t now = Clock::UnixMillis();
  for (Reminder& reminder : reminders_) {
    if (reminder.at > now) continue;
    ShowNote(reminder.title, reminder.message);
    // What was missed meanwhile is shown once.
    const int64_t every = reminder.every;
    // Moves to the first repetition after now: with at 1000, every 100 and now 1250 it adds (250 /
    // 100 + 1) * 100 = 300 and gives 1300. A reminder without repetition gets 0, which marks it
    // for removal below.
    reminder.at = every > 0 ? reminder.at + ((now - reminder.at) / every + 1) * every : 0;
  }
  std::erase_if(reminders_, [](const Reminder& reminder) { return reminder.at == 0; });
  isWatching_ = !reminders_.empty();
  if (!isWatching_) return;
  // The next look comes when the earliest reminder is due, but no later than kLookEvery.
  double next = kLookEvery;
  for (const Reminder& reminder : reminders_)
    next = std::min(next, static_cast<double>(reminder.at - now) / 1000);
  Jobs::RunAt(Clock::RealTime() + next, [this, weak = std::weak_ptr(isPicking_)] {
    if (!weak.expired()) WatchReminders();
  });
}
