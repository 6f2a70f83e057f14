/*
 * Takes the summed counts of the rounds and derives three rates from them, each through
 * GetDivision.
 */
#include "games/game26/Game26CheckPointDataModel.h"

namespace game26 {

EXPOSE(Game26CheckPointDataModel)

wire::Game26DepthData Game26CheckPointDataModel::GenDepthData() {
  wire::Game26DepthData all = Sum();
  // The counts are whole numbers; as floats they keep the fractions of the rates.
  const auto tries = static_cast<float>(all.try_count());
  all.set_reuse_rate(GetDivision(static_cast<float>(all.reuse_count()), tries));
  all.set_average_thinking_frequency(GetDivision(tries, playTime));
  const int needed = Sum(&Depth::grid_count).try_count();
  all.set_logical_reasoning_efficiency(GetDivision(
      static_cast<float>(all.grid_count() * all.item_type_count()), static_cast<float>(needed)));
  return all;
}

}  // namespace game26
