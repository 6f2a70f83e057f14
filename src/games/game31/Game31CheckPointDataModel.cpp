/*
 * Adds up the records with Sum and derives the rates that go with them, from the wrong answers and
 * the play time.
 */
#include "games/game31/Game31CheckPointDataModel.h"

#include "game/SingleGamePlayer.h"

namespace game31 {

EXPOSE(Game31CheckPointDataModel)

wire::Game31DepthData Game31CheckPointDataModel::GenDepthData() {
  wire::Game31DepthData all = Sum();
  // Becomes the average length before memory effectiveness reads it. It is cut to a whole number:
  // 17 digits in 3 records give 5.
  if (!Records().empty())
    all.set_number_count(all.number_count() / static_cast<int>(Records().size()));
  const auto rights = static_cast<float>(all.right_count());
  const auto wrongs = static_cast<float>(Player().currentWrongCount);
  all.set_modify_rate(GetDivision(static_cast<float>(all.modify_count()), rights + wrongs));
  all.set_memory_effectiveness(
      GetDivision(static_cast<float>(all.number_count()), GetDivision(playTime, rights)));
  all.set_history_speed_read_effectiveness(GetDivision(rights, playTime));
  return all;
}

}  // namespace game31
