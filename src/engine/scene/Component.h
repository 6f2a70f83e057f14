#pragma once
#include <string>

#include "engine/scene/Event.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Type.h"

namespace engine {

class SceneObject;
struct PointerEvent;

// Behaviour of a scene object. A subclass overrides the hooks that it needs; an inactive object
// runs none. What a hook throws is logged, and the other components go on.
class Component : public Object {
 public:
  using Self = Component;
  using Super = Object;
  static const TypeInfo typeInfo;
  const TypeInfo& Type() const override { return typeInfo; }

  // Inside instantiation, or at the first activation.
  virtual void OnWake() {}
  // Every change, also through a parent or `SetEnabled`.
  virtual void OnEnable() {}
  virtual void OnDisable() {}
  // Once, before the first frame, after the creator could set fields.
  virtual void OnStart() {}
  virtual void OnFrame() {}
  virtual void OnFixedStep() {}
  // Before the routines that are due: animations and tweens.
  virtual void OnAnimate() {}
  // The app lost or regained the focus (a phone's background, a minimised window).
  virtual void OnFocus(bool) {}
  virtual void OnDestroy() {}
  // A template or a script has written exposed fields.
  virtual void Changed() {}
  // Takes over the exposed fields of another component of the same class; a class that keeps more
  // than its fields tell adds that here.
  virtual void CopyFrom(const Component& other);
  // A finger did something here; see input/Pointer.h. `Handles` names the kinds that this component
  // takes; the front object with such a component gets the event.
  virtual unsigned Handles() const { return 0; }
  virtual void OnPointer(PointerEvent&) {}
  // A box on this object has begun or ceased to overlap another's (input/Overlap.h).
  virtual void OnOverlapEnter(SceneObject&) {}
  virtual void OnOverlapExit(SceneObject&) {}
  // The size that the content wants, for layouts and for sizes left out of a template. Negative:
  // none. The height may depend on a given width.
  virtual float PreferredWidth() { return -1; }
  virtual float PreferredHeight(float width) { return -1; }
  // Either of them, 0 being the width; none when asking fails.
  float AskPreferred(int axis, float width);

  SceneObject& Host() const { return *host_; }
  bool IsEnabled() const { return enabled_; }
  void SetEnabled(bool enabled);
  // Enabled, and its object active in the tree.
  bool IsRunning() const { return running_; }
  // Removes this component alone.
  void Destroy();

  // Runs a routine on this component's object.
  Routine Start(Routine routine);

  // Shorthands for what is asked of the object all the time.
  template <class T>
  T* Get() const;
  template <class T>
  T* Find(std::string_view path) const;
  template <class T>
  T& Need(std::string_view path) const;
  SceneObject* Find(std::string_view path) const;
  const std::string& Name() const;
  void SetActive(bool active);
  bool IsActive() const;

 private:
  friend class SceneObject;
  friend class Stage;
  static const Member exposed_[];
  SceneObject* host_ = nullptr;
  bool enabled_ = true, running_ = false, awake_ = false, started_ = false, destroyed_ = false;
};

}  // namespace engine

#include "engine/scene/SceneObject.h"
