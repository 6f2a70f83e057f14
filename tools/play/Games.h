#pragma once
#include <algorithm>
#include <cstdio>
#include <vector>

#include "game/SingleGamePlayer.h"
#include "game/play/RelaxGame.h"
#include "game/play/SingleGameRootNode.h"
#include "net/protocol/games.pb.h"

// Which games there are, and what their tables offer.
struct Games {
  // Told by their classes: those that are won and lost, or those to rest with.
  static std::vector<int> All(bool isRelax = false) {
    std::vector<int> games;
    for (const engine::TypeInfo* type : engine::TypeInfo::All()) {
      int number = 0, end = 0;
      if (std::sscanf(type->name, "Game%dNode%n", &number, &end) == 1 && end && !type->name[end] &&
          type->Is(RelaxGame::typeInfo) == isRelax)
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
  // What the server answers when such a play may begin.
  static wire::RequestStartGame_S2C Started(int game, int level, wire::GameMode mode) {
    wire::RequestStartGame_S2C start;
    start.set_record_id(1);
    start.set_game_id(game);
    start.set_game_level(level);
    start.set_game_mode(mode);
    start.set_game_type(wire::GAME_TYPE_NORMAL);
    start.set_train_id(wire::DAILY);
    return start;
  }
  // Without the server: only what happens until the settlement.
  static bool Start(int game, int level, wire::GameMode mode) {
    return SingleGameRootNode::LoadGame(
        Started(game, level, mode),
        std::make_unique<GameConfig>(game, level, mode, wire::GAME_TYPE_NORMAL, wire::DAILY));
  }
  // Whether the play that has just ended is won: the server goes by the points, and the last of
  // them are counted in the frame after the last answer.
  static bool IsWon(const SingleGameRootNode& root) {
    if (root.Model().IsUnlimitMode()) return *root.Outcome();
    return SingleGamePlayerManager::GetSelfPlayer().currentScore >= root.Common().levelUpScore;
  }
  // They are numbered without gaps.
  static int Levels(int game, wire::GameMode mode) {
    int levels = 0;
    while (HasLevel(game, mode, levels + 1)) ++levels;
    return levels;
  }
};
