/*
 * Checks how Archive reads zip bundles. SetUp builds one with libzip, holding a folder, a stored
 * font, a packed table and an empty entry. The tests read it back whole, cut short and damaged,
 * and look at what was logged.
 */
#include <zip.h>

#include "engine/services/Archive.h"
#include "tests/engine/services/TempData.h"

using namespace engine;

namespace {
class ArchiveTest : public TempData {
 protected:
  void SetUp() override {
    TempData::SetUp();
    path = folder + "/common.bundle";
    zip_t* zip = zip_open(path.c_str(), ZIP_CREATE, nullptr);
    const auto add = [&](const char* name, const std::string& bytes, int method) {
      // libzip keeps the pointer and reads the bytes in zip_close; font and table are members and
      // so still exist then.
      const auto index = zip_file_add(
          zip, name, zip_source_buffer(zip, bytes.data(), bytes.size(), 0), ZIP_FL_ENC_UTF_8);
      zip_set_file_compression(zip, static_cast<zip_uint64_t>(index), method, 0);
    };
    zip_dir_add(zip, "font", ZIP_FL_ENC_UTF_8);
    add("font/sans.otf", font, ZIP_CM_STORE);
    add("表.json", table, ZIP_CM_DEFLATE);
    add("empty", "", ZIP_CM_STORE);
    ASSERT_EQ(zip_close(zip), 0);
  }

  std::string path;
  const std::string font = std::string(100'000, 'f') + "end";
  const std::string table = std::string(50'000, 't') + "end";
};

TEST_F(ArchiveTest, ReadsPackedAndStoredEntries) {
  auto archive = Archive::Open(path);
  ASSERT_TRUE(archive);
  // The folder entry "font" is not listed.
  EXPECT_EQ(archive->Names(), (std::vector<std::string>{"font/sans.otf", "表.json", "empty"}));
  for (int i = 0; i < 2; ++i) {
    const auto stored = archive->Read("font/sans.otf"), packed = archive->Read("表.json");
    ASSERT_TRUE(stored && packed);
    EXPECT_EQ(stored->view, font);
    EXPECT_EQ(packed->view, table);
  }
  EXPECT_EQ(archive->Read("empty")->view, "");
  EXPECT_FALSE(archive->Read("missing"));
  EXPECT_EQ(Logged(), "");
  // The limit concerns the unpacked size: 50,003 bytes exceed 1000, though the packed entry is far
  // smaller.
  EXPECT_FALSE(archive->Read("表.json", 1000));

  const Bytes stored = *archive->Read("font/sans.otf"), again = *archive->Read("font/sans.otf");
  EXPECT_EQ(stored.view.data(), again.view.data()) << "stored entries are not copied";
  archive.reset();
  // The bytes stay readable after the archive object is gone.
  EXPECT_EQ(stored.view, font);
}

TEST_F(ArchiveTest, WhatIsBrokenGivesNoneAndOneLine) {
  const std::string whole = *Files::Read(path);
  const std::string bad = folder + "/bad.bundle";
  // An empty file, one that is no zip, one without the directory at its end, and one whose offsets
  // no longer fit.
  for (const std::string& bytes : {std::string(), std::string("no archive"),
                                   whole.substr(0, whole.size() / 2), whole.substr(200)}) {
    const std::string before = Logged();
    Files::Write(bad, bytes);
    // Opening may succeed or fail, but the table must not be read either way.
    if (const auto archive = Archive::Open(bad)) EXPECT_FALSE(archive->Read("表.json"));
    Archive::Open(bad);  // says no more
    const std::string line = Logged().substr(before.size());
    EXPECT_NE(line.find("bad.bundle"), line.npos);
    EXPECT_EQ(std::count(line.begin(), line.end(), '\n'), 1) << line;
  }
  // A damaged packed entry leaves the others readable.
  std::string damaged = whole;
  // The first match is the name in the entry's local header. The name takes 8 bytes, so this
  // changes a byte 12 past its end and leaves the directory whole.
  damaged[whole.find("表.json") + 20] ^= 0x55;
  Files::Write(bad, damaged);
  const auto archive = Archive::Open(bad);
  ASSERT_TRUE(archive);
  EXPECT_FALSE(archive->Read("表.json"));
  EXPECT_EQ(archive->Read("font/sans.otf")->view, font);
}
}  // namespace
