/*
 * Checks writing, joining, mapping and locking against a real temporary folder. A write goes to a
 * ".part" file that is then renamed, so readers and existing mappings see either the old content
 * or the new. The last test forks real processes to see who gets the data folder.
 */
#include <signal.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <thread>

#include "engine/services/Files.h"
#include "engine/services/FolderLock.h"
#include "engine/services/MappedFile.h"
#include "tests/engine/services/TempData.h"

using namespace engine;

namespace {
using FilesTest = TempData;

TEST_F(FilesTest, ACrashBeforeTheRenameLeavesTheOldFile) {
  const std::string path = folder + "/进度/记录.json";
  ASSERT_TRUE(Files::Write(path, "old"));
  // What a crash leaves behind: the new content, longer than the next, not yet renamed.
  ASSERT_TRUE(Files::Write(path + ".part", "half of the new cont"));
  EXPECT_EQ(Files::Read(path), "old");
  // The leftover part file holds 20 characters; unless it is emptied first, its tail would follow
  // the 3 of "new".
  ASSERT_TRUE(Files::Write(path, "new"));
  EXPECT_EQ(Files::Read(path), "new");
  // The part file is gone after the rename.
  EXPECT_EQ(Files::List(folder + "/进度"), std::vector<std::string>{"记录.json"});

  struct stat about{};
  ASSERT_EQ(::stat(path.c_str(), &about), 0);
  EXPECT_EQ(about.st_mode & 0777, 0600u);
}

TEST_F(FilesTest, AFailedWriteKeepsTheOldFileAndSaysSo) {
  const std::string path = folder + "/kept";
  // A folder that is not empty can't be replaced by renaming a file over it, which makes the write
  // fail.
  ASSERT_TRUE(Files::MakeFolder(path + "/inside"));
  EXPECT_FALSE(Files::Write(path, "a folder stands in the way"));
  EXPECT_TRUE(Files::Exists(path + "/inside"));
  EXPECT_NE(Logged().find(path), std::string::npos);
  EXPECT_EQ(Files::List(folder), std::vector<std::string>{"kept"});
}

TEST_F(FilesTest, WritersOfOneFileTakeTurns) {
  const std::string path = folder + "/shared";
  std::vector<std::thread> writers;
  // The length depends on the letter, from 1000 for a to 2500 for d, so a mixture of two writers
  // would show in length or content.
  for (char letter : {'a', 'b', 'c', 'd'}) {
    writers.emplace_back([&, letter] {
      for (int i = 0; i < 30; ++i)
        EXPECT_TRUE(Files::Write(path, std::string(size_t(1000 + 500 * (letter - 'a')), letter)));
    });
  }
  for (std::thread& writer : writers) writer.join();
  const std::string last = Files::Read(path).value_or("");
  ASSERT_FALSE(last.empty());
  EXPECT_EQ(last, std::string(size_t(1000 + 500 * (last[0] - 'a')), last[0]));
}

TEST_F(FilesTest, NamesFromOutsideStayInTheirFolder) {
  // Even "a/..", which leads back to the folder itself, is refused.
  for (const char* bad : {"", "..", "../x", "a/../../x", "/etc/passwd", "a/.."})
    EXPECT_FALSE(Files::Join(folder, bad)) << bad;
  // The explicit length keeps the zero byte, at which a plain C string would end.
  EXPECT_FALSE(Files::Join(folder, std::string_view("a\0b", 3)));
  EXPECT_EQ(Files::Join(folder, "a/b..c.ogg"), folder + "/a/b..c.ogg");
}

TEST_F(FilesTest, AMappedFileOutlivesItsReplacement) {
  const std::string path = folder + "/font";
  EXPECT_FALSE(MappedFile::Open(path));
  EXPECT_FALSE(MappedFile::Open(folder));
  Files::Write(path, "first");
  const auto mapped = MappedFile::Open(path);
  // The rename puts a new file under the path, while the mapping still holds the old one.
  Files::Write(path, "second, longer");
  ASSERT_TRUE(mapped);
  EXPECT_EQ(mapped->Bytes(), "first");
}

TEST_F(FilesTest, ADataFolderBelongsToOneUserAndOneProcess) {
  const std::string data = folder + "/data";
  ASSERT_EQ(::mkdir(data.c_str(), 0755), 0);
  Files::SetDataFolder(data);
  // Another copy of the app: tells whether it got the folder, and lives until it is killed.
  const auto start = [](bool& gotIt) {
    int ends[2];
    EXPECT_EQ(::pipe(ends), 0);
    const pid_t copy = ::fork();
    if (copy == 0) {
      const char answer = FolderLock::Take() ? 'y' : 'n';
      // Pausing keeps the process, and with it the lock, alive. The child must not return into the
      // test, so it ends by a signal or _exit.
      if (::write(ends[1], &answer, 1) == 1) ::pause();
      ::_exit(0);
    }
    char answer = 0;
    // Blocks until the child has tried to take the lock, so the checks that follow don't race with
    // it.
    EXPECT_EQ(::read(ends[0], &answer, 1), 1);
    gotIt = answer == 'y';
    ::close(ends[0]);
    ::close(ends[1]);
    return copy;
  };
  const auto kill = [](pid_t copy) {
    ::kill(copy, SIGKILL);
    ::waitpid(copy, nullptr, 0);
  };
  bool gotIt = false;
  pid_t copy = start(gotIt);
  EXPECT_TRUE(gotIt);
  EXPECT_FALSE(FolderLock::Take());
  kill(copy);
  // The killed process could not clean up; its lock ended with it, and waitpid made sure that it
  // was over.
  EXPECT_TRUE(FolderLock::Take());
  copy = start(gotIt);
  EXPECT_FALSE(gotIt);
  kill(copy);
  FolderLock::Release();

  struct stat about{};
  // The data folder was made with 0755, so the lock or the folder's setup must have narrowed it.
  for (const std::string& path : {data, Files::CacheFolder()}) {
    ASSERT_EQ(::stat(path.c_str(), &about), 0);
    EXPECT_EQ(about.st_mode & 0777, 0700u);
  }
}
}  // namespace
