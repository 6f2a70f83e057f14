/*
 * Tests the preferences through their file, preferences.json in the test's own data folder. A test
 * sets values, has them written by SaveNow or by SaveChanges with the posted jobs, and calls
 * Reload to see what a restart would find. Damaged text and folders in the file's place stand for
 * the failures.
 */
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
  // The byte ff is not valid UTF-8, so it comes back as the replacement character, ef bf bd.
  Preferences::SetText("name", "小明 \"x\"\n\xff");
  Preferences::SetInt("best", 9'000'000'000);
  // A whole number set as a float must stay a float: GetInt below gets its fallback 7, not 1.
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
    // Changes outlive a Reload even without a save, as the first test shows, so none may be
    // pending when the next damaged text is written.
    Preferences::DeleteAll();
    Preferences::SaveNow();
  }
  EXPECT_NE(Logged().find("preferences.json"), std::string::npos);
}

TEST_F(PreferencesTest, WhatCantBeReadOrWrittenIsLeftAloneAndTold) {
  int told = 0;
  Preferences::notSaved = [&] { ++told; };
  const auto change = [] {
    Preferences::SetInt("steps", Preferences::GetInt("steps") + 1);
    Preferences::SaveChanges();
    Jobs::RunPosted();
  };
  // A folder can be neither read nor written as a file.
  Clock::UseSteps(0);
  // Writing a file below this path makes the path itself a folder.
  Files::Write(Path() + ".part/inside", "x");
  change();
  EXPECT_EQ(told, 1);
  Files::Delete(Path() + ".part");
  change();
  EXPECT_EQ(told, 1) << "there is room again";
  Preferences::Reload();
  // The first change failed to be saved but stayed in memory, so the second one counted on to 2.
  EXPECT_EQ(Preferences::GetInt("steps"), 2);

  Files::Delete(Path());
  Files::Write(Path() + "/inside", "x");
  Preferences::Reload();
  told = 0;
  EXPECT_FALSE(Preferences::IsReadable());
  change();
  EXPECT_EQ(told, 1);
  EXPECT_TRUE(Files::Exists(Path() + "/inside"));
  EXPECT_FALSE(Files::Exists(Path() + ".broken"));
  // The callback refers to a local variable and would outlive it.
  Preferences::notSaved = nullptr;
}
}  // namespace
