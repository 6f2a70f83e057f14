/*
 * Lays a ring of round dots around the centre of `from`, as its children. Two tweens per dot then
 * fly it outwards and fade it, and the end of the flight destroys it, so the caller has nothing to
 * keep.
 */
#include "game/kit/Sparks.h"

#include <cmath>
#include <numbers>

#include "engine/Engine.h"
#include "engine/motion/Tween.h"
#include "share/Ability.h"

void FlySparks(SceneObject& from, float near, float far) {
  constexpr int kSparks = 12;
  constexpr float kSize = 26, kRim = 5, kShort = 0.7f, kFlies = 0.4f;
  const auto& colors = Ability::All();
  for (int i = 0; i < kSparks; ++i) {
    SceneObject* spark = SceneObject::Create("spark", &from);
    spark->SetIgnoresLayout(true);
    spark->SetTakesTouches(false);
    spark->SetSize({kSize, kSize});
    auto* dot = spark->Add<Image>();
    dot->SetColor(colors[static_cast<size_t>(i) % colors.size()].color);
    dot->SetRadius(kSize / 2);
    dot->SetBorder(kRim, {});
    const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / kSparks;
    const Vec2 way{std::cos(angle), std::sin(angle)};
    const Vec2 middle = from.LocalRect().Center();
    spark->SetPosition(middle + way * near);
    // Even sparks stop at 0.7 of the way: with `far` 100, neighbours end at 70 and 100.
    Tween::Position(*spark, middle + way * (i % 2 ? far : far * kShort), kFlies)
        .With(Ease::OutCubic)
        .Then(Bind(spark, [spark] { spark->Destroy(); }));
    // Waits 0.2 s and takes 0.2 s, so the fade ends together with the flight.
    Tween::Opacity(*spark, 0, kFlies / 2).From(1).Delay(kFlies / 2);
  }
}
