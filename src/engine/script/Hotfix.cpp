#include "engine/script/Hotfix.h"

#include <cxxabi.h>
#include <lua.h>

#include <charconv>
#include <cstdlib>
#include <typeindex>
#include <unordered_map>

#include "engine/script/Script.h"
#include "engine/script/ScriptClasses.h"
#include "engine/script/ScriptRoutines.h"
#include "engine/script/ScriptValues.h"
#include "engine/script/Signature.h"
#include "engine/services/Log.h"

namespace engine {

bool Hotfix::loaded_ = false;
Hotfix::Original* Hotfix::original_ = nullptr;

bool Hotfix::Load(std::string_view source, std::string_view signature, std::string_view publicKey,
                  int lowest) {
  const bool isSigned = IsSignedBy(source, signature, publicKey);
  if (isSigned && NumberOf(source) >= lowest) return LoadTrusted(source);
  Unload();
  Log::Error(std::string("hotfix: the ") +
             (isSigned ? "script is an old one" : "signature is wrong") +
             ", going on without the script");
  return false;
}

int Hotfix::NumberOf(std::string_view source) {
  constexpr std::string_view kBegin = "-- ";
  int number = 0;
  if (source.starts_with(kBegin))
    std::from_chars(source.data() + kBegin.size(), source.data() + source.size(), number);
  return number;
}

bool Hotfix::LoadTrusted(std::string_view source) {
  Unload();
  try {
    Script::Load(source);
    loaded_ = true;
  } catch (const std::exception& error) {
    Log::Error(std::string("hotfix: going on without the script: ") + error.what());
  }
  return loaded_;
}

void Hotfix::Unload() {
  loaded_ = false;
  Script::Unload();
}

const char* Hotfix::ClassName(const std::type_info& type) {
  static auto* names = new std::unordered_map<std::type_index, std::string>;
  std::string& name = (*names)[type];
  if (name.empty()) {
    int status = 0;
    char* full = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
    name = SimpleName(full ? full : type.name());
    std::free(full);
  }
  return name.c_str();
}

int Hotfix::FindOverride(const Method& method) {
  if (Original* o = original_) {
    const void* self = method.self ? method.self : method.owner;
    const bool isNext =
        !o->passed_ || (o->passed_ != method.owner && o->passed_->Is(*method.owner));
    if (o->self_ == self && o->name_ == method.name && isNext) {
      o->passed_ = method.owner;
      return 0;
    }
  }
  return ScriptClasses::Find(method);
}

Hotfix::Result Hotfix::Run(const Method& method, int function, std::span<const Value> arguments) {
  const auto script = Script::Current()->shared_from_this();
  const Script::Running running(
      *script, {method.self ? method.self : method.owner, method.name, Ref<Object>(method.object)});
  Result result{true, {}, nullptr};
  script->Run([&](lua_State* lua) {
    const ScriptClasses::Self self(method);
    lua_rawgeti(lua, LUA_REGISTRYINDEX, function);
    int count = static_cast<int>(arguments.size());
    if (method.self) {
      self.Push(lua);
      ++count;
    }
    for (const Value& argument : arguments) PushValue(lua, argument);
    lua_call(lua, count, 1);
    result.value = ReadValue(lua, -1);
  });
  return result;
}

Hotfix::Result Hotfix::Begin(const Method& method, int function, std::span<const Value> arguments) {
  const auto script = Script::Current()->shared_from_this();
  const Script::Frame frame{method.self ? method.self : method.owner, method.name,
                            Ref<Object>(method.object)};
  Result result{true, {}, nullptr};
  script->Run([&](lua_State* lua) {
    lua_rawgeti(lua, LUA_REGISTRYINDEX, function);
    int count = 0;
    if (method.self) {
      ScriptClasses::Self(method).Push(lua);
      ++count;
    }
    result.routine = std::make_shared<ScriptThread>(lua, frame, count, arguments);
  });
  return result;
}

Routine Hotfix::Await(Result result) { return GoOn(std::move(result.routine), {}); }

Hotfix::Original::Original(const void* self, std::string_view name) : outer_(original_) {
  const Script* script = Script::Current();
  if (!script) return;
  for (const Script::Frame& frame : script->Frames())
    if (frame.self == self && frame.method == name) {
      self_ = self;
      name_ = name;
    }
  original_ = this;
}

Hotfix::Original::~Original() { original_ = outer_; }

}  // namespace engine
