#pragma once
#include "engine/Geometry.h"

namespace engine {

// The drawing area in canvas units, and where it lies in the window. Measured once before the first
// page opens; a window that changes its size later only shows the same picture larger or smaller.
// Needs no window, so that layouts and texts can be made and tested without one.
class Canvas {
 public:
  // Fixes the size in units from the shape of a window of that many pixels.
  static void Measure(int pixelWidth, int pixelHeight);
  // Fits the measured canvas into a window that has changed its size.
  static void Fit(int pixelWidth, int pixelHeight);

  static Vec2 Size();
  static float PixelsPerUnit();
  // In pixels of the window, from its lower left corner, at whole pixels.
  static Rect Viewport();
  // From a place in the window (pixels, y from the top) to canvas units.
  static Vec2 FromWindow(Vec2 pixel);
};

}  // namespace engine
