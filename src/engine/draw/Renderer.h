#pragma once
#include "engine/draw/DrawList.h"
#include "engine/draw/Picture.h"

namespace engine {

// Draws a list with OpenGL. Needs an open window.
class Renderer {
 public:
  // Whether the pixels are made by the processor, which wants more calls and less to do for each
  // pixel. Known by the driver's name once the window is open.
  static bool inSoftware;

  static constexpr size_t kAll = static_cast<size_t>(-1);

  // Into the window; what lies beside the canvas goes on as its edge is. The first `hidden`
  // vertices lie behind others and are left out.
  static void Draw(const DrawList& list, Color background, size_t hidden);
  // A part of the canvas as a picture, drawn anew for it, so that it is never what was last shown.
  // `vertices`: only so many.
  static Picture Capture(const DrawList& list, Color background, const Rect& area,
                         float pixelsPerUnit, size_t vertices = kAll);
};

}  // namespace engine
