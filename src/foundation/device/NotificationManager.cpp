/*
 * Turns dates on the device's clock into reminders and ties them to the app's focus. When the
 * focus goes, `OnFocus` has `getNotification` work out the reminders; when it returns, they are
 * cleared. Both `NotificationMessage` forms end in the one with a full date, which hands the
 * device a time in Unix milliseconds and a repeat interval.
 */
#include "foundation/device/NotificationManager.h"

#include <ctime>

#include "foundation/LogUtils.h"
#include "foundation/device/Device.h"

EXPOSE(NotificationManager, Instance, getNotification, Init, CleanNotification,
       (NotificationMessage, const std::string&, const std::string&, int, int, bool, CalendarUnit),
       (NotificationMessage, const std::string&, const std::string&, const DateTime&, bool,
        CalendarUnit))

namespace {

constexpr int64_t kHour = 3'600'000, kDay = 24 * kHour;

// The repeat is a fixed span, not a calendar step: a monthly note made for January 31 comes again
// 30 days later, on March 1 or 2. Units without a case of their own count as a day.
int64_t Interval(CalendarUnit unit) {
  switch (unit) {
    case CalendarUnit::Month:
      return 30 * kDay;
    case CalendarUnit::Hour:
      return kHour;
    case CalendarUnit::Minute:
      return kHour / 60;
    case CalendarUnit::Week:
    case CalendarUnit::Weekday:
    case CalendarUnit::WeekdayOrdinal:
      return 7 * kDay;
    case CalendarUnit::Quarter:
      return 91 * kDay;
    default:
      return kDay;
  }
}

// The moment when this device's clock shows that date, summer time included.
int64_t UnixMillis(const DateTime& date) {
  std::tm local{};
  // `std::tm` counts years from 1900 and months from 0: March 2024 becomes 124 and 2.
  local.tm_year = date.Year() - 1900;
  local.tm_mon = date.Month() - 1;
  local.tm_mday = date.Day();
  local.tm_hour = date.Hour();
  local.tm_min = date.Minute();
  local.tm_sec = date.Second();
  // Negative lets `mktime` find out itself whether summer time holds on that date.
  local.tm_isdst = -1;
  return std::mktime(&local) * int64_t{1000};
}

}  // namespace

void NotificationManager::Init() {
  CleanNotification();
  if (!getNotification) getNotification = Host().Add<GetNotification>();
}

void NotificationManager::CleanNotification() { Device::Current().ClearReminders(); }

void NotificationManager::NotificationMessage(const std::string& title, const std::string& message,
                                              int hour, int minute, bool isRepeatDay,
                                              CalendarUnit repeatUnit) {
  const DateTime now = DateTime::Now();
  // The date is always today's: at 21:00 a note for 20:30 is dropped below, even a repeating one,
  // and not moved to tomorrow.
  NotificationMessage(title, message, DateTime(now.Year(), now.Month(), now.Day(), hour, minute),
                      isRepeatDay, repeatUnit);
}

void NotificationManager::NotificationMessage(const std::string& title, const std::string& message,
                                              const DateTime& newDate, bool isRepeatDay,
                                              CalendarUnit repeatUnit) {
  const int64_t at = UnixMillis(newDate);
  // An interval of 0 stands for a note without repeat.
  if (at > Clock::UnixMillis())
    Device::Current().Remind({title, message, at, isRepeatDay ? Interval(repeatUnit) : 0});
}

void NotificationManager::OnFocus(bool isFocus) {
  if (isFocus) return CleanNotification();
  LogUtils::Log("创建提醒推送", true);
  // There is none before `Init`, and then no notes are made.
  if (getNotification) getNotification->GetNotificationTime();
}
