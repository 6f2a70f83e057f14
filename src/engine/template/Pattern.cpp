/*
 * Keeps a template as a subtree outside the scene and makes new objects by copying it. The reader
 * builds it with `Add` and notes what a plain copy lacks: sizes that come from content and
 * references to things above. `Create` fills in those references, tells of the changes, takes the
 * sizes and only then hangs the copy under its parent.
 */
#include "engine/template/Pattern.h"

#include <algorithm>

namespace engine {
namespace {

Object* FindAbove(SceneObject* from, const TypeInfo& type) {
  // For a plain object the nearest one above is `from` itself, which may be null.
  if (&type == &SceneObject::typeInfo) return from;
  for (; from; from = from->Parent())
    if (Component* found = from->Get(type)) return found;
  return nullptr;
}

}  // namespace

SceneObject* Pattern::Create(std::string_view name, SceneObject* parent, std::string& fault) const {
  SceneObject::Copied copied;
  SceneObject* object = root_->Copy(copied);
  object->SetName(std::string(name));
  for (const Above& above : above_) {
    Object* target = FindAbove(parent, *above.field->kind->target());
    if (!target && !above.field->kind->optional) {
      fault = std::string("'") + above.field->name + "' needs a " +
              above.field->kind->target()->name + " above";
      object->Destroy();
      return nullptr;
    }
    const auto at = std::find_if(copied.components.begin(), copied.components.end(),
                                 [&](const auto& pair) { return pair.first == above.component; });
    // The noted component belongs to the pattern; its partner in the copy gets the value, null for
    // an optional reference without a target.
    above.field->kind->set(above.field->at(above.declaredIn->cast(at->second)), Value(target));
  }
  copied.TellChanged();
  // Sizes and copied objects are both in tree order, so one pass finds them all. A size noted out
  // of order would run `pair` past the end.
  auto pair = copied.objects.begin();
  for (const Size& size : sizes_) {
    while (pair->first != size.object) ++pair;
    TakeContentSize(*pair->second, size);
  }
  if (parent) object->SetParent(parent);
  return object;
}

void Pattern::TakeContentSize(SceneObject& object, const Size& size) {
  for (const auto& component : object.components_) {
    const float width = component->AskPreferred(0, 0);
    // Negative means no preference; the first component that has one decides.
    if (width < 0) continue;
    // `Size()` would settle all layouts that wait, once for every row of a list.
    Vec2 own = object.extra_;
    if (size.width) own.x = width;
    // Asked for the width just taken, since the height may depend on it.
    if (size.height) own.y = component->AskPreferred(1, own.x);
    object.SetExtraSize(own);
    return;
  }
}

SceneObject* Pattern::Add(std::string name, SceneObject* parent) {
  SceneObject* object = SceneObject::Create(std::move(name));
  object->isPattern_ = true;
  if (parent)
    object->SetParent(parent);
  else
    root_.reset(object);
  return object;
}

void Pattern::UseContentSize(const SceneObject& object, bool width, bool height) {
  sizes_.push_back({&object, width, height});
}

void Pattern::ReferToAbove(const Component& component, const TypeInfo& declaredIn,
                           const Member& field) {
  above_.push_back({&component, &declaredIn, &field});
}

}  // namespace engine
