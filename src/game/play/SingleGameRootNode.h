#pragma once
#include <memory>
#include <optional>

#include "foundation/DateTime.h"
#include "game/kit/GamePage.h"
#include "net/protocol/common.pb.h"
#include "ui/Pending.h"

class GameSettling;
class GameTop;

namespace wire {
class ReportGameDepthData_C2S;
class ReportGameSettle_C2S;
class RequestStartGame_S2C;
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
class SingleGameRootNode : public GamePage {
  COMPONENT(SingleGameRootNode, GamePage)
 public:
  Ref<SceneObject> gamePnl;  // the game lies in here
  Ref<GameTop> gameTop;
  Optional<SingleGameBase> currentSingleGame;
  SingleGameStatu curGameState = SingleGameStatu::None;
  bool IsRelaxGame = false;
  DateTime begun;  // the play
  std::optional<UnlimitUpgradeInfo> unlimitUpgradeInfo;

  // Opens the panel, or goes on in the open one, whose play ends now. False, after a word to the
  // user, when the game can't be loaded.
  static bool LoadGame(const wire::RequestStartGame_S2C& start, std::unique_ptr<GameConfig> config);

  // A game from its template, not part of the scene yet; null when there is none.
  static SingleGameBase* MakeGame(int gameId);

  void Init() override;
  void Close(bool isActiveClose = true) override;
  void OnFrame() override;
  void OnFocus(bool isFocus) override;
  void OnDestroy() override;

  // ---- The clock. Time-up ends the play, whatever shows it.
  void SetClock(bool isRunning) override { isClockRunning_ = isRunning; }
  bool IsClockRunning() const { return isClockRunning_; }
  // Whether this play ends by time at all: the game's row of "TopSetting" says so.
  bool HasClock() const;
  float RemainTime() const { return Model().GetRemainTime(); }
  bool HasTimeFor(float seconds) const override {
    return !isClockRunning_ || !HasClock() || RemainTime() >= seconds;
  }

  // ---- Answers, from the game's base
  void RightAction(int resultCount, int targetItemId) override;
  void WrongAction(int resultCount, int targetItemId) override;
  void MissAction(int resultCount) override;
  void AddScore(int points) override;
  void SetTask(std::string_view text) override;
  void GiveUp(const std::string& why) override;
  // Notes the end of the round, or with `timeEnd` of the play; it is carried out after the caller
  // has returned.
  void GameRoundOver(bool isRoundSuccess, bool timeEnd);
  void SetGameStatu(SingleGameStatu state);
  void GameTopRefresh();
  void ShowTop(bool isShown) override;

  // ---- Points
  void RefreshComboData(const GameComboConfig* comboConfig);
  void CaculateRoundFinalScore(bool isSuccess);
  void CaculateGameFinalScore();

  // ---- Leaving, again, further. The button waits for what is returned; the old play ends only
  // when the new one has come.
  void GameExit(bool isSendGameExit);
  void GameExitInEvalMode();
  Pending GameReset();
  Pending NextPoint();
  void OpenReturnPage(wire::GameMode mode);
  // Ends the play as passed; for testers.
  void GamePass();

  bool IsTimeUp() const override { return isTimeUp_; }
  std::optional<bool> Outcome() const override {
    return verdict_ ? std::optional(verdict_->isSuccess) : std::nullopt;
  }
  std::optional<float> BoardStays() const override;

  void SendDepthMsg(const wire::GameDepthData& data, float currentChatData) override;

  const GameCommonConfig& Common() const { return Model().gameConfig->commonConfig; }
  GameCheckPointDataModel& Model() const { return *currentSingleGame->gameModel; }

 private:
  struct Verdict {
    bool isSuccess = false, isOver = false;
  };

  void CreateGame(SingleGameBase& game, const wire::RequestStartGame_S2C& start,
                  std::unique_ptr<GameConfig> config);
  // A relax game, which is all one round.
  void BeginAnew();
  void EndPlay();
  Routine PlayGuarded();
  Routine Play();
  Routine CountDown();
  Routine PlayRounds(bool isBoardSeen);
  Routine LeaveRound(bool isSuccess);
  Routine ClearBoard(bool isSuccess);
  Verdict Judge(bool isSuccess) const;
  // After a mistake the level may stay the same, and begins anew.
  void ChangeLevel(bool isSuccess, GameRoundConfig* next, bool isAnother);
  void ShowBanner();
  Routine Finish();
  Routine Settle();
  wire::ReportGameSettle_C2S Settlement();
  wire::ReportGameDepthData_C2S DepthReport(const wire::GameDepthData& data,
                                            float currentChatData) const;
  int ReportedTarget() const;
  void KeepStatistics();
  void StartClock();
  void CountTime(float seconds);
  bool IsEndless() const { return Model().IsUnlimitMode(); }

  // Set in this order: the round's end as it was reported, then that of the play.
  std::optional<bool> ending_;
  std::optional<Verdict> verdict_;
  bool isTimeUp_ = false;

  Routine play_, rounds_, leaving_;
  Ref<GameSettling> settling_;
  bool isClockRunning_ = false, isCountedDown_ = false, isRoundOpen_ = false, isLimitShown_ = false,
       isGivenUp_ = false, hasBegun_ = false;
  double limitAt_ = 0;       // of an endless play, in real time; 0: none
  double lostFocusAt_ = -1;  // in real time
};
