#include "games/game52/Game52CheckPointDataModel.h"

namespace game52 {

EXPOSE(Game52CheckPointDataModel)

wire::Game52DepthData Game52CheckPointDataModel::GenDepthData() {
  wire::Game52DepthData all = Sum();
  // Until now it is what the finished houses were worth.
  all.set_imagine_reasoning_rate(GetDivision(all.imagine_reasoning_rate(), all.play_time()));
  return all;
}

}  // namespace game52
