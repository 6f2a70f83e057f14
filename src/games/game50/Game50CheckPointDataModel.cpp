/*
 * Turns the sum of the rounds' records into rates over play time and a mean hardness of the solved
 * rounds.
 */
#include "games/game50/Game50CheckPointDataModel.h"

#include <algorithm>

namespace game50 {

EXPOSE(Game50CheckPointDataModel, chooseNum)

wire::Game50DepthData Game50CheckPointDataModel::GenDepthData() {
  wire::Game50DepthData all = Sum();
  // Game50Node records a cube size only when a round is solved, so above 0 means solved.
  const auto solved = std::count_if(Records().begin(), Records().end(),
                                    [](const auto& round) { return round.cube_size() > 0; });
  all.set_speed_rate(GetDivision(static_cast<float>(chooseNum), all.play_time()));
  all.set_hard_level(GetDivision(all.hard_level(), static_cast<float>(solved)));
  all.set_history_data(GetDivision(all.cube_size(), all.play_time()));
  return all;
}

}  // namespace game50
