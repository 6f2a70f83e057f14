#pragma once
#include "engine/script/Hotfix.h"

struct lua_State;

namespace engine {

// The tables in which a script overrides methods ("TumoHotFix.SettingNodeHotFix") and the classes
// that it adds, which are made by name like any other.
class ScriptClasses {
 public:
  // `TumoHotFix` and `Class(name, base)`.
  static void Open(lua_State* lua);
  // After the script has run: its classes can be made from now on.
  static void Register(lua_State* lua);
  static void Forget();

  // The function that overrides this method; 0 when there is none. Both answers are kept.
  static int Find(const Hotfix::Method& method);
  // Whether a script added this class.
  static bool IsScript(const TypeInfo& type);
  // The script's side of an object: a table with the fields that the script sets there, and
  // `instance`.
  static void PushInstance(lua_State* lua, Object& object);

  // The script's side for one call. That of a plain object lasts no longer.
  class Self {
   public:
    explicit Self(const Hotfix::Method& method);
    ~Self();
    Self(const Self&) = delete;
    Self& operator=(const Self&) = delete;
    void Push(lua_State* lua) const;

   private:
    const Hotfix::Method& method_;
    std::shared_ptr<Foreign> record_;
  };
};

}  // namespace engine
