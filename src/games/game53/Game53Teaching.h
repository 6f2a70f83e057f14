#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game53/Game53Node.h"

namespace game53 {

class Game53Teaching : public TeachingOf<Game53Node> {
  COMPONENT(Game53Teaching, BaseTeaching)
 public:
  Routine Teach() override;
  // What lands by itself teaches nothing.
  void RightAction(int resultCount, int targetItemId) override;
  void WrongAction(int resultCount, int targetItemId) override;

 protected:
  // The hint is about what was done wrong.
  std::string TextOf(const std::string& id) const override;

 private:
  int missing_ = 1;  // meteorites
  bool isCapsuleHit_ = false;
};

}  // namespace game53
