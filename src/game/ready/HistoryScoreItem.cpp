/*
 * Shows a past score and how long ago it was, in minutes, hours or days.
 */
#include "game/ready/HistoryScoreItem.h"

#include <algorithm>

#include "foundation/MultilingualManager.h"

EXPOSE(HistoryScoreItem, scoreText, timeText, SetInfo, GetTimeText)

void HistoryScoreItem::SetInfo(int score, int64_t time) {
  HOTFIX(score, time);
  scoreText->SetText(MiscUtils::Format("{0:N0}", score));
  timeText->SetText(GetTimeText(time));
}

std::string HistoryScoreItem::GetTimeText(int64_t gameTime) {
  HOTFIX_STATIC_RESULT(gameTime);
  // A time ahead of the clock counts as 0 minutes.
  const int64_t minutes = std::max<int64_t>(0, Clock::UnixMillis() - gameTime) / 60'000;
  const int64_t hours = minutes / 60;
  // A little early: "59 minutes ago" reads like an hour.
  if (minutes <= 58) return MultilingualManager::Format("10300008", minutes);
  // 59 minutes are 0 full hours and 23 hours are 0 full days, so both are raised to 1.
  if (hours <= 22) return MultilingualManager::Format("10300031", std::max<int64_t>(1, hours));
  return MultilingualManager::Format("10300009", std::max<int64_t>(1, hours / 24));
}
