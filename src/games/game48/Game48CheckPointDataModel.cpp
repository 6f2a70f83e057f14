/*
 * Collects a game's totals round by round and turns them into the statistics record.
 * RefreshRoundData adds up questions and people, and GenDepthData relates these to the play time
 * and the player's counts, so it needs the rounds refreshed first.
 */
#include "games/game48/Game48CheckPointDataModel.h"

#include <algorithm>

#include "game/SingleGamePlayer.h"

namespace game48 {

EXPOSE(Game48CheckPointDataModel, probleNum, chooseCount, peopleNum)

void Game48CheckPointDataModel::RefreshRoundData(GameRoundConfig* roundConfig) {
  RoundModel::RefreshRoundData(roundConfig);
  if (!roundConfig) return;
  probleNum += CurrentRow().TargetCount();
  peopleNum += CurrentRow().NumberOfCharacters;
  chooseCount = CurrentRow().NumberOfAnswerOptions;
}

wire::Game48DepthData Game48CheckPointDataModel::GenDepthData() {
  wire::Game48DepthData all;
  const SingleGamePlayer& player = Player();
  const auto people = static_cast<float>(peopleNum);
  const auto rights = static_cast<float>(player.currentRightCount);
  const float seconds = GetDivision(playTime, 1);
  all.set_play_time(seconds);
  // Two seconds for each question; the others were spent with the faces.
  all.set_avg_time(GetDivision(std::max(seconds - 2 * static_cast<float>(probleNum), 0.f), people));
  all.set_right_rate(GetDivision(rights, rights + static_cast<float>(player.currentWrongCount)));
  // More options weigh more: with 4 options, 20 people and 60 seconds it is (0.24 + 1) * 20 / 60,
  // about 0.41.
  all.set_history_data(
      GetDivision((static_cast<float>(chooseCount) * 0.06f + 1) * people, seconds));
  return all;
}

}  // namespace game48
