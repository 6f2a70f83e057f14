#include "engine/draw/Graphic.h"

#include "engine/scene/Stage.h"

namespace engine {

EXPOSE(Graphic, color)

void Graphic::SetColor(const Color& value) {
  if (color == value) return;
  color = value;
  Redraw();
}

void Graphic::Redraw() {
  rebuild_ = true;
  Host().Touched();
}

}  // namespace engine
