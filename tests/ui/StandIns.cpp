// Small stand-ins for what the rooms above do not offer yet. They are weak: the real thing wins.
#include <pugixml.hpp>

#include "engine/controls/Control.h"
#include "engine/template/Assets.h"

#define WEAK __attribute__((weak))

namespace engine {

WEAK const Member Control::exposed_[] = {Member{}};
WEAK const TypeInfo Control::typeInfo = {"Control", &Component::typeInfo, exposed_,
                                         nullptr,   CastOf<Control>(),    ToObjectOf<Control>(),
                                         0};

// ---- Templates: elements by type, names, places and plain fields

namespace {

void SetFields(Component& component, pugi::xml_node node) {
  for (const auto attribute : node.attributes())
    if (const Member* member = component.Type().Find(attribute.name());
        member && member->kind && member->kind->shape == FieldKind::Shape::Plain)
      member->kind->set(member->at(component.Type().cast(&component)),
                        Value(std::string(attribute.value())));
  component.Changed();
}

void BindFields(Component& component) {
  for (const TypeInfo* type = &component.Type(); type; type = type->base)
    for (const Member* member = type->members; member->name; ++member) {
      if (!member->kind || member->isStatic || member->kind->shape != FieldKind::Shape::Reference)
        continue;
      SceneObject* found = component.Host().FindBelow(member->name);
      if (!found) continue;
      const TypeInfo* target = member->kind->target();
      Object* object =
          target == &SceneObject::typeInfo ? static_cast<Object*>(found) : found->Get(*target);
      if (object) member->kind->set(member->at(type->cast(&component)), Value(object));
    }
}

SceneObject* Make(pugi::xml_node node, std::string name, SceneObject* parent) {
  if (std::string_view(node.name()) == "Use") {
    pugi::xml_document document;
    document.load_string(
        Assets::Current().templateSource(node.attribute("template").value()).c_str());
    return document ? Make(document.document_element(), name, parent) : nullptr;
  }
  SceneObject* object = SceneObject::Create(std::move(name));
  const auto number = [&](const char* side) {
    const auto attribute = node.attribute(side);
    return attribute ? attribute.as_float() : NAN;
  };
  if (const auto size = node.attribute("size"))
    object->SetSize(Value(std::string(size.value())).As<Vec2>());
  if (const auto width = node.attribute("width")) object->SetWidth(width.as_float());
  if (const auto height = node.attribute("height")) object->SetHeight(height.as_float());
  object->Pin(number("left"), number("right"), number("top"), number("bottom"));
  if (const TypeInfo* type = TypeInfo::ByName(node.name())) SetFields(*object->Add(*type), node);
  for (const auto child : node.child("With").children())
    if (const TypeInfo* type = TypeInfo::ByName(child.name()))
      SetFields(*object->Add(*type), child);
  for (const auto child : node.children())
    if (std::string_view(child.name()) != "With")
      Make(child, child.attribute("name").value(), object);
  if (node.attribute("active").as_string() == std::string_view("false")) object->SetActive(false);
  for (auto* component : object->GetAll<Component>()) BindFields(*component);
  if (parent) object->SetParent(parent);
  return object;
}

}  // namespace

WEAK SceneObject* Template::CreateFrom(std::string_view source, std::string_view name,
                                       SceneObject* parent) {
  pugi::xml_document document;
  if (!document.load_buffer(source.data(), source.size())) return nullptr;
  return Make(document.document_element(), std::string(name), parent);
}
WEAK SceneObject* Template::Create(std::string_view path, SceneObject* parent) {
  const std::string source = Assets::Current().templateSource(path);
  return source.empty() ? nullptr : CreateFrom(source, path.substr(path.rfind('/') + 1), parent);
}

}  // namespace engine

WEAK void engine::Template::ForgetAll() {}
