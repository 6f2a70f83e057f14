/*
 * Keeps a rain of stars going while the component is enabled. OnEnable hides the template, clears
 * away earlier copies and starts LoopCa, which makes a star, waits a random time and begins again.
 * CreatCaItem gives a star its random place, size and pace, and the star destroys itself at the
 * end of its fall.
 */
#include "games/game39/Game39StarCaManager.h"

#include "engine/Random.h"
#include "engine/motion/Tween.h"

namespace game39 {

EXPOSE(Game39StarCaManager, startf, sizeMax, angleMin, angleMax, poseMin, poseMax, minTime, maxTime,
       CreatCaItem)

void Game39StarCaManager::OnEnable() {
  startf->SetActive(false);
  for (SceneObject* star : Host().Children())
    if (star != startf.Get()) star->Destroy();
  (void)Start(LoopCa());
}

Routine Game39StarCaManager::LoopCa() {
  while (true) {
    CreatCaItem();
    co_await RealSeconds(Random::Main().Range(minTime, maxTime));
  }
}

void Game39StarCaManager::CreatCaItem() {
  HOTFIX();
  Random& chance = Random::Main();
  const Rect area = Host().LocalRect();
  SceneObject* star = startf->Clone(&Host());
  const float x = chance.Range(area.x, area.x + area.width);
  star->SetScale(chance.Range(1.f, sizeMax));
  star->SetPosition({x, area.y + area.height + star->Height()});
  star->SetActive(true);
  const float time = chance.Range(poseMin, poseMax);
  // The angle grows with the fall so that the turning speed stays in range: a fall of 4 seconds at
  // 16 seconds a turn gives 360 * 4 / 16 = 90 degrees.
  Tween::Angles(*star, {0, 0, 360 * time / chance.Range(angleMin, angleMax)}, time);
  Tween::Position(*star, {x, area.y - star->Height()}, time)
      .Then(Bind(star, [gone = Ref<SceneObject>(star)] { gone->Destroy(); }));
}

}  // namespace game39
