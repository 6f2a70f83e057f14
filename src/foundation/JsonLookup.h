#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "foundation/JsonData.h"

// How a value finds what it holds: an object its members by name, a table its rows by the text of a
// cell. Few are searched one by one, many by their hash.
class JsonData::Lookup {
 public:
  Lookup() = default;
  Lookup(const Lookup& other, size_t count) {
    for (size_t i = 0; i < count; ++i) Add(other.names_[i]);
  }

  size_t Size() const { return names_.size(); }
  const std::string& At(size_t index) const { return names_.at(index); }
  size_t Find(std::string_view name) const;
  void Add(std::string name);

  // The rows of a table, in order, whose cell in this column has the hash of that text.
  using Hashes = std::vector<std::pair<size_t, uint32_t>>;
  const Hashes& Column(const JsonData& table, int position, std::string_view name);

  static constexpr size_t kFew = 16;

 private:
  struct OneColumn {
    int position;
    std::string name;
    Hashes hashes;
  };
  std::vector<std::string> names_;
  std::unordered_map<std::string, size_t> index_;
  std::vector<OneColumn> columns_;
};
