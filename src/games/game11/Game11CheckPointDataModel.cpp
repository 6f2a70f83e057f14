/*
 * Sums the rounds' records and adds the longest run, the hit rate and the hits per play time.
 */
#include "games/game11/Game11CheckPointDataModel.h"

#include "game/SingleGamePlayer.h"

namespace game11 {

EXPOSE(Game11CheckPointDataModel)

wire::Game11DepthData Game11CheckPointDataModel::GenDepthData() {
  wire::Game11DepthData all = Sum();
  const auto rights = static_cast<float>(all.right_count());
  all.set_combo_right_count(Player().longestRun);
  // Wrong touches lower the rate: 8 hits, 10 balloons and 2 mistakes give 8 / 12.
  all.set_right_rate(GetDivision(
      rights, static_cast<float>(all.need_click_total_count() + Player().currentWrongCount)));
  all.set_history_right_efficiency(GetDivision(rights, playTime));
  return all;
}

}  // namespace game11
