#pragma once
#include <memory>

#include "game/SingleGameBase.h"
#include "ui/Node.h"

class GameTop;
struct SingleGamePlayer;

namespace wire {
class GameDepthData;
class Msg_S2C;
}  // namespace wire

enum class SingleGameStatu {
  None = 0,
  GameLoading = 1,
  GameCountdown = 2,
  GamePlaying = 3,
  GameAnimationPlaying = 4,
  GameRoundOver = 5,
  GameOver = 6
};

// The level that an endless play goes to.
struct UnlimitUpgradeInfo {
  RECORD(UnlimitUpgradeInfo)
  bool IsSuccess = false, isLevelUp = false;
  Ref<GameRoundConfig> NextRoundConfig;
};

// The full-screen panel that hosts a running game: it runs the play from the countdown to the
// settlement as one routine, keeps score, combo and time, and settles with the server. Games report
// to it through their base only; the top bar shows what it knows.
class SingleGameRootNode : public Node, public GameReferee {
  COMPONENT(SingleGameRootNode, Node)
 public:
  Ref<SceneObject> gamePnl;  // the game lies in here
  Ref<GameTop> gameTop;
  Ref<SingleGameBase> currentSingleGame;
  SingleGameStatu curGameState = SingleGameStatu::None;
  bool IsRelaxGame = false;
  std::optional<UnlimitUpgradeInfo> unlimitUpgradeInfo;

  // Opens the panel, or goes on in the open one, whose play ends now. False, after a word to the
  // user, when the game can't be loaded.
  static bool LoadGame(const wire::RequestStartGame_S2C& start, std::unique_ptr<GameConfig> config);

  void Init() override;
  void Close(bool isActiveClose = true) override;
  void OnFrame() override;

  // ---- The clock. Time-up ends the play, whatever shows it.
  // While it runs, the time in the level and that of the play grow.
  void SetClock(bool isRunning);
  bool IsClockRunning() const { return isClockRunning_; }
  // Whether this play ends by time at all: the game's row of "TopSetting" says so.
  bool HasClock() const;
  float RemainTime() const;

  // ---- Answers, from the game's base
  void RightAction(int resultCount, int targetItemId) override;
  void WrongAction(int resultCount, int targetItemId) override;
  void MissAction(int resultCount) override;
  // Notes the end of the round; it is carried out after the caller has returned. One end a round.
  void GameRoundOver(bool isRoundSuccess, bool timeEnd);
  void SetGameStatu(SingleGameStatu state);
  void GameTopRefresh();

  // ---- Points
  void RefreshComboData(const GameComboConfig* comboConfig);
  void CaculateRoundFinalScore(bool isSuccess);
  void CaculateGameFinalScore();

  // ---- Leaving, again, further
  void GameExit(bool isSendGameExit);
  void GameExitInEvalMode();
  void GameReset(Action refused = nullptr);
  // The next level of a challenge. The level rises only once it has started.
  void NextPoint(Action refused = nullptr);
  void OpenReturnPage(wire::GameMode mode);
  // Ends the play as passed; for testers.
  void GamePass();

  void SendDepthMsg(const wire::GameDepthData& data, float currentChatData);

  const GameCommonConfig& Common() const;
  GameCheckPointDataModel& Model() const;

 private:
  // How a round has ended.
  struct Ending {
    bool isSuccess = false, isTimeUp = false;
  };
  // What follows from it.
  struct Verdict {
    bool isSuccess = false, isOver = false;
  };

  bool CreateGame(const wire::RequestStartGame_S2C& start, std::unique_ptr<GameConfig> config);
  Routine Play();
  Routine ShowNextRound(bool isSuccess);
  Routine Settle();
  Verdict Judge(const Ending& ending) const;

  std::optional<Ending> ending_;
  Routine play_;
  bool isClockRunning_ = false;
  double lostFocusAt_ = -1;
};
