#pragma once
#include "engine/Geometry.h"
#include "engine/draw/Shape.h"
#include "engine/scene/Component.h"

namespace engine {

// What can be seen: the base of pictures and texts. At most one a scene object. It only describes
// its shape in the object's own space; the renderer keeps that and moves it along with the object.
class Graphic : public Component {
  COMPONENT(Graphic, Component)
 public:
  const Color& GetColor() const { return color; }
  void SetColor(const Color& value);

  // Adds the shape, seen from the pivot, in canvas units.
  virtual void Build(Shape& shape) = 0;
  // Where the shape lies at most, so that what is out of sight need not be built.
  virtual Rect Bounds() { return Host().LocalRect(); }
  // Of the rectangle, for what is shown only inside of it.
  virtual float CornerRadius() const { return 0; }
  // What it takes of this width; a text's words rarely fill their lines.
  virtual float WidthWithin(float most) { return most; }
  // Whether a touch at this place, seen from the pivot, counts when only opaque pixels do.
  virtual bool IsOpaqueAt(Vec2 local) { return true; }
  void Changed() override { Redraw(); }

 protected:
  // The shape or its colours are to be built again.
  void Redraw();

  Color color;

 private:
  friend class SceneObject;
  friend class SceneRenderer;
  Shape shape_;
  bool rebuild_ = true;
  // Its own code has thrown: nothing is drawn until its look changes.
  bool broken_ = false;
  // Where it stands in the draw list, if that is still the one it was added to.
  size_t first_ = 0;
  unsigned list_ = 0;
  unsigned look_ = 0;
};

}  // namespace engine
