#pragma once
#include <cstdint>
#include <memory>
#include <stdexcept>
#include <string_view>
#include <vector>

#include "engine/scene/Type.h"

struct lua_State;
struct lua_Debug;

namespace engine {

// What went wrong in a script, with its line.
class ScriptError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// The Lua state of the loaded script. It reaches no files, processes or libraries, its memory is
// limited, and so are the steps that one call may take.
class Script : public std::enable_shared_from_this<Script> {
 public:
  static constexpr size_t kMemory = 64 << 20;
  static constexpr int64_t kSteps = 50'000'000;  // some tenths of a second

  // Null when none is loaded.
  static Script* Current() { return Slot().get(); }
  // Runs the source, which must be text. Throws `ScriptError`; nothing is loaded then.
  static void Load(std::string_view source);
  static void Unload();
  ~Script();

  // Gives `use` the Lua state in protected mode. Whatever fails in it, in Lua or in C++, comes out
  // as a `ScriptError`.
  template <class F>
  void Run(F&& use) {
    RunProtected(
        [](lua_State* lua, void* f) { (*static_cast<std::remove_reference_t<F>*>(f))(lua); }, &use);
  }

  // Which method's override runs, for which object.
  struct Frame {
    const void* self = nullptr;
    std::string_view method;
    Ref<Object> owner;
  };
  class Running {
   public:
    Running(Script& script, Frame frame) : script_(script) {
      script_.frames_.push_back(std::move(frame));
    }
    ~Running() { script_.frames_.pop_back(); }
    Running(const Running&) = delete;
    Running& operator=(const Running&) = delete;

   private:
    Script& script_;
  };
  const std::vector<Frame>& Frames() const { return frames_; }
  // The object for which the script runs just now.
  Object* Owner() const;

 private:
  friend class ScriptValue;
  static std::shared_ptr<Script>& Slot();
  Script();
  void RunProtected(void (*call)(lua_State*, void*), void* use);
  static void* Allocate(void* self, void* block, size_t old, size_t size);
  static void CountSteps(lua_State* lua, lua_Debug*);

  lua_State* lua_ = nullptr;
  size_t memory_ = 0;
  int64_t steps_ = 0;
  int depth_ = 0;
  std::vector<Frame> frames_;
};

// A Lua value that the app holds on to; gone once the script is unloaded.
class ScriptValue {
 public:
  // Takes the value on top of the stack.
  explicit ScriptValue(lua_State* lua);
  ~ScriptValue();
  ScriptValue(const ScriptValue&) = delete;
  ScriptValue& operator=(const ScriptValue&) = delete;
  std::shared_ptr<Script> Home() const { return script_.lock(); }
  void Push(lua_State* lua) const;

 private:
  std::weak_ptr<Script> script_;
  int reference_;
};

}  // namespace engine
