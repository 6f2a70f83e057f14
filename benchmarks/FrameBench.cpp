/*
 * Measures complete frames, from the scene to finished pixels, for three scenes: a page of rows,
 * the same page under a dimmed layer and a window, and a board of turning cells. Each benchmark
 * first makes a Screen, which opens the window and the stage, then fills Stage::Pages() through
 * Add and Write, and runs Screen::Frame in its loop. The Screen has to come first, since the
 * objects are made on the stage it opens.
 */
#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

#include "benchmarks/ChineseText.h"
#include "engine/Clock.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/draw/SceneRenderer.h"
#include "engine/draw/Window.h"
#include "engine/scene/Stage.h"
#include "engine/text/Text.h"
#include "tests/engine/SystemFonts.h"

using namespace engine;

// Whole frames of 1080 by 1920 with their pixels: on the wall, since a renderer in software uses
// all cores.
namespace {

class Screen {
 public:
  Screen() {
    std::string why;
    if (!Window::Open({.offscreen = true}, why)) std::abort();
    UseSystemFonts();
    Clock::UseSteps(0);
    Stage::Open(Canvas::Size());
    SceneRenderer::Install();
  }
  // Closes the stage and resets its hooks, so that the next benchmark in the process can open its
  // own.
  ~Screen() {
    Stage::Close();
    Stage::Outside() = {};
  }
  static void Frame() {
    // Asked for on each call, so that a scene nobody changed is drawn too. The glFinish below
    // waits until the GL commands are carried out, which puts the pixels into the measured time.
    Stage::RequestDrawing();
    Stage::Frame(0.016);
    glFinish();
  }
};

Image* Add(SceneObject* parent, Rect rect, const Color& color, float radius = 0) {
  SceneObject* object = SceneObject::Create("object", parent);
  object->SetSize(rect.Size());
  object->Pin(rect.x, NAN, NAN, rect.y);
  Image* image = object->Add<Image>();
  image->SetColor(color);
  image->SetRadius(radius);
  return image;
}

void Write(SceneObject* parent, Rect rect, float size, int first, int length) {
  SceneObject* object = SceneObject::Create("text", parent);
  object->SetSize(rect.Size());
  object->Pin(rect.x, NAN, NAN, rect.y);
  Text* text = object->Add<Text>();
  text->SetColor({0.13f, 0.15f, 0.27f, 1});
  text->SetFontSize(size);
  text->SetText(ChineseText(first, length));
}

SpriteRef Photo(int side, int seed) {
  Picture picture(side, side);
  for (int y = 0; y < side; ++y)
    for (int x = 0; x < side; ++x) {
      uint8_t* p = picture.At(x, y);
      // The products wrap at 256 when cut to a byte: with seed 3, x = 100 gives 300, stored as 44.
      // Different seeds thus give different pictures.
      p[0] = static_cast<uint8_t>(x * seed), p[1] = static_cast<uint8_t>(y * seed), p[3] = 255;
    }
  return std::make_shared<const Sprite>(std::make_shared<Texture>(std::move(picture)));
}

// A page of 12 rows with a round head, two texts and a button each, in a list that cuts them off.
void MakePage() {
  Add(&Stage::Pages(), {0, 0, 1080, 1920}, {0.96f, 0.96f, 0.98f, 1})
      ->SetGradient({0.85f, 0.88f, 1, 1}, 180);
  SceneObject* list = SceneObject::Create("list", &Stage::Pages());
  list->Pin(0, 0, 200, 130);
  list->SetClips(true);
  for (int i = 0; i < 12; ++i) {
    // Runs from 1480 for the first row to -170 for the last, which with its height of 136 ends at
    // -34, so the list has something to cut off.
    const float y = 1480 - static_cast<float>(i) * 150;
    SceneObject* row = &Add(list, {40, y, 1000, 136}, {}, 32)->Host();
    SceneObject* head = &Add(row, {24, 18, 100, 100}, {}, 50)->Host();
    head->SetClips(true);
    Add(head, {0, 0, 100, 100}, {})->SetSprite(Photo(100, i + 1));
    Write(row, {150, 66, 500, 60}, 42, i * 3, 6);
    Write(row, {150, 16, 500, 50}, 34, i * 5, 12);
    SceneObject* button = &Add(row, {800, 28, 170, 80}, {0.3f, 0.36f, 1, 1}, 40)->Host();
    Write(button, {40, 10, 120, 60}, 36, i, 2);
  }
}

void PageWithPixels(benchmark::State& state) {
  Screen screen;
  MakePage();
  // A frame ahead of the loop keeps the work of a first drawing out of the measurement.
  Screen::Frame();
  for (auto _ : state) Screen::Frame();
}
BENCHMARK(PageWithPixels)
    ->Name("Pixels/page")
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();

// The same below a dimmed layer with a window on it.
void WindowWithPixels(benchmark::State& state) {
  Screen screen;
  MakePage();
  Add(&Stage::Pages(), {0, 0, 1080, 1920}, {0, 0, 0, 0.6f});
  SceneObject* window = &Add(&Stage::Pages(), {60, 460, 960, 1000}, {}, 48)->Host();
  Write(window, {60, 100, 840, 800}, 40, 0, 200);
  Screen::Frame();
  for (auto _ : state) Screen::Frame();
}
BENCHMARK(WindowWithPixels)
    ->Name("Pixels/window")
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();

// 64 cells of six pictures from one sheet, all of them moving.
void BoardWithPixels(benchmark::State& state) {
  Screen screen;
  Add(&Stage::Pages(), {0, 0, 1080, 1920}, {})->SetSprite(Photo(1024, 3));
  std::vector<SceneObject*> cells;
  const SpriteRef sheet = Photo(256, 1);
  for (int i = 0; i < 64; ++i) {
    const Rect place{20 + static_cast<float>(i % 8) * 130, 300 + static_cast<float>(i / 8) * 130,
                     120, 120};
    cells.push_back(&Add(&Stage::Pages(), place, {}, 20)->Host());
    for (int k = 0; k < 5; ++k) Add(cells.back(), {10, 10, 100, 100}, {})->SetSprite(sheet);
    Write(cells.back(), {30, 30, 90, 60}, 40, i, 1);
  }
  int frame = 0;
  for (auto _ : state) {
    ++frame;
    // The angle runs from 0 to 9 and starts again, so it differs from the one of the frame before
    // and each cell has to be placed anew.
    for (SceneObject* cell : cells) cell->SetAngle(static_cast<float>(frame % 10));
    Screen::Frame();
  }
}
BENCHMARK(BoardWithPixels)
    ->Name("Pixels/board")
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();

}  // namespace
