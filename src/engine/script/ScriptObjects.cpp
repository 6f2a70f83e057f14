/*
 * Gives scripts boxes for objects, records, classes and events, whose metatables find members by
 * name in the app's `TypeInfo`. A read or write turns the box into a `Holder`, finds the `Member`
 * and goes through its accessors. A method comes back as a closure, which checks its receiver
 * again when it is called. `OpenScriptObjects` must run before a box is pushed, because it
 * registers the kinds and the table in which `PushObject` looks for boxes it has already made.
 */
#include "engine/scene/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "engine/script/Script.h"
#include "engine/script/ScriptBox.h"
#include "engine/script/ScriptClasses.h"
#include "engine/script/ScriptValues.h"

// How a script sees the app's objects: their exposed fields, methods and events by name.

namespace engine {
namespace {

// The files for values and routines spell "object" and "record" out when they open boxes, so a
// change here must be made there too.
constexpr const char *kObject = "object", *kRecord = "record", *kEvent = "event", *kClass = "class";
using Record = std::shared_ptr<Foreign>;

// What has members: an object, a record, or a class with its static ones.
struct Holder {
  // For a class both pointers stay null; otherwise one of them is set at most.
  const TypeInfo* type = nullptr;
  Object* object = nullptr;
  void* record = nullptr;

  void* As(const TypeInfo& owner) const {
    // A record's pointer is used as it is, whatever the owner; an object must be cast to the type
    // that declares the member.
    if (record) return record;
    return object ? owner.cast(object) : nullptr;
  }
  // Null means that there is no instance, which is how callers refuse instance members on a class.
  const void* Identity() const { return object ? static_cast<const void*>(object) : record; }
};

void ReadMessage(Foreign& held) {
  // A message is decoded at the first access; after that `seen` is set and this returns at once.
  // Without a reader the record stays as it is.
  if (!held.message || held.seen || !MessageValues::read) return;
  held.seen = std::get<Record>(MessageValues::read(*held.message).data);
  held.record = held.seen->record;
  held.recordType = held.seen->recordType;
}

Holder ReadHolder(lua_State* lua, int index) {
  if (const auto* object = GetBox<Ref<Object>>(lua, index, kObject))
    return {&(**object).Type(), object->Get()};
  if (const auto* record = GetBox<Record>(lua, index, kRecord)) {
    // Must come before the test below, since it may fill in the pointer and the type that the test
    // looks at.
    ReadMessage(**record);
    if ((*record)->recordType && !(*record)->record)
      throw EmptyRef((*record)->recordType->name, EmptyRef::Why::Gone);
    return {(*record)->recordType, nullptr, (*record)->record};
  }
  if (const auto* type = GetBox<const TypeInfo*>(lua, index, kClass)) return {*type};
  throw BadValue("call it with ':' on an object");
}

// The object of a component serves for what the component itself doesn't have.
bool Find(Holder& holder, std::string_view name, const Member*& member, const TypeInfo*& owner) {
  if (!holder.type) return false;
  // When the host serves instead, `holder` changes along with `member` and `owner`, so that the
  // caller casts the right object. `Set` doesn't come through here: a write to a component never
  // falls through to its host.
  member = holder.type->Find(name, &owner);
  if (!member && holder.object && holder.type->Is(Component::typeInfo)) {
    holder = {&SceneObject::typeInfo, &HostOf(*holder.object)};
    member = holder.type->Find(name, &owner);
  }
  return member != nullptr;
}

int CallMember(lua_State* lua) {
  // `Get` put both pointers into the closure.
  const auto* member = static_cast<const Member*>(lua_touserdata(lua, lua_upvalueindex(1)));
  const auto* owner = static_cast<const TypeInfo*>(lua_touserdata(lua, lua_upvalueindex(2)));
  Holder holder;
  if (!member->isStatic) {
    holder = ReadHolder(lua, 1);
    // `Find` may have taken the method from the host while the script still passes the component
    // as self, so the same switch is made here.
    if (holder.type && !holder.type->Is(*owner) && holder.object &&
        holder.type->Is(Component::typeInfo)) {
      holder = {&SceneObject::typeInfo, &HostOf(*holder.object)};
    }
    // A script can keep a method and call it on something else; without this test `As` would cast
    // to a type that the object doesn't have.
    if (!holder.type || !holder.type->Is(*owner) || !holder.Identity())
      throw BadValue(std::string(member->name) + " is no method of this object");
  }
  ValueList values;
  // An instance method has itself at 1 and its arguments from 2 on; a static one has arguments
  // from 1 on.
  for (int i = member->isStatic ? 1 : 2; i <= lua_gettop(lua); ++i)
    values.push_back(ReadValue(lua, i));
  // Lives until the call has ended. A static method has no instance, so its owner type stands in
  // as the key.
  const Hotfix::Original original(member->isStatic ? owner : holder.Identity(), member->name);
  try {
    PushValue(lua, member->For(values).call(holder.As(*owner), values));
  } catch (const BadValue& error) {
    // Puts the method's name before the message; exceptions of other types pass unchanged.
    throw BadValue(std::string(member->name) + ": " + error.what());
  }
  return 1;
}

// `event` is a bare pointer to the field, so `AddListener` tests `object` before it touches it.
struct EventBox {
  Ref<Object> object;
  void* event;
  const Member* member;
};

int AddListener(lua_State* lua) {
  const auto* event = GetBox<EventBox>(lua, 1, kEvent);
  if (!event) throw BadValue("call Add with ':'");
  if (!event->object) throw EmptyRef("object", EmptyRef::Why::Gone);
  // Tested before `ReadValue`, which would also accept numbers, text or lists.
  if (!lua_isfunction(lua, 2)) throw BadValue("a function is wanted");
  event->member->kind->listen(event->event, ReadValue(lua, 2));
  return 0;
}

int Get(lua_State* lua) {
  const std::string name = luaL_checkstring(lua, 2);
  Holder holder = ReadHolder(lua, 1);
  // This name is taken before the members are searched, so a member called "object" can't be read
  // from an object.
  if (holder.object && name == "object") {
    PushObject(lua, &HostOf(*holder.object));
    return 1;
  }
  const Member* member = nullptr;
  const TypeInfo* owner = nullptr;
  if (!Find(holder, name, member, owner)) {
    // The functions that only scripts need; a class or a record has none of them.
    if (!holder.object || lua_getfield(lua, lua_upvalueindex(1), name.c_str()) == LUA_TNIL)
      throw BadValue((holder.type ? std::string(holder.type->name) + " has" : "this has") +
                     std::string(" no member '") + name + "'");
    return 1;
  }
  if (member->call) {
    // The closure holds bare pointers, so members and types must outlive the scripts. Each read of
    // a method makes a new closure.
    lua_pushlightuserdata(lua, const_cast<Member*>(member));
    lua_pushlightuserdata(lua, const_cast<TypeInfo*>(owner));
    lua_pushcclosure(lua, Guarded<CallMember>, 2);
    return 1;
  }
  if (!member->isStatic && !holder.Identity()) throw BadValue(name + " belongs to an object");
  void* field = member->at(member->isStatic ? nullptr : holder.As(*owner));
  // A field that can be listened to comes as a box with `Add`, not as a value.
  if (member->kind->listen)
    PushBox(lua, kEvent, EventBox{Ref<Object>(holder.object), field, member});
  else
    PushValue(lua, member->kind->get(field));
  return 1;
}

int Set(lua_State* lua) {
  const std::string name = luaL_checkstring(lua, 2);
  Holder holder = ReadHolder(lua, 1);
  const TypeInfo* owner = nullptr;
  const Member* member = holder.type ? holder.type->Find(name, &owner) : nullptr;
  // Methods, events and read-only fields without a setter end here too, as if there were no such
  // field.
  if (!member || !member->kind || !member->kind->set)
    throw BadValue(std::string(holder.type ? holder.type->name : "this") + " has no field '" +
                   name + "'");
  if (!member->isStatic && !holder.Identity()) throw BadValue(name + " belongs to an object");
  try {
    member->kind->set(member->at(member->isStatic ? nullptr : holder.As(*owner)),
                      ReadValue(lua, 3));
  } catch (const BadValue& error) {
    throw BadValue(name + ": " + error.what());
  }
  // Reached only after the setter succeeded, since a `BadValue` leaves above. Static fields and
  // objects that aren't components have nothing to report.
  if (holder.object && !member->isStatic && holder.type->Is(Component::typeInfo))
    static_cast<Component*>(holder.object)->Changed();
  return 0;
}

int IsEqual(lua_State* lua) {
  // The other side may be a box of another kind; `GetBox` then gives null and the two are unequal.
  const auto* a = GetBox<Ref<Object>>(lua, 1, kObject);
  const auto* b = GetBox<Ref<Object>>(lua, 2, kObject);
  lua_pushboolean(lua, a && b && *a == *b);
  return 1;
}

int Describe(lua_State* lua) {
  // For an object that is gone this is null, both casts then give null, and the first text stays.
  const Object* object = GetBox<Ref<Object>>(lua, 1, kObject)->Get();
  std::string text = "an object that is gone";
  if (const auto* component = dynamic_cast<const Component*>(object))
    text = component->Host().Path() + " " + component->Type().name;
  else if (const auto* scene = dynamic_cast<const SceneObject*>(object))
    text = scene->Path();
  lua_pushlstring(lua, text.data(), text.size());
  return 1;
}

// ---- Components by type -------------------------------------------------------------------------

const TypeInfo& ReadType(lua_State* lua, int index) {
  const char* name = luaL_checkstring(lua, index);
  const TypeInfo* type = TypeInfo::ByName(name);
  // A name that exists but isn't a component's gets the same error as an unknown one.
  if (!type || !type->Is(Component::typeInfo))
    throw BadValue(std::string("there is no component '") + name + "'");
  return *type;
}

// A script's own class comes as its script side, and only for exactly that class.
int PushComponent(lua_State* lua, SceneObject& host, const TypeInfo& type) {
  if (!ScriptClasses::IsScript(type)) {
    PushObject(lua, host.Get(type));
    return 1;
  }
  // Types are compared by address, so a derived class doesn't match. Components that are no longer
  // alive but still in the list are passed over.
  for (const auto& component : host.Components())
    if (component->IsAlive() && &component->Type() == &type) {
      ScriptClasses::PushInstance(lua, *component);
      return 1;
    }
  lua_pushnil(lua);
  return 1;
}

int GetComponent(lua_State* lua) {
  return PushComponent(lua, HostOf(ReadObject(lua, 1)), ReadType(lua, 2));
}

int AddComponent(lua_State* lua) {
  SceneObject& host = HostOf(ReadObject(lua, 1));
  Component* added = host.Add(ReadType(lua, 2));
  // Answers in the same form as `GetComponent`: the script side for a script's class, a box for
  // the app's own.
  if (ScriptClasses::IsScript(added->Type()))
    ScriptClasses::PushInstance(lua, *added);
  else
    PushObject(lua, added);
  return 1;
}

}  // namespace

void OpenScriptObjects(lua_State* lua) {
  // Expects the kind's metatable on top of the stack and leaves it there. The new table becomes
  // upvalue 1 of `Get`, which searches it after the members.
  const auto setAccess = [lua] {  // upvalue: the functions that only scripts need
    lua_newtable(lua);
    SetFunction<GetComponent>(lua, "Get");
    SetFunction<AddComponent>(lua, "Add");
    lua_pushcclosure(lua, Guarded<Get>, 1);
    lua_setfield(lua, -2, "__index");
    SetFunction<Set>(lua, "__newindex");
  };
  NewKind<Ref<Object>>(lua, kObject);
  setAccess();
  SetFunction<IsEqual>(lua, "__eq");
  SetFunction<Describe>(lua, "__tostring");
  NewKind<Record>(lua, kRecord);
  setAccess();
  NewKind<const TypeInfo*>(lua, kClass);
  setAccess();
  NewKind<EventBox>(lua, kEvent);
  lua_newtable(lua);
  SetFunction<AddListener>(lua, "Add");
  lua_setfield(lua, -2, "__index");
  // `NewKind` left one metatable for each of the four kinds.
  lua_pop(lua, 4);

  // One value for each object, so that objects can be keys; kept only while the script holds it.
  lua_newtable(lua);
  lua_newtable(lua);
  // Weak values let Lua collect a box that the script has dropped; strong ones would keep every
  // box ever pushed.
  lua_pushstring(lua, "v");
  lua_setfield(lua, -2, "__mode");
  lua_setmetatable(lua, -2);
  lua_setfield(lua, LUA_REGISTRYINDEX, "objects");
}

void PushObject(lua_State* lua, Object* object) {
  if (!object) {
    lua_pushnil(lua);
    return;
  }
  lua_getfield(lua, LUA_REGISTRYINDEX, "objects");
  // The key is the object's bare address, which doesn't keep the object alive and can be used
  // again by a later one.
  lua_rawgetp(lua, -1, object);
  const auto* known = static_cast<const Ref<Object>*>(lua_touserdata(lua, -1));
  if (!known || *known != object) {  // another one may have lived at that address
    lua_pop(lua, 1);
    PushBox(lua, kObject, Ref<Object>(object));
    // One copy goes into the table and one stays as the result. The table is now third from the
    // top, hence -3 below.
    lua_pushvalue(lua, -1);
    lua_rawsetp(lua, -3, object);
  }
  lua_remove(lua, -2);
}

// Records aren't looked up like objects: pushing one twice makes two boxes, which count as
// different table keys.
void PushRecord(lua_State* lua, Record record) { PushBox(lua, kRecord, std::move(record)); }

Object& ReadObject(lua_State* lua, int index) {
  // Going through `ReadValue` lets a script pass its own instance table as well, which is read as
  // the object behind it.
  Object* object = ReadValue(lua, index).AsObject();
  if (!object) throw EmptyRef("object", EmptyRef::Why::Gone);
  return *object;
}

void PushClass(lua_State* lua, const char* name) {
  const TypeInfo* type = TypeInfo::ByName(name);
  // Records come second, so a type found by `ByName` wins when both have the name.
  if (!type) type = TypeInfo::RecordByName(name);
  if (type)
    PushBox(lua, kClass, type);
  else
    lua_pushnil(lua);
}

}  // namespace engine
