#pragma once
#include <memory>

#include "game/GameConfig.h"

class SingleGameBase;
struct SingleGamePlayer;

namespace wire {
class GameDepthData;
}

// How a play stands: its settings, its round, its time, and which round comes next. Games derive
// theirs from `RoundModel` (kit/RoundModel.h), which keeps the rounds' statistics, too.
class GameCheckPointDataModel : public engine::Object {
  OBJECT(GameCheckPointDataModel, engine::Object)
  engine::Ref<SingleGameBase> currentGame;
  std::shared_ptr<GameConfig> gameConfig;
  GameConfig* GetConfig() const { return gameConfig.get(); }  // for scripts
  int gameRecordId = 0;
  wire::TrainSchemeEnum trainId = wire::TRAIN_SCHEME_ENUM_UNKNOWN;
  int currentRoundIndex = 0;
  // Seconds played: in the whole play, for the statistics, and in this endless level, for clock and
  // points. In other modes the two are the same.
  float playTime = 0, levelTime = 0;

  // Called by the session, once a play: the model is whole before an override runs.
  void Begin(SingleGameBase& game, std::shared_ptr<GameConfig> config);

  virtual void ResetAllData();
  // A round begins with these settings; null: they could not be found, all stays as it was.
  virtual void RefreshRoundData(GameRoundConfig* roundConfig);
  // Puts the statistics of the play into their place and returns the value that is charted. False
  // for a game without statistics.
  virtual bool FillDepthData(wire::GameDepthData& data, float& charted) { return false; }

  GameRoundConfig* GetNextRoundConfig(bool isRoundSuccess);
  bool IsDownConfigByUnlimit(bool isRoundSuccess);
  bool IsUnlimitMode() const { return gameConfig->Mode().IsEndless(); }
  // The time and the target of an endless level.
  void RefreshRoundConfig(const GameRoundConfig& rdConfig);
  float GetRemainTime() const;
  float GetTimeUsage() const;
  float GetLeftTimeScore() const;
  float GetTimeScore() const;
  float GetErrorLeftScore(int failedCount) const;
  wire::GameHelpModel* GetCurrentGameHelpModel();

  // Rounded to two decimals, halves to even; 0 when there is nothing to divide by.
  static float GetDivision(float num1, float num2);
  static SingleGamePlayer& Player();
};
