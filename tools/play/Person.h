#pragma once
#include <algorithm>
#include <functional>
#include <utility>

#include "game/SingleGamePlayer.h"
#include "game/kit/Gesture.h"
#include "game/play/SingleGameManager.h"
#include "game/play/SingleGameRootNode.h"

// Somebody who plays whatever game runs, with real touches: so much slower than a steady person,
// and with a mistake in every so many steps. A step is an answer, or what took a thought on the way
// to it: in a puzzle each piece may be laid wrong, and nobody says so. Used by the driver and by
// the test of all games.
class Person {
 public:
  struct Kind {
    const char* name;
    float slowness;
    int mistakeEvery;
  };
  static constexpr Kind kSlow{"slow", 1.8f, 5}, kSteady{"steady", 1, 12},
      kQuick{"quick", 0.55f, 50}, kFlawless{"flawless", 0.55f, 1 << 30};

  // A board that is to be worked out: what a steady person thinks about it, in seconds, what
  // anybody's hands do meanwhile, and the answers that finish it.
  struct Work {
    float thinking = 0, hands = 0;
    int answers = 0;
  };
  using Search = std::function<Work(const SingleGameBase&)>;

  // Who is rested makes the first mistake late; `tired` 0.5 has it half as far away. Who doesn't
  // search knows the answer, and takes as long as the game says.
  explicit Person(const Kind& kind, float tired = 0, Search search = {})
      : kind_(kind),
        search_(std::move(search)),
        steps_(tired * static_cast<float>(kind.mistakeEvery)) {}

  // Once a frame: begins the next gesture as soon as the last one is done.
  void Play() {
    auto& game = SingleGameManager::Instance().currentGame;
    if (!game || !game->IsOpen()) return;
    if (acting_.IsRunning()) {
      // Who overlooks something doesn't stand still until it has passed.
      if (!isIdle_ || Clock::Time() < idleUntil_) return;
      acting_.Stop();
    }
    CountAnswers();
    Gesture next = Next(*game);
    if (search_ && !isErring_ && next.thinking >= kThought) next.thinking = Ponder(*game, next);
    const bool isTouch = !next.fingers.empty() && !next.fingers[0].places.empty();
    isIdle_ = isErring_ && !isTouch;
    idleUntil_ = Clock::Time() + kIdle * kind_.slowness;
    const bool isThought = isTouch && next.thinking >= kThought;
    if (isErring_) {
      hasSlipped_ = isThought;
    } else if (isTouch && std::exchange(hasSlipped_, false)) {
      next.thinking += kSeeing;  // and takes care
    } else if (isThought) {
      steps_ += next.doubt;
      thoughts_ += next.doubt;
    }
    acting_ = Do(std::move(next), kind_.slowness);
  }
  bool IsActing() const { return acting_.IsRunning(); }

  // What a finger does to answer right or wrong now; so much slower than a steady person.
  static engine::Routine Do(SingleGameBase& game, bool isRight, float slowness) {
    return Do(game.Answer(isRight), slowness);
  }

 private:
  // Seconds of a steady person: a touch that took less belongs to the one before; until a wrong
  // piece is noticed; and the longest that anybody is absent-minded.
  static constexpr float kThought = 0.9f, kSeeing = 1, kIdle = 0.8f;

  static engine::Routine Do(Gesture gesture, float slowness) {
    auto* hand = engine::Stage::Lasting().GetOrAdd<Hand>();
    return hand->Start(hand->Do(std::move(gesture), slowness));
  }

  // Answers that took no thought of their own count as steps, too.
  void CountAnswers() {
    const SingleGamePlayer& player = SingleGamePlayerManager::GetSelfPlayer();
    const int answers = player.currentRightCount + player.currentWrongCount;
    if (answers == answers_) return;
    steps_ += std::max(static_cast<float>(answers - answers_) - thoughts_, 0.f);
    hasSlipped_ = hasSlipped_ && player.currentWrongCount == wrongs_;  // the game has said it
    thoughts_ = 0;
    answers_ = answers;
    wrongs_ = player.currentWrongCount;
  }

  // The answers of a board share what it takes.
  float Ponder(const SingleGameBase& game, const Gesture& next) {
    if (const int board = game.gameModel->currentRoundIndex; board != board_) {
      board_ = board;
      work_ = search_(game);
      answered_ = 0;
    }
    if (answered_ == work_.answers) return next.thinking;
    ++answered_;
    return (work_.thinking + work_.hands / kind_.slowness) / static_cast<float>(work_.answers);
  }

  Gesture Next(SingleGameBase& game) {
    isErring_ = false;
    const auto every = static_cast<float>(kind_.mistakeEvery);
    if (steps_ + 1 < every) return game.Answer(true);
    steps_ -= every;
    isErring_ = true;
    return game.Answer(false);
  }

  Kind kind_;
  Search search_;
  Work work_;
  int board_ = -1, answered_ = 0;
  float steps_ = 0, thoughts_ = 0;  // since the last mistake, and since the last answer
  int answers_ = 0, wrongs_ = 0;
  bool isErring_ = false, hasSlipped_ = false, isIdle_ = false;
  double idleUntil_ = 0;
  engine::Routine acting_;
};
