#pragma once
#include <string>
#include <vector>

#include "foundation/JsonData.h"

// A piece that a player plays: a row of its table. Missing columns stay empty.
struct RestTrack {
  int mapId = 0;
  std::string data;                  // a path below the storage, or an address
  std::string mapName, listName;     // above the player, and in its list
  int background = 0;                // of the landscapes, from 1
  float allTime = 0, beginTime = 0;  // seconds; the second: what may be skipped

  // In the table's order; those of one voice alone where a voice is given.
  static std::vector<RestTrack> Read(const JsonData& table, int voice = -1);
};
