/*
 * Sums the records of the rounds first, then adds the player's longest combo and the right answers
 * per unit of play time.
 */
#include "games/game16/Game16CheckPointDataModel.h"

#include "game/SingleGamePlayer.h"

namespace game16 {

EXPOSE(Game16CheckPointDataModel)

wire::Game16DepthData Game16CheckPointDataModel::GenDepthData() {
  wire::Game16DepthData all = Sum();
  all.set_max_right_combo_count(Player().maxComboCount);
  all.set_history_right_efficiency(GetDivision(static_cast<float>(all.right_count()), playTime));
  return all;
}

}  // namespace game16
