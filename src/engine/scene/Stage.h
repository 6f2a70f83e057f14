#pragma once
#include <functional>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace engine {

// The one scene of the app: its layers, its managers, and the order of a frame.
class Stage {
  RECORD(Stage)

  // Makes the layers. The world's origin is the lower left corner of the canvas.
  static void Open(Vec2 canvasSize);
  // Destroys everything, managers included, so that one process can open it again.
  static void Close();
  static bool IsOpen();

  static SceneObject& Root();
  static SceneObject& Pages();     // pages and their panels
  static SceneObject& Overlays();  // above the pages
  static SceneObject& Tips();      // above all; left out of pictures on request
  static SceneObject& Lasting();   // managers and whatever must outlive pages
  static Vec2 CanvasSize();

  // The one object of a manager's class, named after it; made at first use, gone at `Close`.
  template <class T>
  static T& Manager() {
    if (Component* found = FindManager(T::typeInfo)) return static_cast<T&>(*found);
    return static_cast<T&>(MakeManager(T::typeInfo));
  }

  // One frame. `seconds` counts only in a stepped run.
  static void Frame(double seconds = 0);
  // How long the loop may wait from the beginning of this frame to that of the next one. A screen
  // on which nothing has changed for a while gets few.
  static double Rest();
  // What the frame calls for the parts of the engine that lie outside the scene.
  struct Steps {
    std::function<void()> input;     // key and pointer events, in arrival order
    std::function<void()> jobs;      // what other threads have posted
    std::function<void()> overlaps;  // after each fixed step
    std::function<void()> draw;      // only when something changed
    std::function<void()> show;      // the drawn picture
  };
  static Steps& Outside();
  static void TellFocus(bool focused);

  // Runs the layouts that wait; whoever reads a place or a size has it done.
  static void SettleLayouts() {
    if (layoutsWait_) ArrangeWaiting();
  }

  // ---- For the renderer
  struct Changes {
    bool any = true;
    // The set of visible objects or their order has changed: the draw list is built anew.
    bool structure = true;
    // Objects whose place, size, colour or content has changed since the last drawing.
    std::vector<SceneObject*> moved;
    // The window needs its picture anew, whatever has changed in the scene.
    bool asked = true;
    // Set while drawing: all changes lie behind something else, and the window stays as it is.
    bool hidden = false;
  };
  static Changes& Drawing();
  static void RequestDrawing() { Drawing().any = Drawing().asked = true; }

 private:
  friend class Component;
  friend class Layout;
  friend class SceneObject;

  static Component* FindManager(const TypeInfo& type);
  static Component& MakeManager(const TypeInfo& type);
  static bool IsRoot(const SceneObject& object);
  // The root or one of its layers, while the stage is open.
  static bool IsLayer(const SceneObject& object);
  static void TreeChanged();
  static void WillStart(Component& component);
  static void WillArrange(Layout& layout);
  static void ArrangeWaiting();
  static void Bury(std::unique_ptr<SceneObject> object);
  static void Bury(std::unique_ptr<Component> component);
  static void Run(Hooks hook);
  static void StartNew();
  static void FreeDestroyed();

  static bool layoutsWait_;
};

// The manager's accessor: `static AudioManager& Instance();`
#define MANAGER(Class) \
  static Class& Instance() { return engine::Stage::Manager<Class>(); }

}  // namespace engine
