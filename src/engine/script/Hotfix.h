#pragma once
#include <array>
#include <span>

#include "engine/scene/Type.h"

// The first line of every method that a loaded script may replace:
//
//   void SettingNode::ClearCache() { HOTFIX(); ... }
//   int Shop::Price(int id) { HOTFIX_RESULT(id); ... }
//   Routine SimpleTip::Show(std::string text) { HOTFIX_ROUTINE(text); ... }
//
// The arguments are those of the method, in order. Without a loaded script it costs one test.

namespace engine {

class Hotfix {
 public:
  static bool IsLoaded() { return loaded_; }

  // What an override gave; turns into the method's result.
  struct Result {
    bool found = false;
    Value value;
    template <class T>
    operator T() const {
      return value.As<T>();
    }
  };

  // Runs the override of this method if there is one.
  static Result Run(const TypeInfo& type, void* self, Object* object, const char* method,
                    std::span<const Value> arguments);
  static Result RunStatic(const TypeInfo& type, const char* method,
                          std::span<const Value> arguments);
  // The override as a routine that ends when the script's function does.
  static Routine Await(Result result);

  template <class C, class... A>
  static Result Call(C* self, const char* method, const A&... arguments) {
    const std::array<Value, sizeof...(A)> values{Value(arguments)...};
    if constexpr (std::is_base_of_v<Object, C>)
      return Run(self->Type(), self, self, method, values);
    else
      return Run(C::typeInfo, self, nullptr, method, values);
  }
  template <class... A>
  static Result CallStatic(const TypeInfo& type, const char* method, const A&... arguments) {
    const std::array<Value, sizeof...(A)> values{Value(arguments)...};
    return RunStatic(type, method, values);
  }

 private:
  static bool loaded_;
};

}  // namespace engine

#define TESSEL_HOTFIX(call, leave)                                                   \
  if (engine::Hotfix::IsLoaded()) [[unlikely]] {                                     \
    if (const engine::Hotfix::Result hotfixResult = call; hotfixResult.found) leave; \
  }                                                                                  \
  static_assert(true)

#define HOTFIX(...) \
  TESSEL_HOTFIX(engine::Hotfix::Call(this, __func__ __VA_OPT__(, ) __VA_ARGS__), return)
#define HOTFIX_RESULT(...)                                                       \
  TESSEL_HOTFIX(engine::Hotfix::Call(this, __func__ __VA_OPT__(, ) __VA_ARGS__), \
                return hotfixResult)
#define HOTFIX_ROUTINE(...)                                                        \
  TESSEL_HOTFIX(engine::Hotfix::Call(this, __func__ __VA_OPT__(, ) __VA_ARGS__), { \
    co_await engine::Hotfix::Await(hotfixResult);                                  \
    co_return;                                                                     \
  })
#define HOTFIX_STATIC(...)                                                                       \
  TESSEL_HOTFIX(engine::Hotfix::CallStatic(Self::typeInfo, __func__ __VA_OPT__(, ) __VA_ARGS__), \
                return)
#define HOTFIX_STATIC_RESULT(...)                                                                \
  TESSEL_HOTFIX(engine::Hotfix::CallStatic(Self::typeInfo, __func__ __VA_OPT__(, ) __VA_ARGS__), \
                return hotfixResult)
#define HOTFIX_STATIC_ROUTINE(...)                                                                 \
  TESSEL_HOTFIX(engine::Hotfix::CallStatic(Self::typeInfo, __func__ __VA_OPT__(, ) __VA_ARGS__), { \
    co_await engine::Hotfix::Await(hotfixResult);                                                  \
    co_return;                                                                                     \
  })
// A constructor of a plain class that scripts may extend.
#define HOTFIX_CONSTRUCTOR(...) HOTFIX(__VA_ARGS__)
