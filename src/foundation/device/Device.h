#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/draw/Picture.h"
#include "engine/scene/Type.h"

enum class PermissionCode {
  CAMERA = 0,
  WRITE_EXTERNAL_STORAGE = 1,
  READ_CONTACTS = 2,
  READ_PHONE_STATE = 3
};

// The two apps through which users log in and share.
enum class Messenger { QQ = 0, Wechat = 1 };

// An entry of the address book.
struct Contact {
  RECORD(Contact)
  std::string name, phone;
};

// A note that the system shows later, also once every so often. Times in milliseconds, the first
// one since 1970 (UTC).
struct Reminder {
  std::string title, message;
  int64_t at = 0, every = 0;
};

// What a messenger is to send: a picture, a link or a text. Pictures are JPEG bytes.
struct SharedItem {
  int scene = 0;  // a chat, the moments or the favourites
  std::string url, title, text, picture, thumbnail;
};

// The machine around the app: what it can do besides drawing, sound and files. This base is a
// machine that has nothing of all that; each kind of machine overrides what it has. Nothing here
// waits: answers come later, on the main thread. Features use the `Native…` classes instead.
class Device {
 public:
  // This machine, or in a stepped run a scripted one.
  static Device& Current();
  static void Use(std::unique_ptr<Device> device);
  virtual ~Device() = default;

  // ---- What the user allows
  virtual bool IsAllowed(PermissionCode) { return true; }
  virtual void Ask(std::vector<PermissionCode> codes, std::function<void(bool allowed)> done) {}

  // ---- Pictures. The answer is a file, or empty when the user has changed their mind; false when
  // nobody can be asked.
  using PhotoAnswer = std::function<void(std::string path)>;
  virtual bool HasCamera() { return false; }
  virtual bool TakePhoto(PhotoAnswer) { return false; }
  // The part for a head picture, or all of it.
  virtual bool PickPhoto(bool isWhole, PhotoAnswer) { return false; }
  // The camera as a viewfinder, as long as this is kept: the newest picture, an empty one until
  // there is another. None without a camera.
  using Viewfinder = std::function<engine::Picture()>;
  virtual Viewfinder OpenViewfinder() { return {}; }
  // Where the user looks for saved pictures; empty when there is no such place.
  virtual std::string PictureFolder() { return {}; }

  // ---- Links
  // In the browser; false for what is no web address.
  bool OpenLink(const std::string& url);

  // ---- Notes
  virtual void Remind(Reminder) {}
  virtual void ClearReminders() {}
  virtual void SetPushTags(std::vector<std::string> tags) {}
  virtual void SetPushAlias(const std::string& alias) {}
  virtual bool IsPushOn() { return false; }
  virtual void SetPushOn(bool isOn) {}

  // ---- Other apps
  // Whether there is login and sharing through them at all.
  virtual bool HasMessengers() { return false; }
  virtual bool IsInstalled(Messenger) { return false; }
  virtual void Open(Messenger) {}
  virtual bool Register(Messenger, const std::string& id, const std::string& secret) {
    return false;
  }
  // The answer is what the messenger says.
  virtual void LogIn(Messenger, std::function<void(std::string)> done) {}
  virtual void Share(Messenger, SharedItem, std::function<void(std::string)> done) {}
  virtual bool HasStore() { return false; }
  virtual void OpenStore() {}

  // ---- The app's own installer. Where the app can't replace itself, its web page offers the newer
  // version.
  virtual bool InstallsUpdates() { return false; }
  // Made by whoever made the running app.
  virtual bool IsOwnInstaller(const std::string& path) { return false; }
  virtual void Install(const std::string& path) {}

  // ---- The machine itself
  // What is downloaded now may cost the user money.
  virtual bool IsOnMobileData() { return false; }
  // It lies in a hand that can turn it: wide films are shown lengthwise.
  virtual bool IsHandheld() { return false; }
  // An address book, which the user may let the app read.
  virtual bool HasContacts() { return false; }
  virtual std::vector<Contact> Contacts() { return {}; }
  // How much of the screen's height the system's keyboard covers just now, 0 to 1.
  virtual float KeyboardCovers() { return 0; }
  // Waits and buzzes in turn, in milliseconds; goes on from `repeatFrom`, or not with -1.
  virtual void Vibrate(std::vector<int64_t> pattern, int repeatFrom) {}
  struct Bars {
    bool status = true, navigation = true, isLight = false;
    friend bool operator==(const Bars&, const Bars&) = default;
  };
  virtual void ShowBars(const Bars&) {}

  enum class Locating { Off, Starting, Running, Failed };
  // False when the user does not want to be found.
  virtual bool HasLocation() { return false; }
  virtual void StartLocating(float accuracyMeters, float distanceMeters) {}
  virtual void StopLocating() {}
  virtual Locating LocatingState() { return Locating::Off; }
  // Longitude and latitude in degrees, while it runs.
  virtual std::optional<engine::Vec2> Location() { return std::nullopt; }

 protected:
  virtual void Browse(const std::string& url) {}
};
