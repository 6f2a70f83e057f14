#include <filesystem>

#include "engine/Words.h"
#include "engine/template/Template.h"
#include "foundation/BundleManager.h"
#include "foundation/MultilingualManager.h"
#include "tests/foundation/FoundationTest.h"

namespace {

namespace fs = std::filesystem;

class TemplatesTest : public FoundationTest {};

// Unknown types and fields, references without their object, pictures that nobody draws, and texts
// that a language lacks would otherwise show only where somebody opens the panel.
TEST_F(TemplatesTest, AllOfTheAppAreRight) {
  fs::path checkout = fs::read_symlink("/proc/self/exe").parent_path();
  Settings::Set("packagedFolder", (checkout / "sample").string());
  while (!exists(checkout / "tests/app/assets") && checkout.has_relative_path())
    checkout = checkout.parent_path();
  BundleManager& bundles = BundleManager::Instance();
  bundles.LoadFace();
  std::vector<BundleRef> open;  // once for all templates
  for (const char* sheet : {"Background", "Basicsprite", "Button", "Icon", "OtherSprite"})
    open.push_back(bundles.GetSpriteBundle(std::string("Common/") + sheet, "CommonResources"));
  // A game's templates lie flat in its room; the packer has given them their places.
  std::map<std::string, std::string> places;
  const fs::path packed = fs::read_symlink("/proc/self/exe").parent_path() / "sample";
  for (const auto& file : fs::recursive_directory_iterator(packed))
    places[file.path().filename()] = fs::relative(file.path(), packed);
  for (const auto& game : fs::directory_iterator(packed / "game/singlegame"))
    open.push_back(
        bundles.GetSpriteBundle("DefaultLoad", fs::relative(game.path(), packed).string()));
  int count = 0;
  for (const char* folder : {"src", "tests/app"})
    for (const auto& file : fs::recursive_directory_iterator(checkout / folder)) {
      const std::string path = file.path().string();
      const size_t assets = path.rfind("/assets/");
      if (assets == path.npos || file.path().extension() != ".xml") continue;
      std::string name = path.substr(assets + 8, path.size() - assets - 12);
      if (name == "Style") continue;
      if (path.find("/games/game") != path.npos && name.find('/') == name.npos)
        name = places[engine::LowerCase(name)];
      ++count;
      for (const LanguageType language : {LanguageType::ChineseSimplified, LanguageType::English}) {
        MultilingualManager::SetLanguageType(language);
        EXPECT_EQ(Template::Check(name), std::vector<std::string>()) << name;
      }
    }
  EXPECT_GT(count, 30);
  MultilingualManager::SetLanguageType(LanguageType::ChineseSimplified);
}

}  // namespace
