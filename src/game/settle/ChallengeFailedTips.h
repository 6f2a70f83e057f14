#pragma once
#include "engine/Engine.h"

// A hint for a game that was lost several times in a row, from "GameFailedTipsConfig".
class ChallengeFailedTips : public Component {
  COMPONENT(ChallengeFailedTips, Component)
 public:
  Ref<Text> FailedTipTxt;

  // False, and hidden, for a game without one.
  bool SetData(int gameId);
};
