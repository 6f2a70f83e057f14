#pragma once
#include "game/kit/GamePiece.h"
#include "games/game48/Game48Rules.h"

namespace game48 {

struct Game48ItemModel {
  Person person;
  bool isNameShown = false;
};

// Somebody at the window.
class Game48Item : public GamePiece {
  COMPONENT(Game48Item, GamePiece)
 public:
  Ref<Image> glass, back, head, brow, eye, nose, mouth, hir, decorate;
  Ref<SceneObject> people, left, right;  // the one at the window, and the curtains
  Ref<SceneObject> box;                  // the name plate
  Ref<Text> peopleName;

  void Show(const Game48ItemModel& model);
  void SetCurtains(bool isOpen, float seconds);
  void Wave();
  // The plate turns over, and tells who this is.
  void TellName();

 private:
  void Write(const std::string& name);
  std::string name_;
};

// A name to choose.
class Game48Name : public GamePiece {
  COMPONENT(Game48Name, GamePiece)
 public:
  Ref<Text> label;
};

}  // namespace game48
