/*
 * Resolves the fields that refer to other objects, from the names noted while the XML was read.
 * Fill walks the members of a type and its bases, goes down into record lists, and hands reference
 * fields to Set. Set searches upwards with FindAbove or downwards with FindBelow and writes the
 * result through the field's kind. Names that lead nowhere are added to the fault list shared with
 * the reader.
 */
#include "engine/template/References.h"

#include <algorithm>

namespace engine {
namespace {

// An object is its own match when a SceneObject is wanted; for other types it is the component it
// holds, or null.
Object* As(SceneObject& object, const TypeInfo& type) {
  if (&type == &SceneObject::typeInfo) return &object;
  return object.Get(type);
}

}  // namespace

void References::Fill(const Holder& holder, void* record) {
  for (const TypeInfo* type = holder.type; type; type = type->base) {
    void* self = record ? record : type->cast(holder.component);
    for (const Member* member = type->members; member->name; ++member) {
      if (!member->kind || member->isStatic) continue;
      void* field = member->at(self);
      if (member->kind->shape == FieldKind::Shape::Records) {
        // Holders and records run in step, so the i-th Holder describes the i-th item of the list.
        for (const auto& [list, items] : holder.records)
          if (list == member)
            for (size_t i = 0; i < items.size(); ++i) Fill(items[i], member->kind->item(field, i));
      } else if (member->kind->target) {
        Set(holder, *type, *member, field, record != nullptr);
      }
    }
  }
}

void References::Set(const Holder& holder, const TypeInfo& type, const Member& member, void* field,
                     bool isRecord) {
  const FieldKind& kind = *member.kind;
  const TypeInfo& target = *kind.target();
  const auto fault = [&](const std::string& text) {
    faults_.push_back(holder.source->Fault(holder.node, text));
  };
  const auto given = std::find_if(holder.names.begin(), holder.names.end(),
                                  [&](const auto& name) { return name.first == &member; });
  const bool isGiven = given != holder.names.end();
  // Without a given name the field's own is searched, so a field "label" takes the object "label"
  // below.
  const std::string name = isGiven ? given->second : member.name;

  // If nothing above fits, a component's field is left to pattern_. ReferToAbove is told a
  // component and a member but no list item, so for a record it is a fault.
  if (name == "^") {
    if (Object* found = FindAbove(holder, target))
      kind.set(field, Value(found));
    else if (isRecord)
      fault(std::string("'") + member.name + "' needs a " + target.name + " above");
    else
      pattern_.ReferToAbove(*holder.component, type, member);
    return;
  }

  SceneObject* found = FindBelow(holder, name);
  const bool isList = kind.shape == FieldKind::Shape::References;
  // A name written in the template must be found. Otherwise only a single field that isn't
  // optional is a fault, and the rest keep their value.
  if (!found) {
    if (isGiven || (!kind.optional && !isList))
      fault(std::string(holder.type->name) + " needs '" + name +
            "': no object below has that name");
    return;
  }
  if (!isList) {
    if (Object* object = As(*found, target))
      kind.set(field, Value(object));
    else
      fault("'" + name + "' has no " + target.name);
    return;
  }
  // A list takes the direct children of the named object and skips those without the target. An
  // object with no children gives an empty list and no fault.
  auto all = std::make_shared<ValueList>();
  for (SceneObject* child : found->Children())
    if (Object* object = As(*child, target)) all->push_back(Value(object));
  if (all->empty() && found->ChildCount() > 0)
    fault("nothing in '" + name + "' has a " + target.name);
  Value value;
  value.data = std::move(all);
  kind.set(field, value);
}

Object* References::FindAbove(const Holder& holder, const TypeInfo& type) const {
  SceneObject* from = &holder.component->Host();
  // Other components on the same object count as above only for one written in With.
  if (!holder.isInside) from = from->Parent();
  for (; from; from = from->Parent()) {
    Object* found = As(*from, type);
    if (found && found != holder.component) return found;
  }
  return nullptr;
}

// Goes level by level, so the nearest match wins; of two on one level the first is returned, along
// with a fault. In "panel/title", panel may lie at any depth, and Find follows the rest from
// there.
SceneObject* References::FindBelow(const Holder& holder, const std::string& path) {
  const size_t slash = path.find('/');
  const std::string name = path.substr(0, slash);
  std::vector<SceneObject*> level{&holder.component->Host()};
  while (!level.empty()) {
    std::vector<SceneObject*> next, found;
    for (SceneObject* object : level)
      for (SceneObject* child : object->Children()) {
        if (child->Name() == name) found.push_back(child);
        next.push_back(child);
      }
    if (found.size() > 1)
      faults_.push_back(
          holder.source->Fault(holder.node, "'" + name + "' is meant by " + holder.type->name +
                                                ", but two objects on one level have that name"));
    if (!found.empty())
      return slash == std::string::npos ? found[0] : found[0]->Find(path.substr(slash + 1));
    level = std::move(next);
  }
  return nullptr;
}

}  // namespace engine
