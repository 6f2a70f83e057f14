#include <benchmark/benchmark.h>
#include <stdlib.h>

#include "engine/draw/Canvas.h"
#include "engine/draw/SceneRenderer.h"
#include "engine/services/Files.h"
#include "engine/services/Web.h"
#include "foundation/EternalGameObject.h"
#include "foundation/MultilingualManager.h"
#include "game/play/SingleGameManager.h"
#include "tools/play/Games.h"
#include "ui/PageManager.h"

namespace {

// A frame in the middle of a round in a game's last level, up to the finished draw list.
void GameFrame(benchmark::State& state, int game) {
  std::string folder = "/tmp/tessel-bench-XXXXXX";
  if (!mkdtemp(folder.data())) return state.SkipWithError("no folder");
  Files::SetDataFolder(folder);
  EternalGameObject::isDebugLog = false;
  Clock::UseSteps(0);
  Web::SetNetwork(false);  // hours pass in a second, and each wants its requests
  Stage::Open(Canvas::Size());
  Stage::Outside().draw = [] { SceneRenderer::Update(); };
  BundleManager::Instance().LoadFace();
  MultilingualManager::LoadLanguageConfig();
  PageManager::Instance().OpenPage("LoginPage");

  if (!Games::Start(game, Games::Levels(game, wire::CHALLENGE), wire::CHALLENGE))
    return state.SkipWithError("the game doesn't start; were the bundles packed?");
  while (!SingleGameManager::Instance().currentGame->IsOpen()) Stage::Frame(0.016);
  for (int i = 0; i < 60; ++i) Stage::Frame(0.016);
  SingleGameManager::Instance().singleGameRootNode->SetClock(false);  // for as long as it takes
  for (auto _ : state) Stage::Frame(0.016);
  Stage::Close();
  Stage::Outside() = {};
  Files::Delete(folder);
}

const bool registered = [] {
  for (const int game : Games::All())
    benchmark::RegisterBenchmark(("GameFrame/" + std::to_string(game)).c_str(), GameFrame, game)
        ->Unit(benchmark::kMicrosecond);
  return true;
}();

}  // namespace
