#pragma once
#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/Geometry.h"

namespace engine {

// Attributes in the order in which they were written; one that is set again keeps its place.
class Attributes {
 public:
  // `size` is kept as `width` and `height`, so that either can be overridden.
  void Set(std::string_view name, std::string_view value);
  void Add(const Attributes& others);
  const std::string* Find(std::string_view name) const;
  // The value, which is taken out; empty when there is none.
  std::string Take(std::string_view name);
  auto begin() const { return all_.begin(); }
  auto end() const { return all_.end(); }

 private:
  std::vector<std::pair<std::string, std::string>> all_;
};

// The style sheet: named sets of attributes, which may build on others.
class Styles {
 public:
  static Styles& Current();
  // Returns what is wrong with the source; empty when it was taken over.
  std::string Load(std::string_view source);
  void Clear() { styles_.clear(); }
  // Adds the attributes of the styles that `names` lists; false when one doesn't exist.
  bool Apply(std::string_view names, Attributes& to, int depth = 0) const;
  // The colour of a style, for code that can't name the style in a template:
  // `Styles::ColorOf("right")`. White, and a log line, for one that has none.
  static Color ColorOf(std::string_view name);

 private:
  std::map<std::string, Attributes, std::less<>> styles_;
};

}  // namespace engine
