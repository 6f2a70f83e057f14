/*
 * Passes a component's requests on to its host object and copies exposed fields through the member
 * tables of its type and base types.
 */
#include "engine/scene/Component.h"

#include "engine/scene/Stage.h"

namespace engine {

EXPOSE(Component, IsEnabled, SetEnabled, OnStart, OnWake, OnEnable, OnAnimate)

void Component::SetEnabled(bool enabled) {
  if (enabled_ == enabled) return;
  enabled_ = enabled;
  host_->UpdateRunning(*this);
}

float Component::AskPreferred(int axis, float width) {
  const auto ask = [&] { return axis == 0 ? PreferredWidth() : PreferredHeight(width); };
  // A question that throws gives -1, the same answer as a component with no preferred size.
  return AskGuarded(*this, "preferred size", -1.f, ask);
}

void Component::Destroy() { host_->Detach(this); }

Routine Component::Start(Routine routine) { return Routines::Start(std::move(routine), *host_); }

SceneObject* Component::Find(std::string_view path) const { return host_->Find(path); }
const std::string& Component::Name() const { return host_->Name(); }
void Component::SetActive(bool active) { host_->SetActive(active); }
bool Component::IsActive() const { return host_->IsActive(); }

void Component::CopyFrom(const Component& other) {
  // Goes from the other's class up through its bases, so this component must have that class too.
  // A nameless entry ends each table; static members and those without a copy function are left as
  // they are.
  for (const TypeInfo* type = &other.Type(); type; type = type->base) {
    void* to = type->cast(this);
    void* from = type->cast(const_cast<Component*>(&other));
    for (const Member* member = type->members; member->name; ++member)
      if (member->kind && member->kind->copy && !member->isStatic)
        member->kind->copy(member->at(to), member->at(from));
  }
}

}  // namespace engine
