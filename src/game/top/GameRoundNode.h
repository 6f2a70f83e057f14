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
  // Closes itself.
  void Play(bool isDeepEvalGame, bool isUpGard, bool isRoundGameOver, bool isTimeGameOver);
};
