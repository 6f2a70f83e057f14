#pragma once
#include <lauxlib.h>
#include <lua.h>

#include <new>
#include <utility>

namespace engine {

// C++ values that a script can hold: each kind has a metatable of that name.
template <class T>
void PushBox(lua_State* lua, const char* kind, T value) {
  new (lua_newuserdatauv(lua, sizeof(T), 0)) T(std::move(value));
  luaL_setmetatable(lua, kind);
}

// Null when the value is of another kind.
template <class T>
T* GetBox(lua_State* lua, int index, const char* kind) {
  return static_cast<T*>(luaL_testudata(lua, index, kind));
}

// A function for Lua that turns what C++ throws into an error of the script, with its line.
template <int (*F)(lua_State*)>
int Guarded(lua_State* lua) {
  try {
    return F(lua);
  } catch (const std::exception& error) {
    luaL_where(lua, 1);
    lua_pushstring(lua, error.what());
  }
  lua_concat(lua, 2);
  return lua_error(lua);
}

template <int (*F)(lua_State*)>
void SetFunction(lua_State* lua, const char* name) {  // of the table on top
  lua_pushcfunction(lua, Guarded<F>);
  lua_setfield(lua, -2, name);
}

// Leaves the new metatable on top. What scripts see of it is `false`.
template <class T>
void NewKind(lua_State* lua, const char* kind) {
  luaL_newmetatable(lua, kind);
  lua_pushboolean(lua, 0);
  lua_setfield(lua, -2, "__metatable");
  lua_pushcfunction(lua, [](lua_State* l) {
    static_cast<T*>(lua_touserdata(l, 1))->~T();
    return 0;
  });
  lua_setfield(lua, -2, "__gc");
}

}  // namespace engine
