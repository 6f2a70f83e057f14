/*
 * Turns the rows of a player's table into tracks, with text ids already replaced by their texts,
 * and keeps the table's order.
 */
#include "rest/player/RestTrack.h"

#include "foundation/MultilingualManager.h"

std::vector<RestTrack> RestTrack::Read(const JsonData& table, int voice) {
  std::vector<RestTrack> all;
  const auto textOf = [](const JsonData& row, const char* column) {
    return MultilingualManager::GetTextDescribeFromId(row.TryGetString(column));
  };
  for (const JsonData& row : table) {
    // A negative voice keeps all rows and doesn't look at the Teacher column. The number is
    // compared as text, so 2 matches "2" but not "02".
    if (voice >= 0 && row["Teacher"].Text() != std::to_string(voice)) continue;
    all.push_back({.mapId = row.TryGetInt("MapId"),
                   .data = row.TryGetString("Data"),
                   .mapName = textOf(row, "MapName"),
                   .listName = textOf(row, "ListName"),
                   .background = row.TryGetInt("BackgroundId"),
                   .allTime = row.TryGetFloat("MusicTime"),
                   .beginTime = row.TryGetFloat("MusicStartpoint")});
  }
  return all;
}
