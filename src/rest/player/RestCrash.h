#pragma once
#include <vector>

#include "engine/Engine.h"

// Says whether a track is on this device; while it is on its way, dots light up in turn.
class RestCrash : public Component {
  COMPONENT(RestCrash, Component)
 public:
  Ref<SceneObject> fetching, there;
  std::vector<Ref<SceneObject>> cas;
  float time = 0.5f;  // seconds from one to the next

  void Show(bool isThere);
  void OnEnable() override { (void)Start(LoopPlay()); }

 private:
  Routine LoopPlay();
};
