/*
 * Boils the rounds' records down to the figures for the statistics. It starts from their sum and
 * walks its parallel lists, where one index stands for one round.
 */
#include "games/game10/Game10CheckPointDataModel.h"

#include <algorithm>
#include <cmath>

namespace game10 {

EXPOSE(Game10CheckPointDataModel)

wire::Game10DepthData Game10CheckPointDataModel::GenDepthData() {
  wire::Game10DepthData all = Sum();
  // Nobody taps twice in so short a time: the first tap has ended the round.
  constexpr float kLeast = 0.05f;
  float shortest = 0, clickTimes = 0, efficiencies = 0, rounds = 0;
  for (int i = 0; i < all.round_time_size(); ++i) {
    const float remembering = all.round_anim_time(i);
    if (remembering < 0) continue;  // never touched
    ++rounds;
    const float thinking = all.round_time(i) - remembering;
    if (thinking < kLeast) continue;
    // Zero stands for no value yet, so the first valid time is taken as it is.
    shortest = shortest > 0 ? std::min(shortest, thinking) : thinking;
    // The count can't be zero here: CountTouch raises it before it stamps the first touch.
    clickTimes += thinking / static_cast<float>(all.round_click_total_count(i));
    efficiencies += remembering / thinking;
  }
  // Rounds to hundredths: 1.237 becomes 1.24.
  all.set_min_think_time(std::nearbyint(shortest * 100) / 100);
  all.set_average_click_time(GetDivision(clickTimes, rounds));
  all.set_brain_recurrence_efficiency(GetDivision(efficiencies, rounds));
  return all;
}

}  // namespace game10
