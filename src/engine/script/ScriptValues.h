#pragma once
#include "engine/scene/Type.h"

struct lua_State;

namespace engine {

// Values on their way into a script and out of it.
void PushValue(lua_State* lua, const Value& value);
Value ReadValue(lua_State* lua, int index, int depth = 0);

// The metatables for objects, records, events and classes.
void OpenScriptObjects(lua_State* lua);
void PushObject(lua_State* lua, Object* object);
void PushRecord(lua_State* lua, std::shared_ptr<Foreign> record);
// Throws `EmptyRef` for one that is gone, `BadValue` for anything else.
Object& ReadObject(lua_State* lua, int index);
// Static members: `NodeManager.OpenNode(…)`. Pushes nil when there is no such class.
void PushClass(lua_State* lua, const char* name);

}  // namespace engine
