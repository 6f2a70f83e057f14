/*
 * Checks that an exception from one component's hook is logged and leaves the rest of the scene
 * drawn and clickable. For one hook after another, the test names the place that shall throw,
 * builds a button with the faulty picture and a green one in a row, runs frames and taps, then
 * compares the pixel, the clicks and the log.
 */
#include <algorithm>

#include "engine/controls/LayoutGroup.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/ImageMesh.h"
#include "engine/draw/SceneRenderer.h"
#include "engine/services/Log.h"
#include "tests/engine/Offscreen.h"
#include "tests/engine/StageTest.h"

namespace engine {
namespace {

// Throws wherever it is told to.
class Faulty : public ImageMesh {
  COMPONENT(Faulty, ImageMesh)
 public:
  // Shared by all instances, so the test can choose the throwing hook before the component exists.
  static inline std::string place;

  // The comma runs Check first and gives the value after it only if nothing was thrown.
  unsigned Handles() const override { return Check("Handles"), kWheel; }
  float PreferredWidth() override { return Check("preferred size"), 50; }
  float CornerRadius() const override { return Check("CornerRadius"), 10; }
  bool IsOpaqueAt(Vec2) override { return Check("IsOpaqueAt"), false; }
  Rect Bounds() override { return Check("Bounds"), Host().LocalRect(); }
  void BuildMesh(Mesh&) override { Check("Build"); }

 private:
  static void Check(const char* here) {
    if (place == here) throw std::runtime_error("on purpose");
  }
};
EXPOSE(Faulty)

class Clicked : public Component {
  COMPONENT(Clicked, Component)
 public:
  int times = 0;
  unsigned Handles() const override { return kClick; }
  void OnPointer(PointerEvent&) override { ++times; }
};
EXPOSE(Clicked)

class FaultyCodeTest : public StageTest {
 protected:
  void SetUp() override {
    // The test reads pixels back, so it needs a window before the stage is set up.
    NeedWindow();
    StageTest::SetUp();
    SceneRenderer::Install();
    Log::SetListener([this](Log::Level, std::string_view text) { log_.emplace_back(text); });
  }
  void TearDown() override {
    // The listener holds this fixture, so it has to go before the fixture does.
    Log::SetListener({});
    StageTest::TearDown();
  }
  static int Green(Vec2 at) { return SceneRenderer::Capture({at.x, at.y, 1, 1}).At(0, 0)[1]; }

  std::vector<std::string> log_;
};

// A row of a button with the faulty picture on it, and another picture behind that in the order.
TEST_F(FaultyCodeTest, EverythingElseGoesOn) {
  for (const std::string place :
       {"Build", "Bounds", "CornerRadius", "IsOpaqueAt", "Handles", "preferred size"}) {
    SCOPED_TRACE(place);
    Faulty::place = place;
    SceneObject* button = Box("button", {0, 0, 400, 200});
    auto* clicked = button->Add<Clicked>();
    button->Add<LayoutGroup>()->direction = LayoutGroup::Direction::Row;
    SceneObject* faulty = SceneObject::Create("faulty", button);
    faulty->SetSize({place == "preferred size" ? 0.f : 200.f, 200});
    faulty->SetTouchMode(Touch::Opaque);
    // Clipping, the opaque touch mode and the child give the engine occasion to call the various
    // hooks. A hook that was not called would leave the log empty and fail the test.
    faulty->SetClips(true);
    faulty->Add<Faulty>();
    SceneObject::Create("child", faulty);
    SceneObject* next = SceneObject::Create("next", button);
    next->SetSize({100, 200});
    next->Add<Image>()->SetColor({0, 1, 0, 1});

    log_.clear();
    Frames(3);
    // Normally the faulty picture fills 0 to 200 and the green one 200 to 300, with its middle at
    // 250. When the preferred size throws, the faulty one stays 0 wide and the green one lies at 0
    // to 100.
    const float x = place == "preferred size" ? 50 : 250;
    EXPECT_EQ(Green({x, 100}), 255);
    Tap({100, 100});
    Tap({x, 100});
    EXPECT_EQ(clicked->times, 2);
    ASSERT_FALSE(log_.empty());
    EXPECT_EQ(log_[0], "Pages/button/faulty Faulty: " + place + ": on purpose");
    if (place == "Build" || place == "Bounds") {
      for (int i = 0; i < 3; ++i) {
        // Turning the picture and adding a sibling changes the scene, so the faulty hook has
        // reason to be called again.
        faulty->SetAngle(static_cast<float>(i + 1));
        SceneObject::Create("more", button);
        Frames();
      }
      EXPECT_EQ(log_.size(), 1u) << "told once, not in every frame";
    }
    button->Destroy();
  }
}

}  // namespace
}  // namespace engine
