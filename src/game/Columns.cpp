/*
 * Reads single cells of a table row and turns their text into numbers for the templates in the
 * header.
 */
#include "game/Columns.h"

#include "foundation/JsonData.h"

namespace {

// All of the text, but for blanks around it.
template <class T>
bool WholeNumber(std::string_view text, T& value) {
  while (!text.empty() && text.front() == ' ') text.remove_prefix(1);
  while (!text.empty() && text.back() == ' ') text.remove_suffix(1);
  // Works on a copy, so `value` changes only on success. The end must be reached: "12a", "2.5" as
  // an int, blank text and a number too large all fail, while " 12 " gives 12.
  T number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size()) return false;
  value = number;
  return true;
}

}  // namespace

const std::string* Columns::Cell(std::string_view column) const {
  const JsonData& cell = row_[column];
  // The pointer leads into the row, so use it only while the row lives. `Has` tells a missing
  // column from an empty cell.
  return cell.Text().empty() ? nullptr : &cell.Text();
}

bool Columns::Has(std::string_view column) const { return row_.Has(column); }

bool Columns::ParseNumber(std::string_view text, int& value) { return WholeNumber(text, value); }
bool Columns::ParseNumber(std::string_view text, float& value) { return WholeNumber(text, value); }

void Columns::Fail(std::string_view column, const std::string& why) {
  throw std::runtime_error("column " + std::string(column) + " " + why);
}
