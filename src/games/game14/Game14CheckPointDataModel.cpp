/*
 * Adds up the records of the rounds and completes them with the player's longest run and with
 * right answers set against all answers and against the time played.
 */
#include "games/game14/Game14CheckPointDataModel.h"

#include "game/SingleGamePlayer.h"

namespace game14 {

EXPOSE(Game14CheckPointDataModel)

wire::Game14DepthData Game14CheckPointDataModel::GenDepthData() {
  wire::Game14DepthData all = Sum();
  const SingleGamePlayer& player = SingleGamePlayerManager::GetSelfPlayer();
  const auto rights = static_cast<float>(all.right_count());
  all.set_combo_right_count(player.longestRun);
  all.set_right_rate(GetDivision(rights, rights + static_cast<float>(player.currentWrongCount)));
  all.set_history_right_efficiency(GetDivision(rights, all.play_time()));
  return all;
}

}  // namespace game14
