#include "engine/script/Script.h"

#include <lauxlib.h>
#include <lua.h>
#include <lualib.h>

#include <cstdlib>

#include "engine/scene/Stage.h"
#include "engine/script/ScriptClasses.h"
#include "engine/script/ScriptLibrary.h"

namespace engine {
namespace {
constexpr int kStepsBetweenChecks = 10000;
constexpr int kDeepest = 60;  // calls from the app to the script and back

Script& Self(lua_State* lua) { return **static_cast<Script**>(lua_getextraspace(lua)); }
}  // namespace

// Never destroyed: what the script holds may need what is gone by the end of the process.
std::shared_ptr<Script>& Script::Slot() {
  static auto* current = new std::shared_ptr<Script>;
  return *current;
}

void Script::Load(std::string_view source) {
  const std::shared_ptr<Script> script(new Script);
  Slot() = script;
  try {
    script->Run([&](lua_State* lua) {
      OpenScriptLibrary(lua);
      if (luaL_loadbufferx(lua, source.data(), source.size(), "=hotfix", "t") != LUA_OK)
        lua_error(lua);
      lua_call(lua, 0, 0);
      ScriptClasses::Register(lua);
    });
  } catch (...) {
    Unload();
    throw;
  }
}

void Script::Unload() {
  ScriptClasses::Forget();
  Slot() = nullptr;
}

Script::Script() {
  lua_ = lua_newstate(Allocate, this);
  if (!lua_) throw std::bad_alloc();
  *static_cast<Script**>(lua_getextraspace(lua_)) = this;
  lua_sethook(lua_, CountSteps, LUA_MASKCOUNT, kStepsBetweenChecks);
}

Script::~Script() { lua_close(lua_); }

void* Script::Allocate(void* self, void* block, size_t old, size_t size) {
  auto& script = *static_cast<Script*>(self);
  if (!block) old = 0;  // then it tells the kind of the value
  if (size == 0) {
    std::free(block);
    script.memory_ -= old;
    return nullptr;
  }
  if (size > old && script.memory_ + size - old > kMemory) return nullptr;
  void* moved = std::realloc(block, size);
  if (moved) script.memory_ += size - old;
  return moved;
}

void Script::CountSteps(lua_State* lua, lua_Debug*) {
  Script& script = Self(lua);
  script.steps_ += kStepsBetweenChecks;
  if (script.steps_ < kSteps) return;
  // From now on at every step, so that a loop that catches errors ends, too.
  lua_sethook(lua, CountSteps, LUA_MASKCOUNT, 1);
  luaL_error(lua, "the script runs too long");
}

void Script::RunProtected(void (*call)(lua_State*, void*), void* use) {
  const auto keep = shared_from_this();  // it may unload itself
  if (depth_ >= kDeepest) throw ScriptError("the script and the app call each other without end");
  if (depth_ == 0) {
    steps_ = 0;
    lua_sethook(lua_, CountSteps, LUA_MASKCOUNT, kStepsBetweenChecks);
  }
  struct Call {
    void (*call)(lua_State*, void*);
    void* use;
  } both{call, use};
  const auto run = [](lua_State* lua) -> int {
    auto& c = *static_cast<Call*>(lua_touserdata(lua, 1));
    lua_settop(lua, 0);
    try {
      c.call(lua, c.use);
      return 0;
    } catch (const std::exception& error) {
      lua_pushstring(lua, error.what());
    }
    return lua_error(lua);
  };
  if (!lua_checkstack(lua_, LUA_MINSTACK)) throw ScriptError("the script calls itself without end");
  ++depth_;
  lua_pushcfunction(lua_, run);
  lua_pushlightuserdata(lua_, &both);
  const int status = lua_pcall(lua_, 1, 0, 0);
  --depth_;
  if (status == LUA_OK) return;
  const char* text = lua_tostring(lua_, -1);
  const std::string message = text ? text : "the script failed without a message";
  lua_pop(lua_, 1);
  throw ScriptError(message);
}

Object* Script::Owner() const {
  for (auto frame = frames_.rbegin(); frame != frames_.rend(); ++frame)
    if (frame->owner) return frame->owner.Get();
  return nullptr;
}

Object* ScriptOwner() {
  const Script* script = Script::Current();
  Object* owner = script ? script->Owner() : nullptr;
  return owner || !Stage::IsOpen() ? owner : &Stage::Lasting();
}

ScriptValue::ScriptValue(lua_State* lua)
    : script_(Self(lua).weak_from_this()), reference_(luaL_ref(lua, LUA_REGISTRYINDEX)) {}

ScriptValue::~ScriptValue() {
  const auto script = script_.lock();
  // This allocates nothing, so it can't fail.
  if (script && lua_checkstack(script->lua_, LUA_MINSTACK))
    luaL_unref(script->lua_, LUA_REGISTRYINDEX, reference_);
}

void ScriptValue::Push(lua_State* lua) const { lua_rawgeti(lua, LUA_REGISTRYINDEX, reference_); }

}  // namespace engine
