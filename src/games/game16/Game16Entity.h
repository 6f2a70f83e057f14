#pragma once
#include "engine/Engine.h"
#include "engine/motion/Tween.h"
#include "games/game16/Game16Rules.h"

namespace game16 {

// A box on its rope.
class Game16Entity : public Component {
  COMPONENT(Game16Entity, Component)
 public:
  Ref<Image> Pic;
  Ref<Text> Content;
  Ref<SceneObject> rope, HitFrameAnim, splash, corner, line;

  void SetProperty(const Box& box);
  // Into sight as soon as the one before it has burst.
  void Come();
  // So far below the rail.
  void Hang(Vec2 place, float rail);
  // It springs open and is gone.
  void Boom();
  // "7+5=12"
  void ShowAnswer(const FormulaModel& formula);
  // It sinks, and shows what would have been right.
  void Drown(const Box& box);

 private:
  // On one line, however long it is.
  void Write(const std::string& sum);
  void Leave(Tween last);
};

}  // namespace game16
