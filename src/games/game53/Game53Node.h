#pragma once
#include "game/kit/GameOf.h"
#include "game/kit/OpenField.h"
#include "games/game53/Game53CheckPointDataModel.h"
#include "games/game53/Game53Item.h"

namespace game53 {

// Destroy the meteorites before they land, and let the supply capsules through.
class Game53Node : public GameOf<Game53CheckPointDataModel> {
  COMPONENT(Game53Node, SingleGameBase)
 public:
  Ref<OpenField> field;
  Ref<SceneObject> effects, ground;  // what falls lands on the ground's height
  Ref<SceneObject> taskPlate;        // so that the line over the sky can be read

  void LoadRoundScene() override;
  void RoundStart() override;
  int GetRightActionScore(int itemId) override;
  Gesture Answer(bool right) override;
  // The sky: touches that have missed.
  unsigned Handles() const override { return kPress; }
  void OnPointer(PointerEvent& event) override;

  // For the tutorial: nothing falls by itself, and one hangs in the middle of the sky.
  bool isRaining = true;
  void Hang(Kind kind);

  void Tap(Game53Item& item);
  // One meteorite, from the upper edge to the ground.
  Routine Fall(Kind kind, float seconds);

 private:
  Routine Drop(Stream stream);
  void Land(Game53Item& item);
  // The item bursts and is gone.
  void Explode(Game53Item& item, bool isOnGround);
  Vec2 RandomPlace(float width, float height) const;
  // Left to chance, but a capsule and a meteorite keep apart: whoever touches the one would hit the
  // other.
  Way ChooseWay(const Game53Item& item, float seconds) const;

  int landed_ = 0;
};

}  // namespace game53
