/*
 * Shows a place with an arrow up or down, by comparing it with the one stored under `key`, which
 * it then replaces.
 */
#include "content/match/PlaceTeaser.h"

#include "engine/services/Preferences.h"
#include "engine/template/Styles.h"

EXPOSE(PlaceTeaser, placeTxt, up, down, key, Show, PlaceText)

namespace {
// Stands for no place. A first look at place 12 therefore shows the arrow up, as 12 < 999.
constexpr int kNone = 999;
}

std::string PlaceTeaser::PlaceText(int place) {
  // 0 gives the dash, 10 gives "10", 11 gives "10+" and 101 gives "100+".
  return place < 1 ? "–" : place <= 10 ? std::to_string(place) : place <= 100 ? "10+" : "100+";
}

void PlaceTeaser::Show(int place) {
  HOTFIX(place);
  const bool hasPlace = place >= 1;
  const int now = hasPlace ? place : kNone,
            before = static_cast<int>(Preferences::GetInt(key, kNone));
  placeTxt->SetText(PlaceText(place));
  placeTxt->SetColor(Styles::ColorOf(hasPlace ? "ink" : "soft"));
  up->SetActive(hasPlace && now < before);
  down->SetActive(hasPlace && now > before);
  // Stored only after the comparison: from 12 to 8 the arrow points up once, and the next look at
  // 8 shows none.
  Preferences::SetInt(key, now);
}

void PlaceTeaser::Forget() {
  for (const char* each : {"historyTodayNum", "historyWeekNum"}) Preferences::SetInt(each, kNone);
}
