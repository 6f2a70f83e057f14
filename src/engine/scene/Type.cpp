/*
 * Finds classes and members by name, and turns loosely typed values into what a field or argument
 * wants. The first lookup copies the linker's table into one name map, which `Register` and
 * `Forget` then change; `Best` chooses among classes of the same name. The `As...` methods of
 * `Value` take the stored type or convert where nothing is lost in doubt, and throw `BadValue`
 * otherwise.
 */
#include "engine/scene/Type.h"

#include <charconv>
#include <cmath>
#include <cstring>

#include "engine/Words.h"
#include "engine/scene/Component.h"
#include "engine/scene/Stage.h"

// The linker gathers all `EXPOSE` tables here.
extern "C" const engine::TypeInfo* const __start_tessel_types[];
// The linker defines such a pair for a section whose name is a valid C identifier, so both names
// must match the section in `TESSEL_LIST`.
extern "C" const engine::TypeInfo* const __stop_tessel_types[];

namespace engine {

std::span<const TypeInfo* const> TypeInfo::All() {
  return {__start_tessel_types, __stop_tessel_types};
}

constinit Value (*MessageValues::read)(const google::protobuf::Message&) = nullptr;
constinit void (*MessageValues::write)(const Value&, google::protobuf::Message&) = nullptr;

// The nearest class wins, so a member hides one of the same name in a base. Of several forms the
// first is returned; `Member::For` goes on from there.
const Member* TypeInfo::Find(std::string_view memberName, const TypeInfo** owner) const {
  for (const TypeInfo* type = this; type; type = type->base)
    for (const Member* member = type->members; member->name; ++member) {
      if (memberName != member->name) continue;
      if (owner) *owner = type;
      return member;
    }
  return nullptr;
}

namespace {
using TypesByName = std::unordered_multimap<std::string_view, const TypeInfo*>;
// Never deleted, so lookups still work while static objects are destroyed. The keys are views of
// `type->name`, which must live as long as the entry.
TypesByName& ByNames() {
  static auto* byName = [] {
    auto* map = new TypesByName;
    for (const TypeInfo* type : TypeInfo::All()) map->emplace(type->name, type);
    return map;
  }();
  return *byName;
}

// With a "Shop" in "game9" and one without a namespace, "game9" gets the first and "game2" the
// second.
const TypeInfo* Best(std::string_view name, std::string_view room, bool isRecord) {
  const TypeInfo* best = nullptr;
  const auto [first, last] = ByNames().equal_range(name);
  for (auto at = first; at != last; ++at) {
    const TypeInfo* type = at->second;
    // Records are known by their missing `cast`.
    if ((type->cast == nullptr) != isRecord) continue;
    if (type->room == room) return type;
    if (!best || type->room.empty()) best = type;
  }
  return best;
}
}  // namespace

const TypeInfo* TypeInfo::ByName(std::string_view typeName, std::string_view room) {
  return Best(typeName, room, false);
}
const TypeInfo* TypeInfo::RecordByName(std::string_view typeName, std::string_view room) {
  return Best(typeName, room, true);
}

// Walks on from `this` to the nameless end, so it must be called on the first form inside a
// `members` table, not on a copy.
const Member& Member::For(std::span<const Value> values) const {
  if (!fits && static_cast<size_t>(arguments) == values.size()) return *this;
  for (const Member* form = this; form->name; ++form)
    if (form->fits && std::string_view(form->name) == name && form->fits(values)) return *form;
  return *this;
}

// A component or object class of that name in whatever namespace blocks the new one silently; a
// record does not.
void TypeInfo::Register(const TypeInfo& type) {
  if (!ByName(type.name)) ByNames().emplace(type.name, &type);
}

void TypeInfo::Forget(const TypeInfo& type) {
  std::erase_if(ByNames(), [&](const auto& entry) { return entry.second == &type; });
}

// ---- Values -------------------------------------------------------------------------------------

std::string NumberText(double value) {
  char text[32];
  const auto end = std::to_chars(text, text + sizeof text, value);
  return std::string(text, end.ptr);
}

void ThrowBadValue(const Value& value, const char* wanted) {
  std::string text;
  try {
    text = "'" + value.AsText() + "'";
  } catch (const BadValue&) {
    text = "the value";
  }
  throw BadValue(text + " is not " + wanted);
}

bool IsEnumerator(std::string_view text, std::string_view name) {
  // The test for empty text comes first, since `substr(1)` of an empty view throws. Below, "left"
  // and "Left" both match "Left"; "LEFT" does not.
  if (text.empty() || text.size() != name.size() || text.substr(1) != name.substr(1)) return false;
  return text[0] == name[0] || text[0] - 'a' == name[0] - 'A';
}

void ThrowNoEnumerator(const Value& value, std::span<const std::string_view> names) {
  std::string list;
  for (const std::string_view name : names)
    if (!name.empty()) (list += list.empty() ? "" : ", ") += name;
  throw BadValue("'" + value.AsText() + "' is none of " + list);
}

namespace {
// The whole text must be used up: "12" passes, "12px" does not, nor does "+5", as `from_chars`
// takes no plus sign.
template <class T>
bool Parse(std::string_view text, T& number) {
  text = Trimmed(text);
  const auto end = std::from_chars(text.data(), text.data() + text.size(), number);
  return !text.empty() && end.ec == std::errc() && end.ptr == text.data() + text.size();
}
}  // namespace

bool Value::AsBool() const {
  if (const auto* flag = std::get_if<bool>(&data)) return *flag;
  if (const auto* text = std::get_if<std::string>(&data)) {
    if (*text == "true" || *text == "1") return true;
    if (*text == "false" || *text == "0") return false;
  }
  ThrowBadValue(*this, "true or false");
}

int64_t Value::AsInteger() const {
  if (const auto* number = std::get_if<int64_t>(&data)) return *number;
  // Below 9e15 a double still holds whole numbers exactly. 3.0 becomes 3, while 2.5 and NaN are
  // refused.
  if (const auto* number = std::get_if<double>(&data))
    if (std::abs(*number) < 9e15 && *number == std::floor(*number))
      return static_cast<int64_t>(*number);
  int64_t parsed = 0;
  if (const auto* text = std::get_if<std::string>(&data); text && Parse(*text, parsed))
    return parsed;
  ThrowBadValue(*this, "a whole number");
}

double Value::AsNumber() const {
  if (const auto* number = std::get_if<double>(&data)) return *number;
  if (const auto* number = std::get_if<int64_t>(&data)) return static_cast<double>(*number);
  double parsed = 0;
  const auto* text = std::get_if<std::string>(&data);
  // `from_chars` also reads "inf" and "nan", hence the test for finite numbers.
  if (text && Parse(*text, parsed) && std::isfinite(parsed)) return parsed;
  ThrowBadValue(*this, "a number");
}

std::string Value::AsText() const {
  if (const auto* text = std::get_if<std::string>(&data)) return *text;
  if (const auto* flag = std::get_if<bool>(&data)) return *flag ? "true" : "false";
  if (const auto* number = std::get_if<int64_t>(&data)) return std::to_string(*number);
  if (const auto* number = std::get_if<double>(&data)) return NumberText(*number);
  // Not thrown through `ThrowBadValue`, which calls `AsText` itself and would never come back.
  throw BadValue("a text is wanted");
}

Object* Value::AsObject() const {
  if (IsNone()) return nullptr;
  if (const auto* object = std::get_if<Ref<Object>>(&data)) return object->Get();
  ThrowBadValue(*this, "an object");
}

std::vector<float> Value::AsNumbers(size_t count) const {
  std::vector<float> numbers;
  if (const auto* list = std::get_if<std::shared_ptr<ValueList>>(&data))
    for (const Value& item : **list) numbers.push_back(static_cast<float>(item.AsNumber()));
  else
    for (const std::string& word : Words(AsText(), " ,"))
      numbers.push_back(Value(word).As<float>());
  // One number stands for the whole row: "2" with a count of 3 gives 2, 2, 2, but "1 2" is
  // refused.
  if (numbers.size() == 1) numbers.resize(count, numbers[0]);
  if (numbers.size() != count)
    ThrowBadValue(*this, ("a row of " + std::to_string(count) + " numbers").c_str());
  return numbers;
}

void CheckArguments(size_t given, size_t wanted) {
  if (given != wanted)
    throw BadValue(std::to_string(wanted) + " arguments are wanted, " + std::to_string(given) +
                   " given");
}

}  // namespace engine
