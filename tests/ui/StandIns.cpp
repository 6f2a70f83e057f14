// Small stand-ins for what the rooms above do not offer yet. They are weak: the real thing wins.
#include <pugixml.hpp>

#include "engine/controls/Button.h"
#include "engine/controls/Control.h"
#include "engine/input/Pointer.h"
#include "engine/template/Assets.h"
#include "foundation/BundleManager.h"
#include "foundation/LogUtils.h"
#include "foundation/MultilingualManager.h"

// A weak definition gives way at link time to an ordinary one of the same name; without the
// attribute the two would clash as duplicate symbols.
#define WEAK __attribute__((weak))

namespace engine {

// ---- Pointers and keys

namespace {
// Stays set until Back reads it or Reset clears it, so a press made between two frames isn't lost.
bool back = false;
// Holds one finger at most: Down replaces the whole list, and Dispatch empties it once the finger
// is up.
std::vector<Pointers::Finger> fingers;

// Climbs from the object through its parents and stops at the first one with a component that
// handles this kind. Several handlers on that one object all hear it; the parents above then
// don't. A null object sends nothing.
void Send(SceneObject* object, PointerKind kind) {
  PointerEvent event{.kind = kind};
  for (; object; object = object->Parent()) {
    bool heard = false;
    // A handler may destroy the object it sits on. The ref then turns false and skips the
    // remaining components, and as heard is already set by then, Parent() isn't asked of a dead
    // object.
    const Ref<SceneObject> life = object;
    for (Component* component : object->GetAll<Component>())
      if (life && component->IsAlive() && (component->Handles() & kind)) {
        component->OnPointer(event);
        heard = true;
      }
    if (heard) return;
  }
}
// Visits a parent before its children and siblings in order, and each later match overwrites hit,
// so the last one visited wins. An inactive object, or one that takes no touches, shuts out its
// whole subtree, but a child that reaches beyond its parent's rect is still found.
void Walk(SceneObject& object, Vec2 at, SceneObject*& hit) {
  if (!object.IsActive() || !object.TakesTouches()) return;
  if (object.GetGraphic() && object.TouchMode() != Touch::None && object.WorldRect().Contains(at))
    hit = &object;
  for (SceneObject* child : object.Children()) Walk(*child, at, hit);
}
}  // namespace

WEAK SceneObject* Pointers::Hit(Vec2 position) {
  SceneObject* hit = nullptr;
  Walk(Stage::Root(), position, hit);
  return hit;
}
WEAK void Pointers::Down(int finger, Vec2 position) {
  // The target is settled here, at the moment of the press, while the events wait for Dispatch.
  fingers = {{.id = finger, .position = position, .down = true, .pressed = Hit(position)}};
}
WEAK void Pointers::Up(int, Vec2) {
  if (!fingers.empty()) fingers[0].up = true;
}
// Sends press once, since exchange clears the flag, then release and click when the finger is up.
// Down and Up before the same Dispatch give all three in one call. Up ignores its position, so the
// click goes to the pressed object wherever the finger lifts.
WEAK void Pointers::Dispatch() {
  if (fingers.empty()) return;
  auto& finger = fingers[0];
  // A copy, because fingers.clear() below destroys the entry it came from.
  const Ref<SceneObject> pressed = finger.pressed;
  if (std::exchange(finger.down, false)) Send(pressed.Get(), kPress);
  if (!finger.up) return;
  fingers.clear();
  if (pressed) Send(pressed.Get(), kRelease);
  // Asked again because the release handler may have destroyed the object.
  if (pressed) Send(pressed.Get(), kClick);
}
WEAK void Pointers::Reset() { fingers.clear(); }
WEAK const std::vector<Pointers::Finger>& Pointers::Fingers() { return fingers; }
WEAK void Keys::PressBack() { back = true; }
// Reading takes the press away, so one press is reported once.
WEAK bool Keys::Back() { return std::exchange(back, false); }
WEAK void Keys::Reset() { back = false; }

// The empty Member ends the list: loops over members, as in BindFields, run until a null name.
WEAK const Member Control::exposed_[] = {Member{}};
WEAK const TypeInfo Control::typeInfo = {"Control", &Component::typeInfo, exposed_,
                                         nullptr,   CastOf<Control>(),    ToObjectOf<Control>(),
                                         0};

// ---- Templates: elements by type, names, places and plain fields

WEAK Assets& Assets::Current() {
  static Assets assets;
  return assets;
}

namespace {

// Attributes that match no plain field are passed over, which lets size, name or left stand on the
// same element. Changed() comes once, after the last value is in.
void SetFields(Component& component, pugi::xml_node node) {
  for (const auto attribute : node.attributes())
    if (const Member* member = component.Type().Find(attribute.name());
        member && member->kind && member->kind->shape == FieldKind::Shape::Plain)
      member->kind->set(member->at(component.Type().cast(&component)),
                        Value(std::string(attribute.value())));
  component.Changed();
}

// Fills reference fields by name: a field gets the object of that name below the host, or that
// object's component of the field's type. Base types are walked too, since each TypeInfo lists its
// own members. Where nothing fits, the field keeps its value.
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
  // A Use element is replaced by the root of the template it names; that root takes the name given
  // here, and the other attributes of Use aren't read.
  if (std::string_view(node.name()) == "Use") {
    pugi::xml_document document;
    document.load_string(
        Assets::Current().templateSource(node.attribute("template").value()).c_str());
    return document ? Make(document.document_element(), name, parent) : nullptr;
  }
  SceneObject* object = SceneObject::Create(std::move(name));
  const auto number = [&](const char* side) {
    const auto attribute = node.attribute(side);
    // NAN marks a side that isn't given, because 0 is a real distance.
    return attribute ? attribute.as_float() : NAN;
  };
  if (const auto size = node.attribute("size"))
    object->SetSize(Value(std::string(size.value())).As<Vec2>());
  // Read after size, so a single width or height overrides that part of it.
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
  // Set before the object joins its parent, so a hidden object doesn't appear there first.
  if (node.attribute("active").as_string() == std::string_view("false")) object->SetActive(false);
  // Has to follow the children, as FindBelow can only find what has already been attached.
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
  // The object is named after the last part of the path: "Prefab/List/Row" gives "Row". Without a
  // slash, rfind returns npos, adding 1 wraps it to 0, and the whole path is the name.
  return source.empty() ? nullptr : CreateFrom(source, path.substr(path.rfind('/') + 1), parent);
}

}  // namespace engine

// ---- Bundles, log, texts

WEAK const Member BundleManager::exposed_[] = {Member{}};
WEAK const TypeInfo BundleManager::typeInfo = {
    "BundleManager",         &Component::typeInfo,        exposed_, CreatorOf<BundleManager>(),
    CastOf<BundleManager>(), ToObjectOf<BundleManager>(), 0};
WEAK SceneObject* BundleManager::GetGameObjectByUI(std::string_view path, SceneObject* parent) {
  return Template::Create(path, parent);
}
WEAK SceneObject* BundleManager::GetGameObject(std::string_view name, std::string_view directory,
                                               SceneObject* parent) {
  return Template::Create("Prefab/" + std::string(directory) + "/" + std::string(name), parent);
}
WEAK BundleRef BundleManager::GetSpriteBundle(std::string_view, std::string_view) { return {}; }
WEAK SpriteRef BundleManager::GetSprite(std::string_view, const BundleRef&) { return {}; }
WEAK JsonData BundleManager::GetCommonJsonData(std::string_view, std::string_view) { return {}; }
WEAK void LogUtils::Log(std::string_view, bool) {}
WEAK void LogUtils::LogError(std::string_view message, bool) { Log::Error(message); }
WEAK std::string MultilingualManager::GetTextDescribeFromId(std::string_view id) {
  // The id itself serves as the text, so a test can tell which one was asked for.
  return std::string(id);
}
WEAK void engine::Template::ForgetAll() {}
WEAK void engine::Template::LoadStyles(std::string_view) {}
