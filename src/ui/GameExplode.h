#pragma once
#include <vector>

#include "ui/CommonAnimationNew.h"

// A burst: whenever its object is shown, pieces fly out from the middle, shrink and fade; then it
// hides itself. A piece is a copy of `caIt`, whose first position, scale and alpha steps are set.
class GameExplode : public Component {
  COMPONENT(GameExplode, Component)
 public:
  float radius = 0;
  float playTime = 1;
  int itemNum = 0;
  Ref<CommonAnimationNew> caIt;

  void OnEnable() override;

 private:
  std::vector<Ref<CommonAnimationNew>> cas;
};
