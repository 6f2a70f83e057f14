/*
 * Derives the average time per number, the right rate and the pace of combos from the summed
 * records.
 */
#include "games/game36/Game36CheckPointDataModel.h"

#include "game/SingleGamePlayer.h"

namespace game36 {

EXPOSE(Game36CheckPointDataModel)

wire::Game36DepthData Game36CheckPointDataModel::GenDepthData() {
  wire::Game36DepthData all = Sum();
  const auto rights = static_cast<float>(all.total());
  all.set_average_time(GetDivision(all.play_time(), rights));
  // Mistakes come from the player's own counter: 45 right and 5 wrong make 45 of 50.
  all.set_right_rate(GetDivision(rights, rights + static_cast<float>(Player().currentWrongCount)));
  all.set_history_effectiveness(
      GetDivision(static_cast<float>(all.combo_total()), all.play_time()));
  return all;
}

}  // namespace game36
