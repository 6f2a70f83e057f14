#pragma once
#include "engine/Engine.h"
#include "net/protocol/common.pb.h"

struct GameReadyDataModel;

// What the game room tells those that it doesn't know: the rooms below, and from its lower folders
// the upper ones. Whoever cares adds a listener.
struct GameEvents {
  // The ready page knows its game now: for the comments.
  static Event<const GameReadyDataModel&> readyPageFilled;
  // The user has read that the data of this game is wrong.
  static Event<> faultRead;
  // The last level of this game was passed for the first time.
  static Event<int> lastLevelPassed;

  // The server knows a play now that nobody waits for any more: plans and figures have changed.
  static Event<> settledLate;

  struct Evaluated {
    int gameId = 0;
    float score = 0, levelUpScore = 0, efficiency = 0, seconds = 0;
  };
  // A game of the deep evaluation is over.
  static Event<const Evaluated&> evaluationGameOver;
  // The user wants to leave the deep evaluation, and has said so twice.
  static Event<> evaluationLeft;
  static Event<wire::GuidEnum> noviceStepDone;
};
