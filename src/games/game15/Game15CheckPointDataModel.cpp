/*
 * Adds up the records of the rounds and derives play time against moves, and items against play
 * time.
 */
#include "games/game15/Game15CheckPointDataModel.h"

namespace game15 {

EXPOSE(Game15CheckPointDataModel)

wire::Game15DepthData Game15CheckPointDataModel::GenDepthData() {
  wire::Game15DepthData all = Sum();
  all.set_thinking_speed(GetDivision(all.play_time(), static_cast<float>(all.move_count())));
  all.set_history_right_efficiency(
      GetDivision(static_cast<float>(all.item_count()), all.play_time()));
  return all;
}

}  // namespace game15
