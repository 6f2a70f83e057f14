/*
 * Sums up the recorded rounds and derives the right rate and the efficiency from the totals.
 */
#include "games/game5/Game5CheckPointDataModel.h"

#include <algorithm>

namespace game5 {

EXPOSE(Game5CheckPointDataModel)

wire::Game5DepthData Game5CheckPointDataModel::GenDepthData() {
  wire::Game5DepthData all = Sum();
  all.set_max_item_count(-1);
  for (const wire::Game5DepthData& round : Records()) {
    // Of rounds with 5 of 5, 7 of 8 and 6 of 6 right, 6 is kept; -1 stays if none was won, and an
    // empty round's 0 of 0 doesn't count.
    const bool isWon = round.total_right_count() == round.max_item_count();
    if (isWon && round.max_item_count() > 0)
      all.set_max_item_count(std::max(all.max_item_count(), round.max_item_count()));
  }
  const auto rights = static_cast<float>(all.total_right_count());
  all.set_config_time(static_cast<float>(gameConfig->commonConfig.gameTime));
  all.set_right_rate(GetDivision(rights, rights + static_cast<float>(all.total_wrong_count())));
  all.set_efficiency(GetDivision(rights, all.play_time()));
  all.set_history_efficiency_average(all.efficiency());
  return all;
}

}  // namespace game5
