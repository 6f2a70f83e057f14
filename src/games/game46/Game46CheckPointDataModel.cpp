#include "games/game46/Game46CheckPointDataModel.h"

namespace game46 {

EXPOSE(Game46CheckPointDataModel)

wire::Game46DepthData Game46CheckPointDataModel::GenDepthData() {
  wire::Game46DepthData all = Sum();
  all.set_speed(GetDivision(all.play_time(), static_cast<float>(all.total())));
  // Until now it is what the finished bars were worth.
  all.set_history_reasoning_rate(GetDivision(all.history_reasoning_rate(), all.play_time()));
  return all;
}

}  // namespace game46
