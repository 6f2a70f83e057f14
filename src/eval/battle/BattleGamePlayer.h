#pragma once
#include <vector>

#include "engine/Engine.h"
#include "net/protocol/evaluation.pb.h"

// The card of a player, while opponents are searched for and during the battle.
class BattleGamePlayer : public Component {
  COMPONENT(BattleGamePlayer, Component)
 public:
  Ref<Image> headIcon;
  Ref<Text> nickNameTxt;
  // Only in one of both places: whoever is ready; what they have to join, and whose turn it is.
  Optional<SceneObject> readyTip;
  Optional<Text> goalTxt;
  Optional<Image> turnMark;
  // Side 0 and side 1, as their lines on the board; for texts a little darker.
  std::vector<Color> sideColors, textColors;
  wire::BattleUserInfo user;
  bool isReady = false;

  // None: the signed-in user, who plays that side.
  void Init(const wire::BattleUserInfo* battleUserInfo, int battleIndex);
  void SetSide(int battleIndex);
  const Color& SideColor() const { return sideColors.at(user.battle_index() == 1); }
  const Color& TextColor() const { return textColors.at(user.battle_index() == 1); }
  void Exit();
  void Ready(bool isReady);
};
