#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Type.h"

// A JSON value as tables and replies need it: members keep their order, and every value can be read
// as text ("12" for a number, "True" or "False" for a boolean). Typed reads give the caller's
// default for whatever is missing or malformed.
class JsonData {
  RECORD(JsonData)
  enum class Kind { None, Bool, Number, Text, Array, Object };

  JsonData() = default;
  JsonData(std::string_view text) : kind_(Kind::Text), text_(text) {}
  JsonData(const std::string& text) : kind_(Kind::Text), text_(text) {}
  JsonData(const char* text) : JsonData(std::string_view(text)) {}
  JsonData(int64_t number);
  JsonData(int number) : JsonData(static_cast<int64_t>(number)) {}
  JsonData(double number);
  JsonData(bool value);
  static JsonData NewObject();
  static JsonData NewArray();

  static const JsonData kNone;

  // None for what is no valid JSON.
  static JsonData Parse(std::string_view json);
  std::string ToJson() const;

  bool IsNone() const { return kind_ == Kind::None; }
  bool IsObject() const { return kind_ == Kind::Object; }
  bool IsArray() const { return kind_ == Kind::Array; }
  explicit operator bool() const { return !IsNone(); }
  // The empty text for none, arrays and objects.
  const std::string& Text() const { return text_; }

  // Elements of an array, members of an object in their order; none where there is nothing.
  size_t Size() const { return items_.size(); }
  const JsonData& operator[](size_t index) const;
  const JsonData& operator[](int index) const { return (*this)[static_cast<size_t>(index)]; }
  const JsonData& operator[](std::string_view key) const;
  const JsonData& operator[](const char* key) const { return (*this)[std::string_view(key)]; }
  // The same for scripts, which have no operators.
  const JsonData& At(int index) const { return (*this)[index]; }
  const JsonData& Member(std::string_view key) const { return (*this)[key]; }
  bool Has(std::string_view key) const;
  const std::string& Name(size_t index) const;
  std::vector<JsonData>::const_iterator begin() const { return items_.begin(); }
  std::vector<JsonData>::const_iterator end() const { return items_.end(); }

  // The first row of a table whose cell in a column, named or counted from 0, has exactly that
  // text; none when there is none. A table is indexed at its first search, so search it on one
  // thread only.
  const JsonData& FindRow(std::string_view column, std::string_view value) const {
    return FindRow(-1, column, value);
  }
  const JsonData& FindRow(int column, std::string_view value) const {
    return FindRow(column, {}, value);
  }
  // All of them as an array, or none.
  JsonData FindRows(std::string_view column, std::string_view value) const {
    return FindRows(-1, column, value);
  }
  JsonData FindRows(int column, std::string_view value) const {
    return FindRows(column, {}, value);
  }

  // Replaces a member of the same name.
  JsonData& Set(std::string_view key, JsonData value);
  JsonData& Add(JsonData value);

  std::string TryGetString(std::string_view key, std::string_view defvalue = {}) const;
  int TryGetInt(std::string_view key, int defvalue = 0) const;
  int64_t TryGetLong(std::string_view key, int64_t defvalue = 0) const;
  float TryGetFloat(std::string_view key, float defvalue = 0) const;
  double TryGetDouble(std::string_view key, double defvalue = 0) const;
  bool TryGetBool(std::string_view key, bool defvalue = false) const;
  // "1" is true and "0" false; anything else is false and logged.
  bool TryGetBoolBy_1_0(std::string_view key, bool defvalue = false) const;

 private:
  // The rows of a table share the names of their members.
  class Lookup;
  struct Parser;

  // The index of a member, or the number of members.
  size_t Find(std::string_view key) const;
  // The member's text, or null when there is none to read.
  const std::string* Readable(std::string_view key) const;
  void Write(std::string& json) const;
  const JsonData& Cell(size_t row, int position, std::string_view name) const;
  template <class Found>
  void EachRow(int position, std::string_view name, std::string_view value, Found found) const;
  const JsonData& FindRow(int position, std::string_view name, std::string_view value) const;
  JsonData FindRows(int position, std::string_view name, std::string_view value) const;

  Kind kind_ = Kind::None;
  std::string text_;
  mutable std::shared_ptr<Lookup> lookup_;
  std::vector<JsonData> items_;
};
