/*
 * Measures setting a Chinese text from string to vertices, with empty font and glyph stores or
 * with filled ones. Both benchmarks use the same text and the same Set, so their difference is the
 * cost of opening the font and making the glyphs.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/ChineseText.h"
#include "engine/text/FontLibrary.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/TextLayout.h"
#include "tests/engine/SystemFonts.h"

using namespace engine;

namespace {

void Set(const std::string& text) {
  TextStyle style;
  style.font = FontLibrary::Find("Regular");
  style.size = 24;
  TextLayout layout;
  layout.Set(text, style);
  layout.Arrange({900, 2000});
  Shape shape;
  layout.Build(shape, 1);
  // Keeps the compiler from dropping work whose result nobody reads.
  benchmark::DoNotOptimize(shape.Vertices().data());
}

// 2,000 characters, 600 different ones, wrapped at 900 units. Cold: the font was never opened.
void ChineseTextCold(benchmark::State& state) {
  const std::string text = ChineseText(0, 2000);
  for (auto _ : state) {
    state.PauseTiming();
    GlyphAtlas::Clear();
    FontLibrary::Clear();
    AddSystemFont("Regular", "Noto Sans CJK SC");
    state.ResumeTiming();
    Set(text);
  }
}
BENCHMARK(ChineseTextCold)->Name("ChineseText/cold")->Unit(benchmark::kMillisecond);

void ChineseTextWarm(benchmark::State& state) {
  const std::string text = ChineseText(0, 2000);
  UseSystemFonts();
  // Sets the same text once outside the loop, so its glyphs are there before the clock starts.
  Set(text);
  for (auto _ : state) Set(text);
}
BENCHMARK(ChineseTextWarm)->Name("ChineseText/warm")->Unit(benchmark::kMillisecond);

}  // namespace
