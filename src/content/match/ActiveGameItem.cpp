/*
 * Fills one row of the match's list: picture, name and weekday of a game, and a line on how it
 * stands. Init draws the row and takes the words from StatusOf, which also names the style for
 * their colour. StatusOf gets the time as an argument and touches no member, so it depends on
 * nothing but what it is given.
 */
#include "content/match/ActiveGameItem.h"

#include "engine/Clock.h"
#include "engine/template/Styles.h"
#include "foundation/DateTime.h"
#include "foundation/MiscUtils.h"
#include "foundation/MultilingualManager.h"
#include "game/play/SingleGameManager.h"
#include "share/RuntimeTool.h"

EXPOSE(ActiveGameItem, tile, gameIcon, matchDay, gameName, matchStatus, today, Init)

std::string ActiveGameItem::StatusOf(const wire::ActiveGame& game, int64_t now,
                                     std::string& style) {
  const DateTime from = MiscUtils::GetDateTimeByMillisecondsTimeStamp(game.start_time());
  const DateTime until = MiscUtils::GetDateTimeByMillisecondsTimeStamp(game.end_time());
  const DateTime here = MiscUtils::GetDateTimeByMillisecondsTimeStamp(now);
  const auto text = [](const char* id, const auto&... what) {
    return MultilingualManager::Format(id, what...);
  };
  // This is by the clock that was passed in, and may differ from the `isToday` that Init gets from
  // its caller.
  const bool isToday = from.Date() == here.Date();
  const bool isOver = game.status() == wire::ACTIVE_GAME_STATUS_FINISH;
  style = "rightText";
  // The server's word comes before any date, so a wrong clock can't hide a game that is on.
  if (game.status() == wire::ACTIVE_GAME_STATUS_START) return text("200200130");
  // For a game today from 10:00 to 22:00, this shows 10:00 until the server calls it finished, and
  // the branch below then shows 22:00 in the soft style.
  if (isToday && !isOver) return text("200200420", from.ToString("HH:mm"));
  style = "soft";
  if (isToday) return text("200200430", until.ToString("HH:mm"));
  return text(isOver ? "200200400" : "200200410");
}

void ActiveGameItem::Init(const wire::ActiveGame& game, bool isEnabled, bool isToday) {
  HOTFIX(game, isEnabled, isToday);
  const DateTime from = MiscUtils::GetDateTimeByMillisecondsTimeStamp(game.start_time());
  SingleGameManager::ShowPicture(*tile, *gameIcon, game.game_id());
  gameName->SetText(SingleGameManager::GetGameName(game.game_id()));
  matchDay->SetText(RuntimeTool::SetDayText(from.DayOfWeek()));
  std::string style;
  const std::string status = StatusOf(game, Clock::UnixMillis(), style);
  matchStatus->SetText(isEnabled ? status
                                 : MultilingualManager::GetTextDescribeFromId("700100860"));
  // This has to follow StatusOf, which has already written a style for a match that isn't paused.
  if (!isEnabled) style = "soft";
  matchStatus->SetColor(Styles::ColorOf(style));
  today->SetActive(isToday);
  // Today's game keeps its full picture even when it is finished; only those of other days fade.
  const bool isPast = !isToday && game.status() == wire::ACTIVE_GAME_STATUS_FINISH;
  gameIcon->Host().SetOpacity(isPast ? 0.45f : 1);
}
