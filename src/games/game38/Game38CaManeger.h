#pragma once
#include <functional>
#include <vector>

#include "engine/Engine.h"
#include "engine/motion/Tween.h"

namespace game38 {

// A jellyfish that breathes: it grows, rests, shrinks and rests again, so many seconds each. Only
// while the breath is held its arms sway.
class Game38CaManeger : public Component {
  COMPONENT(Game38CaManeger, Component)
 public:
  Ref<SceneObject> mapCa, cloudCa;  // the animal, and the soft light that follows it
  std::vector<Ref<SceneObject>> arms;
  Ref<Text> title, inhaleNum;
  // What changes while it breathes holds from the next such phase on. Without a hold it goes on at
  // once.
  int inhaleTime = 4, stopTime1 = 4, expirationTime = 4, stopTime2 = 4;
  int num = 0;  // breaths begun
  // 0 to 3, in the order of the times above.
  std::function<void(int phase)> onPhase;
  std::function<void()> onBreath;  // one is over

  void Init(int inhale, int expiration, int stop1, int stop2);
  // Breathed out, before the first breath.
  void Refresh();
  // Without an end.
  Routine Breathe();

  void OnFrame() override;

 private:
  Routine PlayMapCa(int phase, int seconds, bool isForward);
  Routine PlayStopCa(int phase, int seconds);
  void SetTitle(int phase, const char* textId);

  Tween moving_, following_;
  bool isHolding_ = false;
  float sway_ = 0;  // how strongly, at most 1
};

}  // namespace game38
