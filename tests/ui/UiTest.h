/*
 * Gives UI tests a stage whose templates can be written in the test itself. SetUp starts the
 * stage, puts its own template lookup in front of the existing one and then opens a page; TearDown
 * stops the stage before it forgets the templates.
 */
#pragma once
#include <map>

#include "engine/template/Assets.h"
#include "foundation/EternalGameObject.h"
#include "tests/engine/StageTest.h"
#include "tests/engine/services/TempData.h"
#include "ui/NodeManager.h"
#include "ui/PageManager.h"

// An empty stage with one page. Templates come from `templates`, else from the bundles.
class UiTest : public engine::StageTest {
 protected:
  std::map<std::string, std::string, std::less<>> templates{
      {"UIResources/Page/TestPage", "<Page/>"}};
  std::vector<std::string> heard;

  void SetUp() override {
    EternalGameObject::isDebugLog = false;
    StageTest::SetUp();
    BundleManager::Instance().LoadFace();
    const auto packaged = Assets::Current().templateSource;
    // Looks the path up at every request, so a test may add to `templates` until it opens
    // something. The former source is kept as a copy, since this assignment replaces it.
    Assets::Current().templateSource = [this, packaged](std::string_view path) {
      const auto found = templates.find(path);
      return found == templates.end() ? packaged(path) : found->second;
    };
    PageManager::Instance().OpenPage("TestPage");
    Frames(1);
  }
  void TearDown() override {
    StageTest::TearDown();
    Template::ForgetAll();
  }

  const TempFolder data_;

  // Beside what lies in its middle.
  static void TapEdge(const SceneObject& object) {
    const Rect area = object.WorldRect();
    Tap({area.x + 20, area.Center().y});
  }
  Action Say(const std::string& what) {
    return Bind(&Stage::Lasting(), [this, what] { heard.push_back(what); });
  }
};

using Heard = std::vector<std::string>;
