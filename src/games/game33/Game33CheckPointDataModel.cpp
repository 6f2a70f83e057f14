/*
 * Holds back a level change in endless mode until the next page, and works out the rates of the
 * statistics record. While a page is kept, RefreshRoundData only notes that the level is new;
 * TurnPage, which Game33Node calls as it loads a page, then applies it.
 */
#include "games/game33/Game33CheckPointDataModel.h"

#include "game/SingleGamePlayer.h"

namespace game33 {

EXPOSE(Game33CheckPointDataModel)

void Game33CheckPointDataModel::RefreshRoundData(GameRoundConfig* roundConfig) {
  if (!isPageKept_) return RoundModel::RefreshRoundData(roundConfig);
  GameCheckPointDataModel::RefreshRoundData(roundConfig);
  isLevelNew_ = isLevelNew_ || roundConfig;
}

void Game33CheckPointDataModel::TurnPage() {
  // Names the base version, since the override would only note the change again while isPageKept_
  // is set.
  if (std::exchange(isLevelNew_, false)) RoundModel::RefreshRoundData(&gameConfig->roundConfig);
  isPageKept_ = IsUnlimitMode();
}

wire::Game33DepthData Game33CheckPointDataModel::GenDepthData() {
  wire::Game33DepthData all = Sum();
  const auto rights = static_cast<float>(all.right_count());
  all.set_min_time(GetDivision(all.min_time(), 1));
  all.set_right_rate(GetDivision(rights, rights + static_cast<float>(Player().currentWrongCount)));
  all.set_history_effectiveness(GetDivision(static_cast<float>(all.page_index()), playTime));
  return all;
}

}  // namespace game33
