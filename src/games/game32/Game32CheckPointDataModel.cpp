/*
 * Adds up the records and derives rate and speed from them: 8 found and 2 wrong give a right rate
 * of 0.8, while reading speed counts all notes of the pages.
 */
#include "games/game32/Game32CheckPointDataModel.h"

#include "game/SingleGamePlayer.h"

namespace game32 {

EXPOSE(Game32CheckPointDataModel)

wire::Game32DepthData Game32CheckPointDataModel::GenDepthData() {
  wire::Game32DepthData all = Sum();
  const auto found = static_cast<float>(all.right_count());
  const auto wrong = static_cast<float>(Player().currentWrongCount);
  all.set_right_rate(GetDivision(found, found + wrong));
  all.set_read_speed(GetDivision(static_cast<float>(all.total_count()), playTime));
  all.set_history_read_effectiveness(GetDivision(found, playTime));
  return all;
}

}  // namespace game32
