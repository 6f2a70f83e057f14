#pragma once
#include <memory>
#include <span>

#include "engine/scene/Routine.h"
#include "engine/script/Script.h"

struct lua_State;

namespace engine {

// A Lua coroutine: every function of a script that the app calls back runs in one, so that it may
// wait like a routine.
class ScriptThread {
 public:
  // The function and its first `pushed` arguments lie on top of the stack; they are taken away.
  ScriptThread(lua_State* lua, Script::Frame frame, int pushed, std::span<const Value> arguments);

  // Where it stopped: at its end with a result, or waiting for a time or another routine.
  struct Pause {
    bool ended = true;
    Value result;
    Wait wait;
    Routine other;
  };
  Pause Resume(bool given);

 private:
  Script::Frame frame_;
  std::unique_ptr<ScriptValue> thread_;
  int arguments_ = 0;
  bool started_ = false;
};

// Runs the thread to its end, from its first pause on if it has begun.
Routine GoOn(std::shared_ptr<ScriptThread> thread, std::shared_ptr<ScriptThread::Pause> pause);

// The function on top of the stack, which is taken away, as one that the app can call at any time.
std::shared_ptr<ValueFunction> TakeFunction(lua_State* lua);

// Start, NextFrame, EndOfFrame, Seconds, RealSeconds, Until, Await.
void OpenScriptRoutines(lua_State* lua);

}  // namespace engine
