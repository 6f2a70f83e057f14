/*
 * Keeps attributes as a list of unique names and named styles as sets of them. Load fills the
 * styles from a sheet, and Apply writes one or more into an Attributes, base styles first, so that
 * Set's rule of the last value winning lets a style override what it builds on.
 */
#include "engine/template/Styles.h"

#include <algorithm>

#include "engine/Words.h"
#include "engine/services/Log.h"
#include "engine/template/Source.h"

namespace engine {

void Attributes::Set(std::string_view name, std::string_view value) {
  // "100 50" becomes width 100 and height 50, and "80" becomes 80 for both. As size itself isn't
  // stored, a later width replaces just that half.
  if (name == "size") {
    const size_t space = value.find(' ');
    Set("width", value.substr(0, space));
    Set("height", space == std::string_view::npos ? value : value.substr(space + 1));
    return;
  }
  for (auto& [known, old] : all_)
    if (known == name) {
      old = value;
      return;
    }
  all_.emplace_back(name, value);
}

void Attributes::Add(const Attributes& others) {
  for (const auto& [name, value] : others) Set(name, value);
}

const std::string* Attributes::Find(std::string_view name) const {
  for (const auto& [known, value] : all_)
    if (known == name) return &value;
  return nullptr;
}

// Gives an empty string for a missing name as well as for an empty value.
std::string Attributes::Take(std::string_view name) {
  const auto at =
      std::find_if(all_.begin(), all_.end(), [name](const auto& a) { return a.first == name; });
  if (at == all_.end()) return {};
  std::string value = std::move(at->second);
  all_.erase(at);
  return value;
}

Styles& Styles::Current() {
  static Styles styles;
  return styles;
}

std::string Styles::Load(std::string_view source) {
  const Source sheet("Style", std::string(source));
  if (!sheet.Error().empty()) return sheet.Error();
  for (const pugi::xml_node node : sheet.Top()) {
    if (node.type() != pugi::node_element) continue;
    Attributes attributes;
    for (const pugi::xml_attribute attribute : node.attributes())
      attributes.Set(attribute.name(), attribute.value());
    const std::string name = attributes.Take("name");
    // Styles read before this one stay loaded.
    if (name.empty()) return sheet.Fault(node, "a style has no name");
    styles_[name] = std::move(attributes);
  }
  return {};
}

// In "big red", red wins where both set a value. On false, some values may already have been
// written to the target.
bool Styles::Apply(std::string_view names, Attributes& to, int depth) const {
  if (depth > 10) return false;  // two that build on each other
  for (const std::string& name : Words(names)) {
    const auto found = styles_.find(name);
    if (found == styles_.end()) return false;
    if (const std::string* base = found->second.Find("style"))
      if (!Apply(*base, to, depth + 1)) return false;
    for (const auto& [key, value] : found->second)
      if (key != "style") to.Set(key, value);
  }
  return true;
}

// A missing style is logged and gives white, because Parse isn't reached then.
Color Styles::ColorOf(std::string_view name) {
  Attributes attributes;
  Color color{1, 1, 1, 1};
  if (!Current().Apply(name, attributes) || !Color::Parse(attributes.Take("color"), color))
    Log::Error("No style with a colour: " + std::string(name));
  return color;
}

}  // namespace engine
