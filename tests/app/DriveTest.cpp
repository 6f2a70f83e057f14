/*
 * Runs the driver program as a child process and judges it by its exit code, by what it prints and
 * by the pictures it leaves. Most tests hand a script to Drive, which feeds it to the program's
 * standard input and collects output and errors in `said`. Each test has a temporary folder, which
 * is also the program's working directory, so relative names in a script end up there. Two tests
 * need more than one finished call: one runs a back end in this process while the driver talks to
 * it, the other keeps a pipe open and repacks a page between commands.
 */
#include <gtest/gtest.h>
#include <stdlib.h>
#include <sys/wait.h>
#include <zip.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <future>
#include <sstream>
#include <thread>

#include "backend/Backend.h"
#include "engine/Clock.h"
#include "engine/services/Files.h"
#include "engine/services/Jobs.h"

namespace {

namespace fs = std::filesystem;

// A file that is missing or can't be opened gives an empty string, not an error.
std::string Read(const fs::path& file) {
  std::ifstream in(file, std::ios::binary);
  return {std::istreambuf_iterator<char>(in), {}};
}

// For the shell: as a path writes itself.
std::string Quoted(const fs::path& path) {
  std::ostringstream out;
  out << path;
  return out.str();
}

// The driver as a program, beside this one, with the sample page of this folder. To look at the
// page, name a folder for its pictures: TESSEL_PICTURES=/tmp ./test_app --gtest_filter='Drive*'
class DriveTest : public testing::Test {
 protected:
  // mkdtemp writes the real name over the X's, so it needs a string of our own that it may change.
  DriveTest() {
    std::string name = testing::TempDir() + "/drive-test-XXXXXX";
    folder = mkdtemp(name.data());
    // The driver needs none. Where there is one, the sanitizer may look for names in the libraries
    // that ask for it, and says so when it finds no tool for that.
    unsetenv("DISPLAY");
  }
  ~DriveTest() override { fs::remove_all(folder); }

  // Returns the exit code; `said` has the output and then the errors.
  int Drive(const std::string& words, const std::string& script = "") {
    // The stream is a temporary and closes at the end of this statement, so the script is complete
    // on disk before the shell opens it.
    std::ofstream(folder / "script") << script;
    // The redirections come after the cd, so script, out and err are those of the test's folder.
    // The programs' own paths come from /proc/self/exe and don't depend on where the tests were
    // started.
    const std::string command = "cd " + Quoted(folder) + " && " + Driver() + " --bundles " +
                                Quoted(Programs() / "sample") + " " + words + " <script >out 2>err";
    const int status = std::system(command.c_str());
    said = Read(folder / "out") + Read(folder / "err");
    // A driver killed by a signal gives -1, which can't be mistaken for an exit code.
    return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
  }
  static fs::path Programs() { return fs::read_symlink("/proc/self/exe").parent_path(); }
  static std::string Driver() { return Quoted(Programs() / "tessel-drive"); }

  fs::path folder;
  std::string said;
};

TEST_F(DriveTest, SamplePageWorksInEveryLanguageAndShape) {
  // Climbs from the build folder towards the root until the script turns up. The root has no
  // relative path, which ends the search when there is none.
  fs::path script = Programs();
  while (!exists(script / "tests/app/Sample.drive") && script.has_relative_path())
    script = script.parent_path();
  script /= "tests/app/Sample.drive";
  for (const std::string language : {"zh", "en"})
    for (const std::string size : {"1080x1920", "1080x2340", "1600x1000"}) {
      EXPECT_EQ(Drive(Quoted(script) + " --lang " + language + " --size " + size), 0)
          << language << " " << size << ": " << said;
      EXPECT_EQ(said, "");
      // The six rounds write pictures of the same names into one folder, so copies get language
      // and size in front: start.png would become zh1080x1920start.png.
      const char* const pictures = std::getenv("TESSEL_PICTURES");
      for (const auto& file : fs::directory_iterator(folder))
        if (pictures && file.path().extension() == ".png")
          fs::copy(file, fs::path(pictures) / (language + size + file.path().filename().string()),
                   fs::copy_options::overwrite_existing);
    }
}

TEST_F(DriveTest, EveryRunIsTheSame) {
  const char* const script =
      "wait 1.5\nshot start.png\nuntil btnEnter\ntap btnEnter\nuntil loginPnl\ntree\n"
      "open SamplePage\ndrag today 0 900\nwait 0.1\ntree\nstrip sample.png 0.3 4\n";
  ASSERT_EQ(Drive("-", script), 0) << said;
  // The second run overwrites `said` and both pictures, so the results of the first are copied
  // here.
  const std::string tree = said, start = Read(folder / "start.png");
  const std::string sample = Read(folder / "sample.png");
  // Two missing pictures would be equal too; the least size rules that out.
  EXPECT_GT(start.size(), 10'000u);
  EXPECT_GT(sample.size(), 10'000u);
  ASSERT_EQ(Drive("-", script), 0) << said;
  EXPECT_EQ(said, tree);
  // Compared inside EXPECT_TRUE, so that a difference doesn't print whole pictures into the log.
  EXPECT_TRUE(Read(folder / "start.png") == start);
  EXPECT_TRUE(Read(folder / "sample.png") == sample);
}

// The number in the nickname tells the users apart: a second login makes Tessel2, who is still
// there after `restart 24` without logging in. After `restart 200` the login panel comes first,
// and the login makes Tessel3.
TEST_F(DriveTest, LoginMakesANewUserWhoComesBackUntilTheLoginIsTooOld) {
  ASSERT_EQ(Drive("- --lang en",
                  "login\nexpect tabs\n"
                  "open MainPage.OpenMainPage 6\nwait 0.5\nexpect nickName Tessel1\nlogin\n"
                  "open MainPage.OpenMainPage 6\nwait 0.5\nexpect nickName Tessel2\nrestart 24\n"
                  "until tabs\nopen MainPage.OpenMainPage 6\nwait 0.5\nexpect nickName Tessel2\n"
                  "restart 200\nuntil loginPnl\nlogin\nopen MainPage.OpenMainPage 6\n"
                  "wait 0.5\nexpect nickName Tessel3\n"),
            0)
      << said;
}

TEST_F(DriveTest, SignsInElsewhereWhateverBackEndTheUserHasHere) {
  const std::string data = folder / "data", own = folder / "own";
  backend::Backend server({.dataFolder = data, .bundleFolder = Programs() / "sample"});
  // The driver's data folder gets the settings of the server it will talk to, while the user's own
  // folder holds a different key. Both must be written before the driver starts.
  engine::Files::Write(data + "/backend/settings.json", server.Settings());
  engine::Files::Write(own + "/tessel/backend/settings.json", R"({"serverKey": "another"})");
  // The child process inherits the environment, so this stands before the driver starts and is
  // taken back only when it has ended.
  setenv("XDG_DATA_HOME", own.c_str(), 1);
  const std::string port = std::to_string(server.WebPort());
  // Drive blocks until the program ends. It runs on a thread of its own because this one has to
  // run the jobs posted in this process meanwhile.
  auto driven = std::async(std::launch::async, [&] {
    return Drive("- --lang en --data " + Quoted(data) + " --server 127.0.0.1:" + port,
                 "login\nexpect tabs\n");
  });
  while (driven.wait_for(std::chrono::milliseconds(2)) != std::future_status::ready) {
    engine::Clock::Advance(0);
    engine::Jobs::RunPosted();
  }
  unsetenv("XDG_DATA_HOME");
  EXPECT_EQ(driven.get(), 0) << said;
}

TEST_F(DriveTest, PanelsOpenWithTheirArgumentsAlsoWhenTheyAreReloaded) {
  ASSERT_EQ(Drive("- --lang en",
                  "login\nopen PhoneRegistNode passwardCallBack\nexpect titleText New password\n"
                  "reload\nexpect titleText New password\n"),
            0)
      << said;
}

TEST_F(DriveTest, ReloadShowsWhatWasPackedMeanwhile) {
  // Replaces the page's archive by one with a single template. libzip reads the buffer when the
  // archive is closed, so `page` has to live until zip_close. The ASSERT leaves just this lambda,
  // not the test.
  const auto pack = [this](const std::string& page) {
    const fs::path file = folder / "bundles/uiresources/page/samplepage";
    zip_t* const zip = zip_open(file.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    zip_file_add(zip, "samplepage.xml", zip_source_buffer(zip, page.data(), page.size(), 0), 0);
    ASSERT_EQ(zip_close(zip), 0);
  };
  const auto isThere = [this](const char* file) {
    // Waits for at most 600 times 100 ms, a minute. The picture is the sign that the driver has
    // got through the commands before it.
    for (int i = 0; i < 600 && !exists(folder / file); ++i)
      std::this_thread::sleep_for(std::chrono::milliseconds(100));
    return exists(folder / file);
  };
  // A copy, because the test overwrites a page in it.
  fs::copy(Programs() / "sample", folder / "bundles", fs::copy_options::recursive);
  const std::string command =
      "cd " + Quoted(folder) + " && " + Driver() + " --bundles bundles --lang en - >out 2>err";
  FILE* const driver = popen(command.c_str(), "w");
  std::fputs("open SamplePage\nexpect nick Robin\nshot a.png\n", driver);
  // Without the flush the commands would stay in this process's buffer, and the wait for the
  // picture would be in vain.
  std::fflush(driver);
  ASSERT_TRUE(isThere("a.png"));
  // Both images have the same middle, and the later, smaller one covers it. The tap on `under`
  // therefore has to go beside the middle, which the driver reports.
  pack(
      "<Page><Text name='nick' text='Fox'/><Image name='under' size='400 400'/>"
      "<Image name='over' size='100 100'/></Page>");
  std::fputs("reload\nexpect nick Fox\nexpect-not today\ntap under\nshot b.png\n", driver);
  std::fflush(driver);
  ASSERT_TRUE(isThere("b.png")) << Read(folder / "err");
  pack("<Page>\n<Text nam='nick'/></Page>");
  std::fputs("reload\n", driver);
  // pclose ends the driver's input, waits for it and returns its status.
  EXPECT_EQ(WEXITSTATUS(pclose(driver)), 1);
  EXPECT_EQ(Read(folder / "err"),
            "line 9: reload: UIResources/Page/SamplePage:2: Text has no field 'nam'\n");
  EXPECT_EQ(Read(folder / "out"),
            "line 7: tap under: touched beside its middle, where Pages/SamplePage/over takes the "
            "touch\n");
}

TEST_F(DriveTest, TellsWhatItFoundInstead) {
  const struct {
    const char *line, *found;
  } cases[] = {
      {"expect nick Fox", "'nick' says 'Robin'"},
      {"tap btnBuy", "there is no 'btnBuy'"},
      {"tap btnSave",
       "'btnSave' is there, but can't be seen: Pages/SamplePage/list/content/btnSave"},
      {"expect-not today/what",
       "'today/what' can be seen: Pages/SamplePage/list/content/today/what"},
      {"expect-not nick Rob*", "'nick' can be seen: Pages/SamplePage/list/content/head/nick"},
      {"until btnSave 1",
       "'btnSave' is there, but can't be seen: Pages/SamplePage/list/content/btnSave"},
      {"type btnGo abc", "'btnGo' is no text field"},
      {"type inputPhone $code", "no verification code has been sent"},
      {"open NoPage", "no page or panel of that name has opened"},
      {"wait soon", "'soon' is not a number"},
      {"drag btnGo 1", "something is missing"},
      {"game 2 BATTLE",
       "'BATTLE' is none of CHALLENGE, TRAINING, UN_LIMIT, BRAIN_ACTIVE, DEPTH_EVALUATION, "
       "SPRING_FESTIVAL_GAME_MODE, TEST_GAME"},
      {"jump btnGo", "there is no such command"},
      {"shot script/a.png", "the picture can't be written"},
      {"device fly", "the device can't do that"},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(Drive("- --lang en", std::string("# A comment\nopen SamplePage\n\n  ") + c.line), 1);
    // Takes the last line: the search starts before the final line break. With a single line rfind
    // gives npos, and npos + 1 is 0, the whole text.
    const std::string last = said.substr(said.rfind('\n', said.size() - 2) + 1);
    EXPECT_EQ(last, std::string("line 4: ") + c.line + ": " + c.found + "\n");
  }
  // A wrong option or a script that isn't there gives 2, unlike a command that fails, which gives
  // 1.
  EXPECT_EQ(Drive("- --lang de"), 2);
  EXPECT_EQ(Drive("none.drive"), 2);
}

}  // namespace
