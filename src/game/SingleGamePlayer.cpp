/*
 * Keeps the counters of the user and of any opponents, and works out how a right answer changes
 * the combo. The manager owns all players: the user's is made when first asked for, the others are
 * filed by user id. CountRight, CountWrong and CountCombo only move counters. NextCombo changes
 * nothing, so it also serves to tell the next factor in advance.
 */
#include "game/SingleGamePlayer.h"

#include <tuple>

#include "account/UserInfoModel.h"
#include "game/GameConfig.h"

EXPOSE_RECORD(MatchUser, userId, nickName, headUrl, sex)
EXPOSE(SingleGamePlayer, matchUser, currentScore, currentPlusScore, currentRoundPlusScore,
       currentRoundWrongCount, currentRoundRightCount, currentWrongCount, currentRightCount,
       currentComboCount, maxComboCount, currentContinueRightCount, maxContinueRightCount,
       currentContinueWrongCount, allRoundRightCountList, allRoundWrongCountList,
       lastRightActionTime, rightRoundCount, islastWrong, comboCountMultiple, ResetRoundData,
       ResetGameData, ComboStop, CurrentRoundActionCount)
EXPOSE_RECORD(SingleGamePlayerManager, GetSelfPlayer, AddOpponentGamePlayer, GetAllPlayerList,
              GetFirstOpponentGamePlayer, GetGameDataById, ClearAllGamePlayer, ResetAllPlayerData)

std::unique_ptr<SingleGamePlayer> SingleGamePlayerManager::self_;
std::map<std::string, std::unique_ptr<SingleGamePlayer>> SingleGamePlayerManager::opponents_;

// The time of the last right answer stays, so the first one of the new round can still be quick
// enough to start the combo at 1.
void SingleGamePlayer::ResetRoundData() {
  HOTFIX();
  currentRoundPlusScore = currentRoundWrongCount = currentRoundRightCount = currentComboCount = 0;
}

// Leaves the current and the longest run across plays as they are.
void SingleGamePlayer::ResetGameData() {
  HOTFIX();
  ResetRoundData();
  ComboStop();
  currentScore = currentPlusScore = currentWrongCount = currentRightCount = 0;
  currentContinueWrongCount = maxComboCount = rightRoundCount = longestRun = 0;
  safeScore = 0;
  allRoundRightCountList.clear();
  allRoundWrongCountList.clear();
  islastWrong = false;
}

void SingleGamePlayer::ComboStop() {
  HOTFIX();
  lastRightActionTime = 0;
  currentComboCount = 0;
  comboCountMultiple = 1;
}

void SingleGamePlayer::CountRight() {
  ++currentRoundRightCount;
  ++currentRightCount;
  ++currentContinueRightCount;
  maxContinueRightCount = std::max(maxContinueRightCount, currentContinueRightCount);
  // Both counts must have risen before Run takes the smaller. With 5 right answers brought along,
  // the first one here makes them 6 and 1, a run of 1.
  longestRun = std::max(longestRun, Run());
  currentContinueWrongCount = 0;
}

void SingleGamePlayer::CountWrong(int items) {
  currentWrongCount += items;
  currentRoundWrongCount += items;
  currentContinueWrongCount += items;
  currentContinueRightCount = 0;
}

void SingleGamePlayer::CountCombo(const GameComboConfig& config, int64_t now) {
  // NextCombo needs the time of the previous answer, so the new time is stored last.
  std::tie(currentComboCount, comboCountMultiple) = NextCombo(config, *this, now);
  maxComboCount = std::max(maxComboCount, currentComboCount);
  lastRightActionTime = now;
}

SingleGamePlayer& SingleGamePlayerManager::GetSelfPlayer() {
  if (!self_) {
    self_ = std::make_unique<SingleGamePlayer>();
    const UserInfoModel& user = UserInfoModel::Instance();
    self_->matchUser = {user.userId, user.nick, user.headImgUrl, user.sex};
  }
  return *self_;
}

// An opponent added again under the same id gets fresh counters, and pointers to the former object
// dangle.
SingleGamePlayer& SingleGamePlayerManager::AddOpponentGamePlayer(const MatchUser& user) {
  auto& player = opponents_[user.userId] = std::make_unique<SingleGamePlayer>();
  player->matchUser = user;
  return *player;
}

std::vector<SingleGamePlayer*> SingleGamePlayerManager::GetAllPlayerList() {
  std::vector<SingleGamePlayer*> all;
  for (const auto& [id, player] : opponents_) all.push_back(player.get());
  return all;
}

// The map is sorted, so this is the one with the lowest user id, not the one added first.
SingleGamePlayer* SingleGamePlayerManager::GetFirstOpponentGamePlayer() {
  return opponents_.empty() ? nullptr : opponents_.begin()->second.get();
}

SingleGamePlayer* SingleGamePlayerManager::GetGameDataById(const std::string& userId) {
  if (userId == UserInfoModel::Instance().userId) return &GetSelfPlayer();
  const auto found = opponents_.find(userId);
  return found == opponents_.end() ? nullptr : found->second.get();
}

void SingleGamePlayerManager::ClearAllGamePlayer() {
  self_ = nullptr;
  opponents_.clear();
}

void SingleGamePlayerManager::ResetAllPlayerData() {
  if (self_) self_->ResetGameData();
  for (const auto& [id, player] : opponents_) player->ResetGameData();
}

// `comboClearTime` and `scoreRatio` are read by the index of a level in `comboCount`, so they need
// at least as many entries.
std::pair<int, float> NextCombo(const GameComboConfig& config, const SingleGamePlayer& player,
                                int64_t now) {
  if (config.comboCount.empty()) return {0, 1.f};
  size_t level = config.comboCount.size() - 1;
  while (level > 0 && player.currentComboCount < config.comboCount[level]) --level;
  const float elapsed = player.lastRightActionTime == 0
                            ? 10000.f
                            : static_cast<float>(now - player.lastRightActionTime);
  // The level before this answer decides how long the combo lasts. With counts 0, 3, 6 and clear
  // times of 5, 4, 3 seconds, a combo of 2 is at level 0 and survives 4 seconds; the answer makes
  // it 3 and earns the ratio of level 1. One that comes too late gives 0, not 1.
  if (config.comboClearTime[level] * 1000 <= elapsed) return {0, 1.f};
  const int count = player.currentComboCount + 1;
  if (level + 1 < config.comboCount.size() && count >= config.comboCount[level + 1]) ++level;
  return {count, config.scoreRatio[level]};
}
