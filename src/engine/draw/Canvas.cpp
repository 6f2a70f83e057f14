/*
 * Keeps one canvas size in units, and the scale and place at which it is shown. Measure chooses
 * the size and then calls Fit; Fit alone keeps the size and centres the picture, so FromWindow
 * depends on the latest Fit.
 */
#include "engine/draw/Canvas.h"

namespace engine {
namespace {
Vec2 size{1080, 1920};
Vec2 windowSize{1080, 1920};
Rect viewport{0, 0, 1080, 1920};
float scale = 1;
}  // namespace

void Canvas::Measure(int pixelWidth, int pixelHeight) {
  const float width = static_cast<float>(std::max(pixelWidth, 1));
  const float height = static_cast<float>(std::max(pixelHeight, 1));
  const float shape = width / height;
  // A window of 1920 x 1080 gets 1440 x 1920 units: scale 0.5625, viewport 810 pixels wide from x
  // = 555.
  size = shape <= 0.625f ? Vec2{1080, 1080 / shape} : Vec2{std::min(1440.f, 1920 * shape), 1920};
  Fit(pixelWidth, pixelHeight);
}

void Canvas::Fit(int pixelWidth, int pixelHeight) {
  windowSize = {static_cast<float>(std::max(pixelWidth, 1)),
                static_cast<float>(std::max(pixelHeight, 1))};
  scale = std::min(windowSize.x / size.x, windowSize.y / size.y);
  viewport.width = std::round(size.x * scale);
  viewport.height = std::round(size.y * scale);
  viewport.x = std::floor((windowSize.x - viewport.width) / 2);
  viewport.y = std::floor((windowSize.y - viewport.height) / 2);
}

Vec2 Canvas::Size() { return size; }
float Canvas::PixelsPerUnit() { return scale; }
Rect Canvas::Viewport() { return viewport; }

Vec2 Canvas::FromWindow(Vec2 pixel) {
  return {(pixel.x - viewport.x) / scale, (windowSize.y - pixel.y - viewport.y) / scale};
}

}  // namespace engine
