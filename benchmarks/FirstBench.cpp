#include <benchmark/benchmark.h>
#include <epoxy/gl.h>
#include <stdlib.h>

#include <algorithm>
#include <chrono>

#include "app/App.h"
#include "engine/draw/SceneRenderer.h"
#include "engine/services/Files.h"
#include "engine/services/Web.h"
#include "foundation/EternalGameObject.h"
#include "game/play/SingleGameManager.h"
#include "tools/play/Games.h"

namespace {

// How long a frame stands still for pictures that nobody has shown yet: the slowest drawing until
// `isThere`, on the wall, since they are read on other threads.
template <class Condition>
double SlowestDrawing(Condition isThere) {
  double slowest = 0;
  Stage::Outside().draw = [&slowest] {
    const auto begin = std::chrono::steady_clock::now();
    SceneRenderer::Draw();
    const std::chrono::duration<double> time = std::chrono::steady_clock::now() - begin;
    slowest = std::max(slowest, time.count());
    glFinish();
  };
  for (int after = 0; after < 10; after += isThere()) App::Frame(0.016);
  return slowest;
}

// The first pictures of the app, or those of a game that is opened in it.
void FirstPicture(benchmark::State& state, int game) {
  for (auto _ : state) {
    std::string why, folder = "/tmp/tessel-bench-XXXXXX";
    if (!mkdtemp(folder.data())) return state.SkipWithError("no folder");
    Clock::UseSteps(0);
    Web::SetNetwork(false);
    EternalGameObject::isDebugLog = false;
    if (!App::Open({.dataFolder = folder, .width = 1080, .height = 1920, .offscreen = true}, why))
      return state.SkipWithError(why.c_str());
    double slowest = SlowestDrawing([] { return true; });
    if (game) {
      if (!Games::Start(game, 1, wire::CHALLENGE)) return state.SkipWithError("no such game");
      slowest = SlowestDrawing([] { return SingleGameManager::Instance().currentGame->IsOpen(); });
    }
    state.SetIterationTime(slowest);
    App::Close();
    EternalGameObject::whenStarted = nullptr;  // the next stage has no such app
    Files::Delete(folder);
  }
}
BENCHMARK_CAPTURE(FirstPicture, app, 0)->Unit(benchmark::kMillisecond)->UseManualTime();
BENCHMARK_CAPTURE(FirstPicture, game43, 43)->Unit(benchmark::kMillisecond)->UseManualTime();

}  // namespace
