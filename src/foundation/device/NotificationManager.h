#pragma once
#include <string>

#include "engine/Engine.h"
#include "foundation/DateTime.h"
#include "foundation/device/GetNotification.h"

enum class CalendarUnit {
  Era = 2,
  Year = 4,
  Month = 8,
  Day = 16,
  Hour = 32,
  Minute = 64,
  Second = 128,
  Week = 256,
  Weekday = 512,
  WeekdayOrdinal = 1024,
  Quarter = 2048
};

// Notes that the system shows while the app is put aside. They are made when the app loses the
// focus and taken back when it is there again.
class NotificationManager : public Component {
  COMPONENT(NotificationManager, Component)
 public:
  MANAGER(NotificationManager)

  Ref<GetNotification> getNotification;

  void Init();
  void CleanNotification();
  // Today at that time, or at any moment, as this device's clock shows it; nothing for one that is
  // past. Weeks, months and quarters are counted in days.
  void NotificationMessage(const std::string& title, const std::string& message, int hour,
                           int minute, bool isRepeatDay, CalendarUnit repeatUnit);
  void NotificationMessage(const std::string& title, const std::string& message,
                           const DateTime& newDate, bool isRepeatDay, CalendarUnit repeatUnit);

  void OnFocus(bool isFocus) override;
};
