#pragma once
#include "net/protocol/common.pb.h"

// Which rows of a game's level and round tables belong together; the tables' column "SceneType".
enum class GameConfigType {
  All = 0,
  Challenge = 1,
  Train = 2,
  BrainActive = 3,
  DepthEvaluation = 5
};

// All that differs from mode to mode. Whoever has to do one thing in one mode and another thing in
// another reads it here; nobody asks which mode it is.
struct GameModeRow {
  // Which round follows: the same, the next of the level's list, one up or down in the table after
  // a success or a failure, or the next step of an endless ladder.
  enum class Advance { Same, Listed, UpAndDown, Ladder };
  // What a settlement names: the listed round's id, its place in the list, or the current round's.
  enum class PassId { Listed, Index, Round };
  enum class Settler { Server, Nobody, Evaluation };
  enum class Menu { None, Game, Evaluation };

  wire::GameMode mode;
  bool hasGame;  // else the root node stays empty
  GameConfigType rows;
  Advance advance;
  PassId passId;
  Settler settler;
  const char* settlePanel;  // its template
  int returnTab;            // of the main page; 0: none
  Menu menu;
  bool canRestart;  // also whether the menu offers that and the tutorial
  bool hasBanner;   // "round 2 of 5"
  // Nothing but the game with score, target and time: no combo and no music, each round is rung in,
  // only gains flash, and the seconds left after the last round count whether it was won or not.
  bool isBare = false;

  bool IsEndless() const { return advance == Advance::Ladder; }
};

// Any unknown mode reads like `NONE`.
const GameModeRow& ModeRow(wire::GameMode mode);
// A play before the deep evaluation, which doesn't count in it.
const GameModeRow& WarmUpRow();
