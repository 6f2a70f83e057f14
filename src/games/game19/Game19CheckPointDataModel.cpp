/*
 * Sums up the rounds' records and works out the rates for the report. GenDepthData() replaces the
 * summed animal counts with those of the last record, so at least one record has to exist.
 */
#include "games/game19/Game19CheckPointDataModel.h"

#include <cmath>

#include "game/SingleGamePlayer.h"

namespace game19 {

EXPOSE(Game19CheckPointDataModel)

// Animals are those of the last round, the time for answers that of all.
wire::Game19DepthData Game19CheckPointDataModel::GenDepthData() {
  wire::Game19DepthData all = Sum();
  const wire::Game19DepthData& last = Records().back();
  const SingleGamePlayer& player = SingleGamePlayerManager::GetSelfPlayer();
  const auto right = static_cast<float>(player.currentRightCount),
             wrong = static_cast<float>(player.currentWrongCount);
  // Cuts to two decimals, so 3.456 becomes 3.45; the efficiency below is computed from this
  // shortened time.
  all.set_answer_time(std::trunc(all.answer_time() * 100) / 100);
  all.set_fish_count(last.fish_count());
  all.set_right_fish_count(last.right_fish_count());
  all.set_right_rate(GetDivision(right, right + wrong));
  all.set_memory_accuracy(GetDivision(static_cast<float>(last.right_fish_count()),
                                      static_cast<float>(last.fish_count())));
  // Right answers per second of the play time that was not spent on answering.
  all.set_focus_memory_efficiency(GetDivision(right, all.play_time() - all.answer_time()));
  return all;
}

}  // namespace game19
