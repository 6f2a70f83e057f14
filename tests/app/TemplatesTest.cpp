/*
 * Checks the app's template files themselves rather than the code that shows them. One test has
 * each template checked in Chinese and English against the packed sample bundles. The other walks
 * the XML of the sources and computes whether the texts are large enough and stand out from what
 * lies behind them. Both find their files by climbing from the test program to the checkout, and
 * both count them, so that an empty search can't pass.
 */
#include <cmath>
#include <filesystem>
#include <pugixml.hpp>

#include "engine/Words.h"
#include "engine/template/Styles.h"
#include "engine/template/Template.h"
#include "foundation/BundleManager.h"
#include "foundation/MultilingualManager.h"
#include "tests/foundation/FoundationTest.h"

namespace {

namespace fs = std::filesystem;

class TemplatesTest : public FoundationTest {
 protected:
  void SetUp() override {
    FoundationTest::SetUp();
    Settings::Set("packagedFolder", (packed / "sample").string());
    // Climbs until the folder with the tests' assets is found, or stops at the root.
    for (checkout = packed; !exists(checkout / "tests/app/assets") && checkout.has_relative_path();)
      checkout = checkout.parent_path();
    BundleManager::Instance().LoadFace();
  }
  const fs::path packed = fs::read_symlink("/proc/self/exe").parent_path();
  fs::path checkout;
};

// Relative luminance as WCAG defines it: the sRGB parts are made linear, then weighted by how
// bright they look. Black gives 0 and white 1.
float Brightness(const Color& color) {
  const auto linear = [](float part) {
    return part <= 0.04f ? part / 12.92f : std::pow((part + 0.055f) / 1.055f, 2.4f);
  };
  return 0.2126f * linear(color.r) + 0.7152f * linear(color.g) + 0.0722f * linear(color.b);
}

// The WCAG contrast ratio, the same for either order of the colours: white on black gives 1.05 /
// 0.05 = 21, equal colours give 1. The braces make minmax return values; with two plain arguments
// it would return references to temporaries that are gone.
float Contrast(const Color& text, const Color& ground) {
  const auto [dark, light] = std::minmax({Brightness(text), Brightness(ground)});
  return (light + 0.05f) / (dark + 0.05f);
}

// Lays a translucent colour over an opaque one. The result counts as opaque, so it can be the
// ground for the next: half-transparent white over black gives a middle grey.
Color Over(const Color& front, const Color& back) {
  return (front * front.a + back * (1 - front.a)).WithAlpha(1);
}

// Finds words that nobody can read: too small, or put on a colour too much like theirs by their own
// template.
class PoorWords {
 public:
  std::string found;

  // `ground` has the ends of the gradient that lies behind; nothing where code decides.
  void Look(const pugi::xml_node& element, std::vector<Color> ground) {
    const std::string type = element.name();
    // Neither this element nor its children are looked at.
    if (type == "With") return;
    Attributes all;
    // The style goes in first and the element's own attributes after it, so that they have the
    // last word.
    Styles::Current().Apply(element.attribute("style").value(), all);
    for (const auto& each : element.attributes()) all.Set(each.name(), each.value());
    const auto value = [&all](const char* name) {
      const std::string* text = all.Find(name);
      return text ? *text : std::string();
    };
    Color color;
    const bool hasColor = Color::Parse(value("color"), color);
    if (type == "Text" && hasColor) {
      // A text without a size is judged as 38.
      const float size = value("fontSize").empty() ? 38 : std::stof(value("fontSize"));
      if (size < 26) found += value("name") + " has " + value("fontSize") + "\n";
      // Large letters get by with less contrast: 48 and more, or 42 and more in bold. Bold at 40
      // still needs 4.1.
      const bool isLarge = size >= 48 || (size >= 42 && value("bold") == "true");
      // White has no more at the light end of the app's own gradient.
      const float least = isLarge ? 3 : 4.1f;
      // The text must stand out from both ends of a gradient. With no known ground there is
      // nothing to compare, and a wholly transparent text is passed over.
      for (const Color& behind : ground)
        if (color.a > 0 && Contrast(Over(color, behind), behind) < least)
          found +=
              value("name") + " " + value("text") + value("textId") + " on " + behind.Hex() + "\n";
    } else if (type == "Use" || !value("sprite").empty() || (type == "Image" && !hasColor)) {
      // The colours of a picture or of another template aren't known here, so the texts on it
      // aren't judged until an opaque colour comes between.
      ground.clear();
    } else if (hasColor && color.a == 1) {
      ground = {color};
      // Parsing reuses `color`, so the first end has to be stored before this.
      if (Color::Parse(value("gradient"), color)) ground.push_back(color);
    } else if (hasColor) {
      // A translucent colour tints what lies behind; an unknown ground stays unknown.
      for (Color& behind : ground) behind = Over(color, behind);
    }
    // `ground` is passed by value, so what a child changes reaches its own children but not its
    // siblings.
    for (const auto& child : element.children()) Look(child, ground);
  }
};

// Unknown types and fields, references without their object, pictures that nobody draws, and texts
// that a language lacks would otherwise show only where somebody opens the panel.
TEST_F(TemplatesTest, AllOfTheAppAreRight) {
  BundleManager& bundles = BundleManager::Instance();
  std::vector<BundleRef> open;  // once for all templates
  for (const char* sheet : {"Background", "Basicsprite", "Button", "Icon", "OtherSprite"})
    open.push_back(bundles.GetSpriteBundle(std::string("Common/") + sheet, "CommonResources"));
  // A game's templates lie flat in its room; the packer has given them their places.
  std::map<std::string, std::string> places;
  const fs::path sample = packed / "sample";
  // Keyed by the bare file name, whatever folder the packer chose.
  for (const auto& file : fs::recursive_directory_iterator(sample))
    places[file.path().filename()] = fs::relative(file.path(), sample);
  for (const auto& game : fs::directory_iterator(sample / "game/singlegame"))
    open.push_back(
        bundles.GetSpriteBundle("DefaultLoad", fs::relative(game.path(), sample).string()));
  int count = 0;
  for (const char* folder : {"src", "tests/app"})
    for (const auto& file : fs::recursive_directory_iterator(checkout / folder)) {
      const std::string path = file.path().string();
      const size_t assets = path.rfind("/assets/");
      if (assets == path.npos || file.path().extension() != ".xml") continue;
      // Cuts out what lies between "/assets/" (8 characters) and ".xml" (4, hence 12): from
      // src/assets/UIResources/Node/Plain.xml remains UIResources/Node/Plain.
      std::string name = path.substr(assets + 8, path.size() - assets - 12);
      if (name == "Style") continue;
      // The packed names are looked up in lower case.
      if (path.find("/games/game") != path.npos && name.find('/') == name.npos)
        name = places[engine::LowerCase(name)];
      ++count;
      for (const LanguageType language : {LanguageType::ChineseSimplified, LanguageType::English}) {
        MultilingualManager::SetLanguageType(language);
        EXPECT_EQ(Template::Check(name), std::vector<std::string>()) << name;
      }
    }
  EXPECT_GT(count, 30);
  // The setting outlives this test, and the loop ended with English.
  MultilingualManager::SetLanguageType(LanguageType::ChineseSimplified);
}

TEST_F(TemplatesTest, WordsCanBeRead) {
  int count = 0;
  for (const auto& file : fs::recursive_directory_iterator(checkout / "src")) {
    pugi::xml_document source;
    if (file.path().extension() != ".xml" || !source.load_file(file.path().c_str())) continue;
    ++count;
    PoorWords words;
    // Starts without a ground: what lies behind a template's root isn't known from the template.
    words.Look(source.document_element(), {});
    EXPECT_EQ(words.found, "") << file.path().filename();
  }
  EXPECT_GT(count, 30);
}

}  // namespace
