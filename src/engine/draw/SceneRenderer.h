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

  // Behind everything.
  static void SetBackground(const Color& color);

 private:
  static void Rebuild();
  static bool Patch(SceneObject& object);
  static Rect Walk(SceneObject& object, const Rect& seen, int clip);
  // True when the shape was built anew.
  static bool Refresh(SceneObject& object, Graphic& graphic);
  static bool FindBox(SceneObject& object, Graphic& graphic, Rect& box);
};

}  // namespace engine
