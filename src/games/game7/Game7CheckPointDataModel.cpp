/*
 * Adds the share of rounds passed to the summed statistics of game7. It draws on both the recorded
 * rounds and the player's count of right ones.
 */
#include "games/game7/Game7CheckPointDataModel.h"

#include "game/SingleGamePlayer.h"

namespace game7 {

EXPOSE(Game7CheckPointDataModel)

wire::Game7DepthData Game7CheckPointDataModel::GenDepthData() {
  wire::Game7DepthData all = Sum();
  const SingleGamePlayer& player = SingleGamePlayerManager::GetSelfPlayer();
  // An endless play has no last round: those that were answered count.
  const bool isWaiting = player.CurrentRoundActionCount() == 0;
  // A round without any action yet is taken off: 5 records with the last one waiting count as 4. A
  // play with a fixed length divides by all its rounds, even those not yet played.
  const auto rounds =
      static_cast<float>(IsUnlimitMode() ? static_cast<int>(Records().size()) - isWaiting
                                         : gameConfig->commonConfig.allRoundNum);
  all.set_round_pass_rate(GetDivision(static_cast<float>(player.rightRoundCount), rounds));
  all.set_history_round_pass_rate(all.round_pass_rate());
  return all;
}

}  // namespace game7
