/*
 * Converts between the app's `Value` and Lua's stack. `PushValue` and `ReadValue` are
 * counterparts, and both call themselves for the items of a list. Functions are wrapped both ways:
 * the app's become Lua closures here, and a script's become callable for the app in
 * `TakeFunction`. A function of the app that comes back from a script is therefore wrapped once
 * more, not unwrapped.
 */
#include "engine/script/ScriptValues.h"

#include "engine/script/ScriptBox.h"
#include "engine/script/ScriptRoutines.h"

namespace engine {
namespace {

using Function = std::shared_ptr<ValueFunction>;
constexpr const char* kFunction = "function of the app";

int CallFunction(lua_State* lua) {
  // The copy holds the function for as long as the call runs.
  const Function function = *static_cast<Function*>(lua_touserdata(lua, lua_upvalueindex(1)));
  ValueList values;
  for (int i = 1; i <= lua_gettop(lua); ++i) values.push_back(ReadValue(lua, i));
  PushValue(lua, (*function)(values));
  return 1;
}

void PushFunction(lua_State* lua, const Function& function) {
  // The kind is registered at the first use. Either way one value is left to pop: nil or the
  // metatable.
  if (luaL_getmetatable(lua, kFunction) == LUA_TNIL) {
    NewKind<Function>(lua, kFunction);
    lua_pop(lua, 1);
  }
  lua_pop(lua, 1);
  PushBox(lua, kFunction, function);
  // With the box as upvalue of a closure, the script sees an ordinary function and not userdata.
  lua_pushcclosure(lua, Guarded<CallFunction>, 1);
}

Value ReadTable(lua_State* lua, int index, int depth) {
  // The outermost table has depth 0, so 21 levels pass. A table that contains itself would
  // otherwise recurse without end.
  if (depth > 20) throw BadValue("the table holds itself");
  // The pushes below would shift a relative index.
  index = lua_absindex(lua, index);
  luaL_checkstack(lua, 10, nullptr);
  // Read raw, so that no `__index` of the script runs. An instance passes as its object, not as a
  // list.
  lua_pushstring(lua, "instance");  // the script's side of an object
  lua_rawget(lua, index);
  const bool isInstance = lua_isuserdata(lua, -1);
  Value instance = isInstance ? ReadValue(lua, -1, depth) : Value();
  lua_pop(lua, 1);
  if (isInstance) return instance;

  auto list = std::make_shared<ValueList>();
  const auto count = static_cast<lua_Integer>(lua_rawlen(lua, index));
  lua_pushnil(lua);
  // `lua_next` takes the nil key away and pushes nothing for an empty table, which gives an empty
  // list. With a length above 0 it isn't called, so the nil is popped below. Named keys beside
  // list items are not looked at.
  if (count == 0 && lua_next(lua, index)) throw BadValue("only lists can be passed on");
  if (count > 0) lua_pop(lua, 1);
  for (lua_Integer i = 1; i <= count; ++i) {
    lua_rawgeti(lua, index, i);
    list->push_back(ReadValue(lua, -1, depth + 1));
    lua_pop(lua, 1);
  }
  Value value;
  value.data = std::move(list);
  return value;
}

}  // namespace

void PushValue(lua_State* lua, const Value& value) {
  // Nested lists leave their tables on the stack while the items are pushed, so every level asks
  // for its own room.
  luaL_checkstack(lua, 10, nullptr);
  if (const auto* flag = std::get_if<bool>(&value.data)) {
    lua_pushboolean(lua, *flag);
  } else if (const auto* whole = std::get_if<int64_t>(&value.data)) {
    lua_pushinteger(lua, *whole);
  } else if (const auto* number = std::get_if<double>(&value.data)) {
    lua_pushnumber(lua, *number);
  } else if (const auto* text = std::get_if<std::string>(&value.data)) {
    lua_pushlstring(lua, text->data(), text->size());
  } else if (const auto* object = std::get_if<Ref<Object>>(&value.data)) {
    // An object that is gone arrives as nil.
    PushObject(lua, object->Get());
  } else if (const auto* list = std::get_if<std::shared_ptr<ValueList>>(&value.data)) {
    lua_createtable(lua, static_cast<int>((*list)->size()), 0);
    for (size_t i = 0; i < (*list)->size(); ++i) {
      PushValue(lua, (**list)[i]);
      // Lua's lists start at 1: item 0 goes to index 1.
      lua_rawseti(lua, -2, static_cast<lua_Integer>(i + 1));
    }
  } else if (const auto* function = std::get_if<Function>(&value.data)) {
    PushFunction(lua, *function);
  } else if (const auto* foreign = std::get_if<std::shared_ptr<Foreign>>(&value.data)) {
    PushRecord(lua, *foreign);
  } else {
    lua_pushnil(lua);
  }
}

Value ReadValue(lua_State* lua, int index, int depth) {
  Value value;
  switch (lua_type(lua, index)) {
    // A missing argument reads the same as nil.
    case LUA_TNONE:
    case LUA_TNIL:
      break;
    case LUA_TBOOLEAN:
      value.data = lua_toboolean(lua, index) != 0;
      break;
    case LUA_TNUMBER:
      // Keeps Lua's two kinds of number apart: 3 becomes an integer, 3.0 a double.
      if (lua_isinteger(lua, index))
        value.data = static_cast<int64_t>(lua_tointeger(lua, index));
      else
        value.data = static_cast<double>(lua_tonumber(lua, index));
      break;
    case LUA_TSTRING: {
      size_t length = 0;
      // The length is passed on because a Lua string may contain zero bytes.
      const char* text = lua_tolstring(lua, index, &length);
      value.data = std::string(text, length);
      break;
    }
    case LUA_TTABLE:
      return ReadTable(lua, index, depth);
    case LUA_TFUNCTION:
      // `TakeFunction` removes the top value; the copy leaves the caller's stack as it was.
      lua_pushvalue(lua, index);
      value.data = TakeFunction(lua);
      break;
    case LUA_TUSERDATA:
      // Boxes of events and classes match neither kind and are refused.
      if (const auto* object = GetBox<Ref<Object>>(lua, index, "object"))
        value.data = *object;
      else if (const auto* foreign = GetBox<std::shared_ptr<Foreign>>(lua, index, "record"))
        value.data = *foreign;
      else
        throw BadValue("this can't be passed on");
      break;
    default:
      throw BadValue("this can't be passed on");
  }
  return value;
}

}  // namespace engine
