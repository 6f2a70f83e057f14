/*
 * Runs a scene whose components change it at random from inside their own hooks, and checks that
 * each still hears its hooks in a valid order. Each seed opens a stage, then for 30 frames sends
 * random pointer input, runs the frame and draws. Hooks and routines check their flags and then
 * call Act, which may move, copy, switch off or destroy any object, their own included. The random
 * source, the object list and the budget are shared by all components, so a seed fixes the whole
 * run.
 */
#include <gtest/gtest.h>

#include "engine/Clock.h"
#include "engine/Random.h"
#include "engine/controls/LayoutGroup.h"
#include "engine/draw/Image.h"
#include "engine/draw/SceneRenderer.h"
#include "engine/input/Pointer.h"
#include "engine/scene/Stage.h"

namespace engine {
namespace {

// Whatever its hooks and routines do to the scene, each component hears them in the right order.
class Restless : public Component {
  COMPONENT(Restless, Component)
 public:
  static inline Random random{0};
  static inline int budget = 0;  // for this frame
  // References turn null when their object is destroyed; Any sweeps those out before it picks.
  static inline std::vector<Ref<SceneObject>> objects;

  static Restless* Make(SceneObject* parent) {
    SceneObject* object = SceneObject::Create("object", parent);
    objects.emplace_back(object);
    object->Add<Image>();
    if (random.Range(0, 2)) object->Add<LayoutGroup>()->direction = LayoutGroup::Direction::Row;
    // Comes last, because adding the component can run OnWake and OnEnable at once, and those may
    // already change or destroy this object.
    return object->Add<Restless>();
  }
  static SceneObject& Any() {
    std::erase(objects, nullptr);
    return objects.empty() ? Make(&Stage::Pages())->Host() : *random.Pick(objects);
  }

  void OnWake() override {
    Expect(!awake_, "OnWake");
    // The flag changes before Act, here and in the hooks below, because Act can switch this very
    // component on or off and so call another hook from within this one.
    awake_ = true;
    Act();
  }
  void OnEnable() override {
    Expect(awake_ && !on_, "OnEnable");
    on_ = true;
    Act();
  }
  void OnStart() override {
    Expect(on_ && !started_, "OnStart");
    started_ = true;
    Act();
  }
  void OnFixedStep() override { OnFrame(); }
  void OnAnimate() override { OnFrame(); }
  void OnFrame() override {
    Expect(on_ && started_, "OnFrame");
    Act();
  }
  void OnFocus(bool) override {
    Expect(on_, "OnFocus");
    Act();
  }
  unsigned Handles() const override { return kAllPointer | kTouch | kPinch; }
  void OnPointer(PointerEvent& event) override {
    Expect(on_, "OnPointer");
    if (random.Range(0, 4) == 0) event.refused = true;
    if (random.Range(0, 8) == 0) Pointers::TakeDrag(event.finger, Any());
    Act();
  }
  void OnDisable() override {
    Expect(on_, "OnDisable");
    on_ = false;
    Act();
  }
  void OnDestroy() override {
    Expect(awake_ && !on_, "OnDestroy");
    Act();
    // Set after Act, so that from here on any further hook fails its check.
    gone_ = true;
  }

  // Compares what the hooks have told with what the engine says, once a frame has settled.
  void Check() { EXPECT_EQ(on_, IsEnabled() && Host().IsActive()); }

 private:
  // Uses its owner when it ends, as any local object may.
  struct Guard {
    Restless& owner;
    // The write is the point: it touches the owner when the routine's locals are destroyed, so the
    // owner's memory must still be there.
    ~Guard() { ++owner.rounds_; }
  };
  Routine Wander(Ref<Restless> other) {
    const Guard guard{*this};
    for (int i = 0; i < 3; ++i) {
      Act();
      co_await (random.Range(0, 2) ? NextFrame() : EndOfFrame());
      // Awaiting its own last_ could mean waiting for itself. Waiting for others is welcome, even
      // when they wait for each other in turn.
      if (other && other != this) co_await other->last_;
      // Acts from inside a condition, while the engine is asking it.
      co_await Until([this] { return Act(), true; });
    }
  }

  void Expect(bool right, const char* hook) {
    EXPECT_TRUE(right && !gone_) << hook << " of one that is " << awake_ << on_ << started_
                                 << gone_;
  }
  void Act() {
    // The budget falls with each call, even when nothing is done. Without it, an action that calls
    // hooks that act again might never come to an end.
    if (--budget < 0 || random.Range(0, 3) > 0) return;
    if (random.Range(0, 4) == 0) SceneRenderer::Update();  // as for a picture of the screen
    SceneObject& any = Any();
    switch (random.Range(0, 14)) {
      case 0:
        return any.SetActive(random.Range(0, 4) > 0);
      case 1:
        return SetActive(random.Range(0, 2) > 0);
      case 2:
        return SetEnabled(random.Range(0, 3) > 0);
      case 3:
        // Moving an object into its own branch would make a ring, so such a pair is skipped.
        if (SceneObject& to = Any(); !to.IsInside(any)) any.SetParent(&to, random.Range(0, 2) > 0);
        return;
      case 4:
        if (!any.IsInside(Host())) Host().SetParent(&any);
        return;
      case 5:
        return any.Destroy();
      case 6:
        // The page root is spared, as new objects are made below it.
        if (SceneObject* parent = Host().Parent(); parent && parent != &Stage::Pages())
          parent->Destroy();
        return;
      case 7:
        return Destroy();
      case 8:
        any.Add<Restless>();
        return;
      case 9:
        return Host().SetSiblingIndex(random.Range(0, 5));
      case 10:
        Make(random.Range(0, 2) ? &any : &Host());
        return;
      case 11:
        return any.SetPosition(Host().WorldPosition());
      case 12:
        // A copy brings its whole branch along, so the list is capped to keep the scene from
        // growing without end.
        if (objects.size() < 60) objects.emplace_back(any.Clone(&Any()));
        return;
      default:
        // Replaces the routine that others may be waiting for. An object without this component
        // gives an empty routine instead.
        last_ = any.Get<Restless>() ? Start(Wander(any.Get<Restless>())) : Routine();
    }
  }

  bool awake_ = false, on_ = false, started_ = false, gone_ = false;
  int rounds_ = 0;
  Routine last_;
};
EXPOSE(Restless)

TEST(RestlessSceneTest, HooksMayDoAnything) {
  Clock::UseSteps(0);
  // Stops after the first seed that fails, whose number the trace shows.
  for (uint64_t seed = 0; seed < 300 && !testing::Test::HasFailure(); ++seed) {
    SCOPED_TRACE(seed);
    Stage::Open({1080, 1920});
    Stage::Outside().input = Pointers::Dispatch;
    Restless::random.Seed(seed);
    Restless::objects.clear();
    for (int frame = 0; frame < 30; ++frame) {
      // Filled before the objects are made, since their first hooks already draw on it.
      Restless::budget = 300;
      while (Restless::objects.size() < 8) Restless::Make(&Stage::Pages());
      if (frame % 10 == 9) Stage::TellFocus(frame == 9);
      // Kinds come in no sensible order: a finger may go up without having gone down, or go down
      // twice.
      for (int i = 0; i < 4; ++i) {
        const int finger = Restless::random.Range(0, 3);
        const Vec2 place{Restless::random.Range(400.f, 700.f),
                         Restless::random.Range(800.f, 1100.f)};
        const int kind = Restless::random.Range(0, 9);
        if (kind < 2) Pointers::Down(finger, place);
        if (kind >= 2 && kind < 6) Pointers::Move(finger, place);
        if (kind == 6) Pointers::Up(finger, place);
        if (kind == 7) Pointers::Cancel(finger);
        if (kind == 8) Pointers::Wheel(place, {1, 1});
      }
      Stage::Frame(0.03);
      SceneRenderer::Update();
      for (Restless* one : Stage::Root().GetAllBelow<Restless>()) one->Check();
    }
    // Closing destroys what is left, and those hooks act too, so they get a fresh budget. The
    // outside and the pointers are reset afterwards, so that nothing carries over to the next
    // seed.
    Restless::budget = 300;
    Stage::Close();
    Stage::Outside() = {};
    Pointers::Reset();
  }
}

}  // namespace
}  // namespace engine
