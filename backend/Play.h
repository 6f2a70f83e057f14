#pragma once
#include <algorithm>
#include <cstdint>

#include "net/protocol/common.pb.h"

namespace backend {

// A play that was settled.
struct Play {
  int64_t user = 0;
  int day = 0;       // on which it was played, see `World::Today`
  int daysLate = 0;  // how many days before that its plan lies
  int game = 0;
  wire::GameMode mode = wire::CHALLENGE;
  wire::TrainSchemeEnum scheme = wire::TRAIN_SCHEME_ENUM_UNKNOWN;  // from which it was begun
  // In a match the step that was reached, from 1; in an endless play how far that was, up to 10.
  int level = 1;
  int score = 0;
  int seconds = 0;
  bool isWon = false;  // the score has reached the level's target
  double share = 1;    // of that target
  bool isOld = false;  // stored when only the evaluation noted that share
  static double ShareOf(int score, int target) {
    return 1.0 * std::max(score, 0) / std::max(target, 1);
  }

  // Levels and the plan share one best score. Endless plays, where everybody gets further, and
  // matches have bests of their own.
  static bool IsRanked(wire::GameMode mode) {
    return mode == wire::CHALLENGE || mode == wire::TRAINING;
  }
};

}  // namespace backend
