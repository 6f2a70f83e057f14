#pragma once
#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "game/kit/GamePiece.h"
#include "games/game30/Checker.h"

namespace game30 {

// A corner of the cells: a hole in the ground until a post stands there.
class PointItem : public GamePiece {
  COMPONENT(PointItem, GamePiece)
 public:
  enum class Look { Free, Post, Last, Gate, WrongGate };
  Ref<SceneObject> hole, post, last, gate, select;
  Ref<Image> gatePlate, core;

  void Show(Look look) { SetLook(look); }
  void SetLook(Look look);
  void SetSelect(bool selected);
  // Once the fence is closed.
  void Victory(float delay);
};

// Room for a rail between two posts.
class LineItem : public Component {
  COMPONENT(LineItem, Component)
 public:
  Ref<SceneObject> dots, rail, shadow;
  Ref<Image> bar, stripe;

  // A rail grows from the end that the fence comes from.
  void SetLook(Checker::Look look, bool fromFirst = true);
  void Victory(float delay);

 private:
  Checker::Look look_ = Checker::Look::Normal;
};

// A piece of grass that may show how many rails stand around it.
class GridItem : public Component {
  COMPONENT(GridItem, Component)
 public:
  Ref<Text> txt_LineNumTips;
  Ref<SceneObject> grass;
  Ref<Image> ground;

  void Show(int number, bool isDark);
  void SetWrong(bool isWrong);

 private:
  engine::Color calm_;  // the ground's, while nothing is wrong
};

}  // namespace game30
