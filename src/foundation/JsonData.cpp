/*
 * Builds JSON values, reads their members as text or as typed values, and writes them out. A
 * scalar keeps its text in text_, an array or object its children in items_; an object's names
 * stand apart in lookup_, name i belonging to item i. Several objects may share one lookup_, so
 * Set copies it before a new name goes in. A failed search leads to kNone, so chained reads such
 * as a["b"]["c"] need no checks in between.
 */
#include "foundation/JsonData.h"

#include <charconv>
#include <cmath>
#include <nlohmann/json.hpp>

#include "engine/Words.h"
#include "foundation/JsonLookup.h"
#include "foundation/LogUtils.h"

EXPOSE_RECORD(JsonData, IsNone, Text, Size, At, Member, Has, Name, ToJson, TryGetString, TryGetInt,
              TryGetLong, TryGetFloat, TryGetDouble, TryGetBool, TryGetBoolBy_1_0)

const JsonData JsonData::kNone;

namespace {

// The whole text must be the number: " 12 " and "+12" give 12, but "12px", an empty text, "3.5"
// read as int and a number too large for N give the default.
template <class N>
N Number(const std::string* text, N otherwise) {
  if (!text) return otherwise;
  std::string_view digits = engine::Trimmed(*text);
  // from_chars takes a minus but no plus. "+-5" keeps its plus and so fails; without it, it would
  // pass as -5.
  if (digits.size() > 1 && digits[0] == '+' && digits[1] != '-') digits.remove_prefix(1);
  N number{};
  const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
  if (error != std::errc() || end != digits.data() + digits.size()) return otherwise;
  // from_chars also accepts "inf" and "nan".
  if constexpr (std::is_floating_point_v<N>)
    if (!std::isfinite(number)) return otherwise;
  return number;
}

void WriteText(std::string& json, const std::string& text) {
  // Bytes that are not valid UTF-8 are replaced; by default the library would throw.
  json += nlohmann::json(text).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

}  // namespace

JsonData::JsonData(int64_t number) : kind_(Kind::Number), text_(std::to_string(number)) {}

JsonData::JsonData(double number) {
  // JSON has no notation for infinity or NaN, so they stay none and are written as null.
  if (!std::isfinite(number)) return;
  kind_ = Kind::Number;
  char digits[32];
  // The shortest digits that read back as the same number: 12.0 becomes "12".
  text_.assign(digits, std::to_chars(digits, digits + sizeof digits, number).ptr);
}

JsonData::JsonData(bool value) : kind_(Kind::Bool), text_(value ? "True" : "False") {}

JsonData JsonData::NewObject() {
  JsonData object;
  object.kind_ = Kind::Object;
  object.lookup_ = std::make_shared<Lookup>();
  return object;
}

JsonData JsonData::NewArray() {
  JsonData array;
  array.kind_ = Kind::Array;
  return array;
}

// The number of items stands for "not found", which operator[] turns into kNone. This relies on
// lookup_ having as many names as there are items.
size_t JsonData::Find(std::string_view key) const {
  return IsObject() ? lookup_->Find(key) : items_.size();
}

const JsonData& JsonData::operator[](size_t index) const {
  return index < items_.size() ? items_[index] : kNone;
}

const JsonData& JsonData::operator[](std::string_view key) const { return (*this)[Find(key)]; }

bool JsonData::Has(std::string_view key) const { return Find(key) < items_.size(); }

const std::string& JsonData::Name(size_t index) const {
  return IsObject() && index < items_.size() ? lookup_->At(index) : kNone.text_;
}

JsonData& JsonData::Set(std::string_view key, JsonData value) {
  if (!IsObject()) *this = NewObject();
  const size_t index = Find(key);
  if (index < items_.size()) {
    items_[index] = std::move(value);
  } else {
    // The objects that share these names have no item for a new one, so this object takes its own
    // copy first.
    if (lookup_.use_count() > 1) lookup_ = std::make_shared<Lookup>(*lookup_, items_.size());
    lookup_->Add(std::string(key));
    items_.push_back(std::move(value));
  }
  return *this;
}

JsonData& JsonData::Add(JsonData value) {
  if (!IsArray()) *this = NewArray();
  // The column index that FindRow has built doesn't know the new row. A copy of this array that
  // shares the index keeps it.
  lookup_.reset();
  items_.push_back(std::move(value));
  return *this;
}

void JsonData::Write(std::string& json) const {
  switch (kind_) {
    case Kind::None:
      json += "null";
      break;
    case Kind::Bool:
      json += text_ == "True" ? "true" : "false";
      break;
    case Kind::Number:
      json += text_;
      break;
    case Kind::Text:
      WriteText(json, text_);
      break;
    case Kind::Array:
    case Kind::Object:
      json += IsObject() ? '{' : '[';
      for (size_t i = 0; i < items_.size(); ++i) {
        if (i) json += ',';
        if (IsObject()) {
          WriteText(json, lookup_->At(i));
          json += ':';
        }
        items_[i].Write(json);
      }
      json += IsObject() ? '}' : ']';
      break;
  }
}

std::string JsonData::ToJson() const {
  std::string json;
  Write(json);
  return json;
}

// JSON's null reads as missing. An array or object doesn't: TryGetString gives the empty text for
// it, not the default.
const std::string* JsonData::Readable(std::string_view key) const {
  const JsonData& member = (*this)[key];
  return member ? &member.text_ : nullptr;
}

std::string JsonData::TryGetString(std::string_view key, std::string_view defvalue) const {
  const std::string* text = Readable(key);
  return text ? *text : std::string(defvalue);
}
int JsonData::TryGetInt(std::string_view key, int defvalue) const {
  return Number(Readable(key), defvalue);
}
int64_t JsonData::TryGetLong(std::string_view key, int64_t defvalue) const {
  return Number(Readable(key), defvalue);
}
float JsonData::TryGetFloat(std::string_view key, float defvalue) const {
  return Number(Readable(key), defvalue);
}
double JsonData::TryGetDouble(std::string_view key, double defvalue) const {
  return Number(Readable(key), defvalue);
}
bool JsonData::TryGetBool(std::string_view key, bool defvalue) const {
  const std::string* text = Readable(key);
  if (!text) return defvalue;
  const std::string_view word = engine::Trimmed(*text);
  // A text that is neither word, such as "1", gives the default.
  return engine::SameButForCase(word, "true") ||
         (!engine::SameButForCase(word, "false") && defvalue);
}
bool JsonData::TryGetBoolBy_1_0(std::string_view key, bool defvalue) const {
  if (!IsObject()) return defvalue;
  const std::string& text = (*this)[key].text_;
  if (text != "1" && text != "0") LogUtils::LogError("转换失败，数据异常：" + text, true);
  return text == "1";
}
