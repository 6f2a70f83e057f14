/*
 * Derives a round's rates from summed records, not as an average of each record's rate: steps back
 * per move, playing time per move, and points against time and moves. Game25Node counts the moves,
 * steps back and points.
 */
#include "games/game25/Game25CheckPointDataModel.h"

namespace game25 {

EXPOSE(Game25CheckPointDataModel)

wire::Game25DepthData Game25CheckPointDataModel::GenDepthData() {
  wire::Game25DepthData all = Sum();
  const auto moves = static_cast<float>(all.move_point_count());
  const auto points = static_cast<float>(all.point_count());
  all.set_repent_rate(GetDivision(static_cast<float>(all.repent_count()), moves));
  all.set_average_thinking_time(GetDivision(playTime, moves));
  all.set_resolution_rate(GetDivision(points, playTime));
  const int needed = Sum(&Depth::point_count).move_point_count();
  all.set_graphic_analysis_efficiency(GetDivision(points, static_cast<float>(needed)));
  return all;
}

}  // namespace game25
