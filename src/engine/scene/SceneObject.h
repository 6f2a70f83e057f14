#pragma once
#include <cmath>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Geometry.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

namespace engine {

class Graphic;
class Layout;

// How an object takes part in hit tests: as the one around it does unless it says so itself, not at
// all, or only where it is opaque.
enum class Touch { Inherited, Normal, None, Opaque };

// A node of the scene: a name, a rectangle with its place, angles and scale, children in draw order
// (later ones in front) and components in the order in which they were added.
//
// The rectangle hangs on two anchors, given as parts of the parent's rectangle: where they coincide
// the object keeps its size, where they differ it stretches with the parent. All values are canvas
// units. Whatever is read is right at once, layouts included; nothing is computed before.
class SceneObject final : public Object {
 public:
  using Self = SceneObject;
  using Super = Object;
  static const TypeInfo typeInfo;
  const TypeInfo& Type() const override { return typeInfo; }

  // Without a parent the object is not part of the scene yet: its components wake once it is.
  static SceneObject* Create(std::string name, SceneObject* parent = nullptr);
  ~SceneObject() override;

  const std::string& Name() const { return name_; }
  void SetName(std::string name) { name_ = std::move(name); }
  // "PageLayer/LoginPage/btnLogin", for the log.
  std::string Path() const;

  // ---- Tree
  SceneObject* Parent() const { return parent_; }
  // Keeps the place on the screen, or the local place.
  void SetParent(SceneObject* parent, bool keepOnScreen = false);
  int ChildCount() const { return static_cast<int>(children_.size()); }
  SceneObject* Child(int index) const { return children_.at(static_cast<size_t>(index)).get(); }
  // A copy, so that a loop may add and remove.
  std::vector<SceneObject*> Children() const;
  int SiblingIndex() const;
  // Past the end means last.
  void SetSiblingIndex(int index);
  void SetFirst() { SetSiblingIndex(0); }
  void SetLast() { SetSiblingIndex(1 << 30); }
  bool IsInside(const SceneObject& ancestor) const;  // also for itself

  // A path of names from here ("list/row/btnBuy"), hidden objects included; null when there is
  // none.
  SceneObject* Find(std::string_view path) const;
  // The same for what must be there, or its component: throws where it isn't, and says so.
  SceneObject& Need(std::string_view path) const;
  template <class T>
  T& Need(std::string_view path) const {
    return static_cast<T&>(Need(path, T::typeInfo));
  }
  Component& Need(std::string_view path, const TypeInfo& type) const;
  // The nearest descendant of that name, level by level.
  SceneObject* FindBelow(std::string_view name) const;

  // ---- Activity
  void SetActive(bool active);
  bool ActiveSelf() const { return activeSelf_; }
  // Active itself, as all above it are, and part of the scene.
  bool IsActive() const { return active_; }

  // OnDisable and OnDestroy run now for all below, and the object is gone from the tree at once;
  // its memory stays until the end of the frame.
  void Destroy();
  void DestroyChildren();
  // A deep copy with all components; references into the subtree point into the copy.
  SceneObject* Clone(SceneObject* parent) const;

  // ---- Components
  template <class T>
  T* Add() {
    auto* component = new T;
    Attach(component);
    return component;
  }
  Component* Add(const TypeInfo& type);
  template <class T>
  T* GetOrAdd() {
    T* found = Get<T>();
    return found ? found : Add<T>();
  }
  // The first one of that type or derived from it; null when there is none.
  template <class T>
  T* Get() const {
    for (const auto& component : components_)
      if (component->IsAlive() && component->Type().Is(T::typeInfo))
        return static_cast<T*>(component.get());
    return nullptr;
  }
  // Here and below, in tree order, hidden ones included.
  template <class T>
  std::vector<T*> GetAllBelow() const {
    std::vector<T*> all;
    Collect(all);
    return all;
  }
  template <class T>
  T* GetBelow() const {
    if (T* found = Get<T>()) return found;
    for (const auto& child : children_)
      if (T* found = child->GetBelow<T>()) return found;
    return nullptr;
  }
  // Here or at the nearest object above.
  template <class T>
  T* GetAbove() const {
    for (const SceneObject* object = this; object; object = object->parent_)
      if (T* found = object->Get<T>()) return found;
    return nullptr;
  }
  Component* Get(const TypeInfo& type) const;
  const std::vector<std::unique_ptr<Component>>& Components() const { return components_; }

  // ---- Rectangle
  Vec2 AnchorLow() const { return anchorLow_; }
  Vec2 AnchorHigh() const { return anchorHigh_; }
  // Keeps the offset and the extra size, so the object moves with its anchors.
  void SetAnchors(Vec2 low, Vec2 high);
  Vec2 Pivot() const { return pivot_; }
  // The offset stays: the object moves around its new pivot.
  void SetPivot(Vec2 pivot);
  // From the anchors' point to the pivot.
  Vec2 Offset() const;
  void SetOffset(Vec2 offset);
  // Size beyond the stretch between the anchors.
  Vec2 ExtraSize() const;
  void SetExtraSize(Vec2 extra);
  Vec2 Size() const;
  void SetSize(Vec2 size);
  void SetWidth(float width) { SetSize({width, Size().y}); }
  void SetHeight(float height) { SetSize({Size().x, height}); }
  float Width() const { return Size().x; }
  float Height() const { return Size().y; }
  // The rectangle seen from its pivot.
  Rect LocalRect() const;
  // Distances from the parent's edges, each given side pinned (NaN: free): what templates write as
  // left, right, top and bottom. Two opposite ones stretch, none centres: the pivot stands in the
  // parent's middle. When the size changes, a pinned edge stays, and else the pivot.
  void Pin(float left, float right, float top, float bottom);
  // What was pinned last; a layout keeps the distances of a child that has both of an axis.
  struct Distances {
    float left = NAN, right = NAN, top = NAN, bottom = NAN;
  };
  const Distances& Pinned() const { return pinned_; }
  void Fill() { Pin(0, 0, 0, 0); }

  // ---- Place
  // The pivot, seen from the parent's pivot.
  Vec2 Position() const;
  void SetPosition(Vec2 position);
  Vec2 WorldPosition() const;
  void SetWorldPosition(Vec2 position);
  Vec3 Angles() const { return angles_; }
  void SetAngles(Vec3 degrees);
  void SetAngle(float degrees) { SetAngles({angles_.x, angles_.y, degrees}); }
  Vec2 Scale() const { return scale_; }
  void SetScale(Vec2 scale);
  void SetScale(float scale) { SetScale({scale, scale}); }
  // From this object's space, whose origin is its pivot, to the world.
  const Affine& World() const;
  Vec2 ToWorld(Vec2 local) const { return World() * local; }
  Vec2 ToLocal(Vec2 world) const { return World().Inverse() * world; }
  // The same place as an object above sees it: worked out from the objects between the two, so that
  // it holds while a panel grows from nothing. Their angles don't count.
  Vec2 ToAbove(const SceneObject& above, Vec2 local) const;
  // The box around its corners.
  Rect WorldRect() const;

  // ---- Looks
  // Of the whole subtree.
  float Opacity() const { return opacity_; }
  void SetOpacity(float opacity);
  float WorldOpacity() const;
  // Factors beside the scale and the opacity: how a control looks under the finger and switched
  // off. Whoever scales or fades the object need not know of them; copies begin without.
  void SetPress(float scale);
  void SetDim(float opacity);
  // Shows the subtree only inside this rectangle, and takes touches only there.
  bool Clips() const { return clips_; }
  void SetClips(bool clips);
  Touch TouchMode() const { return touch_; }
  void SetTouchMode(Touch touch) { touch_ = touch; }
  // False: nothing here or below is hit, whatever that says itself.
  bool TakesTouches() const { return takesTouches_; }
  void SetTakesTouches(bool takes) { takesTouches_ = takes; }
  float TouchMargin() const { return touchMargin_; }
  void SetTouchMargin(float margin) { touchMargin_ = margin; }
  Graphic* GetGraphic() const { return graphic_; }

  // ---- Layout
  // Left out of the layout of its parent.
  bool IgnoresLayout() const { return ignoresLayout_; }
  void SetIgnoresLayout(bool ignores);
  // Its share of the room that a row or a column has left over; 0: it keeps its size.
  float Grow() const { return grow_; }
  void SetGrow(float share);
  // The content has changed: its preferred size is to be asked again.
  void RequestLayout();
  Layout* GetLayout() const { return layout_; }

 private:
  friend class Component;
  friend class Graphic;
  friend class Layout;
  friend class Stage;
  friend class Routines;
  friend class SceneRenderer;
  friend class Pattern;

  // A copy outside the scene, not yet told that its fields have changed. Both lists are in tree
  // order.
  struct Copied {
    std::vector<std::pair<const SceneObject*, SceneObject*>> objects;
    std::vector<std::pair<const Component*, Component*>> components;
    void TellChanged() const;
  };
  SceneObject* Copy(Copied& copied) const;

  SceneObject() = default;
  static const Member exposed_[];

  template <class T>
  void Collect(std::vector<T*>& all) const {
    for (const auto& component : components_)
      if (component->IsAlive() && component->Type().Is(T::typeInfo))
        all.push_back(static_cast<T*>(component.get()));
    for (const auto& child : children_) child->Collect(all);
  }
  void Attach(Component* component);
  void Detach(Component* component);
  void UpdateActive();
  void UpdateRunning(Component& component);
  std::unique_ptr<SceneObject> TakeOut();
  void MarkDestroyed();
  void CallDestroyHooks();
  template <class F>
  void ForComponents(F run);
  void EndLives();

  void Mark();
  bool IsFadedOut() const;
  void MarkBelow();
  // It has changed by itself, or only moved along: listed for the next drawing.
  void Touched();
  void ForgetReachAbove();
  void ListMoved();
  void MarkLayout();
  void Resized();
  void Settle() const;

  std::string name_;
  SceneObject* parent_ = nullptr;
  std::vector<std::unique_ptr<SceneObject>> children_;
  std::vector<std::unique_ptr<Component>> components_;
  Graphic* graphic_ = nullptr;
  Layout* layout_ = nullptr;

  Vec2 anchorLow_{0.5f, 0.5f}, anchorHigh_{0.5f, 0.5f}, pivot_{0.5f, 0.5f}, offset_,
      extra_{100, 100};
  // The pinned edge that stays when the size changes (0 or 1); NaN: the pivot stays.
  Vec2 fixed_{NAN, NAN};
  Distances pinned_;
  Vec3 angles_;
  Vec2 scale_{1, 1};
  float opacity_ = 1, press_ = 1, dim_ = 1, touchMargin_ = 0, grow_ = 0;
  Touch touch_ = Touch::Inherited;

  // Computed; right while `marked_` is false. A marked object has only marked ones below it.
  mutable Affine world_;
  mutable Vec2 size_;
  mutable float worldOpacity_ = 1;
  mutable bool marked_ = true;

  // Kept by the renderer: what the subtree covers, seen from this object, as long as its turn and
  // scale are the same; and whether some of it was out of sight and left out of the draw list.
  struct Reach {
    Rect box;
    Affine at;
    unsigned round = 0;
  };
  Reach reach_;
  bool cut_ = false;

  RoutineState* routines_ = nullptr;  // the latest one that runs here

  bool inMoved_ = false;  // listed for the next drawing
  // Only kept to be copied: nothing is laid out here.
  bool isPattern_ = false;
  bool activeSelf_ = true, active_ = false, destroyed_ = false;
  bool clips_ = false, takesTouches_ = true, ignoresLayout_ = false;
};

// The scene object itself, or that of a component.
SceneObject& HostOf(Object& object);

template <class T>
T* Component::Get() const {
  return host_->Get<T>();
}
template <class T>
T* Component::Find(std::string_view path) const {
  SceneObject* found = host_->Find(path);
  return found ? found->Get<T>() : nullptr;
}
template <class T>
T& Component::Need(std::string_view path) const {
  return host_->Need<T>(path);
}

}  // namespace engine
