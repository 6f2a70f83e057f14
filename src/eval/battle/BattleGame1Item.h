#pragma once
#include "engine/Engine.h"
#include "engine/input/Pointer.h"
#include "eval/battle/Rules.h"

class BattleGame1Page;

// A dot of a net. A line is drawn by dragging from one to its neighbour.
class BattleGame1Item : public Component {
  COMPONENT(BattleGame1Item, Component)
 public:
  Ref<Image> shade, ground, center;
  // Half of the way to a neighbour: so far a finger can go without choosing one.
  float halfSpace = 80;
  int row = 0, column = 0;
  bool isWhite = false;
  Ref<BattleGame1Item> currentConnect;

  void Init(BattleGame1Page* page, const Color& color, int _row, int _column);
  battle::Dot Dot() const { return {row, column}; }
  int Net() const { return isWhite ? 0 : 1; }
  // Joined to another one.
  void SetUsed(bool isUsed);
  void DragEnd();

 private:
  void DragStart(Vec2 press);
  void Drag(const PointerEvent& event);
  // The neighbour that the finger has come close to.
  BattleGame1Item* Aim(Vec2 finger) const;

  Ref<BattleGame1Page> page_;
  Color color_;
};
