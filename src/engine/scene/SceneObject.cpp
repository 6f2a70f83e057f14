/*
 * Keeps a tree of rectangles, each owned by the one above through `children_`, and works out where
 * they stand and which components run. Changes to place or looks go through `Mark`, which flags
 * the subtree; `Settle` computes size, map and opacity from the top down when somebody reads them,
 * after pending layouts have been settled by most readers. Changes to the tree or to activity go
 * through `UpdateActive` and `UpdateRunning`, which call the components' hooks. Hooks may change
 * the tree in the middle of a walk, so flags are set before hooks run and walks check again after
 * them.
 */
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <numbers>

#include "engine/draw/Graphic.h"
#include "engine/scene/Layout.h"
#include "engine/scene/Stage.h"

namespace engine {
namespace {

// Builds scale first, then the turn, then the move. The first two numbers are where the x axis
// goes, the next two the y axis: a scale of (2, 3) and 90 degrees around z give 0, 2, -3, 0.
Affine LocalMap(Vec2 position, Vec3 angles, Vec2 scale) {
  Affine map{scale.x, 0, 0, scale.y, position.x, position.y};
  if (angles == Vec3{}) return map;
  constexpr float kRadians = std::numbers::pi_v<float> / 180;
  const float cz = std::cos(angles.z * kRadians), sz = std::sin(angles.z * kRadians);
  // First around z, then x, then y, seen without perspective.
  float a = cz, b = sz, c = -sz, d = cz;
  // A tilt around x or y only shortens or mirrors what is seen: 60 degrees around x halve the
  // height, as cos 60 is 0.5, and 180 around y turn the x axis over.
  if (angles.x != 0 || angles.y != 0) {
    const float cx = std::cos(angles.x * kRadians), sx = std::sin(angles.x * kRadians);
    const float cy = std::cos(angles.y * kRadians), sy = std::sin(angles.y * kRadians);
    a = cy * cz + sy * sx * sz;
    c = -cy * sz + sy * sx * cz;
    b = cx * sz;
    d = cx * cz;
  }
  return {a * scale.x, b * scale.x, c * scale.y, d * scale.y, position.x, position.y};
}

}  // namespace

// `SetParent` is listed with one and with two arguments because a default argument is no part of a
// function's type; `SetScale` names `Vec2` to pick one of its overloads. The empty entry ends the
// list, as walks over members go on while `name` is set.
constinit const Member SceneObject::exposed_[] = {TESSEL_EACH(
    TESSEL_MEMBER, Name, SetName, Path, Parent, (SetParent, SceneObject*),
    (SetParent, SceneObject*, bool), ChildCount, Child, SiblingIndex, SetSiblingIndex, SetFirst,
    SetLast, Find, FindBelow, SetActive, ActiveSelf, IsActive, Destroy, DestroyChildren, Clone,
    SetAnchors, Pivot, SetPivot, Offset, SetOffset, Size, SetSize, Width, SetWidth, Height,
    SetHeight, Pin, Fill, Position, SetPosition, WorldPosition, SetWorldPosition, Angles, SetAngles,
    SetAngle, Scale, (SetScale, Vec2), Opacity, SetOpacity, SetClips, SetTouchMode, SetTouchMargin,
    SetIgnoresLayout, SetGrow) Member{}};
// `constinit` guarantees that this is filled in before any dynamic initialisation runs, so other
// static objects can refer to it whatever their order.
constinit const TypeInfo SceneObject::typeInfo = {"SceneObject",
                                                  nullptr,
                                                  SceneObject::exposed_,
                                                  nullptr,
                                                  CastOf<SceneObject>(),
                                                  ToObjectOf<SceneObject>(),
                                                  0};

// With a parent, the parent owns the new object; without one, the returned pointer is the only
// hold on it until `SetParent` hands it over.
SceneObject* SceneObject::Create(std::string name, SceneObject* parent) {
  auto* object = new SceneObject;
  object->name_ = std::move(name);
  if (parent) object->SetParent(parent);
  return object;
}

SceneObject::~SceneObject() = default;

// The topmost object is left out unless it is asked itself: below a root R, the path of A is "A"
// and that of its child B is "A/B".
std::string SceneObject::Path() const {
  return parent_ && parent_->parent_ ? parent_->Path() + "/" + name_ : name_;
}

// ---- Tree ---------------------------------------------------------------------------------------

void SceneObject::SetParent(SceneObject* parent, bool keepOnScreen) {
  // A destroyed object stays where it is, so a hook that runs during its destruction can't bring
  // it back into the tree.
  if (parent == parent_ || destroyed_) return;
  // A loop of parents would own itself and make each walk upwards endless. The check comes before
  // any change, so a throw leaves the tree as it was.
  if (parent && parent->IsInside(*this))
    throw std::logic_error("'" + name_ + "' can't be put below itself");
  if (Stage::IsLayer(*this)) throw std::logic_error("a layer of the stage stays where it is");
  // Read before the object is taken out, since both depend on the old parent.
  const Affine before = keepOnScreen ? World() : Affine{};
  const Vec2 size = keepOnScreen ? Size() : Vec2{};
  // An object without a parent is owned by no other, so a fresh `unique_ptr` may take it over
  // here.
  std::unique_ptr<SceneObject> self = parent_ ? TakeOut() : std::unique_ptr<SceneObject>(this);
  parent_ = parent;
  if (parent) {
    parent->children_.push_back(std::move(self));
    parent->MarkLayout();
  } else {
    (void)self.release();  // whoever took it out owns it now
  }
  // Clearing the flag makes `Mark` take its full path even when the place had not been read since
  // the last change: the reach of the new ancestors is dropped and an active object is listed.
  // Children that are still marked end the walk at once.
  marked_ = false;
  Mark();
  Resized();
  if (keepOnScreen && parent) {
    // The size goes first, because changing it can shift the offset when an edge is pinned; the
    // position is then set on top of that.
    SetSize(size);
    SetWorldPosition({before.tx, before.ty});
    // Takes the old map apart as the new parent sees it: the angle and length of its x axis, then
    // the height as area over width. With axes (0, 2) and (-3, 0) the determinant is 6, so the
    // scale is (2, 3). A mirrored map gives a negative height. Tilts around x and y are already
    // contained in these lengths and are therefore zeroed, and `press_` is divided out because
    // `Settle` multiplies it in again.
    const Affine above = parent->World().Inverse() * before;
    angles_.z = AngleOf({above.a, above.b});
    const float width = std::hypot(above.a, above.b);
    scale_ = Vec2{width, width > 0 ? above.Determinant() / width : 0} / press_;
    angles_.x = angles_.y = 0;
    Mark();
  }
  // Comes after the geometry, so that hooks woken by the new parent read the final place.
  UpdateActive();
  Stage::TreeChanged();
}

// Needs a parent. It hands over the ownership but leaves `parent_` as it was; the caller has to
// set it.
std::unique_ptr<SceneObject> SceneObject::TakeOut() {
  auto& siblings = parent_->children_;
  const auto at = std::find_if(siblings.begin(), siblings.end(),
                               [this](const auto& child) { return child.get() == this; });
  std::unique_ptr<SceneObject> self = std::move(*at);
  siblings.erase(at);
  parent_->MarkLayout();
  Stage::TreeChanged();
  return self;
}

std::vector<SceneObject*> SceneObject::Children() const {
  std::vector<SceneObject*> all;
  all.reserve(children_.size());
  for (const auto& child : children_) all.push_back(child.get());
  return all;
}

int SceneObject::SiblingIndex() const {
  if (!parent_) return 0;
  const auto& siblings = parent_->children_;
  return static_cast<int>(std::find_if(siblings.begin(), siblings.end(),
                                       [this](const auto& child) { return child.get() == this; }) -
                          siblings.begin());
}

void SceneObject::SetSiblingIndex(int index) {
  if (!parent_ || destroyed_) return;
  auto& siblings = parent_->children_;
  const int from = SiblingIndex();
  // Clamping lets `SetLast` pass a huge index and turns negative ones into 0.
  const int to = std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
  if (from == to) return;
  const auto at = siblings.begin();
  // Only the stretch between the two places moves, by one step. In A B C D, moving 1 to 3 gives A
  // C D B, and moving 3 to 1 gives A D B C.
  if (from < to)
    std::rotate(at + from, at + from + 1, at + to + 1);
  else
    std::rotate(at + to, at + from, at + from + 1);
  parent_->MarkLayout();
  Stage::TreeChanged();
}

bool SceneObject::IsInside(const SceneObject& ancestor) const {
  for (const SceneObject* object = this; object; object = object->parent_)
    if (object == &ancestor) return true;
  return false;
}

SceneObject* SceneObject::Find(std::string_view path) const {
  const size_t slash = path.find('/');
  const std::string_view first = path.substr(0, slash);
  for (const auto& child : children_) {
    if (child->name_ != first) continue;
    if (slash == std::string_view::npos) return child.get();
    // Siblings may share a name: when the rest of the path is not below this one, the search goes
    // on with the next.
    if (SceneObject* found = child->Find(path.substr(slash + 1))) return found;
  }
  return nullptr;
}

SceneObject& SceneObject::Need(std::string_view path) const {
  if (SceneObject* found = Find(path)) return *found;
  throw std::runtime_error("there is no '" + std::string(path) + "' below " + Path());
}

Component& SceneObject::Need(std::string_view path, const TypeInfo& type) const {
  const SceneObject& object = Need(path);
  if (Component* found = object.Get(type)) return *found;
  throw std::runtime_error(object.Path() + " has no " + type.name);
}

// Goes through the tree level by level, so a child wins over a grandchild, and within a level the
// first in tree order wins. The object itself is not considered.
SceneObject* SceneObject::FindBelow(std::string_view name) const {
  std::vector<const SceneObject*> level{this}, next;
  while (!level.empty()) {
    for (const SceneObject* object : level)
      for (const auto& child : object->children_) {
        if (child->name_ == name) return child.get();
        next.push_back(child.get());
      }
    level.swap(next);
    next.clear();
  }
  return nullptr;
}

// ---- Activity -----------------------------------------------------------------------------------

void SceneObject::SetActive(bool active) {
  // Only the object's own switch changes here. Below an inactive parent `UpdateActive` finds
  // nothing new and no hook runs until the parent is active.
  if (activeSelf_ == active) return;
  activeSelf_ = active;
  if (parent_ && !ignoresLayout_) parent_->MarkLayout();
  UpdateActive();
}

void SceneObject::UpdateActive() {
  const bool active =
      activeSelf_ && !destroyed_ && (parent_ ? parent_->active_ : Stage::IsRoot(*this));
  // This stops the walk where nothing changes. As `active_` is set before the hooks run, a hook
  // that switches the object again starts a complete walk of its own, and the outer one then goes
  // on with the value it left.
  if (active == active_) return;
  active_ = active;
  Stage::TreeChanged();
  // Routines end before any `OnDisable` is called.
  if (!active && routines_) Routines::EndHostedBy(*this);
  // Hooks may add, remove or switch anything; what they leave is what counts.
  ForComponents([this](Component& component) { UpdateRunning(component); });
  // Walks a copy of the list, as hooks may alter it; a child that was moved or destroyed meanwhile
  // has another parent and is skipped.
  for (SceneObject* child : Children())
    if (child->parent_ == this) child->UpdateActive();
}

void SceneObject::UpdateRunning(Component& component) {
  // `OnWake` comes once, the first time the object is active, even for a component that is
  // switched off.
  if (active_ && !component.awake_ && !component.destroyed_) {
    component.awake_ = true;
    RunGuarded(component, "OnWake", [&] { component.OnWake(); });
  }
  // Worked out after `OnWake`, which may itself switch off or remove the component.
  const bool running = active_ && component.enabled_ && component.awake_ && !component.destroyed_;
  if (running == component.running_) return;
  // Set before the hook, so that a nested call sees the new state and doesn't call the same hook
  // twice.
  component.running_ = running;
  Stage::TreeChanged();
  if (running) {
    if (!component.started_) Stage::WillStart(component);
    RunGuarded(component, "OnEnable", [&] { component.OnEnable(); });
  } else {
    RunGuarded(component, "OnDisable", [&] { component.OnDisable(); });
  }
}

void SceneObject::Destroy() {
  if (destroyed_) return;
  if (Stage::IsLayer(*this)) throw std::logic_error("a layer of the stage can't be destroyed");
  // The whole subtree is flagged before the first hook, so a hook sees everything below as
  // destroyed, whichever object it belongs to. Then come `OnDisable`, `OnDestroy` and the end of
  // the lives, in this order. `parent_` is cleared only after that, so hooks can still look
  // upwards although the parent no longer lists the object.
  MarkDestroyed();
  std::unique_ptr<SceneObject> self = parent_ ? TakeOut() : std::unique_ptr<SceneObject>(this);
  UpdateActive();
  CallDestroyHooks();
  EndLives();
  parent_ = nullptr;
  Stage::Bury(std::move(self));
}

void SceneObject::DestroyChildren() {
  // A hook may destroy a sibling that is still to come in the copied list; its own `Destroy` then
  // returns at once.
  for (SceneObject* child : Children()) child->Destroy();
}

void SceneObject::MarkDestroyed() {
  destroyed_ = true;
  for (const auto& child : children_) child->MarkDestroyed();
}

// Calls `run` for each component. When a hook has removed one the walk begins again: `run` does
// nothing for those that have had their turn.
template <class F>
void SceneObject::ForComponents(F run) {
  for (size_t i = 0; i < components_.size();) {
    // A pointer, not an iterator: `run` may add components and make the vector move its storage.
    Component* component = components_[i].get();
    run(*component);
    // If the hook of B removes A from A B C, place 1 now holds C, so the walk starts over at B,
    // which has nothing left to do, and then reaches C.
    i = i < components_.size() && components_[i].get() == component ? i + 1 : 0;
  }
}

void SceneObject::CallDestroyHooks() {
  // Set again because a hook may have put a new object below since `MarkDestroyed` went through.
  destroyed_ = true;
  // What is destroyed in the middle of being hidden has not heard of that yet.
  UpdateActive();
  ForComponents([this](Component& component) {
    UpdateRunning(component);
    // The exchange lets each component have its turn once, also when the walk begins again. One
    // that never woke hears no `OnDestroy`.
    if (!std::exchange(component.destroyed_, true) && component.awake_)
      RunGuarded(component, "OnDestroy", [&] { component.OnDestroy(); });
  });
  // By index, because hooks can make `children_` grow.
  for (size_t i = 0; i < children_.size(); ++i) children_[i]->CallDestroyHooks();
}

void SceneObject::EndLives() {
  destroyed_ = true;
  for (const auto& component : components_) component->EndLife();
  for (const auto& child : children_) child->EndLives();
  EndLife();
}

SceneObject* SceneObject::Clone(SceneObject* parent) const {
  // The copy stays inactive until `SetParent`, so `CopyFrom` and `Changed` have been called on all
  // its components before the first `OnWake`. With a null parent the caller has to keep or place
  // the clone.
  Copied copied;
  SceneObject* clone = Copy(copied);
  copied.TellChanged();
  if (parent) clone->SetParent(parent);
  return clone;
}

SceneObject* SceneObject::Copy(Copied& copied) const {
  const auto copy = [&](const auto& again, const SceneObject& from,
                        SceneObject* above) -> SceneObject* {
    auto* to = new SceneObject;
    copied.objects.emplace_back(&from, to);
    to->name_ = from.name_;
    to->anchorLow_ = from.anchorLow_, to->anchorHigh_ = from.anchorHigh_, to->pivot_ = from.pivot_;
    to->offset_ = from.offset_, to->extra_ = from.extra_, to->fixed_ = from.fixed_;
    to->angles_ = from.angles_, to->scale_ = from.scale_, to->opacity_ = from.opacity_;
    to->touch_ = from.touch_, to->touchMargin_ = from.touchMargin_;
    to->activeSelf_ = from.activeSelf_, to->clips_ = from.clips_;
    to->takesTouches_ = from.takesTouches_, to->ignoresLayout_ = from.ignoresLayout_;
    to->grow_ = from.grow_, to->pinned_ = from.pinned_;
    // Linked directly instead of through `SetParent`: new objects start out marked, so there is
    // nothing to mark, and no hooks are due outside the scene.
    if (above) {
      to->parent_ = above;
      above->children_.emplace_back(to);
    }
    to->components_.reserve(from.components_.size());
    for (const auto& component : from.components_) {
      if (!component->IsAlive()) continue;
      Component* twin = to->Add(component->Type());
      twin->enabled_ = component->enabled_;
      copied.components.emplace_back(component.get(), twin);
    }
    to->children_.reserve(from.children_.size());
    for (const auto& child : from.children_) again(again, *child, to);
    return to;
  };
  SceneObject* clone = copy(copy, *this, nullptr);

  // Sorted at the first reference: most subtrees that are copied often have few.
  std::vector<std::pair<const Object*, Object*>> twins;
  // Gives the twin of a referenced object or component when that lies in the copied subtree; null
  // and references to the outside come back unchanged. The null second half of `wanted` makes the
  // search land on the pair with the same first half.
  const std::function<Value(const Value&)> twinOf = [&](const Value& value) -> Value {
    if (twins.empty()) {
      twins.reserve(copied.objects.size() + copied.components.size());
      twins.insert(twins.end(), copied.objects.begin(), copied.objects.end());
      twins.insert(twins.end(), copied.components.begin(), copied.components.end());
      std::sort(twins.begin(), twins.end());
    }
    const std::pair<const Object*, Object*> wanted{value.AsObject(), nullptr};
    const auto found = std::lower_bound(twins.begin(), twins.end(), wanted);
    return found != twins.end() && found->first == wanted.first ? Value(found->second) : value;
  };
  // Runs only once all twins exist, since a field may point to something later in the tree.
  // `CopyFrom` comes first, and the references it brought over are then redirected, those in
  // inherited members too.
  for (auto [from, to] : copied.components) {
    RunGuarded(*to, "CopyFrom", [to = to, from = from] { to->CopyFrom(*from); });
    for (const TypeInfo* type = &to->Type(); type; type = type->base)
      for (const Member* member = type->members; member->name; ++member)
        if (member->kind && member->kind->mapReferences && !member->isStatic)
          member->kind->mapReferences(member->at(type->cast(to)), twinOf);
  }
  return clone;
}

void SceneObject::Copied::TellChanged() const {
  for (const auto& [from, to] : components)
    RunGuarded(*to, "Changed", [to = to] { to->Changed(); });
}

// ---- Components ---------------------------------------------------------------------------------

Component* SceneObject::Add(const TypeInfo& type) {
  // Refuses types that are no components and those that can't be created by themselves.
  if (!type.Is(Component::typeInfo) || !type.create)
    throw std::logic_error(std::string(type.name) + " can't be added to an object");
  auto* component = static_cast<Component*>(type.toObject(type.create(type)));
  Attach(component);
  return component;
}

// Takes ownership. The shortcuts `graphic_` and `layout_` follow the latest one added.
// `UpdateRunning` is last because in an active object it calls `OnWake` and `OnEnable` right here,
// and these may use the host.
void SceneObject::Attach(Component* component) {
  component->host_ = this;
  components_.emplace_back(component);
  if (component->Type().Is(Graphic::typeInfo)) graphic_ = static_cast<Graphic*>(component);
  if (component->Type().Is(Layout::typeInfo)) {
    layout_ = static_cast<Layout*>(component);
    MarkLayout();
  }
  Stage::TreeChanged();
  UpdateRunning(*component);
}

void SceneObject::Detach(Component* component) {
  // A second call, for instance from the component's own `OnDestroy`, ends here. With the flag
  // set, `UpdateRunning` sees it as no longer running and calls `OnDisable`.
  if (std::exchange(component->destroyed_, true)) return;
  UpdateRunning(*component);
  if (component->awake_) RunGuarded(*component, "OnDestroy", [&] { component->OnDestroy(); });
  component->EndLife();
  if (graphic_ == component) graphic_ = Get<Graphic>();
  if (layout_ == component) layout_ = Get<Layout>();
  // Looked up only now, as the hooks may have changed the list.
  const auto at = std::find_if(components_.begin(), components_.end(),
                               [&](const auto& c) { return c.get() == component; });
  if (at == components_.end()) return;
  Stage::Bury(std::move(*at));
  components_.erase(at);
  Stage::TreeChanged();
}

Component* SceneObject::Get(const TypeInfo& type) const {
  for (const auto& component : components_)
    if (component->IsAlive() && component->Type().Is(type)) return component.get();
  return nullptr;
}

// ---- Geometry -----------------------------------------------------------------------------------

void SceneObject::Touched() {
  ForgetReachAbove();
  ListMoved();
}

void SceneObject::ForgetReachAbove() {
  // Its own reach is kept: seen from the object itself, the subtree covers the same area after a
  // move.
  for (SceneObject* above = parent_; above; above = above->parent_) above->reach_.round = 0;
}

void SceneObject::ListMoved() {
  if (!active_) return;
  Stage::Changes& changes = Stage::Drawing();
  // `any` is set even when the object is already listed; `inMoved_` only keeps it from being
  // listed twice.
  changes.any = true;
  if (inMoved_) return;
  inMoved_ = true;
  changes.moved.push_back(this);
}

void SceneObject::Mark() {
  if (!marked_) {
    MarkBelow();
    Touched();
  } else if (inMoved_) {
    ForgetReachAbove();
  } else if (active_ && !IsFadedOut()) {
    // Nobody has read its place since: it was out of sight and may come into it.
    Stage::TreeChanged();
  }
}

// Whether something above has to be shown before this can be seen.
bool SceneObject::IsFadedOut() const {
  for (const SceneObject* above = parent_; above; above = above->parent_)
    if (above->opacity_ * above->dim_ <= 0) return true;
  return false;
}

void SceneObject::MarkBelow() {
  // What is below a marked object is marked as well, so the walk may stop here; repeated changes
  // without a read between them cost little.
  if (marked_) return;
  marked_ = true;
  // Plain containers among the descendants draw nothing themselves and are not listed.
  if (graphic_ || clips_) ListMoved();
  for (const auto& child : children_) child->MarkBelow();
}

void SceneObject::MarkLayout() {
  if (layout_ && !isPattern_) Stage::WillArrange(*layout_);
}

void SceneObject::RequestLayout() {
  MarkLayout();
  // The parent is asked too, because a new preferred size here can shift the siblings.
  if (parent_ && !ignoresLayout_) parent_->MarkLayout();
}

// Goes down only through children whose anchors differ, as the others keep their size. Each one
// reached has its layout arranged again, its reach dropped and its graphic rebuilt.
void SceneObject::Resized() {
  if (parent_ && !ignoresLayout_) parent_->MarkLayout();
  const auto below = [](const auto& again, SceneObject& object) -> void {
    object.MarkLayout();
    object.reach_.round = 0;
    if (object.graphic_) object.graphic_->rebuild_ = true;
    for (const auto& child : object.children_)
      if (child->anchorLow_ != child->anchorHigh_) again(again, *child);
  };
  below(below, *this);
}

void SceneObject::Settle() const {
  if (!marked_) return;
  Vec2 position = offset_;
  if (parent_) {
    // The parent goes first, as its size, map and opacity are used below. In a parent 200 wide
    // with its pivot at 0.5, anchors 0.5 and 1, extra -20, offset 0 and pivot 0.5 give a width of
    // 200 * 0.5 - 20 = 80 and a position of (0.5 + 0.5 * 0.5 - 0.5) * 200 = 50.
    parent_->Settle();
    const Vec2 space = parent_->size_;
    size_ = space * (anchorHigh_ - anchorLow_) + extra_;
    position += (anchorLow_ + (anchorHigh_ - anchorLow_) * pivot_ - parent_->pivot_) * space;
    world_ = parent_->world_ * LocalMap(position, angles_, scale_ * press_);
    worldOpacity_ = parent_->worldOpacity_ * opacity_ * dim_;
  } else {
    size_ = extra_;
    world_ = LocalMap(position, angles_, scale_ * press_);
    worldOpacity_ = opacity_ * dim_;
  }
  marked_ = false;
}

void SceneObject::SetAnchors(Vec2 low, Vec2 high) {
  if (low == anchorLow_ && high == anchorHigh_) return;
  anchorLow_ = low;
  anchorHigh_ = high;
  Mark();
  Resized();
}

void SceneObject::SetPivot(Vec2 pivot) {
  if (pivot == pivot_) return;
  pivot_ = pivot;
  // Reach and graphic are measured from the pivot, so both are out of date although the size is
  // the same.
  reach_.round = 0;
  if (graphic_) graphic_->rebuild_ = true;
  Mark();
}

Vec2 SceneObject::Offset() const {
  // A pending layout may still write the offset, so it is settled before the read.
  Stage::SettleLayouts();
  return offset_;
}

void SceneObject::SetOffset(Vec2 offset) {
  if (offset == offset_) return;
  offset_ = offset;
  Mark();
}

Vec2 SceneObject::ExtraSize() const {
  Stage::SettleLayouts();
  return extra_;
}

void SceneObject::SetExtraSize(Vec2 extra) {
  if (extra == extra_) return;
  const Vec2 more = extra - extra_;
  // Moves the pivot so that the pinned edge stays. Growing from 100 to 140 with pivot 0.5 adds 20
  // to the offset when the low edge is pinned (0), and takes 20 off when the high one is (1).
  if (!std::isnan(fixed_.x)) offset_.x += (pivot_.x - fixed_.x) * more.x;
  if (!std::isnan(fixed_.y)) offset_.y += (pivot_.y - fixed_.y) * more.y;
  extra_ = extra;
  Mark();
  Resized();
}

Vec2 SceneObject::Size() const {
  Stage::SettleLayouts();
  Settle();
  return size_;
}

void SceneObject::SetSize(Vec2 size) {
  const Vec2 span = anchorHigh_ - anchorLow_;
  // Takes off what the anchors already give: 180 wanted in a parent 200 wide with anchors 0 and 1
  // leaves an extra size of -20.
  if (parent_ && span != Vec2{}) size -= parent_->Size() * span;
  SetExtraSize(size);
}

Rect SceneObject::LocalRect() const {
  const Vec2 size = Size();
  return {-pivot_.x * size.x, -pivot_.y * size.y, size.x, size.y};
}

void SceneObject::Pin(float left, float right, float top, float bottom) {
  pinned_ = {left, right, top, bottom};
  // One axis: the anchors, the extra size, the offset, and the side that stays.
  const auto pin = [](float low, float high, float pivot, float& anchorLow, float& anchorHigh,
                      float& extra, float& offset, float& fixed) {
    const bool toLow = !std::isnan(low), toHigh = !std::isnan(high);
    anchorLow = toLow ? 0.f : toHigh ? 1.f : 0.5f;
    anchorHigh = toHigh ? 1.f : toLow ? 0.f : 0.5f;
    fixed = toLow == toHigh ? NAN : anchorLow;
    // Worked through with pivot 0.5: 10 and 30 on both sides give extra -40 and offset 10 - 20 =
    // -10. For a size of 100, 10 on the low side alone gives offset 60, and 10 on the high side
    // alone gives -60.
    if (toLow && toHigh) {
      extra = -low - high;
      offset = low - pivot * (low + high);
    } else if (toLow) {
      offset = low + pivot * extra;
    } else if (toHigh) {
      offset = -high - (1 - pivot) * extra;
    } else {
      offset = 0;
    }
  };
  pin(left, right, pivot_.x, anchorLow_.x, anchorHigh_.x, extra_.x, offset_.x, fixed_.x);
  // The bottom is the low side, as y grows upwards.
  pin(bottom, top, pivot_.y, anchorLow_.y, anchorHigh_.y, extra_.y, offset_.y, fixed_.y);
  Mark();
  Resized();
}

Vec2 SceneObject::Position() const {
  Stage::SettleLayouts();
  if (!parent_) return offset_;
  // The same sum as in `Settle`. It needs only the parent's size, so the object itself can stay
  // marked.
  parent_->Settle();
  return offset_ +
         (anchorLow_ + (anchorHigh_ - anchorLow_) * pivot_ - parent_->pivot_) * parent_->size_;
}

void SceneObject::SetPosition(Vec2 position) {
  const Vec2 now = Position();  // may settle a layout that changes the offset
  SetOffset(offset_ + position - now);
}

Vec2 SceneObject::WorldPosition() const {
  const Affine& world = World();
  return {world.tx, world.ty};
}

void SceneObject::SetWorldPosition(Vec2 position) {
  SetPosition(parent_ ? parent_->ToLocal(position) : position);
}

void SceneObject::SetAngles(Vec3 degrees) {
  if (degrees == angles_) return;
  angles_ = degrees;
  Mark();
}

void SceneObject::SetScale(Vec2 scale) {
  if (scale == scale_) return;
  scale_ = scale;
  Mark();
}

const Affine& SceneObject::World() const {
  Stage::SettleLayouts();
  Settle();
  return world_;
}

Vec2 SceneObject::ToAbove(const SceneObject& above, Vec2 local) const {
  // Goes up step by step without inverting a map, so a scale of 0 does no harm. With scale 2 and
  // position (5, 0), the point (10, 0) becomes (25, 0). If `above` is not among the ancestors, the
  // walk ends at the top.
  for (const SceneObject* object = this; object && object != &above; object = object->parent_)
    local = local * object->scale_ + object->Position();
  return local;
}

Rect SceneObject::WorldRect() const {
  const Rect r = LocalRect();
  const Affine& world = World();
  // All four corners are needed, since a turn can make any of them the outermost: a square of 100
  // turned by 45 degrees has a box about 141 wide.
  const Vec2 corners[] = {world * Vec2{r.x, r.y}, world * Vec2{r.Right(), r.y},
                          world * Vec2{r.x, r.Top()}, world * Vec2{r.Right(), r.Top()}};
  Vec2 low = corners[0], high = corners[0];
  for (const Vec2 p : corners) {
    low = {std::min(low.x, p.x), std::min(low.y, p.y)};
    high = {std::max(high.x, p.x), std::max(high.y, p.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void SceneObject::SetOpacity(float opacity) {
  if (opacity == opacity_) return;
  opacity_ = opacity;
  Mark();
}

float SceneObject::WorldOpacity() const {
  // Opacity depends on no size or place, so pending layouts need not be settled first.
  Settle();
  return worldOpacity_;
}

void SceneObject::SetPress(float scale) {
  if (scale == press_) return;
  // Kept apart from `scale_` and multiplied in by `Settle`: scale 2 and press 0.9 show as 1.8,
  // while `Scale` still says 2.
  press_ = scale;
  Mark();
}

void SceneObject::SetDim(float opacity) {
  if (opacity == dim_) return;
  dim_ = opacity;
  Mark();
}

void SceneObject::SetClips(bool clips) {
  if (clips == clips_) return;
  clips_ = clips;
  Stage::TreeChanged();
}

void SceneObject::SetIgnoresLayout(bool ignores) {
  if (ignores == ignoresLayout_) return;
  ignoresLayout_ = ignores;
  // Asked either way: the layout has to close the gap or make room.
  if (parent_) parent_->MarkLayout();
}

void SceneObject::SetGrow(float share) {
  if (share == grow_) return;
  grow_ = share;
  if (parent_) parent_->MarkLayout();
}

SceneObject& HostOf(Object& object) {
  if (auto* component = dynamic_cast<Component*>(&object)) return component->Host();
  // Throws `std::bad_cast` for an object that is neither a component nor a scene object.
  return dynamic_cast<SceneObject&>(object);
}

}  // namespace engine
