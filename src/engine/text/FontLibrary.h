#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/text/Font.h"

namespace engine {

// The app's fonts by name. The bold form of "NAME" is called "NAME-bold", and what a font lacks is
// taken from "emoji". Fonts are opened when first asked for.
class FontLibrary {
 public:
  // `bytes` must stay where they are for as long as `keep` holds them: a mapped file, a bundle.
  // `face` counts the fonts in a collection file.
  static void Add(const std::string& name, std::string_view bytes, std::shared_ptr<const void> keep,
                  int face = 0);
  // False and a log line when there is no such file.
  static bool AddFile(const std::string& name, const std::string& path, int face = 0);
  static void Clear();

  // The first font that was added stands in for one that is missing or broken; none without any.
  static std::shared_ptr<Font> Find(std::string_view name);
  // The font itself when it has no bold form.
  static std::shared_ptr<Font> Bold(const std::shared_ptr<Font>& font);
  // None when there is no such font.
  static std::shared_ptr<Font> Emoji();
  // Changes whenever a font was added: texts are then laid out anew.
  static int Version();
};

}  // namespace engine
