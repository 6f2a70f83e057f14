/*
 * Finds members by name and table rows by the text of a cell. FindRow and FindRows both go through
 * EachRow, which scans a table of up to 16 rows and otherwise asks Column for a sorted list of
 * hashes. That list is built once for a column and kept in the table's lookup_, until
 * JsonData::Add drops it.
 */
#include "foundation/JsonLookup.h"

#include <algorithm>

size_t JsonData::Lookup::Find(std::string_view name) const {
  if (names_.size() <= kFew)
    return static_cast<size_t>(std::find(names_.begin(), names_.end(), name) - names_.begin());
  const auto found = index_.find(std::string(name));
  return found == index_.end() ? names_.size() : found->second;
}

void JsonData::Lookup::Add(std::string name) {
  names_.push_back(std::move(name));
  if (names_.size() <= kFew) return;
  // The 17th name takes the first 16 into the index with it; later calls add just their own. This
  // counts on distinct names, which Set and the parser ensure with Find.
  for (size_t i = index_.size(); i < names_.size(); ++i) index_.emplace(names_[i], i);
}

const JsonData::Lookup::Hashes& JsonData::Lookup::Column(const JsonData& table, int position,
                                                         std::string_view name) {
  for (const OneColumn& column : columns_)
    if (column.position == position && column.name == name) return column.hashes;
  Hashes hashes;
  for (size_t i = 0; i < table.Size(); ++i)
    if (const JsonData& cell = table.Cell(i, position, name))
      hashes.emplace_back(std::hash<std::string>()(cell.Text()), static_cast<uint32_t>(i));
  // By hash and then by row, so that rows with the same text come in the table's order.
  std::sort(hashes.begin(), hashes.end());
  columns_.push_back({position, std::string(name), std::move(hashes)});
  // The reference holds until another column is added, which may move the lists.
  return columns_.back().hashes;
}

const JsonData& JsonData::Cell(size_t row, int position, std::string_view name) const {
  return position < 0 ? (*this)[row][name] : (*this)[row][position];
}

template <class Found>
void JsonData::EachRow(int position, std::string_view name, std::string_view value,
                       Found found) const {
  if (!IsArray()) return;
  if (Size() <= Lookup::kFew) {
    for (size_t i = 0; i < Size(); ++i) {
      const JsonData& cell = Cell(i, position, name);
      if (cell && cell.Text() == value && !found(items_[i])) return;
    }
    return;
  }
  if (!lookup_) lookup_ = std::make_shared<Lookup>();
  const auto& hashes = lookup_->Column(*this, position, name);
  // The standard gives a string and a view of the same text the same hash.
  const size_t hash = std::hash<std::string_view>()(value);
  // Row 0 in the key leads to the first entry with this hash. Different texts can share a hash, so
  // the cell is compared, too.
  for (auto at = std::lower_bound(hashes.begin(), hashes.end(), std::pair(hash, uint32_t{0}));
       at != hashes.end() && at->first == hash; ++at)
    if (Cell(at->second, position, name).Text() == value && !found(items_[at->second])) return;
}

const JsonData& JsonData::FindRow(int position, std::string_view name,
                                  std::string_view value) const {
  const JsonData* row = &kNone;
  EachRow(position, name, value, [&](const JsonData& found) {
    row = &found;
    return false;
  });
  return *row;
}

JsonData JsonData::FindRows(int position, std::string_view name, std::string_view value) const {
  // Stays none until the first match, when Add makes it an array.
  JsonData rows;
  EachRow(position, name, value, [&](const JsonData& found) {
    rows.Add(found);
    return true;
  });
  return rows;
}
