/*
 * Measures how long a panel takes to open and reach the screen, once with the styles loaded anew
 * before each opening and once without. The setup brings up a window, a stage and the login page
 * on a temporary data folder without network. The loop then closes the open panel with the clock
 * paused and times the next opening.
 */
#include <benchmark/benchmark.h>
#include <epoxy/gl.h>
#include <stdlib.h>

#include "engine/Clock.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/SceneRenderer.h"
#include "engine/draw/Window.h"
#include "engine/services/Files.h"
#include "engine/services/Web.h"
#include "engine/template/Template.h"
#include "foundation/EternalGameObject.h"
#include "foundation/MultilingualManager.h"
#include "ui/NodeManager.h"
#include "ui/PageManager.h"

namespace {

// Opens a panel of the app, from its bundles to its pixels, with the common sheets at hand as in
// the app; or the same one again.
void OpenPanel(benchmark::State& state, bool isFirst) {
  std::string why, folder = "/tmp/tessel-bench-XXXXXX";
  if (!mkdtemp(folder.data())) return state.SkipWithError("no folder");
  Files::SetDataFolder(folder);
  if (!Window::Open({1080, 1920, true}, why)) return state.SkipWithError(why.c_str());
  Clock::UseSteps(0);
  Web::SetNetwork(false);
  EternalGameObject::isDebugLog = false;
  Stage::Open(Canvas::Size());
  SceneRenderer::Install();
  EternalGameObject::Instance();
  MultilingualManager::LoadLanguageConfig();
  BundleManager& bundles = BundleManager::Instance();
  // Held until the function returns, so the loop doesn't pay for loading these sheets.
  std::vector<BundleRef> sheets;
  for (const char* sheet : {"Background", "Basicsprite", "Button", "OtherSprite", "Icon"})
    sheets.push_back(bundles.GetSpriteBundle(std::string("Common/") + sheet, "CommonResources"));
  PageManager::Instance().OpenPage("LoginPage");
  const auto open = [] {
    Node* node = NodeManager::OpenNode("PhoneRegistSelfInfoNode", "UIResources/Node", false);
    Stage::Frame(0.016);
    glFinish();
    return node;
  };
  // Opened once before the loop: this finds out whether the panel can be made at all, and leaves
  // one for the first round to destroy.
  if (!open()) return state.SkipWithError("no panel; were the bundles packed?");
  for (auto _ : state) {
    state.PauseTiming();
    NodeManager::currentNode->Host().Destroy();
    // The sole difference between the two benchmarks, and done while the clock is paused.
    if (isFirst) Template::LoadStyles(bundles.GetBundleFile("Style"));
    // Lets the stage and the driver finish with the old panel, so that none of this runs into the
    // timed opening.
    Stage::Frame(0.016);
    glFinish();
    state.ResumeTiming();
    open();
  }
  Stage::Close();
  Files::Delete(folder);
}
BENCHMARK_CAPTURE(OpenPanel, first, true)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(OpenPanel, again, false)->Unit(benchmark::kMillisecond);

}  // namespace
