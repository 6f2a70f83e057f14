/*
 * Two coroutines that move scene objects. `Travel` works out the place from the clock in each
 * frame, so the arrival doesn't depend on the frame rate; `Announce` strings tweens together.
 */
#include "game/kit/Travel.h"

#include "engine/motion/Tween.h"

Routine Travel(SceneObject& traveller, std::vector<Vec2> way, float seconds, bool turns) {
  float length = 0;
  for (size_t i = 1; i < way.size(); ++i) length += Distance(way[i - 1], way[i]);
  const double begun = Clock::Time();
  size_t next = 1;
  float before = 0;  // the length of all parts that lie behind
  // A way of no length, or with fewer than two points, ends here without touching the traveller.
  while (length > 0) {
    const float part = static_cast<float>(Clock::Time() - begun) / seconds;
    const float gone = std::min(part, 1.f) * length;
    // With parts of 30 and 70 and 50 gone, `before` becomes 30 and the traveller stands 20 into
    // the second.
    while (next + 1 < way.size() && before + Distance(way[next - 1], way[next]) < gone) {
      before += Distance(way[next - 1], way[next]);
      ++next;
    }
    const Vec2 from = way[next - 1], step = way[next] - from;
    if (step.Length() > 0)
      traveller.SetPosition(from + step * std::min((gone - before) / step.Length(), 1.f));
    if (turns) traveller.SetAngle(AngleOf(step));
    // Checked after the move, so that the last point is reached exactly.
    if (part >= 1) break;
    co_await NextFrame();
  }
}

Routine Announce(SceneObject& title, Vec2 middle) {
  constexpr float kFly = 0.3f, kLarge = 1.5f;
  // Read before the title is moved away, as it is where it flies back to.
  const Vec2 line = title.Position();
  title.SetWorldPosition(middle);
  Tween::Opacity(title, 1, 0.15f).From(0.f);
  Tween::Scale(title, kLarge, 0.2f).From(1.f).With(Ease::OutBack);
  co_await Seconds(0.7);
  Tween::Scale(title, 1, kFly).With(Ease::InOutQuad);
  co_await Tween::Position(title, line, kFly).With(Ease::InOutQuad);
}
