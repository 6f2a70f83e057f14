/*
 * Checks the desktop device by putting shell scripts in place of the programs it calls. SetUp
 * makes the scripts' folder the whole PATH, so no real dialog or notifier can be found; Install
 * writes a script that notes its arguments, and the tests read that note or what came back to
 * their callback. Processes take real time, hence WaitFor.
 */
#include <cstdlib>
#include <filesystem>
#include <thread>

#include "foundation/device/DesktopDevice.h"
#include "foundation/device/NativePhotosTool.h"
#include "tests/foundation/DeviceTest.h"

// The programs of a desktop, played by scripts that note how they were called.
class DesktopDeviceTest : public DeviceTest {
 protected:
  void SetUp() override {
    DeviceTest::SetUp();
    Device::Use(std::make_unique<DesktopDevice>());
    path_ = std::getenv("PATH");
    Files::MakeFolder(folder + "/bin");
    ::setenv("PATH", (folder + "/bin").c_str(), 1);
  }
  void TearDown() override {
    ::setenv("PATH", path_.c_str(), 1);
    DeviceTest::TearDown();
  }
  void Install(const std::string& name, const std::string& script) {
    const std::string file = folder + "/bin/" + name;
    // Appends its arguments, one a line, before the given script runs. As PATH holds nothing else,
    // a script gets by with shell builtins or full paths such as /bin/sleep.
    Files::Write(file, "#!/bin/sh\nprintf '%s\\n' \"$@\" >> '" + Noted(name) + "'\n" + script);
    std::filesystem::permissions(file, std::filesystem::perms::owner_all);
  }
  std::string Noted(const std::string& name) { return folder + "/" + name + ".txt"; }
  // Programs run in real time, frames don't.
  template <class Condition>
  static bool WaitFor(Condition condition) {
    // Gives a program about 5 seconds, 1000 times 5 ms, and also moves the frames on, in which the
    // device can deliver the answer.
    for (int i = 0; i < 1000 && !condition(); ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(5));
      Stage::Frame(0.1);
    }
    return condition();
  }

 private:
  std::string path_;
};

TEST_F(DesktopDeviceTest, PicksThroughTheDialogThatIsThere) {
  std::string got = "nothing";
  int calls = 0;
  const auto take = [&](std::string path) {
    got = path;
    ++calls;
  };
  auto& photos = NativePhotosTool::Instance();
  photos.PickSystemPhoto(Bind(&photos, take));
  EXPECT_EQ(Tips(), "900100102 ") << "no dialog anywhere";

  Install("kdialog", "printf \"/home/me/it's; a \\\"pic\\\".png\\n\"");
  photos.PickSystemPhoto(Bind(&photos, take));
  photos.PickSystemPhoto(Bind(&photos, take));
  ASSERT_TRUE(WaitFor([&] { return calls > 0; }));
  EXPECT_EQ(got, "/home/me/it's; a \"pic\".png");
  EXPECT_EQ(calls, 1) << "one dialog at a time";

  // Now both dialogs are there and zenity is the one asked: kdialog would have given a path.
  Install("zenity", "exit 1");
  EXPECT_TRUE(Device::Current().PickPhoto(true, take));
  ASSERT_TRUE(WaitFor([&] { return calls == 2; }));
  EXPECT_EQ(got, "") << "cancelled";

  // A dialog that is open at the end of the app goes with it.
  Install("zenity", "trap 'echo gone >> \"" + folder + "/end.txt\"; exit' TERM\n" + "echo $$ > \"" +
                        folder + "/open.txt\"\nwhile :; do /bin/sleep 0.02; done");
  EXPECT_TRUE(Device::Current().PickPhoto(true, take));
  ASSERT_TRUE(WaitFor([&] { return Files::Exists(folder + "/open.txt"); }));
  // Ends the open dialog with a TERM, which its trap notes in end.txt; the callback stays silent.
  Services::Shutdown();
  ASSERT_TRUE(WaitFor([&] { return Files::Exists(folder + "/end.txt"); }));
  EXPECT_EQ(calls, 2);
}

TEST_F(DesktopDeviceTest, ShowsNotesWhenTheirTimeHasCome) {
  Install("gdbus", "");
  const int64_t now = Clock::UnixMillis();
  Device::Current().Remind({"It's time", "1 < 2 & <b>", now + 3000});
  Device::Current().Remind({"Often", "again", now + 60'000, 60'000});
  Run(2);
  EXPECT_FALSE(Files::Exists(Noted("gdbus")));
  Run(2);
  ASSERT_TRUE(WaitFor([&] { return Files::Size(Noted("gdbus")) > 0; }));
  // The apostrophe is escaped for the call, and the body as markup, so that its signs show as
  // text.
  EXPECT_NE(Files::Read(Noted("gdbus"))->find("'It\\'s time'\n'1 &lt; 2 &amp; &lt;b&gt;'\n"),
            std::string::npos);
  // The scripts append, so the old note has to go before the next can be seen.
  Files::Delete(Noted("gdbus"));
  Run(60);
  ASSERT_TRUE(WaitFor([&] { return Files::Size(Noted("gdbus")) > 0; }));
  Files::Delete(Noted("gdbus"));
  Device::Current().ClearReminders();
  Run(120);
  EXPECT_FALSE(Files::Exists(Noted("gdbus")));
}

TEST_F(DesktopDeviceTest, FindsTheUsersPictures) {
  ::setenv("XDG_CONFIG_HOME", folder.c_str(), 1);
  ::setenv("HOME", "/home/me", 0);
  const std::string home = std::getenv("HOME");
  struct Case {
    const char* lines;
    std::string folder;
  };
  // Without a usable line the answer is Pictures below home: that goes for an empty file, a line
  // that is commented out and one whose quote never closes.
  for (const Case& c :
       {Case{"", home + "/Pictures"},
        {"XDG_MUSIC_DIR=\"$HOME/M\"\nXDG_PICTURES_DIR=\"$HOME/Bilder\"\n", home + "/Bilder"},
        {"XDG_PICTURES_DIR=\"/data/pics\"", "/data/pics"},
        {"#XDG_PICTURES_DIR=\"/data/pics\"", home + "/Pictures"},
        {"XDG_PICTURES_DIR=\"/data", home + "/Pictures"}}) {
    Files::Write(folder + "/user-dirs.dirs", c.lines);
    EXPECT_EQ(Device::Current().PictureFolder(), c.folder);
  }
  ::unsetenv("XDG_CONFIG_HOME");
}
