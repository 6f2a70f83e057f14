#pragma once
#include "game/kit/GamePiece.h"
#include "games/game4/Game4Rules.h"

namespace game4 {

// Switches between raising cards and crossing out seats.
class Game4Bottom : public Component {
  COMPONENT(Game4Bottom, Component)
 public:
  Ref<GamePiece> Select, Disabled;
  Ref<SceneObject> slider;
  OPTIONSTATE CurOptionState = OPTIONSTATE::SELECT;

  void OnStart() override;
  // A round begins with cards.
  void LoadRound();
  void ShowOption(bool isShown);

 private:
  void Choose(OPTIONSTATE state, float seconds);
};

}  // namespace game4
