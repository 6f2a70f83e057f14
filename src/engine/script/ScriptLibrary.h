#pragma once

struct lua_State;

namespace engine {

// The globals of a script: Lua's own harmless ones, and what README.md lists.
void OpenScriptLibrary(lua_State* lua);

}  // namespace engine
