#include "games/game23/Game23CheckPointDataModel.h"

#include <algorithm>

namespace game23 {

EXPOSE(Game23CheckPointDataModel)

// Each event and each bump asked for a direction, too. Turns are those of mazes that were walked to
// the end. Holes save some of them: no rate passes 1.
wire::Game23DepthData Game23CheckPointDataModel::GenDepthData() {
  wire::Game23DepthData all = Sum();
  const int needed = all.right_directions_count() + all.event_count();
  const int turns = Sum(&Depth::right_directions_count).select_directions_count();
  const int chosen = turns + all.event_count() + all.hit_wall_count();
  const int errors = chosen - needed, others = errors - all.hit_wall_count();
  const auto part = [](int of, int whole) {
    return std::min(GetDivision(static_cast<float>(of), static_cast<float>(whole)), 1.f);
  };
  all.set_select_directions_count(chosen);
  all.set_right_directions_rate(part(needed, chosen));
  all.set_miss_recover_rate(errors <= 0 || others < 0 ? 1 : part(others, errors));
  all.set_imaginary_control_rate(
      GetDivision(static_cast<float>(all.right_directions_count()), playTime));
  return all;
}

}  // namespace game23
