/*
 * Builds UI objects from template sources and keeps each pattern it has read in a map by path.
 * Create looks there first; on a miss it asks Assets for the source, lets a Reader turn it into a
 * Pattern and stores that, and Make then builds the object. CreateFrom does the same without the
 * map, and the two checks only collect the reader's faults. Loading styles or forgetting all
 * empties the map, so that the next Create reads its source again.
 */
#include "engine/template/Template.h"

#include <map>

#include "engine/services/Log.h"
#include "engine/template/Assets.h"
#include "engine/template/Reader.h"

namespace engine {
namespace {

using Patterns = std::map<std::string, std::unique_ptr<Pattern>, std::less<>>;
// Never destroyed: components may use what is gone by the end of the process.
Patterns& Known() {
  static auto* patterns = new Patterns;
  return *patterns;
}

std::string SourceOf(std::string_view path) {
  // With no source function set every unread template counts as missing, since the callers take an
  // empty source for none.
  const auto& find = Assets::Current().templateSource;
  return find ? find(path) : std::string();
}

std::unique_ptr<Pattern> Read(std::string_view path, std::string_view source) {
  Reader reader(false);
  auto pattern = reader.Read(path, source);
  if (!pattern) {
    const auto& faults = reader.Faults();
    Log::Error(faults[0] +
               (faults.size() > 1 ? " (and " + std::to_string(faults.size() - 1) + " more)" : ""));
  }
  return pattern;
}

SceneObject* Make(const Pattern& pattern, std::string_view path, SceneObject* parent) {
  std::string fault;
  // The name is what follows the last slash: "menu/Button" gives "Button". Without a slash rfind
  // gives npos, and npos + 1 wraps to 0, which takes the whole path.
  SceneObject* object = pattern.Create(path.substr(path.rfind('/') + 1), parent, fault);
  if (!object) Log::Error(std::string(path) + ": " + fault);
  return object;
}

}  // namespace

SceneObject* Template::Create(std::string_view path, SceneObject* parent) {
  auto known = Known().find(path);
  if (known == Known().end()) {
    const std::string source = SourceOf(path);
    if (source.empty()) {
      Log::Warning("there is no template " + std::string(path));
      return nullptr;
    }
    auto pattern = Read(path, source);
    // A failed read isn't stored: the next Create for this path reads the source and logs the
    // fault again.
    if (!pattern) return nullptr;
    known = Known().emplace(path, std::move(pattern)).first;
  }
  return Make(*known->second, path, parent);
}

bool Template::Exists(std::string_view path) {
  return Known().contains(path) || !SourceOf(path).empty();
}

SceneObject* Template::CreateFrom(std::string_view source, std::string_view name,
                                  SceneObject* parent) {
  const auto pattern = Read(name, source);
  return pattern ? Make(*pattern, name, parent) : nullptr;
}

std::vector<std::string> Template::Check(std::string_view path) {
  const std::string source = SourceOf(path);
  if (source.empty()) return {std::string(path) + ": there is no such template"};
  return CheckSource(source, path);
}

std::vector<std::string> Template::CheckSource(std::string_view source, std::string_view name) {
  Reader reader(true);
  reader.Read(name, source);
  return reader.Faults();
}

void Template::LoadStyles(std::string_view source) {
  if (const std::string fault = Styles::Current().Load(source); !fault.empty()) Log::Error(fault);
  Known().clear();
}

void Template::ForgetAll() {
  Styles::Current().Clear();
  Known().clear();
}

}  // namespace engine
