#include "ui/GrowBar.h"

#include "engine/template/Styles.h"
#include "ui/TextUtils.h"

EXPOSE(GrowBar, bar, tint, isUpright, Grow, SetPart, Part)

void GrowBar::OnWake() {
  if (!tint.empty()) SetTint(Styles::ColorOf(tint));
  Show(part_);
}

void GrowBar::SetTint(const Color& color) {
  bar->SetColor(color);
  bar->SetGradient({0, 0, 0, 0});
}

void GrowBar::Grow(float part) {
  growing_.Stop();
  growing_ = Tween::Number(part_, std::clamp(part, 0.f, 1.f), TextUtils::RollTime,
                           Bind(this, &GrowBar::Show))
                 .With(Ease::OutCubic);
}

// One that was growing when its page was left would go on when the page is seen again.
void GrowBar::SetPart(float part) {
  growing_.Stop();
  Show(part);
}

void GrowBar::Show(float part) {
  part_ = std::clamp(part, 0.f, 1.f);
  const Vec2 size = Host().Size();
  const float length = isUpright ? size.y : size.x, thickness = isUpright ? size.x : size.y;
  // What is shorter than the round ends fills them in part, like water in a bowl.
  const float ends = std::min(thickness, 2 * bar->CornerRadius());
  const float least = length > 0 ? std::min(1.f, ends / length) : 0;
  const float shown = std::max(part_, least);
  bar->SetActive(part_ > 0);
  bar->Host().SetAnchors({0, 0}, isUpright ? Vec2{1, shown} : Vec2{shown, 1});
  bar->SetFill(isUpright ? Fill::FromBottom : Fill::FromLeft, shown > 0 ? part_ / shown : 1);
}
