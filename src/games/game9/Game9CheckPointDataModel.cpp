/*
 * Keeps the colours of a play and sums up its statistics. GenActorModel reads the whole table
 * once, SetActorCount draws the round's colours from that list, and RefreshRoundData empties the
 * draw so that the node sees it must draw again.
 */
#include "games/game9/Game9CheckPointDataModel.h"

#include <cmath>

#include "game/kit/Draws.h"

namespace game9 {

EXPOSE(Game9CheckPointDataModel, GenActorModel, SetActorCount)

void Game9CheckPointDataModel::GenActorModel(const JsonData& table) {
  HOTFIX(table);
  ActorList.clear();
  for (const JsonData& row : table) {
    ActorModel& actor = ActorList.emplace_back();
    Columns columns(row);
    columns("Id", actor.ID)("Color", actor.Color)("TextId", actor.textId);
  }
}

void Game9CheckPointDataModel::SetActorCount(int colorCount) {
  HOTFIX(colorCount);
  CurActorArray = Draw(ActorList, colorCount, engine::Random::Main());
  // Draw may return fewer than it was asked for, and the questions index up to colorCount - 1.
  if (static_cast<int>(CurActorArray.size()) < colorCount)
    throw std::runtime_error("the colour table has too few colours");
}

void Game9CheckPointDataModel::RefreshRoundData(GameRoundConfig* roundConfig) {
  RoundModel::RefreshRoundData(roundConfig);
  CurActorArray.clear();
}

wire::Game9DepthData Game9CheckPointDataModel::GenDepthData() {
  wire::Game9DepthData all = Sum();
  const auto rights = static_cast<float>(all.right_count());
  // Cut to whole seconds before the speed is derived from it: 6 right answers in 12.7 seconds
  // count as 6 over 12.
  all.set_play_time(std::trunc(playTime));
  all.set_right_rate(GetDivision(rights, static_cast<float>(all.total_count())));
  all.set_reaction_speed(GetDivision(rights, all.play_time()));
  all.set_history_reaction_speed(all.reaction_speed());
  return all;
}

}  // namespace game9
