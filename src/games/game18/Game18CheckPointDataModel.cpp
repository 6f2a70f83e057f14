/*
 * Turns the summed data into depth data, with the avoided rows per play time as reaction speed.
 */
#include "games/game18/Game18CheckPointDataModel.h"

namespace game18 {

EXPOSE(Game18CheckPointDataModel)

wire::Game18DepthData Game18CheckPointDataModel::GenDepthData() {
  wire::Game18DepthData all = Sum();
  all.set_total_mileage(GetDivision(all.total_mileage(), 1));
  all.set_reaction_speed(GetDivision(static_cast<float>(all.avoidance_count()), all.play_time()));
  // Copies the value just set, so the order matters.
  all.set_history_reaction_speed(all.reaction_speed());
  return all;
}

}  // namespace game18
