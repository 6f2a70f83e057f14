#pragma once
#include <algorithm>
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/Engine.h"
#include "net/protocol/common.pb.h"

struct GameComboConfig;

// Who somebody in a running game is.
struct MatchUser {
  RECORD(MatchUser)
  std::string userId, nickName, headUrl;
  wire::SEX sex = wire::MALE;
};

// The running counters of one player in a play. Right actions count one each; wrong ones count the
// items that they touched.
struct SingleGamePlayer : Object {
  OBJECT(SingleGamePlayer, Object)
  MatchUser matchUser;
  int currentScore = 0, currentPlusScore = 0, currentRoundPlusScore = 0;
  int currentRoundWrongCount = 0, currentRoundRightCount = 0;
  int currentWrongCount = 0, currentRightCount = 0;
  int currentComboCount = 0, maxComboCount = 0;
  // A run of right answers goes on in the next play.
  int currentContinueRightCount = 0, maxContinueRightCount = 0, currentContinueWrongCount = 0;
  std::vector<int> allRoundRightCountList, allRoundWrongCountList;  // by round index
  int64_t lastRightActionTime = 0;  // in milliseconds; 0 after a break
  int rightRoundCount = 0;
  // Says the opposite of its name, which scripts know: the round before this one was a success.
  bool islastWrong = false;
  float comboCountMultiple = 1;
  int longestRun = 0;  // of this play
  int safeScore = 0;   // what no lost round takes back: the score when the last one was won

  void ResetRoundData();
  void ResetGameData();
  void ComboStop();
  // An answer, in all counts of answers; a wrong one may touch several items.
  void CountRight();
  void CountWrong(int items);
  // A right answer, in the combo.
  void CountCombo(const GameComboConfig& config, int64_t now);
  // Right answers in a row in this play; `currentContinueRightCount` goes on in the next one.
  int Run() const { return std::min(currentContinueRightCount, currentRightCount); }
  int CurrentRoundActionCount() const { return currentRoundWrongCount + currentRoundRightCount; }
};

// What the next right answer makes of the combo: its length and factor.
std::pair<int, float> NextCombo(const GameComboConfig& config, const SingleGamePlayer& player,
                                int64_t now);

// The players of the running game: the user, and in battles the others.
class SingleGamePlayerManager {
  RECORD(SingleGamePlayerManager)
  // Made at first use from the user's record.
  static SingleGamePlayer& GetSelfPlayer();
  static SingleGamePlayer& AddOpponentGamePlayer(const MatchUser& user);
  static std::vector<SingleGamePlayer*> GetAllPlayerList();
  static SingleGamePlayer* GetFirstOpponentGamePlayer();
  static SingleGamePlayer* GetGameDataById(const std::string& userId);
  static void ClearAllGamePlayer();
  static void ResetAllPlayerData();

 private:
  static std::unique_ptr<SingleGamePlayer> self_;
  static std::map<std::string, std::unique_ptr<SingleGamePlayer>> opponents_;
};
