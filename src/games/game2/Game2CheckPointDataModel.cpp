/*
 * Sums up the rounds' records and reports right answers per second of play, with the same value as
 * the history rate.
 */
#include "games/game2/Game2CheckPointDataModel.h"

#include "game/SingleGamePlayer.h"

namespace game2 {

EXPOSE(Game2CheckPointDataModel)

wire::Game2DepthData Game2CheckPointDataModel::GenDepthData() {
  wire::Game2DepthData all = Sum();
  all.set_right_rate(GetDivision(static_cast<float>(Player().currentRightCount), all.play_time()));
  all.set_history_right_rate(all.right_rate());
  return all;
}

}  // namespace game2
