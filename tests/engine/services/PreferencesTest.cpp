#include "engine/Clock.h"
#include "engine/services/Preferences.h"
#include "tests/engine/services/TempData.h"

using namespace engine;

namespace {
class PreferencesTest : public TempData {
 protected:
  std::string Path() { return folder + "/preferences.json"; }
};

TEST_F(PreferencesTest, ValuesKeepTheirKindOverARestart) {
  Preferences::SetText("name", "小明 \"x\"\n\xff");
  Preferences::SetInt("best", 9'000'000'000);
  Preferences::SetFloat("volume", 1);
  Preferences::SetFloat("turned", 1);
  Preferences::SetInt("turned", 1);
  Preferences::SetInt("gone", 1);
  Preferences::Delete("gone");
  Preferences::Reload();
  EXPECT_EQ(Preferences::GetText("name"), "小明 \"x\"\n\xef\xbf\xbd");
  EXPECT_EQ(Preferences::GetInt("best"), 9'000'000'000);
  EXPECT_EQ(Preferences::GetFloat("volume"), 1);
  EXPECT_EQ(Preferences::GetInt("volume", 7), 7);
  EXPECT_EQ(Preferences::GetInt("turned", 7), 1);
  EXPECT_EQ(Preferences::GetText("best", "other kind"), "other kind");
  EXPECT_FALSE(Preferences::Has("gone"));
}

TEST_F(PreferencesTest, ChangesAreWrittenOncePerFrameAndTheNewestWins) {
  Clock::UseSteps(0);
  Preferences::SetInt("steps", 1);
  Preferences::SaveChanges();
  Preferences::SetInt("steps", 2);
  Preferences::SaveNow();
  Jobs::RunPosted();  // the older write may come late
  EXPECT_NE(Files::Read(Path()).value_or("").find("\"steps\": 2"), std::string::npos);

  Files::Delete(Path());
  Preferences::SetInt("steps", 2);
  Preferences::SaveChanges();
  Jobs::RunPosted();
  EXPECT_FALSE(Files::Exists(Path())) << "nothing had changed";
}

TEST_F(PreferencesTest, ADamagedFileIsSetAside) {
  for (const char* damaged : {"{\"name\": \"cut o", "[1, 2]", "\0\0\0"}) {
    ASSERT_TRUE(Files::Write(Path(), damaged));
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetText("name", "none"), "none");
    EXPECT_EQ(Files::Read(Path() + ".broken"), damaged);
    Preferences::SetText("name", "new");
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetText("name"), "new");
    Preferences::DeleteAll();
    Preferences::SaveNow();
  }
  EXPECT_NE(Logged().find("preferences.json"), std::string::npos);
}
}  // namespace
