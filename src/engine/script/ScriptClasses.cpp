#include "engine/script/ScriptClasses.h"

#include <map>
#include <unordered_map>

#include "engine/scene/Component.h"
#include "engine/script/Script.h"
#include "engine/script/ScriptBox.h"
#include "engine/script/ScriptValues.h"

namespace engine {
namespace {

constexpr const char* kClasses = "TumoHotFix";

std::string TableName(std::string_view className) { return std::string(className) + "HotFix"; }

// A class that a script adds. It stays for the whole run, since objects of it may outlive the
// script.
struct AddedClass {
  std::string name;
  TypeInfo type;
  bool isLoaded = false;
};
const Member kNoMembers[] = {Member{}};

struct Key {
  const char *className, *method;
  int arguments;
  friend bool operator==(const Key&, const Key&) = default;
};
struct HashKey {
  size_t operator()(const Key& key) const {
    const auto mix = [](size_t a, size_t b) { return a * 0x9E3779B97F4A7C15u ^ b; };
    return mix(mix(reinterpret_cast<size_t>(key.className), reinterpret_cast<size_t>(key.method)),
               static_cast<size_t>(key.arguments));
  }
};
struct Bound {
  Ref<Object> object;
  std::unique_ptr<ScriptValue> table;
};

// What belongs to the loaded script.
struct Data {
  std::unordered_map<Key, int, HashKey> overrides;
  std::unordered_map<const Object*, Bound> instances;
  size_t cleanAt = 64;
};
Data& Loaded() {
  static auto* data = new Data;
  return *data;
}
std::map<std::string, AddedClass, std::less<>>& Added() {
  static auto* added = new std::map<std::string, AddedClass, std::less<>>;
  return *added;
}

// Pushes the table of a class, or nil.
bool PushTable(lua_State* lua, std::string_view className) {
  lua_getfield(lua, LUA_REGISTRYINDEX, kClasses);
  lua_pushstring(lua, TableName(className).c_str());
  lua_rawget(lua, -2);
  lua_remove(lua, -2);
  return lua_istable(lua, -1);
}

// Whether the function on top takes that many arguments beside `self`.
bool Takes(lua_State* lua, int arguments) {
  lua_Debug info;
  lua_pushvalue(lua, -1);
  lua_getinfo(lua, ">u", &info);
  return info.isvararg || info.nparams == arguments + 1;
}

// Pushes the override if there is one.
bool PushOverride(lua_State* lua, const Hotfix::Method& method) {
  if (!PushTable(lua, method.className)) return false;
  if (!method.self) {  // a static method is found by its name alone, and not in what is inherited
    lua_pushstring(lua, method.name);
    return lua_rawget(lua, -2) == LUA_TFUNCTION;
  }
  // One of several with the same name may be told apart by its number of arguments.
  const std::string exact = std::string(method.name) + "_" + std::to_string(method.arguments);
  if (lua_getfield(lua, -1, exact.c_str()) == LUA_TFUNCTION) return true;
  lua_pop(lua, 1);
  return lua_getfield(lua, -1, method.name) == LUA_TFUNCTION && Takes(lua, method.arguments);
}

void PushNewInstance(lua_State* lua, const char* className) {
  lua_newtable(lua);
  if (luaL_newmetatable(lua, TableName(className).c_str())) {
    PushTable(lua, className);
    lua_setfield(lua, -2, "__index");
  }
  lua_setmetatable(lua, -2);
}

// Class("ShopNode", "Node"): the table in which the methods of a new class are written.
int AddClass(lua_State* lua) {
  const std::string name = luaL_checkstring(lua, 1);
  const std::string base = luaL_checkstring(lua, 2);
  auto& added = Added();
  const auto parent = added.find(base);
  const bool isScript = parent != added.end() && parent->second.isLoaded;
  const TypeInfo* type = isScript ? &parent->second.type : TypeInfo::ByName("Script" + base);
  if (!type) throw BadValue("a script can't extend '" + base + "'");
  if (const auto* known = TypeInfo::ByName(name); known && !ScriptClasses::IsScript(*known))
    throw BadValue("the app has a class '" + name + "' of its own");

  AddedClass& entry = added[name];
  entry.name = name;
  entry.isLoaded = true;
  entry.type = *type;
  entry.type.name = entry.name.c_str();
  entry.type.base = type;
  entry.type.members = kNoMembers;

  lua_newtable(lua);
  if (isScript) {
    lua_newtable(lua);
    PushTable(lua, base);
    lua_setfield(lua, -2, "__index");
    lua_setmetatable(lua, -2);
  }
  lua_getfield(lua, LUA_REGISTRYINDEX, kClasses);
  lua_pushvalue(lua, -2);
  lua_setfield(lua, -2, TableName(name).c_str());
  lua_pop(lua, 1);
  return 1;
}

}  // namespace

void ScriptClasses::Open(lua_State* lua) {
  lua_newtable(lua);
  lua_pushvalue(lua, -1);
  lua_setfield(lua, LUA_REGISTRYINDEX, kClasses);
  lua_setglobal(lua, kClasses);
  lua_pushglobaltable(lua);
  SetFunction<AddClass>(lua, "Class");
  lua_pop(lua, 1);
}

void ScriptClasses::Register(lua_State* lua) {
  static constexpr std::pair<const char*, unsigned> kHooks[] = {{"OnFrame", kOnFrame},
                                                                {"OnFixedStep", kOnFixedStep},
                                                                {"OnAnimate", kOnAnimate},
                                                                {"OnFocus", kOnFocus}};
  for (auto& [name, entry] : Added()) {
    if (!entry.isLoaded) continue;
    const TypeInfo* host = &entry.type;
    while (IsScript(*host)) host = host->base;
    entry.type.hooks = host->base->hooks;
    PushTable(lua, name);
    for (const auto& [hook, bit] : kHooks) {
      if (lua_getfield(lua, -1, hook) == LUA_TFUNCTION) entry.type.hooks |= bit;
      lua_pop(lua, 1);
    }
    lua_pop(lua, 1);
    TypeInfo::Register(entry.type);
  }
}

void ScriptClasses::Forget() {
  for (auto& [name, entry] : Added())
    if (std::exchange(entry.isLoaded, false)) TypeInfo::Forget(entry.type);
  const Data old = std::exchange(Loaded(), Data{});
}

int ScriptClasses::Find(const Hotfix::Method& method) {
  const Key key{method.className, method.name, method.self ? method.arguments : -1};
  const auto known = Loaded().overrides.find(key);
  if (known != Loaded().overrides.end()) return known->second;
  int function = 0;
  Script::Current()->Run([&](lua_State* lua) {
    if (PushOverride(lua, method)) function = luaL_ref(lua, LUA_REGISTRYINDEX);
  });
  Loaded().overrides[key] = function;
  return function;
}

bool ScriptClasses::IsScript(const TypeInfo& type) {
  const auto found = Added().find(type.name);
  return found != Added().end() && &found->second.type == &type;
}

void ScriptClasses::PushInstance(lua_State* lua, Object& object) {
  Data& data = Loaded();
  const auto found = data.instances.find(&object);
  if (found != data.instances.end() && found->second.object == &object) {
    found->second.table->Push(lua);
    return;
  }
  if (data.instances.size() >= data.cleanAt) {
    std::erase_if(data.instances, [](const auto& entry) { return !entry.second.object; });
    data.cleanAt = 2 * data.instances.size() + 64;
  }
  PushNewInstance(lua, object.Type().name);
  PushObject(lua, &object);
  lua_setfield(lua, -2, "instance");
  lua_pushvalue(lua, -1);
  data.instances[&object] = {Ref<Object>(&object), std::make_unique<ScriptValue>(lua)};
}

ScriptClasses::Self::Self(const Hotfix::Method& method) : method_(method) {
  if (!method.self || method.object) return;
  record_ = std::make_shared<Foreign>();
  record_->record = method.self;
  record_->recordType = method.owner;
}

ScriptClasses::Self::~Self() {
  if (record_) record_->record = nullptr;
}

void ScriptClasses::Self::Push(lua_State* lua) const {
  if (method_.object) {
    PushInstance(lua, *method_.object);
    return;
  }
  PushNewInstance(lua, method_.className);
  PushRecord(lua, record_);
  lua_setfield(lua, -2, "instance");
}

}  // namespace engine
