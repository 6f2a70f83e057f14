/*
 * Marks a kept shape for rebuilding when its look changes; a new colour does so only if the shape
 * is coloured itself.
 */
#include "engine/draw/Graphic.h"

#include "engine/scene/Stage.h"

namespace engine {

EXPOSE(Graphic, color, SetColor)

void Graphic::SetColor(const Color& value) {
  if (color == value) return;
  color = value;
  if (shape_.IsColored()) rebuild_ = true;
  Host().Touched();
}

void Graphic::Redraw() {
  rebuild_ = true;
  shape_.ForgetTextures();
  Host().reach_.round = 0;
  Host().Touched();
}

}  // namespace engine
