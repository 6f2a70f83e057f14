#pragma once
#include "engine/draw/DrawList.h"
#include "engine/draw/Picture.h"
#include "engine/scene/SceneObject.h"

namespace engine {

class Graphic;

// Keeps the draw list in step with the scene. What only moved, faded or changed its content is
// written again in its place; the list is built anew when objects come, go or come into sight, and
// passes over whole subtrees that lie outside of what is seen.
class SceneRenderer {
 public:
  // Makes the frames of the stage draw themselves here.
  static void Install();

  // Brings the list up to date; needs no window.
  static const DrawList& Update();
  static void Draw();

  // A part of the canvas as it stands now, with or without the tips. 0 takes the window's pixels.
  static Picture Capture(const Rect& area, bool tips = true, float pixelsPerUnit = 0);

  // Draws these objects, with all below them, directly in front of the veil instead of in their own
  // places: what stands out from a darkened scene. Where fingers land stays as it was. Ends with an
  // empty list, with another veil and while the veil is hidden.
  static void Lift(SceneObject& veil, std::vector<Ref<SceneObject>> objects);

  // Behind everything.
  static void SetBackground(const Color& color);

 private:
  static void Rebuild();
  static bool Patch(SceneObject& object);
  static Rect Walk(SceneObject& object, const Rect& seen, int clip);
  static void WalkLifted();
  // True when the shape was built anew.
  static bool Refresh(SceneObject& object, Graphic& graphic);
  static bool FindBox(SceneObject& object, Graphic& graphic, Rect& box);
};

}  // namespace engine
