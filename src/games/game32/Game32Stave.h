#pragma once
#include "engine/Engine.h"

namespace game32 {

// A row of the score: the lines below its notes, and what is marked there.
class Game32Stave : public Component {
  COMPONENT(Game32Stave, Component)
 public:
  Ref<SceneObject> window, fills;

  static constexpr float kNote = 130;  // from one to the next, as drawn
  // The middle of the three notes that begin in this column.
  Vec2 MiddleOf(int column) const;
  // The yellow window under the finger; -1: none.
  void SetWindow(int column);
  // A found tune stays green, a wrong one is red for a second.
  void Fill(int column, bool isRight);
};

}  // namespace game32
