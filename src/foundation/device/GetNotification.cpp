/*
 * Turns the user's chosen weekdays and time into weekly notifications. GetNotificationTime() asks
 * the `training` hook for the wishes, finds the first date for each weekday and passes it on with
 * a text; the weekly unit takes care of the repetitions.
 */
#include "foundation/device/GetNotification.h"

#include <charconv>

#include "foundation/LogUtils.h"
#include "foundation/MultilingualManager.h"
#include "foundation/device/NotificationManager.h"

EXPOSE(GetNotification, messages, GetNotificationTime, MessageText)

std::function<std::optional<TrainingReminder>()> GetNotification::training;

void GetNotification::GetNotificationTime() {
  const auto wanted = training ? training() : std::nullopt;
  if (!wanted) return;
  const std::string& time = wanted->trainingReminderTime;
  // from_chars leaves its target untouched when it finds no number, so a malformed time keeps a -1
  // and is refused for each day below.
  int hour = -1, minute = -1;
  const char* const end = time.data() + time.size();
  const char* const colon = std::from_chars(time.data(), end, hour).ptr;
  if (colon != end && *colon == ':') std::from_chars(colon + 1, end, minute);
  for (const int day : wanted->trainingReminder) {
    const auto date = GetDateTimeByDayOfWeek(day, hour, minute, wanted->isFinishTodayTrain);
    if (!date) {
      LogUtils::Log("No time for a reminder: " + std::to_string(day) + ", " + time, true);
      continue;
    }
    NotificationManager::Instance().NotificationMessage(
        MultilingualManager::GetTextDescribeFromId("450100002"), MessageText(wanted->trainNotify),
        *date, true, CalendarUnit::Week);
    LogUtils::Log("推送时间：" + date->ToString());
  }
}

std::optional<DateTime> GetNotification::GetDateTimeByDayOfWeek(int dow, int hour, int minute,
                                                                bool isFinishTodayTrain) {
  if (dow < 0 || dow > 6 || hour < 0 || hour > 24 || minute < 0 || minute > 59) return {};
  const DateTime now = DateTime::Now();
  // Hour 24 becomes 0:00 of the same weekday, not of the following one.
  const DateTime today(now.Year(), now.Month(), now.Day(), hour % 24, minute);
  // Days ahead, 0 to 6: from Wednesday (3) to Monday (1) it is (1 + 7 - 3) % 7 = 5.
  const int days = (dow + 7 - now.DayOfWeek()) % 7;
  if (days == 0 && (today <= now || isFinishTodayTrain)) return today.AddDays(7);
  return today.AddDays(days);
}

std::string GetNotification::MessageText(const std::string& trainNotify) {
  if (!trainNotify.empty()) return trainNotify;
  // Picked while scheduling, separately for each weekday.
  return MultilingualManager::GetTextDescribeFromId(Random::Main().Pick(messages));
}
