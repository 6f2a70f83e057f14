/*
 * Completes the summed statistics of the game with the player's longest run and with two rates
 * drawn from the right answers.
 */
#include "games/game1/Game1CheckPointDataModel.h"

#include "game/SingleGamePlayer.h"

namespace game1 {

EXPOSE(Game1CheckPointDataModel)

wire::Game1DepthData Game1CheckPointDataModel::GenDepthData() {
  const SingleGamePlayer& player = SingleGamePlayerManager::GetSelfPlayer();
  wire::Game1DepthData all = Sum();
  const auto right = static_cast<float>(all.right_count());
  all.set_combo_right_count(player.longestRun);
  // Of 8 right and 2 wrong answers, 8 is divided by 10.
  all.set_right_rate(GetDivision(right, right + static_cast<float>(player.currentWrongCount)));
  all.set_history_right_efficiency(GetDivision(right, playTime));
  return all;
}

}  // namespace game1
