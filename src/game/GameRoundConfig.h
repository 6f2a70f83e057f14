#pragma once
#include <memory>
#include <string>

#include "engine/script/Hotfix.h"
#include "game/Columns.h"

class JsonData;

// A game's own settings of one round: its part of a row of "Game{N}PassConfig". The session makes
// it by its name, `Game{N}RoundConfig`.
struct RoundRow : engine::Object {
  OBJECT(RoundRow, engine::Object)
  virtual void Read(Columns& row) {}
  // How many right answers the round asks for.
  virtual int TargetCount() const { return 1; }
  // Why nobody could play this row; empty: it can be played. Such a row ends the play with the data
  // alert, and the test of all tables finds it before.
  virtual std::string Fault() const { return {}; }
};

// The settings of one round, common to all games; `row` holds the game's own. One object serves the
// whole play: a new round overwrites it.
struct GameRoundConfig : engine::Object {
  OBJECT(GameRoundConfig, engine::Object)
  int roundId = 0;
  int ClickRightScore = 0, ClickWrongScore = 0, roundSuccessScore = 0;
  int EndTime = 0, UpScore = 0;  // of an endless level: its seconds, and the points to gain in it
  int targetCount = 1;
  // In training; below 0: no limit.
  int currentRoundMaxWrongCount = 0;
  std::unique_ptr<RoundRow> row;
  RoundRow* GetRow() const { return row.get(); }  // for scripts

  // Throws what is wrong with the row.
  void DecodeJsonData(int gameId, const JsonData& json, int roundId);
};
