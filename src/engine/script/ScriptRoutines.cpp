/*
 * Runs script functions as Lua coroutines, driven by the app's own routines. A wait function
 * yields a box that says what to wait for; `ScriptThread::Resume` turns it into a `Pause`, and
 * `GoOn` awaits that and resumes the thread until it ends. Threads begin in `StartRoutine`, when a
 * script asks for one, or in a function from `TakeFunction`, when the app calls back.
 */
#include "engine/script/ScriptRoutines.h"

#include "engine/scene/Event.h"
#include "engine/scene/SceneObject.h"
#include "engine/script/ScriptBox.h"
#include "engine/script/ScriptValues.h"

namespace engine {
namespace {

constexpr const char* kWait = "wait";

const Routine* GetRoutine(lua_State* lua, int index) {
  const auto* foreign = GetBox<std::shared_ptr<Foreign>>(lua, index, "record");
  // The type must match before the untyped pointer may be cast.
  return foreign && (*foreign)->value && *(*foreign)->type == typeid(Routine)
             ? static_cast<const Routine*>((*foreign)->value.get())
             : nullptr;
}

int Yield(lua_State* lua, Wait wait) {
  if (!lua_isyieldable(lua)) throw BadValue("only a routine can wait: Start(self, function)");
  PushBox(lua, kWait, std::move(wait));
  // There is no continuation, so after the pause Lua goes on in the caller, with what `Resume`
  // passes in as the result of the wait function.
  return lua_yield(lua, 1);
}

int WaitNextFrame(lua_State* lua) { return Yield(lua, NextFrame()); }
int WaitEndOfFrame(lua_State* lua) { return Yield(lua, EndOfFrame()); }
int WaitSeconds(lua_State* lua) { return Yield(lua, Seconds(luaL_checknumber(lua, 1))); }
int WaitRealSeconds(lua_State* lua) { return Yield(lua, RealSeconds(luaL_checknumber(lua, 1))); }

int WaitUntil(lua_State* lua) {
  luaL_checktype(lua, 1, LUA_TFUNCTION);
  // `TakeFunction` takes the top value away, so it gets a copy.
  lua_pushvalue(lua, 1);
  return Yield(lua, Until([function = TakeFunction(lua)] {
                 const Value value = (*function)({});
                 const bool* flag = std::get_if<bool>(&value.data);
                 // Follows Lua's idea of truth: false and nothing mean "not yet", while 0 or an
                 // empty text ends the wait.
                 return flag ? *flag : !value.IsNone();
               }));
}

// Gives false when the other routine was cut short.
int AwaitRoutine(lua_State* lua) {
  if (!GetRoutine(lua, 1)) throw BadValue("a routine is wanted");
  if (!lua_isyieldable(lua)) throw BadValue("only a routine can wait: Start(self, function)");
  // Leaves the routine alone on the stack, as the one value to yield.
  lua_settop(lua, 1);
  return lua_yield(lua, 1);
}

int StartRoutine(lua_State* lua) {
  Object& host = ReadObject(lua, 1);
  luaL_checktype(lua, 2, LUA_TFUNCTION);
  // The host and the function are not counted: Start(self, f, 1, 2) has four values, so 2 are
  // pushed arguments.
  const int pushed = lua_gettop(lua) - 2;
  const auto thread = std::make_shared<ScriptThread>(
      lua, Script::Frame{nullptr, {}, Ref<Object>(&host)}, pushed, std::span<const Value>());
  PushValue(lua, StartedByScript(&host, GoOn(thread, nullptr)));
  return 1;
}

}  // namespace

// The script keeps it to stop it or to await it.
Value StartedByScript(Object* host, Routine routine) {
  StartOn(*host, routine);
  return Value(routine);
}

ScriptThread::ScriptThread(lua_State* lua, Script::Frame frame, int pushed,
                           std::span<const Value> arguments)
    : frame_(std::move(frame)), arguments_(pushed + static_cast<int>(arguments.size())) {
  lua_State* thread = lua_newthread(lua);
  // Puts the new thread below the function and its arguments. With 2 arguments, f a b thread
  // becomes thread f a b; the move then takes three values and leaves the thread on top for
  // `ScriptValue`.
  lua_insert(lua, -pushed - 2);
  luaL_checkstack(thread, pushed + 10, nullptr);
  lua_xmove(lua, thread, pushed + 1);
  for (const Value& argument : arguments) PushValue(thread, argument);
  thread_ = std::make_unique<ScriptValue>(lua);
}

ScriptThread::Pause ScriptThread::Resume(bool given) {
  // A fresh `Pause` counts as ended, so a thread whose script is gone simply stops.
  Pause pause;
  const auto script = thread_->Home();
  if (!script) return pause;
  const Script::Running running(*script, frame_);
  script->Run([&](lua_State* lua) {
    thread_->Push(lua);
    lua_State* thread = lua_tothread(lua, -1);
    int count = arguments_;
    // The first time the function gets its arguments; later `given` becomes the result of the wait
    // that yielded, which is how `Await` returns false.
    if (std::exchange(started_, true)) {
      lua_pushboolean(thread, given);
      count = 1;
    }
    int results = 0;
    const int status = lua_resume(thread, lua, count, &results);
    if (status != LUA_OK && status != LUA_YIELD) {
      // The error lies on the coroutine's own stack and must be moved before it can be raised in
      // the calling state.
      lua_xmove(thread, lua, 1);
      lua_error(lua);
    }
    pause.ended = status == LUA_OK;
    // Of several results the first counts: with two of them it lies at -2. A yield of something
    // that is neither a wait nor a routine leaves the default `wait`.
    if (results > 0) {
      if (pause.ended)
        pause.result = ReadValue(thread, -results);
      else if (const Wait* wait = GetBox<Wait>(thread, -results, kWait))
        pause.wait = *wait;
      else if (const Routine* other = GetRoutine(thread, -results))
        pause.other = *other;
    }
    // The next resume expects nothing but its own argument on this stack.
    lua_pop(thread, results);
  });
  return pause;
}

// Both pointers are taken by value, because the routine's frame outlives the call that makes it.
Routine GoOn(std::shared_ptr<ScriptThread> thread, std::shared_ptr<ScriptThread::Pause> pause) {
  bool whole = true;
  // A given pause means that the thread has already run up to its first wait; resuming it here
  // would skip that wait.
  ScriptThread::Pause now = pause ? *pause : thread->Resume(whole);
  while (!now.ended) {
    if (now.other.State())
      whole = co_await now.other;
    else
      co_await now.wait;
    now = thread->Resume(whole);
  }
}

std::shared_ptr<ValueFunction> TakeFunction(lua_State* lua) {
  const auto function = std::make_shared<const ScriptValue>(lua);
  // The owner is noted now, while the script that hands the function over is running; later calls
  // come from the app.
  const Ref<Object> owner = ScriptOwner();
  return std::make_shared<ValueFunction>([function, owner](std::span<const Value> values) -> Value {
    const auto script = function->Home();
    if (!script || !owner) return {};
    std::shared_ptr<ScriptThread> thread;
    script->Run([&](lua_State* inner) {
      function->Push(inner);
      thread = std::make_shared<ScriptThread>(inner, Script::Frame{nullptr, {}, owner}, 0, values);
    });
    // The first stretch runs inside the call, so a function that doesn't wait gives its result
    // directly. One that waits returns an empty value, and the rest runs as a routine on the
    // owner.
    const auto pause = std::make_shared<ScriptThread::Pause>(thread->Resume(true));
    if (!pause->ended) StartOn(*owner, GoOn(thread, pause));
    return pause->result;
  });
}

void OpenScriptRoutines(lua_State* lua) {
  NewKind<Wait>(lua, kWait);
  lua_pop(lua, 1);
  lua_pushglobaltable(lua);
  SetFunction<StartRoutine>(lua, "Start");
  SetFunction<WaitNextFrame>(lua, "NextFrame");
  SetFunction<WaitEndOfFrame>(lua, "EndOfFrame");
  SetFunction<WaitSeconds>(lua, "Seconds");
  SetFunction<WaitRealSeconds>(lua, "RealSeconds");
  SetFunction<WaitUntil>(lua, "Until");
  SetFunction<AwaitRoutine>(lua, "Await");
  lua_pop(lua, 1);
}

}  // namespace engine
