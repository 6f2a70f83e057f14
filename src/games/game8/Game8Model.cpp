#include "games/game8/Game8Model.h"

namespace game8 {

EXPOSE(Game8Model)

wire::Game8DepthData Game8Model::GenDepthData() {
  wire::Game8DepthData data = Record();
  const int right = data.right_count(), wrong = data.wrong_count(), miss = data.miss_count();
  const auto total = static_cast<float>(right + wrong + miss);
  data.set_right_count(right);
  data.set_wrong_count(wrong);
  data.set_miss_count(miss);
  data.set_total_count(right + wrong + miss);
  // The share of rings that were stopped by mistake.
  data.set_right_frequency(GetDivision(static_cast<float>(wrong), total));
  data.set_judging_frequency(GetDivision(static_cast<float>(right + wrong), playTime));
  data.set_history_right_frequency(GetDivision(static_cast<float>(right), playTime));
  return data;
}

}  // namespace game8
