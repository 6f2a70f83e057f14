#pragma once
#include "game/kit/GamePiece.h"
#include "games/game1/Game1Rules.h"

namespace game1 {

class SwitchGrid;
class TargetGrid;

// Turns a picture of a straight track or of one from the left side to the top into that shape.
void ShowTrack(SceneObject& track, const std::string& sprite, FORWARD shape);

// A cell of the railway: it holds what stands there, or nothing.
class BaseGrid : public GamePiece {
  COMPONENT(BaseGrid, GamePiece)
 public:
  Optional<SwitchGrid> disc;
  Optional<TargetGrid> station;

  void Show(const Game1Cell& cell);
};

// A disc that turns the track under a finger.
class SwitchGrid : public GamePiece {
  COMPONENT(SwitchGrid, GamePiece)
 public:
  Ref<Image> Pic;                // the track as it lies
  std::vector<Ref<Image>> rest;  // all that it can be turned to, pale

  void SetProperty(const Game1Cell& cell);
  // It has turned in a tenth of a second.
  void SetForward(FORWARD track);

 private:
  FORWARD forward_ = FORWARD::NONE;
};

}  // namespace game1
