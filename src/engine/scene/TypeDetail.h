/*
 * Builds at compile time the tables through which scripts read fields, listen to events, call
 * methods and create objects without knowing their C++ types. MakeMember takes a pointer to a
 * member, and the matching MemberMaker fills a Member with functions that cast a void* back to the
 * class. A field's Member points to a FieldKind shared by its C++ type, while a method's call
 * passes through CallWith, which turns Values into arguments. Further helpers give a class its
 * base, creator and casts, and the macros find overridden hooks and walk lists of names.
 */
#pragma once
// The machinery behind `EXPOSE`; included by Type.h only.
#include "engine/scene/ValueDetail.h"

namespace engine {

class Component;

// ---- Fields -------------------------------------------------------------------------------------

template <class T>
inline constexpr bool kMayRefer = kIsRef<T>;
// A list of records counts even if the records hold no references, since that is looked up at run
// time in their members. A record held directly, outside a list, does not count.
template <class T>
inline constexpr bool kMayRefer<std::vector<T>> = kIsRef<T> || IsRecord<T>;

template <class... A>
void Listen(Event<A...>& event, const Value& function) {
  event.Add(function.As<Callback<A...>>());
}
inline void Listen(auto&, const Value&) {}

// Each function casts its void* to T, so a caller must pass the address of a field of exactly this
// type. What a type does not support stays unset and has to be tested for.
template <class T>
constexpr FieldKind MakeKind() {
  FieldKind kind;
  if constexpr (kIsEvent<T>) {
    // An event returns early with listen alone: it gets no copy, get or set, so it can be listened
    // to but not read or replaced.
    kind.shape = FieldKind::Shape::Event;
    kind.listen = [](void* event, const Value& function) {
      Listen(*static_cast<T*>(event), function);
    };
    return kind;
  }
  if constexpr (std::is_copy_assignable_v<T>)
    kind.copy = [](void* to, const void* from) {
      *static_cast<T*>(to) = *static_cast<const T*>(from);
    };
  kind.get = [](const void* field) { return ToValue(*static_cast<const T*>(field)); };
  kind.set = [](void* field, const Value& value) { FromValue(value, *static_cast<T*>(field)); };
  if constexpr (kIsRef<T>) {
    kind.shape = FieldKind::Shape::Reference;
    kind.optional = kIsOptional<T>;
    kind.target = [] { return &T::Target::typeInfo; };
  } else if constexpr (kIsList<T>) {
    using Item = typename T::value_type;
    if constexpr (kIsRef<Item>) {
      kind.shape = FieldKind::Shape::References;
      kind.target = [] { return &Item::Target::typeInfo; };
    } else if constexpr (IsRecord<Item>) {
      kind.shape = FieldKind::Shape::Records;
      kind.target = [] { return &Item::typeInfo; };
      // The address holds until the vector next grows, so fill this record before appending
      // another.
      kind.append = [](void* list) -> void* { return &static_cast<T*>(list)->emplace_back(); };
      kind.item = [](void* list, size_t i) -> void* { return &static_cast<T*>(list)->at(i); };
    }
    kind.count = [](const void* list) { return static_cast<const T*>(list)->size(); };
    kind.clear = [](void* list) { static_cast<T*>(list)->clear(); };
  }
  if constexpr (kMayRefer<T>)
    kind.mapReferences = [](void* field, const std::function<Value(const Value&)>& map) {
      if constexpr (kIsRef<T>) {
        auto& ref = *static_cast<T*>(field);
        // Empty references are skipped, so map never receives one. If map returns an object that
        // is not a Target, As throws.
        if (ref) ref = map(Value(ref)).template As<T>();
      } else {
        using Item = typename T::value_type;
        for (Item& item : *static_cast<T*>(field)) {
          if constexpr (kIsRef<Item>) {
            if (item) item = map(Value(item)).template As<Item>();
          } else {
            // The table ends at a null name. Methods have no kind, and a field such as an int has
            // no mapReferences, so both are tested. A list of records within a record is reached
            // through this same call.
            for (const Member* member = Item::typeInfo.members; member->name; ++member)
              if (member->kind && member->kind->mapReferences)
                member->kind->mapReferences(member->at(&item), map);
          }
        }
      }
    };
  return kind;
}

template <class T>
struct KindOf {
  static constexpr FieldKind kind = MakeKind<T>();
};

// ---- Methods ------------------------------------------------------------------------------------

// A routine that a script calls starts on its own object.
Value StartedByScript(Object* host, Routine routine);

// Left undefined, so a pointer that no form below matches fails to compile.
template <auto M>
struct MemberMaker;

// C is deduced as the class that declares the field, even if the name was reached through a
// derived class, so self must be the address of that class's part of the object.
template <class C, class T, T C::* M>
struct MemberMaker<M> {
  static constexpr Member Make(const char* name) {
    Member member;
    member.name = name;
    member.kind = &KindOf<T>::kind;
    member.at = [](void* self) -> void* { return &(static_cast<C*>(self)->*M); };
    return member;
  }
};

template <class R, class... A, class C, class Run>
Value CallMethod(C* object, Run run, std::span<const Value> values) {
  constexpr auto kIndexes = std::index_sequence_for<A...>();
  // A Routine is started on its object instead of being turned into a Value, so CallWith runs as
  // void and the lambda hands the routine out by reference.
  if constexpr (std::is_same_v<R, Routine>) {
    Routine routine;
    CallWith<void, A...>([&](auto&... a) { routine = run(a...); }, values, kIndexes);
    return StartedByScript(object, std::move(routine));
  } else {
    return CallWith<R, A...>(run, values, kIndexes);
  }
}

template <auto M, class C, class R, class... A>
constexpr Member MakeMethod(const char* name) {
  Member member;
  member.name = name;
  member.arguments = sizeof...(A);
  member.call = [](void* self, std::span<const Value> values) {
    auto* object = static_cast<C*>(self);
    // Arguments arrive as lvalues; the cast restores the declared parameter type, so a
    // std::string&& can bind and a kept std::string becomes a std::string_view.
    return CallMethod<R, A...>(
        object, [&](auto&... a) -> R { return (object->*M)(static_cast<A>(a)...); }, values);
  };
  return member;
}

template <class C, class R, class... A, R (C::*M)(A...)>
struct MemberMaker<M> {
  static constexpr Member Make(const char* name) { return MakeMethod<M, C, R, A...>(name); }
};
template <class C, class R, class... A, R (C::*M)(A...) const>
struct MemberMaker<M> {
  static constexpr Member Make(const char* name) { return MakeMethod<M, C, R, A...>(name); }
};
template <class R, class... A, R (*M)(A...)>
struct MemberMaker<M> {
  static constexpr Member Make(const char* name) {
    Member member;
    member.name = name;
    member.arguments = sizeof...(A);
    member.isStatic = true;
    member.call = [](void*, std::span<const Value> values) {
      return CallWith<R, A...>([](auto&... a) -> R { return M(static_cast<A>(a)...); }, values,
                               std::index_sequence_for<A...>());
    };
    return member;
  }
};
template <class T, T* M>
  requires(!std::is_function_v<T>)
struct MemberMaker<M> {
  static constexpr Member Make(const char* name) {
    Member member;
    member.name = name;
    member.kind = &KindOf<T>::kind;
    member.isStatic = true;
    member.at = [](void*) -> void* { return M; };
    return member;
  }
};

// Tries the conversions and discards the results, so a call afterwards converts again. The values
// are indexed unchecked, so their count must be compared first, as fits does. Exceptions other
// than BadValue pass through.
template <class... A, size_t... I>
bool Fits(std::span<const Value> values, std::index_sequence<I...>) {
  try {
    (void)std::tuple<Kept<A>...>{Kept<A>(values[I])...};
  } catch (const BadValue&) {
    return false;
  }
  return true;
}

// One form of a method: `run` calls it with these arguments, which may leave out those that have
// defaults; `isStatic` tells whether that needs no object.
template <class C, class... A, class Run, class IsStatic>
constexpr Member MakeForm(const char* name, Run, IsStatic) {
  Member member;
  member.name = name;
  member.arguments = sizeof...(A);
  member.isStatic = IsStatic{}.template operator()<C, A...>();
  // Run comes in as a type and is made anew in here, because this lambda captures nothing; it must
  // therefore be default constructible, as a lambda without captures is.
  member.call = [](void* self, std::span<const Value> values) {
    auto* object = static_cast<C*>(self);
    using R = decltype(Run{}(object, std::declval<A>()...));
    return CallMethod<R, A...>(
        object, [&](auto&... a) -> R { return Run{}(object, static_cast<A>(a)...); }, values);
  };
  member.fits = [](std::span<const Value> values) {
    return values.size() == sizeof...(A) && Fits<A...>(values, std::index_sequence_for<A...>());
  };
  return member;
}

template <auto M>
constexpr Member MakeMember(const char* name) {
  return MemberMaker<M>::Make(name);
}

// ---- Classes ------------------------------------------------------------------------------------

constexpr const char* SimpleName(const char* name) {
  const char* simple = name;
  for (const char* at = name; *at; ++at)
    if (*at == ':') simple = at + 1;
  return simple;
}
template <class C>
constexpr std::string_view RoomOf() {
  const std::string_view text = __PRETTY_FUNCTION__;  // "… [C = game9::Result]"
  // In the example, start is at the g of game9 and colon just after the 9, which gives "game9".
  // The view stays valid because __PRETTY_FUNCTION__ is a static array.
  const size_t start = text.rfind("C = ") + 4;
  const size_t colon = text.find("::", start);
  // Without "::" the class is in the global namespace; a parenthesis opens a name such as
  // "(anonymous namespace)::Result". Neither has a room.
  if (colon == std::string_view::npos || text[start] == '(') return {};
  const std::string_view room = text.substr(start, colon - start);
  return room == "engine" ? std::string_view{} : room;
}

template <class C>
constexpr const TypeInfo* BaseOf() {
  if constexpr (std::is_same_v<typename C::Super, Object>)
    return nullptr;
  else
    return &C::Super::typeInfo;
}
template <class C>
constexpr auto CreatorOf() -> void* (*)(const TypeInfo&) {
  if constexpr (std::is_abstract_v<C> || !std::is_default_constructible_v<C>)
    return nullptr;
  else
    return [](const TypeInfo& type) {
      // The caller owns the result. It is the address of a C, which may differ from that of its
      // Object part, so convert it with ToObjectOf.
      auto* made = new C;
      if constexpr (requires { made->SetType(type); }) made->SetType(type);
      return static_cast<void*>(made);
    };
}
template <class C>
constexpr auto CastOf() -> void* (*)(Object*) {
  // The cast is unchecked: the object must already be known to be a C.
  return [](Object* object) { return static_cast<void*>(static_cast<C*>(object)); };
}
template <class C>
constexpr auto ToObjectOf() -> Object* (*)(void*) {
  return [](void* self) -> Object* { return static_cast<C*>(self); };
}

}  // namespace engine

#define TESSEL_JOIN_(a, b) a##b
#define TESSEL_JOIN(a, b) TESSEL_JOIN_(a, b)
// If no class below Component declares the method, &C::name is still a pointer to a member of
// Component, and the result is 0. An overridden OnFrame has the overriding class in its type,
// which gives kOnFrame.
#define TESSEL_HOOK(name) \
  (std::is_same_v<decltype(&C::name), void (engine::Component::*)()> ? 0u : engine::k##name)
#define TESSEL_FOCUS_HOOK \
  (std::is_same_v<decltype(&C::OnFocus), void (engine::Component::*)(bool)> ? 0u : engine::kOnFocus)
// Only a component has any. A lambda in the class's own initialiser also sees private ones.
#define TESSEL_HOOKS                                                                    \
  []<class C>(const C*) {                                                               \
    if constexpr (std::is_base_of_v<engine::Component, C>)                              \
      return TESSEL_HOOK(OnFrame) | TESSEL_HOOK(OnFixedStep) | TESSEL_HOOK(OnAnimate) | \
             TESSEL_FOCUS_HOOK;                                                         \
    else                                                                                \
      return 0u;                                                                        \
  }(static_cast<const Self*>(nullptr))

// `TESSEL_HAS_FORMS (a, b)` leads to the macro for something in parentheses.
#define TESSEL_HAS_FORMS(...) ~, TESSEL_MEMBER_FORM
// With (a, b), TESSEL_SECOND(TESSEL_HAS_FORMS (a, b), X) becomes ~, TESSEL_MEMBER_FORM, X and
// yields TESSEL_MEMBER_FORM; with a plain name nothing expands and X is second. The inner macro is
// needed to split the expanded text at its commas.
#define TESSEL_SECOND(...) TESSEL_SECOND_(__VA_ARGS__, ~)
#define TESSEL_SECOND_(first, second, ...) second

// Applies `macro` to each argument, up to 256 of them.
#define TESSEL_PARENS ()
// Four levels of four nested calls give 4 * 4 * 4 * 4 = 256 innermost passes, and each rescan lets
// TESSEL_EACH_STEP go on to another argument.
#define TESSEL_EXPAND(...) \
  TESSEL_EXPAND4(TESSEL_EXPAND4(TESSEL_EXPAND4(TESSEL_EXPAND4(__VA_ARGS__))))
#define TESSEL_EXPAND4(...) \
  TESSEL_EXPAND3(TESSEL_EXPAND3(TESSEL_EXPAND3(TESSEL_EXPAND3(__VA_ARGS__))))
#define TESSEL_EXPAND3(...) \
  TESSEL_EXPAND2(TESSEL_EXPAND2(TESSEL_EXPAND2(TESSEL_EXPAND2(__VA_ARGS__))))
#define TESSEL_EXPAND2(...) \
  TESSEL_EXPAND1(TESSEL_EXPAND1(TESSEL_EXPAND1(TESSEL_EXPAND1(__VA_ARGS__))))
#define TESSEL_EXPAND1(...) __VA_ARGS__
#define TESSEL_EACH(macro, ...) __VA_OPT__(TESSEL_EXPAND(TESSEL_EACH_STEP(macro, __VA_ARGS__)))
// A macro does not expand inside itself, so the next step is put off: TESSEL_PARENS keeps
// TESSEL_EACH_AGAIN apart from its parentheses until a later scan.
#define TESSEL_EACH_STEP(macro, first, ...) \
  macro(first) __VA_OPT__(TESSEL_EACH_AGAIN TESSEL_PARENS(macro, __VA_ARGS__))
#define TESSEL_EACH_AGAIN() TESSEL_EACH_STEP
