/*
 * Fills a Lua state with the globals that a script finds. `OpenLua` loads a choice of Lua's
 * standard libraries and then removes or wraps some of their functions. `OpenScriptLibrary` runs
 * it first, adds the app's objects, routines and classes, and sets its own functions on the global
 * table. Last it gives that table a metatable, through which a name that isn't set is looked up as
 * a class.
 */
#include "engine/script/ScriptLibrary.h"

#include <lualib.h>

#include "engine/Clock.h"
#include "engine/Random.h"
#include "engine/script/ScriptBox.h"
#include "engine/script/ScriptClasses.h"
#include "engine/script/ScriptRoutines.h"
#include "engine/script/ScriptValues.h"
#include "engine/services/Log.h"
#include "engine/template/Template.h"

namespace engine {
namespace {

int Print(lua_State* lua) {
  std::string text = "script:";
  // `luaL_tolstring` pushes the text it makes, so the pop in each turn keeps `lua_gettop` at the
  // number of arguments.
  for (int i = 1; i <= lua_gettop(lua); ++i) {
    size_t length = 0;
    const char* part = luaL_tolstring(lua, i, &length);
    (text += ' ').append(part, length);
    lua_pop(lua, 1);
  }
  Log::Info(text);
  return 0;
}

// Finalizers run where no limit counts.
int SetMetatable(lua_State* lua) {
  luaL_checktype(lua, 1, LUA_TTABLE);
  if (lua_istable(lua, 2)) {
    // Lua marks a table for finalization when its metatable has `__gc` at this moment; a key added
    // later has no effect, so the test belongs here.
    lua_pushstring(lua, "__gc");
    if (lua_rawget(lua, 2) != LUA_TNIL) throw BadValue("a script can't have finalizers");
    lua_pop(lua, 1);
  }
  // Lua's own `setmetatable` is the upvalue. It goes below the arguments, so the top less one is
  // their number.
  lua_pushvalue(lua, lua_upvalueindex(1));
  lua_insert(lua, 1);
  lua_call(lua, lua_gettop(lua) - 1, 1);
  return 1;
}

// As Lua's own, from the app's one source of chance: (), (high), (low, high).
int RandomNumber(lua_State* lua) {
  if (lua_gettop(lua) == 0) {
    lua_pushnumber(lua, Random::Main().Value());
    return 1;
  }
  // With one argument the range starts at 1: (6) draws from 1 to 6, and (0) throws because 0 is
  // below 1.
  const lua_Integer low = lua_gettop(lua) > 1 ? luaL_checkinteger(lua, 1) : 1;
  const lua_Integer high = luaL_checkinteger(lua, lua_gettop(lua) > 1 ? 2 : 1);
  if (high < low || high - low > 1 << 30) throw BadValue("the range is empty or too large");
  lua_pushinteger(lua, low + Random::Main().Range(0, static_cast<int>(high - low) + 1));
  return 1;
}

int Time(lua_State* lua) { return lua_pushnumber(lua, Clock::Time()), 1; }
int RealTime(lua_State* lua) { return lua_pushnumber(lua, Clock::RealTime()), 1; }
int UnixMillis(lua_State* lua) { return lua_pushinteger(lua, Clock::UnixMillis()), 1; }
int Delta(lua_State* lua) { return lua_pushnumber(lua, Clock::Delta()), 1; }

int IsAlive(lua_State* lua) {
  const Value value = ReadValue(lua, 1);
  const auto* object = std::get_if<Ref<Object>>(&value.data);
  lua_pushboolean(lua, object && *object);
  return 1;
}

int Create(lua_State* lua) {
  SceneObject* parent = ReadValue(lua, 2).As<SceneObject*>();
  PushObject(lua, Template::Create(luaL_checkstring(lua, 1), parent));
  return 1;
}

int FindClass(lua_State* lua) {
  // Lua calls `__index` with the table and the key, so the name is argument 2. An unknown one
  // gives nil, like an unset global.
  PushClass(lua, luaL_checkstring(lua, 2));
  return 1;
}

void OpenLua(lua_State* lua) {
  luaL_requiref(lua, LUA_GNAME, luaopen_base, 1);
  luaL_requiref(lua, LUA_TABLIBNAME, luaopen_table, 1);
  luaL_requiref(lua, LUA_STRLIBNAME, luaopen_string, 1);
  luaL_requiref(lua, LUA_UTF8LIBNAME, luaopen_utf8, 1);
  luaL_requiref(lua, LUA_COLIBNAME, luaopen_coroutine, 1);
  luaL_requiref(lua, LUA_MATHLIBNAME, luaopen_math, 1);
  // `luaL_requiref` leaves the library's table on the stack, and math was opened last, so both
  // changes land in it.
  SetFunction<RandomNumber>(lua, "random");
  lua_pushnil(lua);
  lua_setfield(lua, -2, "randomseed");
  // Clears the whole stack, so a caller can't keep values on it across this call.
  lua_settop(lua, 0);

  lua_pushglobaltable(lua);
  for (const char* name : {"dofile", "loadfile", "load", "collectgarbage", "warn"}) {
    lua_pushnil(lua);
    lua_setfield(lua, -2, name);
  }
  lua_getfield(lua, -1, "string");
  lua_pushnil(lua);
  lua_setfield(lua, -2, "dump");
  lua_pop(lua, 1);
  lua_getfield(lua, -1, "setmetatable");
  lua_pushcclosure(lua, Guarded<SetMetatable>, 1);
  lua_setfield(lua, -2, "setmetatable");
  lua_pop(lua, 1);
}

}  // namespace

void OpenScriptLibrary(lua_State* lua) {
  // Must come first, since it empties the stack and makes the tables that later steps extend.
  OpenLua(lua);
  OpenScriptObjects(lua);
  OpenScriptRoutines(lua);
  ScriptClasses::Open(lua);
  lua_pushglobaltable(lua);
  SetFunction<Print>(lua, "print");
  SetFunction<IsAlive>(lua, "IsAlive");
  SetFunction<Create>(lua, "Create");
  lua_newtable(lua);
  SetFunction<Time>(lua, "Time");
  SetFunction<RealTime>(lua, "RealTime");
  SetFunction<UnixMillis>(lua, "UnixMillis");
  SetFunction<Delta>(lua, "Delta");
  lua_setfield(lua, -2, "Clock");
  // Any other name is that of a class of the app.
  lua_newtable(lua);
  SetFunction<FindClass>(lua, "__index");
  lua_setmetatable(lua, -2);
  lua_pop(lua, 1);
}

}  // namespace engine
