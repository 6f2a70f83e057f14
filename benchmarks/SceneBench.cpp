#include <benchmark/benchmark.h>

#include "benchmarks/Allocations.h"
#include "benchmarks/ChineseText.h"
#include "engine/Clock.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/draw/SceneRenderer.h"
#include "engine/scene/Stage.h"
#include "engine/text/Text.h"
#include "tests/engine/SystemFonts.h"

using namespace engine;

namespace {

// An open stage whose frames build the draw list, but need no graphics driver.
class Scene {
 public:
  Scene() {
    UseSystemFonts();
    Clock::UseSteps(0);
    Stage::Open(Canvas::Size());
    Stage::Outside().draw = [] { SceneRenderer::Update(); };
  }
  ~Scene() {
    Stage::Close();
    Stage::Outside() = {};
  }
};

SceneObject* Place(SceneObject* parent, Rect rect) {
  SceneObject* object = SceneObject::Create("object", parent);
  object->SetSize(rect.Size());
  object->Pin(rect.x, NAN, NAN, rect.y);
  return object;
}

SpriteRef Dot() {
  static const auto dot = std::make_shared<const Sprite>(std::make_shared<Texture>(Picture(8, 8)));
  return dot;
}

// 64 cells of 30 children each, 5 of them visible.
std::vector<SceneObject*> MakeBoard() {
  std::vector<SceneObject*> pictures;
  for (int i = 0; i < 64; ++i) {
    SceneObject* cell = Place(&Stage::Pages(), {i % 8 * 130.f, i / 8 * 130.f, 120, 120});
    cell->Add<Image>()->SetRadius(20);
    for (int k = 0; k < 30; ++k) {
      SceneObject* child = Place(cell, {10, 10, 100, 100});
      child->Add<Image>()->SetSprite(Dot());
      if (k < 5)
        pictures.push_back(child);
      else
        child->SetActive(false);
    }
  }
  Stage::Frame(0.016);
  return pictures;
}

void MoveSixty(const std::vector<SceneObject*>& pictures, int frame) {
  for (size_t i = 0; i < 60; ++i)
    pictures[i * 5]->SetOffset({static_cast<float>(frame % 100), static_cast<float>(i)});
}

void BusyBoard(benchmark::State& state) {
  Scene scene;
  const auto pictures = MakeBoard();
  int frame = 0;
  MoveSixty(pictures, ++frame);
  Stage::Frame(0.016);
  const long before = allocations;
  for (auto _ : state) {
    MoveSixty(pictures, ++frame);
    Stage::Frame(0.016);
  }
  state.counters["allocations"] = static_cast<double>(allocations - before);
}
BENCHMARK(BusyBoard)->Unit(benchmark::kMillisecond);

void BusyBoardCold(benchmark::State& state) {
  Scene scene;
  const auto pictures = MakeBoard();
  std::vector<char> other(64 << 20);
  int frame = 0;
  for (auto _ : state) {
    state.PauseTiming();
    for (size_t i = 0; i < other.size(); i += 64) ++other[i];
    state.ResumeTiming();
    MoveSixty(pictures, ++frame);
    Stage::Frame(0.016);
  }
}
BENCHMARK(BusyBoardCold)->Name("BusyBoard/cold")->Unit(benchmark::kMillisecond)->Iterations(200);

void StillScreen(benchmark::State& state) {
  Scene scene;
  MakeBoard();
  for (auto _ : state) Stage::Frame(0.016);
}
BENCHMARK(StillScreen)->Unit(benchmark::kMillisecond);

Text* AddText(SceneObject* row, Vec2 at, const std::string& words, float size) {
  SceneObject* object = Place(row, {at.x, at.y, 100, 50});
  Text* text = object->Add<Text>();
  text->SetFontSize(size);
  text->SetText(words);
  const float width = text->PreferredWidth();
  object->SetSize({width, text->PreferredHeight(width)});
  return text;
}

// 500 rows of a picture, two texts that are measured, and a button with its label.
SceneObject* MakeList() {
  SceneObject* view = Place(&Stage::Pages(), {0, 0, 1080, 1700});
  view->SetClips(true);
  SceneObject* content = Place(view, {0, 0, 1080, 500 * 160});
  for (int i = 0; i < 500; ++i) {
    SceneObject* row = Place(content, {0, i * 160.f, 1080, 150});
    Place(row, {20, 20, 110, 110})->Add<Image>()->SetSprite(Dot());
    AddText(row, {160, 80}, ChineseText(i * 3, 5), 42);
    AddText(row, {160, 20}, ChineseText(i * 5, 8), 34);
    SceneObject* button = Place(row, {860, 30, 180, 90});
    button->Add<Image>()->SetRadius(45);
    AddText(button, {40, 20}, "开始", 40);
  }
  return content;
}

void LongList(benchmark::State& state) {
  Scene scene;
  for (auto _ : state) {
    MakeList();
    Stage::Frame(0.016);
    state.PauseTiming();
    Stage::Pages().DestroyChildren();
    Stage::Frame(0.016);
    state.ResumeTiming();
  }
}
BENCHMARK(LongList)->Unit(benchmark::kMillisecond);

void Scroll(benchmark::State& state) {
  Scene scene;
  SceneObject* content = MakeList();
  Stage::Frame(0.016);
  int frame = 0;
  for (auto _ : state) {
    content->SetOffset({540, 40000 - static_cast<float>(++frame * 13 % 70000)});
    Stage::Frame(0.016);
  }
  state.counters["vertices"] = static_cast<double>(SceneRenderer::Update().Vertices().size());
}
BENCHMARK(Scroll)->Unit(benchmark::kMillisecond);

}  // namespace
