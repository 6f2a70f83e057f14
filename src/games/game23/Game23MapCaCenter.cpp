/*
 * Makes one blossom after another at random intervals, each of which falls across the stage,
 * turning and drifting left, and destroys itself at the end. Enabling clears the children left
 * from before.
 */
#include "games/game23/Game23MapCaCenter.h"

#include "engine/motion/Tween.h"
#include "game/kit/SingleGameBase.h"
#include "game/kit/TallScreen.h"

namespace game23 {

EXPOSE(Game23MapCaCenter, minTime, maxTime)

void Game23MapCaCenter::OnEnable() { Host().DestroyChildren(); }

void Game23MapCaCenter::OnFrame() {
  if (Clock::Time() < next_) return;
  Random& chance = Random::Main();
  next_ = Clock::Time() + chance.Range(minTime, maxTime);
  const Rect stage = Host().LocalRect();
  // The fall starts 40 above the stage and ends 40 below it, hence the 80.
  const float seconds = chance.Range(6.f, 10.f), height = stage.height + 80;
  SceneObject& blossom = Host().GetAbove<SingleGameBase>()->Make("Game23Blossom", &Host());
  const Vec2 from{chance.Range(stage.x, stage.Right() + height / 4), stage.Top() + 40};
  blossom.SetScale(chance.Range(1.f, 1.4f));
  // Where there is something to read, nothing moves.
  constexpr float kTexts = 470;
  // The time to fall past the texts, during which the blossom stays invisible: with a height of
  // 2000, no shift and 8 seconds it is 1.88 seconds.
  const float read = (kTexts + TallScreen::ShiftOf(Host()) / 2) / height * seconds;
  Tween::Opacity(blossom, 1, 0.6f).From(0.f).Delay(read);
  Tween::Angles(blossom, {0, 0, chance.Range(180.f, 540.f)}, seconds);
  Tween::Position(blossom, from - Vec2{height / 4, height}, seconds)
      .From(from)
      .Then(Bind(&blossom, [&blossom] { blossom.Destroy(); }));
}

}  // namespace game23
