#include "games/game52/Game52CheckPointDataModel.h"

namespace game52 {

EXPOSE(Game52CheckPointDataModel)

// Of the last house alone, but for the time.
wire::Game52DepthData Game52CheckPointDataModel::GenDepthData() {
  wire::Game52DepthData last;
  DepthRecords::Add(last, Record());
  DepthRecords::SetPlayTime(last, playTime);
  last.set_imagine_reasoning_rate(GetDivision(
      static_cast<float>(CurrentRow().passID + 20 * last.number_graphics()), last.play_time()));
  return last;
}

}  // namespace game52
