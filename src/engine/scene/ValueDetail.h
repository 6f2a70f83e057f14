/*
 * Converts between C++ types and Value by choosing a branch for the type at compile time. The
 * Value constructor leads to ToValue and Value::As to FromValue; lists, pairs and functions come
 * back through these two for their parts. A copyable type without a branch of its own travels as a
 * Foreign, a shared copy tagged with its typeid, and only the same type gets it out again. For
 * calls, CallWith keeps the converted arguments in Kept objects until the function has returned,
 * and FunctionOf wraps functions in both directions. A value that does not suit the wanted type
 * ends in ThrowBadValue.
 */
#pragma once
// How C++ values turn into a `Value` and back; included by Type.h only.
#include <array>
#include <cstring>
#include <functional>
#include <optional>
#include <typeinfo>
#include <utility>

#include "engine/Words.h"

namespace engine {

// ---- Enumerations: their names, read from what the compiler calls them --------------------------

template <auto V>
constexpr std::string_view EnumeratorName() {
  const std::string_view text = __PRETTY_FUNCTION__;  // "… [V = ns::Kind::Name]" or "[V = (…)7]"
  const size_t end = text.rfind(']');
  const size_t start = text.rfind("V = ", end) + 4;
  const std::string_view name = text.substr(start, end - start);
  // A number without an enumerator is printed as a cast, and the closing parenthesis gives it
  // away; its name stays empty.
  if (name.find(')') != std::string_view::npos) return {};
  const size_t colon = name.rfind(':');
  return colon == std::string_view::npos ? name : name.substr(colon + 1);
}

// Covers the values -1 to 64. An enumerator beyond them gets no name and can be given only as a
// number.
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
  // Value 0 is found at index 1, while 65 gives 66, which is past the end and yields an empty
  // name.
  const int64_t i = value - kLowestEnumerator;
  return i >= 0 && i < kEnumerators ? kEnumeratorNames<T>[static_cast<size_t>(i)]
                                    : std::string_view{};
}
// "row" means `Row`, too.
bool IsEnumerator(std::string_view text, std::string_view name);
template <class T>
bool EnumeratorValue(std::string_view text, T& value) {
  // Lower values are tried first. If nothing matches, value is left untouched.
  for (int i = 0; i < kEnumerators; ++i) {
    if (!IsEnumerator(text, kEnumeratorNames<T>[static_cast<size_t>(i)])) continue;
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
inline constexpr bool kIsPair = false;
template <class A, class B>
inline constexpr bool kIsPair<std::pair<A, B>> = true;
template <class T>
inline constexpr bool kIsEvent = false;
template <class... A>
inline constexpr bool kIsEvent<Event<A...>> = true;
template <class T>
concept IsObject = std::is_base_of_v<Object, std::remove_const_t<T>>;
// A class derived from Object may have a typeInfo as well, so it is ruled out here.
template <class T>
concept IsRecord = requires { T::typeInfo; } && !IsObject<T>;
template <class T>
concept IsMessage = std::is_base_of_v<google::protobuf::Message, T>;

// The functions that may pass between the app and a script.
template <class T>
struct FunctionOf {
  // Lets ToValue and FromValue ask about any type without a compile error.
  static constexpr bool exists = false;
};
template <class... A>
struct FunctionOf<Callback<A...>> {
  static constexpr bool exists = true;
  static Value From(const Callback<A...>& callback);
  static Callback<A...> To(std::shared_ptr<ValueFunction> function);
};
template <class R, class... A>
struct FunctionOf<std::function<R(A...)>> {
  static constexpr bool exists = true;
  static Value From(const std::function<R(A...)>& function);
  static std::function<R(A...)> To(std::shared_ptr<ValueFunction> function);
};

std::string NumberText(double value);
[[noreturn]] void ThrowBadValue(const Value& value, const char* wanted);
[[noreturn]] void ThrowNoEnumerator(const Value& value, std::span<const std::string_view> names);

// Puts a copy of v behind a shared pointer, so later changes to v do not show in the Value. A type
// that cannot be copied gives an empty Value instead of a compile error.
template <class T>
Value ForeignValue(const T& v) {
  Value out;
  if constexpr (std::is_copy_constructible_v<T>) {
    auto copy = std::make_shared<T>(v);
    auto foreign = std::make_shared<Foreign>();
    foreign->type = &typeid(T);
    if constexpr (IsMessage<T>) {
      foreign->message = copy.get();
    } else if constexpr (IsRecord<T>) {
      foreign->record = copy.get();
      foreign->recordType = &T::typeInfo;
    } else if constexpr (requires {
                           v.get();
                           *v;
                         }) {  // a record that is shared
      using Item = std::remove_cvref_t<decltype(*v)>;
      // For a shared pointer, record points at the shared object itself, so changes made through
      // it reach the other owners. A pointer to const gets no record, but still comes back whole
      // through FromForeign. A null pointer leaves record null with recordType set.
      if constexpr (requires { Item::typeInfo; } &&
                    !std::is_const_v<std::remove_reference_t<decltype(*v)>>) {
        foreign->record = v.get();
        foreign->recordType = &Item::typeInfo;
      }
    }
    // Moved last, because message and record are taken from copy above; holding it here keeps what
    // they point to alive.
    foreign->value = std::move(copy);
    out.data = std::move(foreign);
  }
  return out;
}

template <class T>
bool IsForeign(const Value& value) {
  const auto* foreign = std::get_if<std::shared_ptr<Foreign>>(&value.data);
  // The type must match exactly: a value of a class derived from T is refused.
  return foreign && (*foreign)->value && *(*foreign)->type == typeid(T);
}
template <class T>
const T& FromForeign(const Value& value) {
  // The reference returned below lies inside the shared Foreign, so it is good only while
  // something still holds that.
  if (!IsForeign<T>(value)) ThrowBadValue(value, "of the type that is wanted");
  return *static_cast<const T*>(std::get<std::shared_ptr<Foreign>>(value.data)->value.get());
}

// The order of the branches matters. bool and char are integral types and must be caught before
// the integers, and const char* has to meet the text branch before the pointer branch. An
// enumeration goes out as its number, although FromValue accepts a name too.
template <class T>
Value ToValue(const T& v) {
  Value out;
  if constexpr (std::is_same_v<T, std::nullptr_t>) {
  } else if constexpr (std::is_same_v<T, bool>) {
    out.data = v;
  } else if constexpr (std::is_same_v<T, char>) {
    out.data = std::string(1, v);
  } else if constexpr (std::is_enum_v<T> || std::is_integral_v<T>) {
    out.data = static_cast<int64_t>(v);
  } else if constexpr (std::is_floating_point_v<T>) {
    out.data = static_cast<double>(v);
  } else if constexpr (std::is_convertible_v<const T&, std::string_view>) {
    out.data = std::string(std::string_view(v));
  } else if constexpr (IsObject<T>) {
    // A Value holds only a Ref to a plain Object, so const is dropped here.
    out.data = Ref<Object>(const_cast<T*>(&v));
  } else if constexpr (kIsRef<T>) {
    if (auto* target = v.Get()) out.data = Ref<Object>(target);
  } else if constexpr (std::is_pointer_v<T>) {
    using Target = std::remove_const_t<std::remove_pointer_t<T>>;
    if constexpr (IsObject<Target>) {
      if (v) out.data = Ref<Object>(const_cast<Target*>(v));
    } else if constexpr (std::is_copy_constructible_v<Target>) {
      // A pointer to something other than an Object is followed and its target converted, so the
      // Value does not refer to the original; null gives an empty Value.
      if (v) out = ToValue(*v);
    }
  } else if constexpr (std::is_same_v<T, Vec2>) {
    out.data = std::make_shared<ValueList>(ValueList{v.x, v.y});
  } else if constexpr (std::is_same_v<T, Vec3>) {
    out.data = std::make_shared<ValueList>(ValueList{v.x, v.y, v.z});
  } else if constexpr (std::is_same_v<T, Color>) {
    out.data = v.Hex();
  } else if constexpr (FunctionOf<T>::exists) {
    if (v) out = FunctionOf<T>::From(v);
  } else if constexpr (kIsList<T>) {
    auto list = std::make_shared<ValueList>();
    for (const auto& item : v) list->push_back(Value(item));
    out.data = std::move(list);
  } else if constexpr (kIsPair<T>) {
    out.data = std::make_shared<ValueList>(ValueList{Value(v.first), Value(v.second)});
  } else {
    out = ForeignValue(v);
  }
  return out;
}

// Value itself is excluded so that copies and moves use the ordinary constructors. The decay turns
// an array into a pointer: "abc" is a const char[4] and reaches ToValue as const char*, which
// becomes text.
template <class T>
  requires(!std::is_same_v<std::remove_cvref_t<T>, Value>)
Value::Value(T&& value) : Value(ToValue<std::remove_cvref_t<std::decay_t<T>>>(value)) {}

template <class T>
void FromValue(const Value& value, T& out) {
  if constexpr (std::is_same_v<T, bool>) {
    out = value.AsBool();
  } else if constexpr (std::is_enum_v<T>) {
    const auto* text = std::get_if<std::string>(&value.data);
    if (!text || !EnumeratorValue(*text, out)) {
      // A text that names no enumerator is an error that lists the names, unless it is empty or
      // starts with a digit or minus. So "12" goes on to AsInteger, and the number is not checked
      // against the enumerators.
      if (text && !text->empty() && !std::strchr("-0123456789", text->front()))
        ThrowNoEnumerator(value, kEnumeratorNames<T>);
      out = static_cast<T>(value.AsInteger());
    }
  } else if constexpr (std::is_same_v<T, char>) {
    const std::string text = value.AsText();
    // The size is in bytes, so a letter encoded in several bytes is refused.
    if (text.size() != 1) ThrowBadValue(value, "a single letter");
    out = text[0];
  } else if constexpr (std::is_integral_v<T>) {
    const int64_t number = value.AsInteger();
    // Without this test 300 would wrap to 44 in a uint8_t. std::in_range does not accept char,
    // which has its own branch above.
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
    // An object of the wrong class is an error, but a null object passes and gives an empty
    // reference.
    if (object && !target) ThrowBadValue(value, Target::typeInfo.name);
    out = T(target);
  } else if constexpr (std::is_pointer_v<T>) {
    using Target = std::remove_const_t<std::remove_pointer_t<T>>;
    if constexpr (IsObject<Target>) {
      Ref<Target> ref;
      FromValue(value, ref);
      // The pointer owns nothing, and ref is gone on return.
      out = ref.Get();
    } else {
      ThrowBadValue(value, "an object");
    }
  } else if constexpr (std::is_same_v<T, Vec2>) {
    const auto n = value.AsNumbers(2);
    out = {n[0], n[1]};
  } else if constexpr (std::is_same_v<T, Vec3>) {
    const auto n = value.AsNumbers(3);
    out = {n[0], n[1], n[2]};
  } else if constexpr (std::is_same_v<T, Color>) {
    if (!Color::Parse(value.AsText(), out)) ThrowBadValue(value, "a colour");
  } else if constexpr (FunctionOf<T>::exists) {
    const auto* function = std::get_if<std::shared_ptr<ValueFunction>>(&value.data);
    if (!function && !value.IsNone()) ThrowBadValue(value, "a function");
    out = function ? FunctionOf<T>::To(*function) : nullptr;
  } else if constexpr (kIsList<T>) {
    using Item = typename T::value_type;
    T made;  // one bad item leaves the old list as it was
    if (const auto* list = std::get_if<std::shared_ptr<ValueList>>(&value.data))
      for (const Value& item : **list) made.push_back(item.As<Item>());
    else if (!value.IsNone())  // a text: its words
      for (const std::string& word : Words(value.AsText())) made.push_back(Value(word).As<Item>());
    // An empty Value gets here with made still empty, so it clears the list.
    out = std::move(made);
  } else if constexpr (kIsPair<T>) {
    const auto* list = std::get_if<std::shared_ptr<ValueList>>(&value.data);
    if (!list || (*list)->size() != 2) ThrowBadValue(value, "a pair");
    out = {(**list)[0].As<typename T::first_type>(), (**list)[1].As<typename T::second_type>()};
  } else if constexpr (IsMessage<T>) {
    // A message of the same type is copied whole. Anything else goes to MessageValues::write; if
    // that is not set, FromForeign throws.
    if (IsForeign<T>(value) || !MessageValues::write)
      out = FromForeign<T>(value);
    else
      MessageValues::write(value, out);
  } else if constexpr (std::is_copy_assignable_v<T>) {
    out = FromForeign<T>(value);
  } else {
    // Decided at run time, so that MakeKind compiles for a field that cannot be copied.
    ThrowBadValue(value, "something that can be passed on");
  }
}

template <class T>
T Value::As() const {
  if constexpr (std::is_same_v<T, Value>) {
    return *this;
  } else if constexpr (std::is_default_constructible_v<T>) {
    T out{};
    FromValue(*this, out);
    return out;
  } else {
    // There is no empty T to fill, so such a type can come only from a Foreign that holds one.
    return FromForeign<T>(*this);
  }
}

// ---- Arguments ----------------------------------------------------------------------------------

void CheckArguments(size_t given, size_t wanted);

// What an argument is kept as while a call runs.
template <class A>
struct Kept {
  // Owns the converted argument, so that a reference parameter has something to bind to. What the
  // function writes through it is lost after the call.
  std::remove_cvref_t<A> value;
  explicit Kept(const Value& v) : value(v.As<std::remove_cvref_t<A>>()) {}
  std::remove_cvref_t<A>& Get() { return value; }
};
// A view owns no text, so the string is kept instead; the form for a const reference is separate
// because a specialisation matches its exact type.
template <>
struct Kept<std::string_view> : Kept<std::string> {
  using Kept<std::string>::Kept;
};
template <>
struct Kept<const std::string_view&> : Kept<std::string> {
  using Kept<std::string>::Kept;
};
template <>
struct Kept<const char*> : Kept<std::string> {
  using Kept<std::string>::Kept;
  const char* pointer = nullptr;
  // Set here and not on construction: CallWith moves each Kept into its tuple, and a short string
  // stores its letters inside itself, so an earlier pointer would be left behind. Kept<const T*>
  // does the same for its optional.
  const char*& Get() { return pointer = value.c_str(); }
};
template <class A>
  requires(std::is_reference_v<A> && IsObject<std::remove_reference_t<A>>)
struct Kept<A> {
  // Holds a reference, so the function works on the object itself and not on a copy.
  Ref<std::remove_cvref_t<A>> value;
  explicit Kept(const Value& v) : value(v.As<Ref<std::remove_cvref_t<A>>>()) {}
  std::remove_cvref_t<A>& Get() { return *value; }
};

// A record that may be absent.
template <class T>
  requires(!IsObject<T> && std::is_copy_constructible_v<T>)
struct Kept<const T*> {
  std::optional<T> value;
  const T* pointer = nullptr;
  explicit Kept(const Value& v) {
    if (!v.IsNone()) value = v.As<T>();
  }
  const T*& Get() { return pointer = value ? &*value : nullptr; }
};

template <class R, class... A, class F, size_t... I>
Value CallWith(F&& run, std::span<const Value> values, std::index_sequence<I...>) {
  // Has to come before values is indexed below.
  CheckArguments(values.size(), sizeof...(A));
  // Braces convert the arguments from left to right, so the first bad one is the one reported.
  std::tuple<Kept<A>...> kept{Kept<A>(values[I])...};
  if constexpr (std::is_void_v<R>) {
    run(std::get<I>(kept).Get()...);
    return {};
  } else {
    // The result becomes a Value while kept still exists, so a returned view into an argument is
    // copied in time.
    return Value(run(std::get<I>(kept).Get()...));
  }
}

// ---- Functions ----------------------------------------------------------------------------------

// The object for which a script runs: what it hands out lives as long as that.
Object* ScriptOwner();

template <class R, class... A, class F>
Value FunctionValue(F function) {
  Value out;
  // The lambda owns a copy of function and calls it as const; copies of the Value share this one
  // lambda.
  out.data = std::make_shared<ValueFunction>([function](std::span<const Value> values) {
    return CallWith<R, A...>([&](auto&... a) -> R { return function(static_cast<A>(a)...); },
                             values, std::index_sequence_for<A...>());
  });
  return out;
}

template <class... A>
Value FunctionOf<Callback<A...>>::From(const Callback<A...>& callback) {
  return FunctionValue<void, A...>(callback);
}
template <class... A>
Callback<A...> FunctionOf<Callback<A...>>::To(std::shared_ptr<ValueFunction> function) {
  // ScriptOwner() is read now and not when the callback runs, so convert while the script is
  // running. Whatever the script function returns is dropped.
  return Callback<A...>(Ref<Object>(ScriptOwner()), [function](A... arguments) {
    const std::array<Value, sizeof...(A)> values{Value(arguments)...};
    (*function)(values);
  });
}
template <class R, class... A>
Value FunctionOf<std::function<R(A...)>>::From(const std::function<R(A...)>& function) {
  return FunctionValue<R, A...>(function);
}
template <class R, class... A>
std::function<R(A...)> FunctionOf<std::function<R(A...)>>::To(
    std::shared_ptr<ValueFunction> function) {
  // There is no owner here: the script function lives as long as a copy of this std::function. A
  // result that does not convert to R throws into the C++ caller.
  return [function](A... arguments) -> R {
    const std::array<Value, sizeof...(A)> values{Value(arguments)...};
    if constexpr (std::is_void_v<R>)
      (*function)(values);
    else
      return (*function)(values).template As<R>();
  };
}

}  // namespace engine
