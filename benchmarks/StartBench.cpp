/*
 * Measures the time from starting a new process to its first finished frame, and the memory that
 * process took. Start runs this same program again with --first-frame, which leads main to
 * ShowFirstFrame. The child draws one frame and writes a byte to its output, which is a pipe to
 * the parent; the arrival of that byte stops the clock.
 */
#include <benchmark/benchmark.h>
#include <epoxy/gl.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>

#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/draw/SceneRenderer.h"
#include "engine/draw/Window.h"
#include "engine/scene/Stage.h"
#include "engine/text/Text.h"
#include "tests/engine/SystemFonts.h"

using namespace engine;

// What the new process does: a text, a picture and a button on the screen.
int ShowFirstFrame() {
  // Start looks the font up once and passes file and face on in the environment, so the search
  // isn't part of the child's time.
  FontLibrary::AddFile("Regular", std::getenv("TESSEL_FONT"),
                       std::atoi(std::getenv("TESSEL_FACE")));
  std::string why;
  if (!Window::Open({.offscreen = true}, why)) return 1;
  Stage::Open(Canvas::Size());
  SceneRenderer::Install();
  const auto add = [](float y, Vec2 size) {
    SceneObject* object = SceneObject::Create("object", &Stage::Pages());
    object->SetSize(size);
    object->SetOffset({0, y});
    return object;
  };
  add(300, {800, 100})->Add<Text>()->SetText("你好，Tessel");
  Picture picture(64, 64);
  add(0, {200, 200})->Add<Image>()->SetPicture(picture);
  SceneObject* button = add(-300, {600, 136});
  button->Add<Image>()->SetRadius(68);
  button->Get<Image>()->SetColor({0.3f, 0.36f, 1, 1});
  SceneObject* label = SceneObject::Create("label", button);
  label->Fill();
  label->Add<Text>()->SetText("开始");
  Stage::Frame(0.016);
  glFinish();
  if (write(STDOUT_FILENO, "x", 1) != 1) return 1;
  // Leaves at once, without destructors or exit handlers, since the parent waits for this process
  // to end.
  _exit(0);
}

namespace {

void Start(benchmark::State& state) {
  const SystemFont font = FindSystemFont("Noto Sans CJK SC");
  if (font.file.empty()) return state.SkipWithError("no font");
  setenv("TESSEL_FONT", font.file.c_str(), 1);
  setenv("TESSEL_FACE", std::to_string(font.face).c_str(), 1);

  double memory = 0;
  for (auto _ : state) {
    const auto begin = std::chrono::steady_clock::now();
    int ends[2];
    if (pipe(ends) != 0) return state.SkipWithError("no pipe");
    // The parent stands still until the child calls execl or _exit, and shares its memory until
    // then, so the child does as little as possible here.
    const pid_t child = vfork();
    if (child == 0) {
      dup2(ends[1], STDOUT_FILENO);
      execl("/proc/self/exe", "tessel-bench", "--first-frame", nullptr);
      _exit(1);
    }
    // With this end open in the parent, the read below would never see the end of the pipe and
    // would hang if the child died without writing.
    close(ends[1]);
    char mark = 0;
    const bool shown = ::read(ends[0], &mark, 1) == 1;
    const std::chrono::duration<double> time = std::chrono::steady_clock::now() - begin;
    state.SetIterationTime(time.count());
    close(ends[0]);
    rusage used{};
    wait4(child, nullptr, 0, &used);
    // Linux gives the peak in KiB. The value of the last round is the one reported.
    memory = static_cast<double>(used.ru_maxrss) / 1024;
    if (!shown) return state.SkipWithError("nothing was shown");
  }
  state.counters["MiB"] = memory;
}
BENCHMARK(Start)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(20);

}  // namespace
