/*
 * Tests that secrets survive in a sealed file which opens only with the key file beside it. Each
 * step spoils or removes one of the two files on disk and asks the store again, with no reload
 * between, so the store has to notice such changes by itself.
 */
#include <sys/stat.h>

#include "engine/Clock.h"
#include "engine/services/SecureStore.h"
#include "tests/engine/services/TempData.h"

using namespace engine;

namespace {
class SecureStoreTest : public TempData {
 protected:
  void SetUp() override {
    TempData::SetUp();
    Clock::UseSteps(0);
  }
};

TEST_F(SecureStoreTest, KeepsSecretsInAFileThatOnlyItsKeyOpens) {
  const std::string file = folder + "/secrets", key = folder + "/secrets.key";
  EXPECT_EQ(SecureStore::Get("tk"), "");
  EXPECT_TRUE(SecureStore::Set("tk", "the-token"));
  EXPECT_TRUE(SecureStore::Set("other", "x"));
  EXPECT_EQ(SecureStore::Get("tk"), "the-token");
  const std::string sealed = *Files::Read(file);
  EXPECT_EQ(sealed.find("token"), std::string::npos);
  for (const std::string& path : {file, key}) {
    struct stat about{};
    ASSERT_EQ(::stat(path.c_str(), &about), 0);
    EXPECT_EQ(about.st_mode & 0777, 0600u);
  }

  // One flipped bit at the start, inside or at the end must make the whole file unreadable, not
  // just one secret.
  for (size_t at : {size_t{0}, size_t{12}, sealed.size() - 1}) {
    std::string changed = sealed;
    changed[at] ^= 1;
    Files::Write(file, changed);
    EXPECT_EQ(SecureStore::Get("tk"), "") << at;
  }
  Files::Write(file, sealed);
  EXPECT_TRUE(SecureStore::Delete("tk"));
  EXPECT_EQ(SecureStore::Get("tk"), "");
  EXPECT_EQ(SecureStore::Get("other"), "x");

  // Without its key the old file is lost, but Set may start anew.
  Files::Delete(key);
  EXPECT_EQ(SecureStore::Get("other"), "");
  EXPECT_TRUE(SecureStore::Set("tk", "new"));
  EXPECT_EQ(SecureStore::Get("tk"), "new");
  EXPECT_EQ(Logged().find("token"), std::string::npos);

  // A key that can't be read for the moment: another one would lock the secrets up for good.
  Files::Move(key, folder + "/away");
  // A folder in the key's place exists but can't be read as a file.
  Files::MakeFolder(key);
  EXPECT_FALSE(SecureStore::Set("tk", "newer"));
  Files::Delete(key);
  Files::Move(folder + "/away", key);
  EXPECT_EQ(SecureStore::Get("tk"), "new");
}
}  // namespace
