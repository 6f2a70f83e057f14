#include "games/game24/Game24CheckPointDataModel.h"

namespace game24 {

EXPOSE(Game24CheckPointDataModel)

wire::Game24DepthData Game24CheckPointDataModel::GenDepthData() {
  constexpr float kShown = 3;  // the seconds for which everybody sees the picture
  wire::Game24DepthData all = Sum();
  all.set_look_total_time(GetDivision(all.look_total_time() + kShown, 1));
  all.set_history_move_effectiveness(
      GetDivision(static_cast<float>(all.total_move_count()), all.play_time()));
  return all;
}

}  // namespace game24
