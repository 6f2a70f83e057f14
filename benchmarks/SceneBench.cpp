/*
 * Measures the processor's share of a frame, up to the draw list, on a board of cells and a long
 * list. Each benchmark first makes a Scene, whose draw hook runs SceneRenderer::Update in place of
 * real drawing, then builds its objects below Stage::Pages() and steps Stage::Frame. The board is
 * measured busy, busy with cold caches, and still; the list is measured while it is built and
 * while it scrolls.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/Allocations.h"
#include "benchmarks/ChineseText.h"
#include "engine/Clock.h"
#include "engine/controls/LayoutGroup.h"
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
  // One sprite shared by all pictures, so that making and comparing textures plays no part in the
  // numbers.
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
  // Each cell gave five visible pictures, so i * 5 is the first one in cell i. The last index,
  // 295, is within the 320 there are. The offset changes with each frame, so all sixty really
  // move.
  for (size_t i = 0; i < 60; ++i)
    pictures[i * 5]->SetOffset({static_cast<float>(frame % 100), static_cast<float>(i)});
}

void BusyBoard(benchmark::State& state) {
  Scene scene;
  const auto pictures = MakeBoard();
  int frame = 0;
  // A first moving frame before the count starts, so that memory needed just once, such as buffers
  // that grow, isn't counted.
  MoveSixty(pictures, ++frame);
  Stage::Frame(0.016);
  const long before = allocations;
  for (auto _ : state) {
    MoveSixty(pictures, ++frame);
    Stage::Frame(0.016);
  }
  // The total over all rounds, not per frame; it stays 0 as long as moving asks for no memory.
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
    // Touches 64 MiB in steps of 64 bytes, the usual size of a cache line, to push the scene out
    // of the processor's caches before the timed frame.
    for (size_t i = 0; i < other.size(); i += 64) ++other[i];
    state.ResumeTiming();
    MoveSixty(pictures, ++frame);
    Stage::Frame(0.016);
  }
}
// The number of rounds is fixed because the paused part takes time too: the library goes by the
// measured time alone and would run many more.
BENCHMARK(BusyBoardCold)->Name("BusyBoard/cold")->Unit(benchmark::kMillisecond)->Iterations(200);

void StillScreen(benchmark::State& state) {
  Scene scene;
  MakeBoard();
  for (auto _ : state) Stage::Frame(0.016);
}
BENCHMARK(StillScreen)->Unit(benchmark::kMillisecond);

SceneObject* Line(SceneObject* parent, LayoutGroup::Direction direction, float spacing) {
  SceneObject* object = SceneObject::Create("line", parent);
  auto* group = object->Add<LayoutGroup>();
  group->direction = direction;
  group->spacing = {spacing, spacing};
  group->crossAlign = LayoutGroup::Align::Center;
  return object;
}

void AddText(SceneObject* parent, const std::string& words, float size) {
  SceneObject* object = SceneObject::Create("text", parent);
  Text* text = object->Add<Text>();
  text->SetFontSize(size);
  text->SetText(words);
  LayoutGroup::Fit(*object, true, true);
}

// 500 rows of a picture, two texts and a button with its label, all placed by layouts.
SceneObject* MakeList() {
  SceneObject* view = Place(&Stage::Pages(), {0, 0, 1080, 1700});
  view->SetClips(true);
  SceneObject* content = Line(view, LayoutGroup::Direction::Column, 10);
  content->Pin(0, 0, 0, NAN);
  // The height follows from the rows: 500 of 150 with 10 between them make 79,990.
  LayoutGroup::Fit(*content, false, true);
  for (int i = 0; i < 500; ++i) {
    SceneObject* row = Line(content, LayoutGroup::Direction::Row, 30);
    row->SetSize({1040, 150});
    SceneObject* picture = SceneObject::Create("picture", row);
    picture->SetSize({110, 110});
    picture->Add<Image>()->SetSprite(Dot());
    SceneObject* words = Line(row, LayoutGroup::Direction::Column, 6);
    words->SetGrow(1);
    LayoutGroup::Fit(*words, false, true);
    AddText(words, ChineseText(i * 3, 5), 42);
    AddText(words, ChineseText(i * 5, 8), 34);
    SceneObject* button = SceneObject::Create("button", row);
    button->SetSize({180, 90});
    button->Add<Image>()->SetRadius(45);
    AddText(button, "开始", 40);
  }
  return content;
}

void LongList(benchmark::State& state) {
  Scene scene;
  for (auto _ : state) {
    MakeList();
    Stage::Frame(0.016);
    state.PauseTiming();
    // Clearing the stage, and the frame after it, happen with the clock paused, so that each round
    // times the building and first frame of a new list.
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
  const Vec2 top = content->Offset();
  int frame = 0;
  for (auto _ : state) {
    // Moves on by 13 a frame and starts again after 70,000. With the view's 1,700 this reaches
    // 71,700, still short of the list's end, so the view is always full of rows.
    content->SetOffset(top + Vec2{0, static_cast<float>(++frame * 13 % 70000)});
    Stage::Frame(0.016);
  }
  state.counters["vertices"] = static_cast<double>(SceneRenderer::Update().Vertices().size());
}
BENCHMARK(Scroll)->Unit(benchmark::kMillisecond);

}  // namespace
