#pragma once
#include <array>
#include <memory>
#include <span>
#include <string_view>
#include <typeinfo>

#include "engine/scene/Type.h"

// The first line of every method that a loaded script may replace:
//
//   void SettingNode::ClearCache() { HOTFIX(); ... }
//   int Shop::Price(int id) { HOTFIX_RESULT(id); ... }
//   Routine SimpleTip::Show(std::string text) { HOTFIX_ROUTINE(text); ... }
//
// The arguments are those of the method, in order. Without a loaded script it costs one test.
// README.md beside this file shows the script's side.

namespace engine {

class ScriptThread;

class Hotfix {
 public:
  static bool IsLoaded() { return loaded_; }
  // Takes over a script whose Ed25519 signature (64 bytes) fits the public key (PEM). False, with
  // one log line, when it doesn't or when the script fails at once: the app goes on without. So it
  // does when the script's number is below `lowest`: an old one stays signed for ever.
  static bool Load(std::string_view source, std::string_view signature, std::string_view publicKey,
                   int lowest = 0);
  // What stands in the script's first line, "-- 12"; else 0.
  static int NumberOf(std::string_view source);
  // The same for a source that needs no signature, such as that of a test.
  static bool LoadTrusted(std::string_view source);
  static void Unload();

  // What an override gave; turns into the method's result.
  struct Result {
    bool found = false;
    Value value;
    std::shared_ptr<ScriptThread> routine;
    template <class T>
    operator T() const {
      return value.As<T>();
    }
  };

  // A method that asks for its override.
  struct Method {
    void* self;             // null for a static one
    Object* object;         // null for a plain class
    const char* className;  // of the object, not of the class that has the method
    const TypeInfo* owner;  // the class that has it
    const char* name;
    int arguments;
  };

  template <class C, class... A>
  static Result Call(C* self, const char* name, const A&... arguments) {
    return Find(MethodOf(self, name, sizeof...(A)), false, arguments...);
  }
  template <class C, class... A>
  static Result CallRoutine(C* self, const char* name, const A&... arguments) {
    return Find(MethodOf(self, name, sizeof...(A)), true, arguments...);
  }
  template <class... A>
  static Result CallStatic(const TypeInfo& type, const char* name, const A&... arguments) {
    return Find({nullptr, nullptr, type.name, &type, name, sizeof...(A)}, false, arguments...);
  }
  template <class... A>
  static Result CallStaticRoutine(const TypeInfo& type, const char* name, const A&... arguments) {
    return Find({nullptr, nullptr, type.name, &type, name, sizeof...(A)}, true, arguments...);
  }
  // The override as a routine that ends when the script's function does.
  static Routine Await(Result result);

  // While a script calls a method whose override it is running, the method's own body answers, and
  // so do the bodies of the base classes that it calls in turn.
  class Original {
   public:
    Original(const void* self, std::string_view name);
    ~Original();
    Original(const Original&) = delete;
    Original& operator=(const Original&) = delete;

   private:
    friend class Hotfix;
    const void* self_ = nullptr;
    std::string_view name_;
    const TypeInfo* passed_ = nullptr;
    Original* outer_;
  };

 private:
  template <class C>
  static Method MethodOf(C* constSelf, const char* name, int arguments) {
    auto* self = const_cast<std::remove_const_t<C>*>(constSelf);
    if constexpr (IsObject<C>)
      return {static_cast<Object*>(self), self, self->Type().name, &C::typeInfo, name, arguments};
    else if constexpr (std::is_polymorphic_v<C>)
      return {self, nullptr, ClassName(typeid(*self)), &C::typeInfo, name, arguments};
    else
      return {self, nullptr, C::typeInfo.name, &C::typeInfo, name, arguments};
  }
  template <class... A>
  static Result Find(const Method& method, bool isRoutine, const A&... arguments) {
    const int function = FindOverride(method);
    if (!function) return {};
    const std::array<Value, sizeof...(A)> values{Value(arguments)...};
    return isRoutine ? Begin(method, function, values) : Run(method, function, values);
  }
  static const char* ClassName(const std::type_info& type);
  // A function of the script; 0 when the method's own body is to run.
  static int FindOverride(const Method& method);
  static Result Run(const Method& method, int function, std::span<const Value> arguments);
  static Result Begin(const Method& method, int function, std::span<const Value> arguments);

  static bool loaded_;
  static Original* original_;
};

}  // namespace engine

#define TESSEL_HOTFIX(call, leave)                                                   \
  if (engine::Hotfix::IsLoaded()) [[unlikely]] {                                     \
    if (const engine::Hotfix::Result hotfixResult = call; hotfixResult.found) leave; \
  }                                                                                  \
  static_assert(true)
#define TESSEL_AWAIT_OVERRIDE                     \
  {                                               \
    co_await engine::Hotfix::Await(hotfixResult); \
    co_return;                                    \
  }

#define HOTFIX(...) \
  TESSEL_HOTFIX(engine::Hotfix::Call(this, __func__ __VA_OPT__(, ) __VA_ARGS__), return)
#define HOTFIX_RESULT(...)                                                       \
  TESSEL_HOTFIX(engine::Hotfix::Call(this, __func__ __VA_OPT__(, ) __VA_ARGS__), \
                return hotfixResult)
#define HOTFIX_ROUTINE(...)                                                             \
  TESSEL_HOTFIX(engine::Hotfix::CallRoutine(this, __func__ __VA_OPT__(, ) __VA_ARGS__), \
                TESSEL_AWAIT_OVERRIDE)
#define HOTFIX_STATIC(...)                                                                       \
  TESSEL_HOTFIX(engine::Hotfix::CallStatic(Self::typeInfo, __func__ __VA_OPT__(, ) __VA_ARGS__), \
                return)
#define HOTFIX_STATIC_RESULT(...)                                                                \
  TESSEL_HOTFIX(engine::Hotfix::CallStatic(Self::typeInfo, __func__ __VA_OPT__(, ) __VA_ARGS__), \
                return hotfixResult)
#define HOTFIX_STATIC_ROUTINE(...)                                                            \
  TESSEL_HOTFIX(                                                                              \
      engine::Hotfix::CallStaticRoutine(Self::typeInfo, __func__ __VA_OPT__(, ) __VA_ARGS__), \
      TESSEL_AWAIT_OVERRIDE)
// A constructor of a plain class; the script calls it "ctor".
#define HOTFIX_CONSTRUCTOR(...) \
  TESSEL_HOTFIX(engine::Hotfix::Call(this, "ctor" __VA_OPT__(, ) __VA_ARGS__), return)
