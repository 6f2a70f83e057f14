#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/Engine.h"
#include "foundation/DateTime.h"

// When and how the signed-in user wants to be reminded of the training.
struct TrainingReminder {
  std::vector<int> trainingReminder;  // weekdays, Sunday is 0
  std::string trainingReminderTime;   // "20:30"; the wheel offers 24 for midnight
  std::string trainNotify;            // the user's own words, or empty
  bool isFinishTodayTrain = false;
};

// Makes the reminders of the training: one a week for each chosen weekday.
class GetNotification : public Component {
  COMPONENT(GetNotification, Component)
 public:
  // Filled in by the account's room; none when nobody is signed in or wants to be reminded.
  static std::function<std::optional<TrainingReminder>()> training;

  std::vector<std::string> messages{"700100236", "700100247", "700100248", "700100249"};

  void GetNotificationTime();
  // The next such moment; today's counts only while it is ahead and today's training is not done.
  // None for what is no weekday or time.
  static std::optional<DateTime> GetDateTimeByDayOfWeek(int dow, int hour, int minute,
                                                        bool isFinishTodayTrain);
  std::string MessageText(const std::string& trainNotify);
};
