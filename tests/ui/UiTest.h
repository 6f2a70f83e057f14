#pragma once
#include <gtest/gtest.h>

#include <map>

#include "engine/input/Pointer.h"
#include "engine/template/Assets.h"
#include "foundation/EternalGameObject.h"
#include "ui/NodeManager.h"
#include "ui/PageManager.h"

// An empty stage with one page. Templates come from `templates`, else from the bundles.
class UiTest : public testing::Test {
 protected:
  std::map<std::string, std::string, std::less<>> templates{
      {"UIResources/Page/TestPage", "<Page/>"}};
  std::vector<std::string> heard;

  void SetUp() override {
    EternalGameObject::isDebugLog = false;
    Clock::UseSteps(0);
    Stage::Open({1080, 1920});
    Stage::Outside().input = Pointers::Dispatch;
    BundleManager::Instance().LoadFace();
    const auto packaged = Assets::Current().templateSource;
    Assets::Current().templateSource = [this, packaged](std::string_view path) {
      const auto found = templates.find(path);
      return found == templates.end() ? packaged(path) : found->second;
    };
    PageManager::Instance().OpenPage("TestPage");
    Frames(1);
  }
  void TearDown() override {
    Stage::Outside() = {};
    Stage::Close();
    Template::ForgetAll();
    Pointers::Reset();
    Keys::Reset();
  }

  static void Frames(int count, double seconds = 0.02) {
    for (int i = 0; i < count; ++i) Stage::Frame(seconds);
  }
  static void Pass(double seconds) { Frames(static_cast<int>(seconds / 0.02 + 0.5)); }
  static void Tap(const SceneObject& object) { TapAt(object.WorldRect().Center()); }
  // Beside what lies in its middle.
  static void TapEdge(const SceneObject& object) {
    const Rect area = object.WorldRect();
    TapAt({area.x + 20, area.Center().y});
  }
  static void TapAt(Vec2 at) {
    Pointers::Down(0, at);
    Frames(1);
    Pointers::Up(0, at);
    Frames(1);
  }
  static void PressBack() {
    Keys::PressBack();
    Frames(1);
  }
  Action Say(const std::string& what) {
    return Bind(&Stage::Lasting(), [this, what] { heard.push_back(what); });
  }
};

using Heard = std::vector<std::string>;
