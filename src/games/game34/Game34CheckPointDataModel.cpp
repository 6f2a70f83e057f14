/*
 * Turns the summed counts of a game into the rates of its statistics record.
 */
#include "games/game34/Game34CheckPointDataModel.h"

#include "game/SingleGamePlayer.h"

namespace game34 {

EXPOSE(Game34CheckPointDataModel)

wire::Game34DepthData Game34CheckPointDataModel::GenDepthData() {
  wire::Game34DepthData all = Sum();
  const auto lit = static_cast<float>(all.total_count());
  // 20 lights, 2 missed and a wrong count of 3 make a right rate of 1 - 5 / 20 = 0.75.
  const int missed = all.wrong_miss_count(), wrong = Player().currentWrongCount;
  all.set_interval_time(GetDivision(all.interval_time(), 1));
  // What was missed weighs twice: it is among the mistakes, too.
  all.set_right_rate(std::max(0.f, 1 - GetDivision(static_cast<float>(missed + wrong), lit)));
  all.set_colour_resolution_rate(GetDivision(lit, all.interval_time()));
  // Coloured lights handled right, over all coloured lights: interfere_click_count grows in
  // Game34Node::Miss, when a distracting colour was left alone.
  all.set_history_eye_resolution_rate(
      GetDivision(static_cast<float>(all.right_count() + all.interfere_click_count()),
                  static_cast<float>(all.interfere_count() + all.right_count() + missed)));
  return all;
}

}  // namespace game34
