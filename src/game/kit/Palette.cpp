/*
 * Lays out one pot for each colour offered and translates between colours and pots. `colors_` has
 * the order of the pots, so `Offer` must come before a pot or colour is asked for.
 */
#include "game/kit/Palette.h"

#include <algorithm>

#include "foundation/EternalGameObject.h"

EXPOSE(PaintPot, paint, ring)
EXPOSE(Palette, apart)

void PaintPot::SetColor(const engine::Color& color) {
  paint->SetColor(color);
  ring->SetColor(color.WithAlpha(0.4f));
  if (foot) foot->GetGraphic()->SetColor((color * 0.75f).WithAlpha(1));
}

void Palette::Offer(const std::vector<engine::Color>& colors) {
  // Kept from the first time, since the width is overwritten below and would shrink from offer to
  // offer.
  if (room_ == 0) room_ = Host().Width();
  // On wide screens there is room for larger ones.
  const float scale = EternalGameObject::canvasMatchMethod == 1 ? 1.3f : 1;
  const auto count = static_cast<float>(colors.size());
  Host().SetScale(scale);
  // The width is in units before scaling: with a room of 1040 and scale 1.3, six pots want 960 but
  // get 800.
  Host().SetWidth(std::min(apart * count, room_ / scale));
  colors_ = colors;
  ChoiceRow::Offer(std::vector<std::string>(colors.size()));
  for (int i = 0; i < Count(); ++i)
    static_cast<PaintPot&>(At(i)).SetColor(colors_[static_cast<size_t>(i)]);
}

PaintPot& Palette::PotOf(const engine::Color& color) const {
  const auto found = std::find(colors_.begin(), colors_.end(), color);
  return static_cast<PaintPot&>(At(static_cast<int>(found - colors_.begin())));
}

engine::Color Palette::ChosenColor() const {
  const int chosen = Chosen();
  return chosen < 0 ? engine::Color{0, 0, 0, 0} : colors_[static_cast<size_t>(chosen)];
}
