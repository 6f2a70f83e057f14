/*
 * Turns the summed records into the figures of the whole play, setting the right answers against
 * the questions and the times. Both times go through GetDivision first, so the rates divide by the
 * values that are stored.
 */
#include "games/game22/Game22CheckPointDataModel.h"

#include "game/SingleGamePlayer.h"

namespace game22 {

EXPOSE(Game22CheckPointDataModel)

wire::Game22DepthData Game22CheckPointDataModel::GenDepthData() {
  wire::Game22DepthData all = Sum();
  const auto rights =
      static_cast<float>(SingleGamePlayerManager::GetSelfPlayer().currentRightCount);
  all.set_memory_time(GetDivision(all.memory_time(), 1));
  all.set_answer_time(GetDivision(all.answer_time(), 1));
  all.set_accuracy(GetDivision(rights, static_cast<float>(all.question_count())));
  all.set_memory_extraction_rate(GetDivision(rights, all.answer_time()));
  all.set_long_term_memory_efficiency(GetDivision(rights, all.memory_time()));
  return all;
}

}  // namespace game22
