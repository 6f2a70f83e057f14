/*
 * Keeps the list of fonts by name and opens each one when it is first looked for. Lookups by exact
 * name go through FindExactly and Open; Find, Bold, Emoji and Foreign differ only in what they
 * fall back on. Add and Clear change the list and raise the version. Fonts that were handed out
 * before live on with their holders.
 */
#include "engine/text/FontLibrary.h"

#include <vector>

#include "engine/Words.h"
#include "engine/services/Log.h"
#include "engine/services/MappedFile.h"

namespace engine {
namespace {
struct Entry {
  std::string name;
  std::string_view bytes;
  std::shared_ptr<const void> keep;
  int face = 0;
  std::shared_ptr<Font> font;
  bool broken = false;
};
std::vector<Entry> entries;
int version = 0;

std::shared_ptr<Font> Open(Entry& entry) {
  if (!entry.font && !entry.broken) {
    entry.font = Font::Open(entry.name, entry.bytes, entry.keep, entry.face);
    // A failure is remembered, so a broken font is tried and logged once, until Add replaces the
    // entry.
    entry.broken = !entry.font;
  }
  return entry.font;
}

std::shared_ptr<Font> FindExactly(std::string_view name) {
  for (Entry& entry : entries)
    if (SameButForCase(entry.name, name)) return Open(entry);
  return nullptr;
}
}  // namespace

void FontLibrary::Add(const std::string& name, std::string_view bytes,
                      std::shared_ptr<const void> keep, int face) {
  ++version;
  // Removing the old entry first keeps names unique, so the first match in FindExactly is the only
  // one.
  std::erase_if(entries, [&](const Entry& entry) { return SameButForCase(entry.name, name); });
  entries.push_back({name, bytes, std::move(keep), face, nullptr, false});
}

bool FontLibrary::AddFile(const std::string& name, const std::string& path, int face) {
  const auto file = MappedFile::Open(path);
  if (file)
    Add(name, file->Bytes(), file, face);
  else
    Log::Warning("font " + name + ": cannot read " + path);
  return file != nullptr;
}

void FontLibrary::Clear() {
  entries.clear();
  ++version;
}

std::shared_ptr<Font> FontLibrary::Find(std::string_view name) {
  if (auto font = FindExactly(name)) return font;
  return FindExactly("Regular");
}

std::shared_ptr<Font> FontLibrary::Bold(const std::shared_ptr<Font>& font) {
  if (!font || !SameButForCase(font->Name(), "Regular")) return font;
  const auto bold = FindExactly("Bold");
  return bold ? bold : font;
}

std::shared_ptr<Font> FontLibrary::Emoji() { return FindExactly("Emoji"); }
std::shared_ptr<Font> FontLibrary::Foreign(const Font& font) {
  const bool isLight = SameButForCase(font.Name(), "Regular") || font.Name() == "Foreign";
  return FindExactly(isLight ? "Foreign" : "ForeignBold");
}
int FontLibrary::Version() { return version; }

}  // namespace engine
