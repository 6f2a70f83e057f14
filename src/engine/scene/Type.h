#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <variant>
#include <vector>

#include "engine/Geometry.h"
#include "engine/scene/Event.h"
#include "engine/scene/Ref.h"

// Types that templates and scripts can see.
//
//   class SettingNode : public Node {          // SettingNode.h
//     COMPONENT(SettingNode, Node)
//    public:
//     Ref<Toggle> soundTog;
//     void ClearCache();
//   };
//   EXPOSE(SettingNode, soundTog, ClearCache)  // SettingNode.cpp, once for every class
//
// A method that has several forms, or arguments that may be left out, is listed with the arguments
// of each call that is wanted: (Show, std::string_view), (Show, std::string_view, bool).
//
// The tables are constant data that the linker gathers: no code runs at start. Hooks and exposed
// members must not be private in a base class.

namespace google::protobuf {
class Message;
}

namespace engine {

class Value;
using ValueList = std::vector<Value>;
using ValueFunction = std::function<Value(std::span<const Value>)>;

// Thrown when a value does not fit the field or argument it is meant for.
class BadValue : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// Something that a script can only hold and pass on, or a record whose fields it can reach.
struct Foreign {
  std::shared_ptr<void> value;  // a copy
  const std::type_info* type = nullptr;
  void* record = nullptr;
  const TypeInfo* recordType = nullptr;
  // Of a server's message the record is made when a script first looks into it.
  const google::protobuf::Message* message = nullptr;
  std::shared_ptr<Foreign> seen;
};

// A value on its way between a component and a template or a script.
class Value {
 public:
  using Data = std::variant<std::monostate, bool, int64_t, double, std::string, Ref<Object>,
                            std::shared_ptr<ValueList>, std::shared_ptr<ValueFunction>,
                            std::shared_ptr<Foreign>>;
  Data data;

  Value() = default;
  template <class T>
    requires(!std::is_same_v<std::remove_cvref_t<T>, Value>)
  Value(T&& value);

  bool IsNone() const { return data.index() == 0; }
  // The value as a T; a text is read as one ("12", "true", "#FF0000", "3 4", an enumerator's name).
  template <class T>
  T As() const;

  bool AsBool() const;
  int64_t AsInteger() const;
  double AsNumber() const;
  std::string AsText() const;
  Object* AsObject() const;
  // The numbers of a text such as "3 4" or of a list; in a text that lists such rows: "3,4 5,6".
  std::vector<float> AsNumbers(size_t count) const;
};

// How scripts see the messages of the server, and write them: up to the room that knows them.
struct MessageValues {
  static Value (*read)(const google::protobuf::Message& message);
  static void (*write)(const Value& value, google::protobuf::Message& message);
};

// How a field of one C++ type is read, written and copied.
struct FieldKind {
  enum class Shape { Plain, Reference, References, Records, Event };
  Shape shape = Shape::Plain;
  bool optional = false;
  Value (*get)(const void* field) = nullptr;
  void (*set)(void* field, const Value& value) = nullptr;
  void (*copy)(void* to, const void* from) = nullptr;
  // What a reference points at, or what a list of records holds.
  const TypeInfo* (*target)() = nullptr;
  // Adds an empty record to the list and returns it.
  void* (*append)(void* list) = nullptr;
  size_t (*count)(const void* list) = nullptr;
  void* (*item)(void* list, size_t index) = nullptr;
  void (*clear)(void* list) = nullptr;
  // Adds a listener to an event.
  void (*listen)(void* event, const Value& function) = nullptr;
  // Replaces every reference in the field, those in records included, by what `map` gives for it.
  // Null where there can't be any.
  void (*mapReferences)(void* field, const std::function<Value(const Value&)>& map) = nullptr;
};

// One exposed field (`kind` is set) or method (`call` is set).
struct Member {
  const char* name = nullptr;
  const FieldKind* kind = nullptr;
  void* (*at)(void* self) = nullptr;
  Value (*call)(void* self, std::span<const Value> arguments) = nullptr;
  int arguments = 0;
  bool isStatic = false;
  // Of a method that is listed in several forms: whether this one takes these arguments.
  bool (*fits)(std::span<const Value> arguments) = nullptr;

  // The form of this method for these arguments; this, when none fits.
  const Member& For(std::span<const Value> values) const;
};

// Which frame hooks a class overrides, so that nothing is called that does nothing.
enum Hooks : unsigned { kOnFrame = 1, kOnFixedStep = 2, kOnAnimate = 4, kOnFocus = 8 };

// What is known of a class by name.
class TypeInfo {
 public:
  const char* name;  // without namespace and enclosing class
  const TypeInfo* base;
  const Member* members;             // ends with a nameless one
  void* (*create)(const TypeInfo&);  // null for an abstract class
  // From the object to the class itself; null for a record.
  void* (*cast)(Object*);
  Object* (*toObject)(void*);
  unsigned hooks;
  std::string_view room;  // its namespace, "game9"; empty for the engine's and the app's own

  bool Is(const TypeInfo& other) const {
    for (const TypeInfo* type = this; type; type = type->base)
      if (type == &other) return true;
    return false;
  }
  // Searches the class and then its bases; null when there is none. `owner` gets the class that has
  // it.
  const Member* Find(std::string_view memberName, const TypeInfo** owner = nullptr) const;
  // A class by its name: that of the given namespace, else the one outside of all, else any other;
  // null when there is none.
  static const TypeInfo* ByName(std::string_view typeName, std::string_view room = {});
  // The same among plain classes.
  static const TypeInfo* RecordByName(std::string_view typeName, std::string_view room = {});
  // Classes that exist only while the app runs, such as those of scripts. One that is built in
  // keeps its name. `type` must live until it is forgotten.
  static void Register(const TypeInfo& type);
  static void Forget(const TypeInfo& type);
  static std::span<const TypeInfo* const> All();
};

}  // namespace engine

#include "engine/scene/TypeDetail.h"

#define COMPONENT(Class, BaseClass)                                  \
 public:                                                             \
  using Self = Class;                                                \
  using Super = BaseClass;                                           \
  static const engine::TypeInfo typeInfo;                            \
  const engine::TypeInfo& Type() const override { return typeInfo; } \
                                                                     \
 private:                                                            \
  static const engine::Member exposed_[];

// The same for an object that is no component: it can be referred to, and made by its name.
#define OBJECT(Class, BaseClass) \
  COMPONENT(Class, BaseClass)    \
 public:

// The same for a plain class, which has no base here: one element of a list in a template.
#define RECORD(Class)                     \
 public:                                  \
  using Self = Class;                     \
  static const engine::TypeInfo typeInfo; \
                                          \
 private:                                 \
  static const engine::Member exposed_[]; \
                                          \
 public:

#define TESSEL_MEMBER(item) TESSEL_SECOND(TESSEL_HAS_FORMS item, TESSEL_ONLY_MEMBER)(item)
#define TESSEL_ONLY_MEMBER(name) engine::MakeMember<&Self::name>(#name),
#define TESSEL_MEMBER_FORM(item) TESSEL_MEMBER_FORM_ item
#define TESSEL_MEMBER_FORM_(name, ...)                               \
  engine::MakeForm<Self __VA_OPT__(, ) __VA_ARGS__>(                 \
      #name,                                                         \
      []<class C, class... A>(C* self, A&&... a) -> decltype(auto) { \
        if constexpr (requires { C::name(std::forward<A>(a)...); })  \
          return C::name(std::forward<A>(a)...);                     \
        else                                                         \
          return self->name(std::forward<A>(a)...);                  \
      },                                                             \
      []<class C, class... A>() { return requires(A... a) { C::name(static_cast<A>(a)...); }; }),

// Puts the class into the list that the linker gathers.
#define TESSEL_LIST(Class)                                                                \
  __attribute__((section("tessel_types"), used,                                           \
                 retain)) static const engine::TypeInfo* const TESSEL_JOIN(tesselType,    \
                                                                           __COUNTER__) = \
      &Class::typeInfo;

#define EXPOSE(Class, ...)                                                         \
  constinit const engine::Member Class::exposed_[] = {                             \
      __VA_OPT__(TESSEL_EACH(TESSEL_MEMBER, __VA_ARGS__)) engine::Member{}};       \
  constinit const engine::TypeInfo Class::typeInfo = {engine::SimpleName(#Class),  \
                                                      engine::BaseOf<Class>(),     \
                                                      Class::exposed_,             \
                                                      engine::CreatorOf<Class>(),  \
                                                      engine::CastOf<Class>(),     \
                                                      engine::ToObjectOf<Class>(), \
                                                      TESSEL_HOOKS,                \
                                                      engine::RoomOf<Class>()};    \
  TESSEL_LIST(Class)

// The same for a plain class.
#define EXPOSE_RECORD(Class, ...)                                                 \
  constinit const engine::Member Class::exposed_[] = {                            \
      __VA_OPT__(TESSEL_EACH(TESSEL_MEMBER, __VA_ARGS__)) engine::Member{}};      \
  constinit const engine::TypeInfo Class::typeInfo = {engine::SimpleName(#Class), \
                                                      nullptr,                    \
                                                      Class::exposed_,            \
                                                      engine::CreatorOf<Class>(), \
                                                      nullptr,                    \
                                                      nullptr,                    \
                                                      0,                          \
                                                      engine::RoomOf<Class>()};   \
  TESSEL_LIST(Class)
