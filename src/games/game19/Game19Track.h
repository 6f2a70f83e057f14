#pragma once
#include <vector>

#include "games/game19/Game19Bus.h"
#include "games/game19/Game19Rules.h"

namespace game19 {

// A piece of street with a bus, and the animals that walk to its door.
class Game19Track : public Component {
  COMPONENT(Game19Track, Component)
 public:
  Ref<Game19Bus> bus;
  Ref<SceneObject> actors;

  // `moveTime`: seconds in which an animal would cross the street.
  void Show(const GenInfo& info, float moveTime);
  // So many seconds after the doors have opened.
  void Move(float time);
  int Aboard() const { return aboard_; }
  void Leave();

 private:
  void Board(SceneObject& actor);

  std::vector<ActorInfo> coming_;
  float moveTime_ = 1;
  int aboard_ = 0;
};

}  // namespace game19
