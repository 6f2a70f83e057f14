#pragma once
#include <string>
#include <vector>

#include "game/kit/ChoiceRow.h"

// A pot of paint.
class PaintPot : public Choice {
  COMPONENT(PaintPot, Choice)
 public:
  Ref<Image> paint, ring;
  void SetColor(const engine::Color& color);
};

// The pots, in a row: the lit one is painted with. `choice` names the template of a `PaintPot`.
class Palette : public ChoiceRow {
  COMPONENT(Palette, ChoiceRow)
 public:
  // From the middle of one pot to that of the next; less where there is no room.
  float apart = 160;

  // None is chosen yet.
  void Offer(const std::vector<engine::Color>& colors);
  PaintPot& PotOf(const engine::Color& color) const;
  // Without alpha while none is chosen.
  engine::Color ChosenColor() const;

 private:
  std::vector<engine::Color> colors_;
  float room_ = 0;
};
