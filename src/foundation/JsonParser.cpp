#include <nlohmann/json.hpp>

#include "foundation/JsonLookup.h"

// Builds the values while the text is read, without a tree in between.
struct JsonData::Parser {
  using number_integer_t = nlohmann::json::number_integer_t;
  using number_unsigned_t = nlohmann::json::number_unsigned_t;
  using number_float_t = nlohmann::json::number_float_t;
  using string_t = std::string;
  using binary_t = nlohmann::json::binary_t;

  // Deeper than any table or reply, and shallow enough for functions that call themselves.
  static constexpr size_t kDeepest = 200;

  struct Open {
    JsonData* value;
    size_t slot = 0;        // of the member whose value comes next
    bool ownNames = false;  // otherwise the names are those of the row before
  };
  JsonData result;
  std::vector<Open> open;

  JsonData& Next() {
    if (open.empty()) return result;
    auto& items = open.back().value->items_;
    if (open.back().value->IsArray()) return items.emplace_back();
    if (open.back().slot == items.size()) items.emplace_back();
    return items[open.back().slot];
  }
  bool Put(JsonData value) {
    Next() = std::move(value);
    return true;
  }

  bool null() { return Put({}); }
  bool boolean(bool value) { return Put(JsonData(value)); }
  bool number_integer(number_integer_t value) { return Put(JsonData(int64_t{value})); }
  bool number_unsigned(number_unsigned_t value) {
    JsonData& number = Next();
    number.kind_ = Kind::Number;
    number.text_ = std::to_string(value);
    return true;
  }
  bool number_float(number_float_t value, const string_t&) { return Put(JsonData(value)); }
  bool string(string_t& text) {
    JsonData& value = Next();
    value.kind_ = Kind::Text;
    value.text_ = text;
    return true;
  }
  bool binary(binary_t&) { return false; }

  bool Begin(Kind kind) {
    if (open.size() >= kDeepest) return false;
    JsonData& value = Next();
    value = {};
    value.kind_ = kind;
    if (kind == Kind::Object) {
      if (!open.empty() && open.back().value->IsArray()) {
        const auto& rows = open.back().value->items_;
        if (rows.size() > 1) value.lookup_ = rows[rows.size() - 2].lookup_;
      }
      if (!value.lookup_) value.lookup_ = std::make_shared<Lookup>();
      // The one value without names before is alone with its new ones.
      open.push_back({&value, 0, value.lookup_.use_count() == 1});
    } else {
      open.push_back({&value});
    }
    return true;
  }
  void TakeOwnNames(Open& object) {
    if (object.ownNames) return;
    object.value->lookup_ =
        std::make_shared<Lookup>(*object.value->lookup_, object.value->items_.size());
    object.ownNames = true;
  }

  bool start_object(size_t) { return Begin(Kind::Object); }
  bool key(string_t& name) {
    Open& object = open.back();
    const size_t next = object.value->items_.size();
    if (!object.ownNames) {
      const Lookup& names = *object.value->lookup_;
      if (next < names.Size() && names.At(next) == name) {
        object.slot = next;
        return true;
      }
      TakeOwnNames(object);
    }
    // A name that is there twice: the later value counts.
    object.slot = object.value->lookup_->Find(name);
    if (object.slot == next) object.value->lookup_->Add(name);
    return true;
  }
  bool end_object() {
    Open& object = open.back();
    if (object.value->items_.size() != object.value->lookup_->Size()) TakeOwnNames(object);
    open.pop_back();
    return true;
  }
  bool start_array(size_t) { return Begin(Kind::Array); }
  bool end_array() {
    open.pop_back();
    return true;
  }
  bool parse_error(size_t, const std::string&, const nlohmann::json::exception&) { return false; }
};

JsonData JsonData::Parse(std::string_view json) {
  if (json.starts_with("\xEF\xBB\xBF")) json.remove_prefix(3);
  Parser parser;
  if (!nlohmann::json::sax_parse(json, &parser)) return {};
  return std::move(parser.result);
}
