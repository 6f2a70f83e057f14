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
  Optional<SceneObject> turnMark;
  // Of the text, as of the lines on the board: side 0 and side 1.
  std::vector<Color> sideColors;
  wire::BattleUserInfo user;
  bool isReady = false;

  // None: the signed-in user, who plays that side.
  void Init(const wire::BattleUserInfo* battleUserInfo, int battleIndex);
  void SetSide(int battleIndex);
  void Exit();
  void Ready(bool isReady);
};
