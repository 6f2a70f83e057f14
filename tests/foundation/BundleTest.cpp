/*
 * Checks how assets are found in bundles and how texts and tables come out of them. Pack writes
 * small bundles into the packaged or the downloaded folder, and the managers then have to choose
 * the right copy, fall back when it is of no use, and share what is already open. Language, local
 * version and cached tables are static state, which TearDown puts back for the next test.
 */
#include "engine/template/Assets.h"
#include "foundation/BundleManager.h"
#include "foundation/CommonConfigManager.h"
#include "foundation/EternalGameObject.h"
#include "foundation/GlobalVariableUtils.h"
#include "foundation/MultilingualManager.h"
#include "foundation/MultilingualText.h"
#include "tests/foundation/FoundationTest.h"

class BundleTest : public FoundationTest {
 protected:
  void TearDown() override {
    EternalGameObject::isLocalVersion = false;
    CommonConfigManager::Clear();
    MultilingualManager::SetLanguageType(LanguageType::ChineseSimplified);
    FoundationTest::TearDown();
  }
  BundleManager& manager() { return BundleManager::Instance(); }
};

TEST_F(BundleTest, TakesTheDownloadedCopyUnlessItIsBroken) {
  const std::string downloaded = GlobalVariableUtils::AssetBundleFolderPath();
  Pack(packaged + "game8/config/map", {{"map.json", "[1]"}});
  EXPECT_EQ(manager().GetCommonJson("Map", "Game8"), "[1]");

  Pack(downloaded + "game8/config/map", {{"map.json", "[2]"}});
  EXPECT_EQ(manager().GetCommonJson("Map", "Game8"), "[2]");
  EternalGameObject::isLocalVersion = true;
  EXPECT_EQ(manager().GetCommonJson("Map", "Game8"), "[1]");
  EternalGameObject::isLocalVersion = false;

  Files::Write(downloaded + "game8/config/map", "<html>Please log in to this network</html>");
  EXPECT_EQ(manager().GetCommonJson("Map", "Game8"), "[1]") << "a login page in place of a bundle";
  Pack(downloaded + "game8/config/map", {{"other.json", "[3]"}});
  EXPECT_EQ(manager().GetCommonJson("Map", "Game8"), "[1]") << "a bundle without the asset";

  Files::Write(folder + "/secret", "x");
  // A real bundle, so that only its place outside the two folders can be the reason for the empty
  // answer.
  Pack(folder + "/outside", {{"outside.txt", "x"}});
  EXPECT_EQ(manager().GetBundleFile("../outside"), "");
  EXPECT_EQ(manager().GetBundleFile(folder + "/outside"), "");

  // Here game8/config exists only as the folder above map. It gives no file, yet it mustn't be
  // noted as damaged under its lower-case name.
  EXPECT_EQ(manager().GetBundleFile("Game8/Config"), "");
  EXPECT_FALSE(manager().Damaged().contains("game8/config")) << "a folder is no broken bundle";
}

TEST_F(BundleTest, LooksForSoundsInTheCommonFolderToo) {
  Pack(packaged + "commonresources/audio/sound/btnclick", {{"btnclick.ogg", "common"}});
  Pack(packaged + "game8/audio/sound/hit", {{"hit.ogg", "own"}});
  EXPECT_EQ(manager().GetAudioClip("BtnClick", "Sound", "Game8"), "common");
  EXPECT_EQ(manager().GetAudioClip("Hit", "Sound", "Game8"), "own");
  EXPECT_EQ(manager().GetAudioClip("Hit", "Music", "Game8"), "");
}

TEST_F(BundleTest, HandsOutPicturesAndKeepsTheirSheet) {
  std::string list = "{";
  for (const char* name : {"run_2", "run_10", "run_1", "run_fast", "runner_3", "tile"})
    list += (list.size() > 1 ? ",\"" : "\"") + std::string(name) + R"(":{"x":)" +
            std::to_string(list.size()) + R"(,"y":0,"w":4,"h":4})";
  Pack(packaged + "commonresources/sprite/common/icon",
       {{"sprites.json", list + "}"}, {"atlas.webp", "not yet needed"}});

  BundleRef sheet = manager().GetSpriteBundle("Common/Icon", "CommonResources");
  ASSERT_TRUE(sheet);
  // Takes names made of run_ and a number, whatever the case, in the order of the numbers: 1, 2,
  // 10, where text order would put 10 before 2. The names run_fast and runner_3 don't belong.
  const auto frames = manager().GetAnimationSprites("Run", sheet);
  ASSERT_EQ(frames.size(), 3u);
  for (int i = 0; i < 3; ++i)
    EXPECT_EQ(frames[i],
              manager().GetSprite(i < 2 ? "run_" + std::to_string(i + 1) : "run_10", sheet));
  const SpriteRef tile = manager().GetSprite("TILE", sheet);
  // The pictures alone must now keep the sheet alive, or the lookups below would make new ones.
  sheet = nullptr;
  EXPECT_EQ(Assets::Current().sprite("Common/Icon/tile"), tile) << "the sheet is not opened twice";
  EXPECT_EQ(Assets::Current().sprite("CommonResources/Sprite/Common/Icon/tile"), tile);
  EXPECT_EQ(Assets::Current().sprite("Common/Icon/none"), nullptr);
  EXPECT_EQ(Assets::Current().sprite("tile"), nullptr);
}

TEST_F(BundleTest, ResolvesTextsById) {
  // Index 100 stands here twice and the first row counts. An index may be a text or a number, and
  // a translation may be null or left out.
  Pack(packaged + "commonresources/config/languageconfig", {{"languageconfig.json", R"([
      {"Index":"100","ChineseSimplified":"你好{0}","English":"Hello {0:D2} {1:F1}{2}"},
      {"Index":200,"ChineseSimplified":"二","English":null},
      {"Index":"100","ChineseSimplified":"twice","English":"twice"},
      {"Index":"300","ChineseSimplified":"三"}])"}});
  MultilingualManager::LoadLanguageConfig();
  using M = MultilingualManager;
  EXPECT_EQ(M::Format("100", "{1}"), "你好{1}") << "what is filled in is not filled again";
  EXPECT_EQ(M::GetTextDescribeFromId(200), "二");
  M::SetLanguageType(LanguageType::English);
  // D2 pads 7 to 07, F1 rounds 2.25 to 2.3, and {2} stays because no value is given for it.
  EXPECT_EQ(M::Format("100", 7, 2.25f), "Hello 07 2.3{2}");
  EXPECT_EQ(M::GetTextDescribeFromId("200"), "");
  // 300 has no English at all and comes back as its id, whereas the null of 200 gives an empty
  // text.
  for (const char* literal : {"", "300", "none", "Try again"})
    EXPECT_EQ(M::GetTextDescribeFromId(literal), literal);
  EXPECT_TRUE(M::IsContainsLauguageId("300"));
  EXPECT_FALSE(M::IsContainsLauguageId("301"));
}

TEST_F(BundleTest, PutsTextsInPlaceOfTheirTags) {
  Pack(packaged + "commonresources/config/languageconfig",
       {{"languageconfig.json", R"([{"Index":"100","ChineseSimplified":"你好","English":null}])"}});
  MultilingualManager::LoadLanguageConfig();
  auto* text = SceneObject::Create("text", &Stage::Pages())->Add<MultilingualText>();
  // The call to the base class goes past the override, so the tags are still in the text until the
  // object starts.
  text->Text::SetText("a<L>100</L>b<L>100</L>");
  Run(0.1);
  EXPECT_EQ(text->GetText(), "a你好b<L>100</L>") << "resolved when it starts, and only the first";
  struct Case {
    const char *before, *after;
  };
  // An unknown id takes the place of its tag; a closing tag before the opening one, an empty id or
  // no tag leave the text as it is.
  for (const Case& c : {Case{"<L>999</L>!", "999!"},
                        {"</L>x<L>100", "</L>x<L>100"},
                        {"<L></L>", "<L></L>"},
                        {"100", "100"}}) {
    text->SetText(c.before);
    EXPECT_EQ(text->GetText(), c.after);
  }
  MultilingualText::gameSource = [](std::string_view id, std::string& found) {
    found = "game " + std::string(id);
    return true;
  };
  text->isUseGameSource = true;
  text->SetMultilingualID("100");
  EXPECT_EQ(text->GetText(), "game 100");
  MultilingualText::gameSource = nullptr;
  // The source is gone while isUseGameSource stays on, so the table answers again, and its English
  // is null.
  MultilingualManager::SetLanguageType(LanguageType::English);
  text->SetMultilingualID("100");
  EXPECT_EQ(text->GetText(), "<L>100</L>") << "an empty text leaves the tag";
}

TEST_F(BundleTest, ReadsCommonTablesOnceTheyAreThere) {
  // Asked before the table exists: the miss must not be kept, or the next call would find nothing.
  EXPECT_FALSE(CommonConfigManager::GetCacheData("GameConfig"));
  Pack(packaged + "commonresources/config/gameconfig",
       {{"gameconfig.json", R"([{"GameId":9,"Name":"n"},{"GameId":"10","Name":"t"}])"}});
  const JsonData& table = CommonConfigManager::GetCacheData("GameConfig");
  EXPECT_EQ(table.Size(), 2u);
  EXPECT_EQ(&CommonConfigManager::GetCacheData("gameCONFIG"), &table);
  EXPECT_EQ(CommonConfigManager::GetValueByKey("GameConfig", "GameId", 10, "Name"), "t");
  EXPECT_EQ(CommonConfigManager::GetValueByKey("GameConfig", "GameId", "11", "Name"), "");
}
