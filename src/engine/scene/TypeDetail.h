#pragma once
// The machinery behind `EXPOSE`; included by Type.h only.
#include <array>
#include <cstring>
#include <utility>

namespace engine {

class Component;

// ---- Enumerations: their names, read from what the compiler calls them --------------------------

template <auto V>
constexpr std::string_view EnumeratorName() {
  const std::string_view text = __PRETTY_FUNCTION__;  // "… [V = ns::Kind::Name]" or "[V = (…)7]"
  const size_t end = text.rfind(']');
  const size_t start = text.rfind("V = ", end) + 4;
  const std::string_view name = text.substr(start, end - start);
  if (name.find(')') != std::string_view::npos) return {};
  const size_t colon = name.rfind(':');
  return colon == std::string_view::npos ? name : name.substr(colon + 1);
}

constexpr int kLowestEnumerator = -1, kEnumerators = 66;
template <class T, int... I>
constexpr std::array<std::string_view, kEnumerators> EnumeratorNames(
    std::integer_sequence<int, I...>) {
  return {EnumeratorName<static_cast<T>(I + kLowestEnumerator)>()...};
}
template <class T>
inline constexpr auto kEnumeratorNames =
    EnumeratorNames<T>(std::make_integer_sequence<int, kEnumerators>());

template <class T>
std::string_view EnumeratorText(int64_t value) {
  const int64_t i = value - kLowestEnumerator;
  return i >= 0 && i < kEnumerators ? kEnumeratorNames<T>[static_cast<size_t>(i)]
                                    : std::string_view{};
}
template <class T>
bool EnumeratorValue(std::string_view text, T& value) {
  for (int i = 0; i < kEnumerators; ++i) {
    if (text.empty() || kEnumeratorNames<T>[static_cast<size_t>(i)] != text) continue;
    value = static_cast<T>(i + kLowestEnumerator);
    return true;
  }
  return false;
}

// ---- Values -------------------------------------------------------------------------------------

template <class T>
inline constexpr bool kIsRef = false;
template <class T>
inline constexpr bool kIsRef<Ref<T>> = true;
template <class T>
inline constexpr bool kIsRef<Optional<T>> = true;
template <class T>
inline constexpr bool kIsOptional = false;
template <class T>
inline constexpr bool kIsOptional<Optional<T>> = true;
template <class T>
inline constexpr bool kIsList = false;
template <class T>
inline constexpr bool kIsList<std::vector<T>> = true;
template <class T>
inline constexpr bool kIsCallback = false;
template <class... A>
inline constexpr bool kIsCallback<Callback<A...>> = true;
template <class T>
concept IsRecord = requires { T::typeInfo; } && !std::is_base_of_v<Object, T>;

std::string NumberText(double value);
[[noreturn]] void ThrowBadValue(const Value& value, const char* wanted);
[[noreturn]] void ThrowNoEnumerator(const Value& value, std::span<const std::string_view> names);

template <class T>
Value ToValue(const T& v) {
  Value out;
  if constexpr (std::is_same_v<T, bool>) {
    out.data = v;
  } else if constexpr (std::is_enum_v<T> || std::is_integral_v<T>) {
    out.data = static_cast<int64_t>(v);
  } else if constexpr (std::is_floating_point_v<T>) {
    out.data = static_cast<double>(v);
  } else if constexpr (std::is_convertible_v<const T&, std::string_view>) {
    out.data = std::string(std::string_view(v));
  } else if constexpr (kIsRef<T>) {
    if (auto* target = v.Get()) out.data = Ref<Object>(target);
  } else if constexpr (std::is_pointer_v<T>) {
    if (v) out.data = Ref<Object>(const_cast<std::remove_const_t<std::remove_pointer_t<T>>*>(v));
  } else if constexpr (std::is_same_v<T, Vec2>) {
    out.data = std::make_shared<ValueList>(ValueList{v.x, v.y});
  } else if constexpr (std::is_same_v<T, Vec3>) {
    out.data = std::make_shared<ValueList>(ValueList{v.x, v.y, v.z});
  } else if constexpr (std::is_same_v<T, Color>) {
    out.data = v.Hex();
  } else if constexpr (kIsList<T>) {
    auto list = std::make_shared<ValueList>();
    if constexpr (!IsRecord<typename T::value_type>)
      for (const auto& item : v) list->push_back(Value(item));
    out.data = std::move(list);
  }
  // Callbacks, routines and records have no value of their own: none.
  return out;
}

template <class T>
  requires(!std::is_same_v<std::remove_cvref_t<T>, Value>)
Value::Value(T&& value) : Value(ToValue<std::remove_cvref_t<std::decay_t<T>>>(value)) {}

template <class... A>
void FromValue(const Value& value, Callback<A...>& out) {
  if (value.IsNone()) {
    out = nullptr;
    return;
  }
  const auto* function = std::get_if<std::shared_ptr<ValueFunction>>(&value.data);
  if (!function) ThrowBadValue(value, "a function");
  out = CallbackFromScript<A...>(*function);
}

template <class T>
void FromValue(const Value& value, T& out) {
  if constexpr (std::is_same_v<T, bool>) {
    out = value.AsBool();
  } else if constexpr (std::is_enum_v<T>) {
    const auto* text = std::get_if<std::string>(&value.data);
    if (!text || !EnumeratorValue(*text, out)) {
      if (text && !text->empty() && !std::strchr("-0123456789", text->front()))
        ThrowNoEnumerator(value, kEnumeratorNames<T>);
      out = static_cast<T>(value.AsInteger());
    }
  } else if constexpr (std::is_integral_v<T>) {
    const int64_t number = value.AsInteger();
    if (!std::in_range<T>(number)) ThrowBadValue(value, "a number in range");
    out = static_cast<T>(number);
  } else if constexpr (std::is_floating_point_v<T>) {
    out = static_cast<T>(value.AsNumber());
  } else if constexpr (std::is_same_v<T, std::string>) {
    out = value.AsText();
  } else if constexpr (kIsRef<T>) {
    using Target = typename T::Target;
    Object* object = value.AsObject();
    auto* target = dynamic_cast<Target*>(object);
    if (object && !target) ThrowBadValue(value, Target::typeInfo.name);
    out = T(target);
  } else if constexpr (std::is_pointer_v<T>) {
    Ref<std::remove_pointer_t<T>> ref;
    FromValue(value, ref);
    out = ref.Get();
  } else if constexpr (std::is_same_v<T, Vec2>) {
    const auto n = value.AsNumbers(2);
    out = {n[0], n[1]};
  } else if constexpr (std::is_same_v<T, Vec3>) {
    const auto n = value.AsNumbers(3);
    out = {n[0], n[1], n[2]};
  } else if constexpr (std::is_same_v<T, Color>) {
    if (!Color::Parse(value.AsText(), out)) ThrowBadValue(value, "a colour");
  } else if constexpr (kIsList<T>) {
    if constexpr (IsRecord<typename T::value_type>) {
      ThrowBadValue(value, "a list of records");
    } else {
      out.clear();
      const auto* list = std::get_if<std::shared_ptr<ValueList>>(&value.data);
      if (list) {
        for (const Value& item : **list) out.push_back(item.As<typename T::value_type>());
      } else if (!value.IsNone()) {  // a text: its words
        const std::string text = value.AsText();
        for (size_t at = 0; at < text.size();) {
          const size_t end = std::min(text.find(' ', at), text.size());
          if (end > at)
            out.push_back(Value(text.substr(at, end - at)).As<typename T::value_type>());
          at = end + 1;
        }
      }
    }
  } else {
    static_assert(sizeof(T) == 0, "this type can't be exposed");
  }
}

template <class T>
T Value::As() const {
  T out{};
  FromValue(*this, out);
  return out;
}
template <>
inline Value Value::As<Value>() const {
  return *this;
}

// A script's function as a callback; its owner is the object that keeps the script.
Object* ScriptOwner();
template <class... A>
Callback<A...> CallbackFromScript(std::shared_ptr<ValueFunction> function) {
  return Callback<A...>(Ref<Object>(ScriptOwner()), [function](A... arguments) {
    const std::array<Value, sizeof...(A)> values{Value(arguments)...};
    (*function)(values);
  });
}

// ---- Fields -------------------------------------------------------------------------------------

template <class T>
inline constexpr bool kMayRefer = kIsRef<T>;
template <class T>
inline constexpr bool kMayRefer<std::vector<T>> = kIsRef<T> || IsRecord<T>;

template <class T>
constexpr FieldKind MakeKind() {
  FieldKind kind;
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
        if (ref) ref = map(Value(ref)).template As<T>();
      } else {
        using Item = typename T::value_type;
        for (Item& item : *static_cast<T*>(field)) {
          if constexpr (kIsRef<Item>) {
            if (item) item = map(Value(item)).template As<Item>();
          } else {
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

void CheckArguments(size_t given, size_t wanted);

// What an argument is kept as while the call runs.
template <class A>
using Kept = std::conditional_t<std::is_same_v<std::remove_cvref_t<A>, std::string_view>,
                                std::string, std::remove_cvref_t<A>>;

template <class R, class... A, class F, size_t... I>
Value CallWith(F&& run, std::span<const Value> values, std::index_sequence<I...>) {
  CheckArguments(values.size(), sizeof...(A));
  if constexpr (std::is_void_v<R>) {
    run(values[I].template As<Kept<A>>()...);
    return {};
  } else {
    return Value(run(values[I].template As<Kept<A>>()...));
  }
}

// A routine that a script calls starts on its own object.
Value StartedByScript(Object* host, Routine routine);

template <auto M>
struct MemberMaker;

template <class C, class T, T C::*M>
struct MemberMaker<M> {
  static constexpr Member Make(const char* name) {
    Member member;
    member.name = name;
    member.kind = &KindOf<T>::kind;
    member.at = [](void* self) -> void* { return &(static_cast<C*>(self)->*M); };
    return member;
  }
};

template <auto M, class C, class R, class... A>
constexpr Member MakeMethod(const char* name) {
  Member member;
  member.name = name;
  member.arguments = sizeof...(A);
  member.call = [](void* self, std::span<const Value> values) {
    auto* object = static_cast<C*>(self);
    if constexpr (std::is_same_v<R, Routine>) {
      Routine routine;
      CallWith<void, A...>([&](auto&&... a) { routine = (object->*M)(std::move(a)...); }, values,
                           std::index_sequence_for<A...>());
      return StartedByScript(object, std::move(routine));
    } else {
      return CallWith<R, A...>([&](auto&&... a) -> R { return (object->*M)(std::move(a)...); },
                               values, std::index_sequence_for<A...>());
    }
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
      return CallWith<R, A...>([](auto&&... a) -> R { return M(std::move(a)...); }, values,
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
  const size_t start = text.rfind("C = ") + 4;
  const size_t colon = text.find("::", start);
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
    return [](const TypeInfo&) { return static_cast<void*>(new C); };
}
template <class C>
constexpr auto CastOf() -> void* (*)(Object*) {
  return [](Object* object) { return static_cast<void*>(static_cast<C*>(object)); };
}
template <class C>
constexpr auto ToObjectOf() -> Object* (*)(void*) {
  return [](void* self) -> Object* { return static_cast<C*>(self); };
}

}  // namespace engine

#define TESSEL_JOIN_(a, b) a##b
#define TESSEL_JOIN(a, b) TESSEL_JOIN_(a, b)
#define TESSEL_HOOK(name) \
  (std::is_same_v<decltype(&Self::name), void (engine::Component::*)()> ? 0u : engine::k##name)
#define TESSEL_FOCUS_HOOK                                                           \
  (std::is_same_v<decltype(&Self::OnFocus), void (engine::Component::*)(bool)> ? 0u \
                                                                               : engine::kOnFocus)

// Applies `macro` to each argument, up to 256 of them.
#define TESSEL_PARENS ()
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
#define TESSEL_EACH_STEP(macro, first, ...) \
  macro(first) __VA_OPT__(TESSEL_EACH_AGAIN TESSEL_PARENS(macro, __VA_ARGS__))
#define TESSEL_EACH_AGAIN() TESSEL_EACH_STEP
