/*
 * Measures how fast objects are made from templates: many small rows, and one panel of 100 objects
 * with its source already known or read anew. All three benchmarks go through Make, which takes
 * the time by hand around the creation loop, so that destroying the objects and running the frame
 * stay out of it.
 */
#include <benchmark/benchmark.h>

#include <chrono>

#include "engine/Clock.h"
#include "engine/scene/Stage.h"
#include "engine/template/Assets.h"

using namespace engine;

namespace {

// Makes `count` objects from a template, over and over; only the making counts.
void Make(benchmark::State& state, const std::string& source, int count, bool isFirst = false) {
  Clock::UseSteps(0);
  Stage::Open({1080, 1920});
  // Answers each name with the same source and holds it by reference, so it must be taken out
  // again before Make returns.
  Assets::Current().templateSource = [&](std::string_view) { return source; };
  // One object made in advance has the source read before the loop; with isFirst, ForgetAll undoes
  // this in each round.
  Template::Create("Part", &Stage::Pages())->Destroy();
  for (auto _ : state) {
    if (isFirst) Template::ForgetAll();
    SceneObject* list = SceneObject::Create("list", &Stage::Pages());
    const auto start = std::chrono::steady_clock::now();
    for (int i = 0; i < count; ++i) Template::Create("Part", list);
    const std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
    state.SetIterationTime(time.count());
    list->Destroy();
    Stage::Frame(0.016);
  }
  Template::ForgetAll();
  Assets::Current() = {};
  Stage::Close();
}

const std::string kRow = R"(
  <Image size="968 160" color="#FFFFFF" radius="40">
    <With><Button/></With>
    <Image name="picture" left="24"/>
    <Text name="title" left="160" top="24" text="记忆训练" fontSize="42"/>
    <Text name="second" left="160" bottom="24" text="今天还有三个" fontSize="34"/>
  </Image>)";

void TemplateRows(benchmark::State& state) { Make(state, kRow, 500); }
BENCHMARK(TemplateRows)->Unit(benchmark::kMillisecond)->UseManualTime();

// 100 objects: once the source is known, and with reading it.
const std::string kPanel = [] {
  std::string panel = "<Group>";
  // Each row is an image with a picture and two texts, four objects, so 25 rows make the 100.
  for (int i = 0; i < 25; ++i) panel += kRow;
  return panel + "</Group>";
}();
void TemplatePanel(benchmark::State& state) { Make(state, kPanel, 1); }
BENCHMARK(TemplatePanel)->Unit(benchmark::kMillisecond)->UseManualTime();
void TemplatePanelFirst(benchmark::State& state) { Make(state, kPanel, 1, true); }
BENCHMARK(TemplatePanelFirst)->Unit(benchmark::kMillisecond)->UseManualTime();

}  // namespace
