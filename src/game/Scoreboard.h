#pragma once
#include <cstdint>

class GameConfig;
struct SingleGamePlayer;

// What the top bar says of a running play. It follows from the player's counters, the settings and
// the time alone; the bar compares it with the one before only to know what moves.
struct Scoreboard {
  int score = 0;
  int target = 0;  // 0: there is none
  // By points that no lost round takes back.
  bool isReached = false;
  float filled = 0;  // the part of the way to the target, 0 to 1
  int combo = 0;
  float factor = 1;                // of the next right answer
  int wrongs = 0, wrongLimit = 0;  // in the round or in the play; without a limit neither is shown

  Scoreboard() = default;
  Scoreboard(const SingleGamePlayer& player, const GameConfig& config, int64_t now);
  bool operator==(const Scoreboard&) const = default;
};
