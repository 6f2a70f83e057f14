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
  style = "soft";
  if (from.Date() > here.Date()) return text("200200410");
  if (from.Date() < here.Date()) return text("200200400");
  if (now >= game.end_time()) return text("200200430", until.ToString("HH:mm"));
  style = "rightText";
  if (now < game.start_time()) return text("200200420", from.ToString("HH:mm"));
  return text("200200130");
}

void ActiveGameItem::Init(const wire::ActiveGame& game, bool isEnabled) {
  HOTFIX(game, isEnabled);
  const DateTime from = MiscUtils::GetDateTimeByMillisecondsTimeStamp(game.start_time());
  const bool isToday = from.Date() == DateTime::Now().Date();
  SingleGameManager::ShowPicture(*tile, *gameIcon, game.game_id());
  gameName->SetText(SingleGameManager::GetGameName(game.game_id()));
  matchDay->SetText(RuntimeTool::SetDayText(from.DayOfWeek()));
  std::string style;
  const std::string status = StatusOf(game, Clock::UnixMillis(), style);
  matchStatus->SetText(isEnabled ? status
                                 : MultilingualManager::GetTextDescribeFromId("700100860"));
  if (!isEnabled) style = "soft";
  matchStatus->SetColor(Styles::ColorOf(style));
  today->SetActive(isToday);
  gameIcon->Host().SetOpacity(from.Date() < DateTime::Now().Date() ? 0.45f : 1);
}
