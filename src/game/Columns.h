#pragma once
#include <charconv>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

class JsonData;

// Reads the cells of a table's row into fields:
//
//   row("ElementCount", elementCount)("Sizes", sizes);
//   row.Maybe("Colours", colours);
//
// A missing column throws, except with `Maybe`; an empty cell leaves the value as it is, but a list
// must have one. Lists are written "3,4,5", lists of lists "3,4;5". What can't be read throws.
class Columns {
 public:
  explicit Columns(const JsonData& row) : row_(row) {}

  template <class T>
  Columns& operator()(std::string_view column, T& field) {
    return Take(column, field, true);
  }
  template <class T>
  Columns& Maybe(std::string_view column, T& field) {
    return Take(column, field, false);
  }
  // The cell's text; null without that column or with an empty cell.
  const std::string* Cell(std::string_view column) const;

 private:
  template <class T>
  static constexpr bool kIsList = false;
  template <class T>
  static constexpr bool kIsList<std::vector<T>> = true;

  template <class T>
  Columns& Take(std::string_view column, T& field, bool isNeeded) {
    const std::string* cell = Cell(column);
    if (!cell && isNeeded && (kIsList<T> || !Has(column))) Fail(column, "is missing");
    if (cell && !Parse(*cell, field)) Fail(column, "can't be read: '" + *cell + "'");
    return *this;
  }
  template <class T>
  static bool Parse(std::string_view text, T& value) {
    if constexpr (std::is_same_v<T, std::string>) {
      value = text;
      return true;
    } else if constexpr (std::is_same_v<T, bool>) {
      value = text == "1";
      return value || text == "0";
    } else if constexpr (std::is_enum_v<T>) {
      int number = 0;
      if (!Parse(text, number)) return false;
      value = static_cast<T>(number);
      return true;
    } else if constexpr (kIsList<T>) {
      value.clear();
      constexpr char separator = kIsList<typename T::value_type> ? ';' : ',';
      for (size_t from = 0; from <= text.size();) {
        const size_t end = std::min(text.find(separator, from), text.size());
        if (!Parse(text.substr(from, end - from), value.emplace_back())) return false;
        from = end + 1;
      }
      return true;
    } else {
      return ParseNumber(text, value);
    }
  }
  bool Has(std::string_view column) const;
  static bool ParseNumber(std::string_view text, int& value);
  static bool ParseNumber(std::string_view text, float& value);
  [[noreturn]] static void Fail(std::string_view column, const std::string& why);

  const JsonData& row_;
};
