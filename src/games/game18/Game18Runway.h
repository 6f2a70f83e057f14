#pragma once
#include "game/kit/EndlessRoad.h"
#include "game/kit/GamePiece.h"
#include "games/game18/Game18Car.h"
#include "games/game18/Game18ObstacleGroup.h"

namespace game18 {

// One half of the road with its kart. A touch anywhere on it changes the kart's lane.
class Game18Runway : public GamePiece {
  COMPONENT(Game18Runway, GamePiece)
 public:
  Ref<EndlessRoad> road;
  Ref<Game18Car> car;
  Ref<SceneObject> pad;  // where a thumb rests best

  // Nothing lies on it, and the next row comes at once.
  void Clear();
  // Slides on, and lays the next row when it is due.
  void Slide(float distance, const std::function<Lanes()>& nextRow, const Game18RoundConfig& round,
             Random& chance);
  // The first row that the kart hasn't passed yet, and how far it is away.
  Game18ObstacleGroup* NextRow() const;
  float Ahead(const Game18ObstacleGroup& row) const;
  // What the kart drives into right now.
  std::vector<Game18Item*> Touched() const;

 private:
  double due_ = 0;  // the next row, on the road's way
};

}  // namespace game18
