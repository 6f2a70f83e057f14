#pragma once
#include <algorithm>
#include <cstdio>
#include <vector>

#include "game/GameConfig.h"

// Which games there are, and what their tables offer.
struct Games {
  // Told by their classes.
  static std::vector<int> All() {
    std::vector<int> games;
    for (const engine::TypeInfo* type : engine::TypeInfo::All()) {
      int number = 0, end = 0;
      if (std::sscanf(type->name, "Game%dNode%n", &number, &end) == 1 && end && !type->name[end])
        games.push_back(number);
    }
    std::sort(games.begin(), games.end());
    return games;
  }

  static bool HasLevel(int game, wire::GameMode mode, int level) {
    for (const JsonData& row : GameConfig::tables("Game" + std::to_string(game) + "Config", game)) {
      std::vector<GameConfigType> types;
      Columns(row).Maybe("SceneType", types);
      if (row["Level"].Text() == std::to_string(level) &&
          std::find(types.begin(), types.end(), ModeRow(mode).rows) != types.end())
        return true;
    }
    return false;
  }
  // They are numbered without gaps.
  static int Levels(int game, wire::GameMode mode) {
    int levels = 0;
    while (HasLevel(game, mode, levels + 1)) ++levels;
    return levels;
  }
};
