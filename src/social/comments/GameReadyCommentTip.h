#pragma once
#include "engine/Engine.h"

// Invites somebody who has passed all levels of a game to tell about it, until they have seen its
// comments once. The device remembers that.
class GameReadyCommentTip : public Component {
  COMPONENT(GameReadyCommentTip, Component)
 public:
  enum class TipConditionEnum { UnMeet = 0, Meet = 1, Tipped = 2 };

  // Goes forward only.
  static void SetTipCondition(TipConditionEnum condition, int gameId);
  static bool GetTipCondition(int gameId);
};
