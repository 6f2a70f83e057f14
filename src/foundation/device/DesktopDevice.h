#pragma once
#include "foundation/device/Device.h"

// A Linux desktop. Dialogs, links and notes go through the small programs that desktops bring for
// them; what is not installed is left out.
class DesktopDevice : public Device {
 public:
  // Also without a window of the app.
  static void ShowNote(const std::string& title, const std::string& message);

  bool PickPhoto(bool isWhole, PhotoAnswer done) override;
  Viewfinder OpenViewfinder() override;
  std::string PictureFolder() override;
  // As long as the app runs.
  void Remind(Reminder reminder) override;
  void ClearReminders() override { reminders_.clear(); }

 protected:
  void Browse(const std::string& url) override;

 private:
  void WatchReminders();

  std::vector<Reminder> reminders_;
  // Gone with the device, for what is still to come back to it.
  const std::shared_ptr<bool> isPicking_ = std::make_shared<bool>(false);
  bool isWatching_ = false;
};
