#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/text/Font.h"

namespace engine {

// The app's fonts by name, upper and lower case being the same: "Regular" with its bold form
// "Bold", "Emoji" with the colour pictures, and others for single places. What those lack is taken
// from "Regular"; words that this can't write either from "Foreign" and "ForeignBold". Fonts are
// opened when first asked for.
class FontLibrary {
 public:
  // `bytes` must stay where they are for as long as `keep` holds them: a mapped file, a bundle.
  // `face` counts the fonts in a collection file.
  static void Add(const std::string& name, std::string_view bytes, std::shared_ptr<const void> keep,
                  int face = 0);
  // False and a log line when there is no such file.
  static bool AddFile(const std::string& name, const std::string& path, int face = 0);
  static void Clear();

  // "Regular" stands in for a font that is missing or broken; none without that either.
  static std::shared_ptr<Font> Find(std::string_view name);
  // The font itself when it has no bold form.
  static std::shared_ptr<Font> Bold(const std::shared_ptr<Font>& font);
  // None when there is no such font.
  static std::shared_ptr<Font> Emoji();
  // As heavy as this one; none when there is no such font.
  static std::shared_ptr<Font> Foreign(const Font& font);
  // Changes whenever a font was added: texts are then laid out anew.
  static int Version();
};

}  // namespace engine
