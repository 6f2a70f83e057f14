#pragma once
#include <functional>

#include "engine/Engine.h"
#include "engine/input/Pointer.h"

class CellBoard;

// What a finger draws over the cells of the board on the same object. A stroke belongs to its
// finger: others do nothing meanwhile. However fast it moves, it takes all cells between two
// touches, each a neighbour of the one before; it may go close to an edge without slipping over.
// It ends with its finger, with the input and with the round. The board's items must not take
// touches themselves.
class CellStrokes : public Component {
  COMPONENT(CellStrokes, Component)
 public:
  // Whether a stroke begins at this cell.
  std::function<bool(int cell)> onBegin;
  std::function<void(int cell)> onEnter;
  // The finger was lifted, and what it has drawn counts. `onEnd` follows, as after any other end.
  std::function<void()> onLift;
  std::function<void()> onEnd;

  bool IsDrawing() const { return finger_ >= 0; }
  // Where the finger is, on the screen.
  Vec2 Finger() const { return place_; }
  // The rest of this stroke counts for nothing.
  void Stop();

  unsigned Handles() const override { return kPress | kRelease | kBeginDrag | kDrag; }
  void OnPointer(PointerEvent& event) override;
  void OnFrame() override;
  void OnDisable() override { Stop(); }

 private:
  bool IsCounted() const;
  void Begin(const PointerEvent& event);
  void MoveTo(Vec2 place);

  int finger_ = -1, column_ = 0, row_ = 0;
  Vec2 place_;
  Ref<SceneObject> round_;
};
