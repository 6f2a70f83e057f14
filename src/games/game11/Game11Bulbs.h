#pragma once
#include "engine/Engine.h"

namespace game11 {

// The lamps that run round the stall: every fourth one shines, and then the next.
class Game11Bulbs : public Component {
  COMPONENT(Game11Bulbs, Component)
 public:
  void OnWake() override;
  void OnEnable() override { (void)Start(Run()); }

 private:
  Routine Run();
};

}  // namespace game11
