/*
 * Copies the server's reply about a game into the model that plays are started from. `Refresh`
 * overwrites the fields one by one and keeps no reference to the message. It leaves `trainId`
 * alone, so that value survives a refresh, and doesn't touch `latest`, which whoever makes the
 * model has to set.
 */
#include "game/GameReadyDataModel.h"

EXPOSE(GameReadyDataModel, gameId, gameLevel, gameMode, gameType, trainId, unLimitUnlock, isLike,
       newGame, hasPlay, hasGuide, historyMaxScore, historyMaxLevel, historyMaxLevelGradeId,
       unLimitUnlockCondition, commentNum, lastLevelInBrainActive, lastMaxScoreInBrainActive,
       lastTimeUnLimitDifficult)

std::unique_ptr<GameReadyDataModel> GameReadyDataModel::latest;

void GameReadyDataModel::Refresh(const wire::RequestGameDetail_S2C& gameDetail) {
  gameId = gameDetail.game_id();
  gameLevel = gameDetail.game_level();
  gameMode = gameDetail.game_mode();
  gameType = gameDetail.game_type();
  unLimitUnlock = gameDetail.un_limit_unlock();
  historyMaxScore = gameDetail.history_max_score();
  historyMaxLevel = gameDetail.history_max_level();
  historyMaxLevelGradeId = gameDetail.history_max_level_grade_id();
  // Replaces the old list, so levels don't pile up over several refreshes; a reply without hard
  // levels empties it.
  hardLevels.assign(gameDetail.hard_levels().begin(), gameDetail.hard_levels().end());
  unLimitUnlockCondition = gameDetail.un_limit_unlock_condition();
  lastTimeUnLimitDifficult = gameDetail.last_time_un_limit_difficult();
  isLike = gameDetail.is_like();
  newGame = gameDetail.new_game();
  hasPlay = gameDetail.has_play();
  hasGuide = gameDetail.has_guide();
  commentNum = gameDetail.comment_num();
  lastLevelInBrainActive = gameDetail.last_level_in_brain_active();
  lastMaxScoreInBrainActive = gameDetail.last_max_score_in_brain_active();
}
