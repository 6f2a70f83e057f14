#pragma once
#include <map>
#include <set>

#include "foundation/device/Device.h"

// Looks like a desktop, unless told what else it has. Its user does what a test or the driver has
// said, and it notes what was asked of it. Answers come one frame later, as they would.
class ScriptedDevice : public Device {
 public:
  // A new one, as the current device.
  static ScriptedDevice& Use();

  // ---- What the user has and does
  std::set<PermissionCode> missing;  // not allowed yet
  bool allows = true;                // when asked
  bool hasCamera = false, hasStore = false, hasMessengers = false, hasLocation = false;
  bool hasContacts = false;
  bool installsUpdates = false, trustsInstaller = true, isOnMobileData = false;
  // The file that is taken or picked next; empty: the user turns back.
  std::string photo;
  // The file that the viewfinder shows; empty: there is no camera.
  std::string view;
  std::vector<Contact> contacts;
  std::optional<engine::Vec2> location;
  float keyboard = 0;
  std::map<Messenger, std::string> loginReply, shareReply;
  // The same in words: "photo a.png", "view code.png", "photo" (turns back), "refuse CAMERA",
  // "allow CAMERA", "contact NAME PHONE", "location 116.4 39.9", "login Wechat {…}", "share QQ 0",
  // "has store yes", "keyboard 0.4" (of the screen's height). False for anything else.
  bool Tell(std::string_view line);

  // ---- What it was asked for
  std::string pushAlias;
  std::vector<std::string> links, pushTags;
  std::vector<Reminder> reminders;
  std::vector<SharedItem> shared;
  std::vector<std::vector<int64_t>> vibrations;
  std::vector<std::string> opened;  // "store", "QQ", "Wechat"
  std::vector<std::string> installed;
  Bars bars;

  bool IsAllowed(PermissionCode code) override { return !missing.contains(code); }
  void Ask(std::vector<PermissionCode> codes, std::function<void(bool)> done) override;
  bool HasCamera() override { return hasCamera; }
  bool TakePhoto(PhotoAnswer done) override { return PickPhoto(true, std::move(done)); }
  bool PickPhoto(bool isWhole, PhotoAnswer done) override;
  Viewfinder OpenViewfinder() override;
  std::string PictureFolder() override;
  void Remind(Reminder reminder) override { reminders.push_back(std::move(reminder)); }
  void ClearReminders() override { reminders.clear(); }
  void SetPushTags(std::vector<std::string> tags) override { pushTags = std::move(tags); }
  void SetPushAlias(const std::string& alias) override { pushAlias = alias; }
  bool IsPushOn() override { return isPushOn_; }
  void SetPushOn(bool isOn) override { isPushOn_ = isOn; }
  bool HasMessengers() override { return hasMessengers; }
  bool IsInstalled(Messenger) override { return hasMessengers; }
  void Open(Messenger messenger) override;
  bool Register(Messenger, const std::string&, const std::string&) override {
    return hasMessengers;
  }
  void LogIn(Messenger messenger, std::function<void(std::string)> done) override;
  void Share(Messenger messenger, SharedItem item, std::function<void(std::string)> done) override;
  bool HasStore() override { return hasStore; }
  void OpenStore() override { opened.push_back("store"); }
  bool InstallsUpdates() override { return installsUpdates; }
  bool IsOwnInstaller(const std::string&) override { return trustsInstaller; }
  void Install(const std::string& path) override { installed.push_back(path); }
  bool IsOnMobileData() override { return isOnMobileData; }
  bool HasContacts() override { return hasContacts || !contacts.empty(); }
  std::vector<Contact> Contacts() override { return contacts; }
  float KeyboardCovers() override { return keyboard; }
  void Vibrate(std::vector<int64_t> pattern, int) override { vibrations.push_back(pattern); }
  void ShowBars(const Bars& wanted) override { bars = wanted; }
  bool HasLocation() override { return hasLocation; }
  void StartLocating(float, float) override { isLocating_ = true; }
  void StopLocating() override { isLocating_ = false; }
  Locating LocatingState() override;
  std::optional<engine::Vec2> Location() override;

 protected:
  void Browse(const std::string& url) override { links.push_back(url); }

 private:
  bool isLocating_ = false, isPushOn_ = true;
};
