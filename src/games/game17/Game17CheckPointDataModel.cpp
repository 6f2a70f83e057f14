/*
 * Sums the records of the rounds, puts the last board's total in place of the summed one, and
 * derives the rates from answers and play time.
 */
#include "games/game17/Game17CheckPointDataModel.h"

namespace game17 {

EXPOSE(Game17CheckPointDataModel)

wire::Game17DepthData Game17CheckPointDataModel::GenDepthData() {
  wire::Game17DepthData all = Sum();
  all.set_total(Records().back().total());  // plates on a board, not of all boards
  const auto rights = static_cast<float>(all.right_count());
  const float answers = rights + static_cast<float>(all.wrong_count());
  // 8 right and 2 wrong answers in a play time of 40 give a rate of 0.8, an average of 4 and an
  // effectiveness of 0.2.
  all.set_right_rate(GetDivision(rights, answers));
  all.set_average_time(GetDivision(playTime, answers));
  all.set_right_effectiveness(GetDivision(rights, playTime));
  return all;
}

}  // namespace game17
