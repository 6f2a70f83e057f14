/*
 * Packs two small config tables, then runs a Lua script that reads them and calls preferences,
 * audio and pools. The checks are asserts inside the script, so the test hears of them only
 * through the result of LoadTrusted.
 */
#include "foundation/CommonConfigManager.h"
#include "foundation/MultilingualManager.h"
#include "tests/foundation/FoundationTest.h"

class ScriptHelpersTest : public FoundationTest {};

TEST_F(ScriptHelpersTest, ReachTextsTablesManagersAndMarks) {
  const std::string config = packaged + "commonresources/config/";
  Pack(config + "languageconfig",
       {{"languageconfig.json", R"([{"Index":"7","ChineseSimplified":"七","English":"seven"}])"}});
  Pack(config + "shop", {{"shop.json", R"([{"Id":1,"Price":20},{"Id":2,"Price":35}])"}});
  CommonConfigManager::Clear();
  MultilingualManager::LoadLanguageConfig();
  // Row numbers start at 0, unlike Lua's own: At(1) is the second row, At(5) none. The text "2"
  // finds the numeric Id 2.
  EXPECT_TRUE(Hotfix::LoadTrusted(R"(
    assert(MultilingualManager.GetTextDescribeFromId("7") == "七")
    assert(CommonConfigManager.GetValueByKey("Shop", "Id", "2", "Price") == "35")
    local shop = CommonConfigManager.GetCacheData("Shop")
    assert(shop:Size() == 2 and shop:At(1):TryGetInt("Price", 0) == 35)
    assert(shop:At(5):IsNone())
    Preferences.SetInt("seen", 3)
    assert(Preferences.GetInt("seen") == 3)
    assert(not AudioManager.Instance():IsPlayingSound())
    local pool = PoolManager.CreatePoolEntity("stars", nil)
    assert(PoolManager.GetIdleUnit(pool, "PoolUnit", "").object:Name() == "PoolUnit_0")
  )"));
  Hotfix::Unload();
}
