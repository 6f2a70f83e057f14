#pragma once
#include "engine/Engine.h"
#include "games/game1/Game1Rules.h"

class CellBoard;

namespace game1 {

// An engine on its way home. `Run` moves it from middle to middle; what is seen of it takes the
// bends as the track does, also when a disc turns under it.
class ItemActor : public Component {
  COMPONENT(ItemActor, Component)
 public:
  Ref<Image> Pic;
  Ref<SceneObject> body, bg;
  Ref<Text> Num;
  std::string TargetID;  // of its station
  int Target = 0;        // the cell of that
  // The cell whose middle it has passed last, and where it goes from there.
  int Cell = 0;
  FORWARD MoveForward = FORWARD::NONE;
  bool IsMove = false;

  void SetProperty(const Game1Cell& house, int target);
  // From the middle of that cell on.
  void Move(int cell, FORWARD on);
  // How far it has come from the middle of its cell to that of the next, from 0 to 1.
  float Part(const CellBoard& board) const;
  void Bend(const Game1Map& map, const CellBoard& board);
  // Small in the tunnel and in the station, large between them.
  void Grow(bool isLarge, float seconds);

 private:
  FORWARD came_ = FORWARD::NONE;
  Vec2 bend_;
};

}  // namespace game1
