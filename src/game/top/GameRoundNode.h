#pragma once
#include "foundation/MultilingualText.h"
#include "ui/Node.h"

class CommonAnimation;

// The banner between rounds: "2/5", or in the brain-active mode what has become of the level.
class GameRoundNode : public Node {
  COMPONENT(GameRoundNode, Node)
 public:
  Ref<MultilingualText> Txt, Title, UpText;
  Ref<CommonAnimation> TipsAnim;
  Ref<SceneObject> place;

  void Init() override;
  // Closes itself. `isDeepEvalGame` counts the rounds of `evaluationRounds`.
  void Play(bool isDeepEvalGame, bool isUpGard, bool isRoundGameOver, bool isTimeGameOver);
  // "2/5" of the running game of an evaluation. Filled in by that room.
  static std::function<std::string()> evaluationRounds;
};
