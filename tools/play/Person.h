#pragma once
#include <algorithm>

#include "game/SingleGameManager.h"
#include "game/SingleGamePlayer.h"
#include "game/SingleGameRootNode.h"
#include "game/kit/Gesture.h"

// Somebody who plays whatever game runs, with real touches: so much slower than a steady person,
// and with a mistake in every so many answers. Used by the driver and by the test of all games.
class Person {
 public:
  struct Kind {
    const char* name;
    float slowness;
    int mistakeEvery;
  };
  static constexpr Kind kSlow{"slow", 1.8f, 5}, kSteady{"steady", 1, 12},
      kQuick{"quick", 0.55f, 50};

  explicit Person(const Kind& kind) : kind_(kind) {}

  // Once a frame: begins the next gesture as soon as the last one is done.
  void Play() {
    auto& game = SingleGameManager::Instance().currentGame;
    if (!game || !game->IsOpen() || acting_.IsRunning()) return;
    const SingleGamePlayer& player = SingleGamePlayerManager::GetSelfPlayer();
    const int answer = player.currentRightCount + player.currentWrongCount + 1;
    // Where a mistake is no answer, it is made once and costs time.
    const bool isMistake = answer % kind_.mistakeEvery == 0 && answer != mistaken_;
    if (isMistake) mistaken_ = answer;
    acting_ = Do(*game, !isMistake, kind_.slowness);
  }
  bool IsActing() const { return acting_.IsRunning(); }

  // What a finger does to answer right or wrong now; so much slower than a steady person.
  static engine::Routine Do(SingleGameBase& game, bool isRight, float slowness) {
    auto* hand = engine::Stage::Lasting().GetOrAdd<Hand>();
    return hand->Start(hand->Do(game.Answer(isRight), slowness));
  }

 private:
  Kind kind_;
  int mistaken_ = 0;
  engine::Routine acting_;
};
