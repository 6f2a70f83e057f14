/*
 * Keeps the day of the last question in the preferences, so IsAsked turns false when the date
 * changes.
 */
#include "share/DailyQuestion.h"

#include "engine/services/Preferences.h"
#include "foundation/DateTime.h"

namespace {
std::string Today() { return DateTime::Now().Date().ToString(); }
}  // namespace

bool DailyQuestion::IsAsked() { return Preferences::GetText(kDay) == Today(); }

void DailyQuestion::Ask() { Preferences::SetText(kDay, Today()); }
