/*
 * Runs the app's single object tree: builds the root and its layers, drives a frame, settles
 * layouts and frees what was destroyed. Nearly everything lives in one file-level `state`, which
 * `Close` swaps for a fresh one. Components queue up through `WillStart` and layouts through
 * `WillArrange`; `Frame` works off both queues before it draws. Destroyed things are only buried
 * at first. Their memory goes at the end of the frame, so plain pointers in the queues and hook
 * lists hold until then.
 */
#include "engine/scene/Stage.h"

#include <cstring>

#include "engine/Clock.h"
#include "engine/scene/Layout.h"
#include "engine/services/Log.h"

namespace engine {
namespace {

constexpr float kFixedStep = 0.02f;  // 50 a second
// In seconds: the usual frame, that of a still screen, and how long a screen must be still for it.
constexpr double kFrame = 1.0 / 60, kStillFrame = 0.05, kStillAfter = 0.5;

// All that belongs to one opened stage.
struct StageState {
  SceneObject *root = nullptr, *lasting = nullptr, *pages = nullptr, *overlays = nullptr,
              *tips = nullptr;
  Stage::Changes changes;
  std::vector<Component*> unstarted;
  std::vector<Layout*> waiting;
  Layout* arranging = nullptr;
  std::vector<std::unique_ptr<SceneObject>> deadObjects;
  std::vector<std::unique_ptr<Component>> deadComponents;
  // Components with that hook, in tree order; right while `listed` is true.
  std::vector<Component*> frame, fixed, animate;
  bool listed = false;
  float fixedTime = 0;
  double changedAt = 0;  // the last time that something was drawn
  bool inFrame = false, closing = false;
};
StageState state;
Stage::Steps steps;

// Lists an object's components before those of its children, so parents get their hooks first.
// Nothing below an inactive child is listed.
void List(const SceneObject& object) {
  for (const auto& component : object.Components()) {
    if (!component->IsRunning()) continue;
    const unsigned hooks = component->Type().hooks;
    if (hooks & kOnFrame) state.frame.push_back(component.get());
    if (hooks & kOnFixedStep) state.fixed.push_back(component.get());
    if (hooks & kOnAnimate) state.animate.push_back(component.get());
  }
  for (int i = 0; i < object.ChildCount(); ++i)
    if (object.Child(i)->IsActive()) List(*object.Child(i));
}

size_t Depth(const SceneObject& object) {
  size_t depth = 0;
  for (const SceneObject* above = object.Parent(); above; above = above->Parent()) ++depth;
  return depth;
}

}  // namespace

EXPOSE_RECORD(Stage, CanvasSize, Pages, Overlays, Tips)

bool Stage::layoutsWait_ = false;

void Stage::Open(Vec2 canvasSize) {
  if (state.root) throw std::logic_error("the stage is open");
  state.root = SceneObject::Create("Stage");
  state.root->SetPivot({0, 0});
  state.root->SetExtraSize(canvasSize);
  state.root->UpdateActive();
  const auto layer = [](const char* name) {
    SceneObject* object = SceneObject::Create(name, state.root);
    object->Fill();
    return object;
  };
  state.lasting = layer("Lasting");
  state.pages = layer("Pages");
  state.overlays = layer("Overlays");
  state.tips = layer("Tips");
}

void Stage::Close() {
  if (!state.root) return;
  if (state.inFrame) throw std::logic_error("the stage can't close inside a frame");
  state.closing = true;
  // Managers go last: panels may still tell them that they close.
  for (SceneObject* layer : {state.tips, state.overlays, state.pages, state.root}) layer->Destroy();
  Routines::EndAll();
  layoutsWait_ = false;
  // The state is fresh before the destructors run: what they bury goes into new vectors, not into
  // the one being cleared.
  StageState old = std::exchange(state, StageState{});
  old.deadComponents.clear();
  old.deadObjects.clear();
}

bool Stage::IsOpen() { return state.root != nullptr; }
SceneObject& Stage::Root() { return *state.root; }
SceneObject& Stage::Pages() { return *state.pages; }
SceneObject& Stage::Overlays() { return *state.overlays; }
SceneObject& Stage::Tips() { return *state.tips; }
SceneObject& Stage::Lasting() { return *state.lasting; }
Vec2 Stage::CanvasSize() { return state.root->Size(); }
Stage::Steps& Stage::Outside() { return steps; }
Stage::Changes& Stage::Drawing() { return state.changes; }
bool Stage::IsRoot(const SceneObject& object) { return &object == state.root; }
bool Stage::IsLayer(const SceneObject& object) {
  if (state.closing) return false;
  for (const SceneObject* layer :
       {state.root, state.lasting, state.pages, state.overlays, state.tips})
    if (&object == layer) return true;
  return false;
}

// A manager is found by its object's name, so two manager classes can't share one `type.name`.
Component* Stage::FindManager(const TypeInfo& type) {
  if (!state.lasting) throw std::logic_error(std::string(type.name) + " is asked for too early");
  SceneObject* object = state.lasting->Find(type.name);
  return object ? object->Get(type) : nullptr;
}

Component& Stage::MakeManager(const TypeInfo& type) {
  return *SceneObject::Create(type.name, state.lasting)->Add(type);
}

// Has to be called whenever something enters or leaves the tree or becomes active: the hook lists
// hold plain pointers, and `FreeDestroyed` does not sweep them.
void Stage::TreeChanged() {
  state.listed = false;
  state.changes.any = state.changes.structure = true;
}

void Stage::WillStart(Component& component) { state.unstarted.push_back(&component); }

void Stage::StartNew() {
  // What `OnStart` creates starts in this round, too.
  for (size_t i = 0; i < state.unstarted.size(); ++i) {
    // Taken by index, since `OnStart` may append to the vector and move its storage.
    Component* component = state.unstarted[i];
    if (component->started_ || !component->running_) continue;
    // Set before the call: an `OnStart` that throws is not tried again, and the component still
    // gets its frame hooks.
    component->started_ = true;
    try {
      component->OnStart();
    } catch (...) {
      ReportException(component, "OnStart");
    }
  }
  state.unstarted.clear();
}

void Stage::Run(Hooks hook) {
  if (!state.listed) {
    state.frame.clear();
    state.fixed.clear();
    state.animate.clear();
    List(*state.root);
    state.listed = true;
  }
  // The list stands still while it is walked: it is made anew only here, and memory is freed later.
  const auto& list = hook == kOnFrame       ? state.frame
                     : hook == kOnFixedStep ? state.fixed
                                            : state.animate;
  for (Component* component : list) {
    // An earlier hook in this walk may have stopped the component, and a new one has to wait for
    // `StartNew`.
    if (!component->running_ || !component->started_) continue;
    try {
      if (hook == kOnFrame)
        component->OnFrame();
      else if (hook == kOnFixedStep)
        component->OnFixedStep();
      else
        component->OnAnimate();
    } catch (...) {
      ReportException(component, "frame hook");
    }
  }
}

void Stage::TellFocus(bool focused) {
  // Collected first and called later, because a handler may change the tree. Unlike `List`, the
  // walk enters inactive children as well.
  std::vector<Component*> all;
  const auto collect = [&all](const auto& again, const SceneObject& object) -> void {
    for (const auto& component : object.Components())
      if (component->Type().hooks & kOnFocus) all.push_back(component.get());
    for (const auto& child : object.children_) again(again, *child);
  };
  collect(collect, *state.root);
  for (Component* component : all) {
    if (!component->IsRunning()) continue;
    try {
      component->OnFocus(focused);
    } catch (...) {
      ReportException(component, "OnFocus");
    }
  }
}

void Stage::Frame(double seconds) {
  state.inFrame = true;
  // Resets `inFrame` even when a step throws; otherwise `Close` would keep refusing.
  const std::unique_ptr<bool, void (*)(bool*)> end(&state.inFrame, [](bool* in) { *in = false; });
  Clock::Advance(seconds);
  if (steps.input) steps.input();
  if (steps.jobs) steps.jobs();
  StartNew();
  // Uses up time in whole steps and carries the rest over: from zero, 0.05 seconds give two steps
  // and leave about 0.01.
  for (state.fixedTime += Clock::Delta(); state.fixedTime >= kFixedStep;
       state.fixedTime -= kFixedStep) {
    Run(kOnFixedStep);
    if (steps.overlaps) steps.overlaps();
  }
  Run(kOnFrame);
  // Movements first: what a routine sets then stands, also where a movement has just ended.
  Run(kOnAnimate);
  Routines::RunDue();
  StartNew();
  SettleLayouts();
  // Read before drawing, since the draw step may clear the flag. `hidden` is reset so that an
  // earlier drawing's answer doesn't linger.
  const bool changed = state.changes.any;
  state.changes.hidden = false;
  if (changed && steps.draw) steps.draw();
  const bool shows = changed && !state.changes.hidden;
  // A hidden drawing doesn't count, so changes behind something else don't keep `Rest` at the fast
  // pace.
  if (shows) state.changedAt = Clock::RealTime();
  Routines::RunEndOfFrame();
  if (shows && steps.show) steps.show();
  FreeDestroyed();
}

double Stage::Rest() {
  if (Clock::RealTime() < state.changedAt + kStillAfter) return kFrame;
  // If the clock is wanted in 0.03 seconds, the wait is 0.03; for 2 it is 0.05, and for 0 it is
  // 1/60.
  return std::clamp(Clock::UntilWanted(), kFrame, kStillFrame);
}

// ---- Layouts ------------------------------------------------------------------------------------

void Stage::WillArrange(Layout& layout) {
  // What a layout changes on itself while it is arranged doesn't queue it again. One that waits
  // and has not been measured since has already told those above it, so the climb can end here.
  if (&layout == state.arranging || (layout.pending_ && !layout.measured_)) return;
  layout.measured_ = false;
  if (!std::exchange(layout.pending_, true)) state.waiting.push_back(&layout);
  layoutsWait_ = true;
  if (Layout* above = layout.Above()) WillArrange(*above);
}

void Stage::ArrangeWaiting() {
  if (state.arranging) return;  // a layout reads sizes as they stand
  std::vector<std::vector<Layout*>> levels;
  // What an arranged object changes below it follows in the same round. Changes above or beside it
  // take another one; those that never settle are left as they are.
  for (int round = 0; round < 20 && !state.waiting.empty(); ++round) {
    std::vector<Layout*> later;
    // Spreads newly queued layouts by depth: from `from` on they join this round, shallower ones
    // wait for the next. After one at depth 3 the call is `sort(4)`, so a change at depth 5 is
    // still done now, one at depth 2 is not.
    const auto sort = [&](size_t from) {
      for (Layout* layout : std::exchange(state.waiting, {})) {
        if (!layout->IsAlive()) continue;
        const size_t depth = Depth(layout->Host());
        if (depth >= levels.size()) levels.resize(depth + 1);
        (depth < from ? later : levels[depth]).push_back(layout);
      }
    };
    sort(0);
    for (size_t depth = 0; depth < levels.size(); ++depth) {
      // Moved out of `levels` first, because `sort` may resize that vector while this loop runs.
      for (Layout* layout : std::exchange(levels[depth], {})) {
        layout->pending_ = false;
        if (!layout->IsAlive()) continue;
        state.arranging = layout;
        try {
          layout->Arrange();
        } catch (...) {
          ReportException(layout, "Arrange");
        }
        state.arranging = nullptr;
        if (!state.waiting.empty()) sort(depth + 1);
      }
    }
    state.waiting = std::move(later);
  }
  // Entries are left here only after 20 rounds. Clearing `pending_` lets a later change queue them
  // again.
  for (Layout* layout : std::exchange(state.waiting, {})) {
    layout->pending_ = false;
    if (layout->IsAlive()) Log::WarnOnce("A layout never settles: " + layout->Host().Path());
  }
  layoutsWait_ = false;
}

// ---- Destroyed things ---------------------------------------------------------------------------

void Stage::Bury(std::unique_ptr<SceneObject> object) {
  state.deadObjects.push_back(std::move(object));
}
void Stage::Bury(std::unique_ptr<Component> component) {
  state.deadComponents.push_back(std::move(component));
}

void Stage::FreeDestroyed() {
  if (state.deadObjects.empty() && state.deadComponents.empty()) return;
  Routines::EndOrphans();  // what they hold may still use their owners
  // Destructors may destroy more.
  const auto components = std::exchange(state.deadComponents, {});
  const auto objects = std::exchange(state.deadObjects, {});
  // What was put below a destroyed object goes with it.
  for (const auto& object : objects) object->CallDestroyHooks();
  // A loop of its own, so that the destroy hooks of the whole batch run before any of its objects
  // ends its life.
  for (const auto& object : objects) object->EndLives();
  const auto isGone = [](const Object* object) { return !object->IsAlive(); };
  // These vectors hold plain pointers, so they are swept before `objects` and `components` free
  // the memory on return.
  std::erase_if(state.changes.moved, isGone);
  std::erase_if(state.unstarted, isGone);
  std::erase_if(state.waiting, isGone);
}

}  // namespace engine
