/*
 * Plays a device from plain fields in memory. `Tell` turns a line of words into those fields, and
 * the calls of the app read them or note down what was asked. Answers to questions go through
 * `Jobs::Post`, never straight from the call, so callers meet the same order of events as with a
 * real user.
 */
#include "foundation/device/ScriptedDevice.h"

#include <sstream>

#include "engine/services/Files.h"
#include "engine/services/Jobs.h"

using engine::Jobs;

namespace {

// Leaves `code` untouched for an unknown word, so it may be used only after true.
bool Read(std::string_view word, PermissionCode& code) {
  static const std::map<std::string_view, PermissionCode> codes = {
      {"CAMERA", PermissionCode::CAMERA},
      {"WRITE_EXTERNAL_STORAGE", PermissionCode::WRITE_EXTERNAL_STORAGE},
      {"READ_CONTACTS", PermissionCode::READ_CONTACTS},
      {"READ_PHONE_STATE", PermissionCode::READ_PHONE_STATE}};
  const auto found = codes.find(word);
  if (found != codes.end()) code = found->second;
  return found != codes.end();
}

// Writes `messenger` even for an unknown word; only the result tells whether it counts.
bool Read(std::string_view word, Messenger& messenger) {
  messenger = word == "QQ" ? Messenger::QQ : Messenger::Wechat;
  return word == "QQ" || word == "Wechat";
}

std::string ReplyOf(const std::map<Messenger, std::string>& replies, Messenger messenger) {
  const auto reply = replies.find(messenger);
  return reply == replies.end() ? std::string() : reply->second;
}

}  // namespace

// The reference is taken before ownership moves to `Device`; it holds only as long as that device
// is kept.
ScriptedDevice& ScriptedDevice::Use() {
  auto device = std::make_unique<ScriptedDevice>();
  ScriptedDevice& scripted = *device;
  Device::Use(std::move(device));
  return scripted;
}

bool ScriptedDevice::Tell(std::string_view line) {
  std::istringstream words{std::string(line)};
  std::string what, word, rest;
  words >> what;
  if (what == "photo" || what == "view") {
    std::string& file = what == "photo" ? photo : view;
    // With the bare word "photo" the stream is already at its end and `getline` leaves the string
    // as it was, so the old path has to go first.
    file.clear();
    std::getline(words >> std::ws, file);
    return true;
  }
  if (what == "location") {
    engine::Vec2 place;
    // Read into a local first: "location 116.4" fails and the former place stays.
    if (!(words >> place.x >> place.y)) return false;
    location = place;
    return true;
  }
  if (what == "keyboard") return static_cast<bool>(words >> keyboard);
  words >> word;
  // The remainder may hold spaces, such as a reply in JSON; of "contact Ann 555 123" the name is
  // "Ann" and the phone "555 123".
  std::getline(words >> std::ws, rest);
  PermissionCode code;
  Messenger messenger;
  if ((what == "refuse" || what == "allow") && Read(word, code)) {
    allows = what == "allow";
    // "allow" also makes the permission missing, so that the app has to ask. The two words differ
    // in the answer, and the last one said holds for all codes.
    missing.insert(code);
  } else if (what == "contact" && !rest.empty()) {
    contacts.push_back({word, rest});
  } else if (what == "login" && Read(word, messenger)) {
    loginReply[messenger] = rest;
  } else if (what == "share" && Read(word, messenger)) {
    shareReply[messenger] = rest;
  } else if (what == "has" && (rest == "yes" || rest == "no")) {
    // "has store yes" arrives here as the word "store" and the rest "yes".
    const std::map<std::string, bool*> things = {
        {"camera", &hasCamera},         {"store", &hasStore},       {"messengers", &hasMessengers},
        {"location", &hasLocation},     {"contacts", &hasContacts}, {"installer", &installsUpdates},
        {"mobiledata", &isOnMobileData}};
    const auto thing = things.find(word);
    if (thing == things.end()) return false;
    *thing->second = rest == "yes";
  } else {
    return false;
  }
  return true;
}

void ScriptedDevice::Ask(std::vector<PermissionCode> codes, std::function<void(bool)> done) {
  // Done before the answer is posted, so `IsAllowed` already agrees when `done` runs.
  if (allows)
    for (const PermissionCode code : codes) missing.erase(code);
  Jobs::Post([done = std::move(done), allowed = allows] { done(allowed); });
}

bool ScriptedDevice::PickPhoto(bool, PhotoAnswer done) {
  // The path is taken now; a later `Tell` changes only the next pick.
  Jobs::Post([done = std::move(done), path = photo] { done(path); });
  return true;
}

Device::Viewfinder ScriptedDevice::OpenViewfinder() {
  if (view.empty()) return {};
  // The picture is loaded once and handed out by the first call; later calls give an empty one.
  return [picture = engine::Picture::Load(view)]() mutable { return std::exchange(picture, {}); };
}

std::string ScriptedDevice::PictureFolder() { return engine::Files::DataFolder() + "/Pictures"; }

void ScriptedDevice::Open(Messenger messenger) {
  opened.push_back(messenger == Messenger::QQ ? "QQ" : "Wechat");
}

void ScriptedDevice::LogIn(Messenger messenger, std::function<void(std::string)> done) {
  // The reply is looked up at the call, and is empty when none was set for this messenger.
  Jobs::Post([done = std::move(done), reply = ReplyOf(loginReply, messenger)] { done(reply); });
}

void ScriptedDevice::Share(Messenger messenger, SharedItem item,
                           std::function<void(std::string)> done) {
  shared.push_back(std::move(item));
  Jobs::Post([done = std::move(done), reply = ReplyOf(shareReply, messenger)] { done(reply); });
}

Device::Locating ScriptedDevice::LocatingState() {
  // Stays at starting until a place has been told, which lets a test hold the app in that state.
  if (!isLocating_) return Locating::Off;
  return location ? Locating::Running : Locating::Starting;
}

std::optional<engine::Vec2> ScriptedDevice::Location() {
  // A place told beforehand stays hidden until locating is started.
  return isLocating_ ? location : std::nullopt;
}
