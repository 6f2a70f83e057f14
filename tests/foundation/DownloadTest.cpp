
#include "foundation/DownloadManager.h"
#include "foundation/MiscUtils.h"
#include "tests/engine/services/TestServer.h"
#include "tests/foundation/FoundationTest.h"

namespace {

const std::string kFile = "0123456789";

// Answers each request as the next word of its script says, the last word for ever.
class ScriptedServer {
 public:
  explicit ScriptedServer(std::string script)
      : script_(std::move(script)), server_([this](const auto& request) { Answer(request); }) {}
  std::string Url(const std::string& path) const { return server_.Url(path); }
  void Become(std::string script) {
    std::lock_guard hold(lock_);
    script_ = std::move(script);
  }
  // What was asked: "all" or the range.
  std::string Asked() {
    std::lock_guard hold(lock_);
    return asked_;
  }

 private:
  void Answer(const TestServer::Request& request) {
    const std::string range = request.Header("Range");
    std::string word;
    {
      std::lock_guard hold(lock_);
      asked_ += (range.empty() ? "all" : range.substr(6)) + " ";
      const size_t end = script_.find(' ');
      word = script_.substr(0, end);
      if (end != script_.npos) script_.erase(0, end + 1);
    }
    if (word == "login") {
      request.Reply("200 OK", "<html>Log in</html>");
    } else if (word == "error") {
      request.Reply("500 Broken", "");
    } else if (word == "cut") {
      request.send("HTTP/1.1 200 OK\r\nETag: \"v1\"\r\nContent-Length: 10\r\n\r\n0123");
    } else if (word == "stall") {
      request.send("HTTP/1.1 200 OK\r\nContent-Length: 10\r\n\r\n01");
      Web::WaitForClock(request.Header("Clock-Mark"));
      std::unique_lock hold(lock_);
      ended_.wait_for(hold, std::chrono::seconds(5), [this] { return script_ != "stall"; });
      std::this_thread::sleep_for(std::chrono::milliseconds(50));
    } else if (word == "whole" || range.empty()) {
      request.Reply("200 OK", kFile);
    } else if (const size_t from = std::stoul(range.substr(6)); from < kFile.size()) {
      request.Reply("206 Partial", kFile.substr(from),
                    "Content-Range: bytes " + std::to_string(from) + "-9/10\r\n");
    } else {
      request.Reply("416 No", "", "Content-Range: bytes */10\r\n");
    }
  }

  std::mutex lock_;
  std::condition_variable ended_;
  std::string script_, asked_;
  TestServer server_;
};

class DownloadTest : public FoundationTest {
 protected:
  void SetUp() override {
    FoundationTest::SetUp();
    owner = SceneObject::Create("owner", &Stage::Pages());
  }
  SceneObject* owner = nullptr;
};

TEST_F(DownloadTest, AFileIsThereWholeOrNotAtAll) {
  struct Case {
    const char* script;
    bool resume, withDigest, good;
    const char* asked;
  };
  for (const Case& c : {Case{"ok", false, true, true, "all "},
                        {"cut error login ok", false, true, true, "all all all all "},
                        {"login ok", false, false, true, "all all "},
                        {"login", false, true, false, "all all all all all "},
                        {"cut ok", true, false, true, "all 4- "},
                        {"cut whole", true, false, true, "all 4- "},
                        {"cut error ok", true, true, true, "all 4- all "},
                        {"stall ok", false, true, true, "all all "}}) {
    SCOPED_TRACE(std::string(c.script) + (c.resume ? ", resumed" : ""));
    ScriptedServer server(c.script);
    const std::string path = folder + "/new/app.apk";
    Files::Write(path, "old");
    int calls = 0;
    bool good = false;
    Fetch::Start({.url = server.Url("/1.0/app.apk"),
                  .path = path,
                  .md5 = c.withDigest ? MiscUtils::GetMd5Hash(kFile) : "",
                  .length = 10,
                  .resume = c.resume},
                 Bind(owner, [&](bool result) {
                   good = result;
                   ++calls;
                 }));
    EXPECT_TRUE(RunUntil([&] { return calls > 0; }));
    Run(1);
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(good, c.good);
    EXPECT_EQ(Files::Read(path), c.good ? kFile : "old");
    EXPECT_EQ(server.Asked(), c.asked);
    EXPECT_EQ(Files::List(folder + "/new").size(), 1u) << "something is left beside the file";
  }
}

TEST_F(DownloadTest, WhatAnEarlierRunHasServesOnlyTheSameFile) {
  const std::string path = folder + "/new/app.apk", temp = folder + "/new/app.temp";
  const auto fetch = [&](const std::string& url) {
    int calls = 0;
    const auto running = Fetch::Start({.url = url, .path = path, .resume = true},
                                      Bind(owner, [&](bool) { ++calls; }));
    RunUntil([&] { return calls > 0; }, 3);
    running->Cancel();
    return calls == 1 && Files::Read(path) == kFile;
  };
  ScriptedServer first("cut stall");
  EXPECT_FALSE(fetch(first.Url("/1.0")));
  EXPECT_EQ(Files::Read(temp), "0123");

  ScriptedServer other("ok");
  EXPECT_TRUE(fetch(other.Url("/2.0")));
  EXPECT_EQ(other.Asked(), "all ") << "the rest of one version behind the start of another";

  // Everything had come but the last step, and the note does not know it.
  Files::Write(temp, kFile);
  Files::Write(temp + ".json",
               JsonData::NewObject().Set("url", other.Url("/2.0")).Set("md5", "").ToJson());
  Files::Delete(path);
  EXPECT_TRUE(fetch(other.Url("/2.0")));
  EXPECT_EQ(other.Asked(), "all 10- ");
}

TEST_F(DownloadTest, AnInstallerOfAnotherChannelIsResumedWhereItWas) {
  ScriptedServer own("error"), shared("cut");
  const std::string path = folder + "/new/app.apk";
  const auto fetch = [&] {
    int calls = 0;
    Fetch::Start({.url = own.Url("/app.apk"),
                  .path = path,
                  .resume = true,
                  .otherUrl = [&](const auto&) { return shared.Url("/app.apk"); }},
                 Bind(owner, [&](bool) { ++calls; }));
    RunUntil([&] { return calls > 0; });
    return Files::Read(path) == kFile;
  };
  EXPECT_FALSE(fetch());
  shared.Become("ok");
  EXPECT_TRUE(fetch());
  EXPECT_EQ(own.Asked(), "all ");
  EXPECT_EQ(shared.Asked(), "all 4- 4- 4- 4- ");
}

TEST_F(DownloadTest, AListIsTriedThreeTimesAndThenOnRequest) {
  ScriptedServer good("ok"), bad("error");
  std::vector<BundleInfo> infos;
  for (const char* name : {"a", "b", "c"})
    infos.push_back({.Url = (name[0] == 'b' ? bad : good).Url(std::string("/") + name),
                     .Path = folder + "/bundles/" + name,
                     .Length = 10});
  std::string progress;
  bool done = false;
  DownloadManager::Instance().DownloadFiles(
      infos, Bind(owner, [&](float part) { progress += std::to_string(part).substr(0, 4) + " "; }),
      Bind(owner, [&] { done = true; }));
  RunUntil([&] { return bool(sure); });
  EXPECT_EQ(Tips(), "150500230 150500230 alert 100100024 ");
  EXPECT_EQ(progress, "0.33 0.66 ");
  EXPECT_EQ(bad.Asked(), "all all all ");
  EXPECT_FALSE(done);

  // Without a start page the alert's button goes on with the download.
  sure();
  Run(1);
  EXPECT_EQ(bad.Asked(), "all all all all all all ");
  DownloadManager::restartChain = [&] { return done = true; };
  sure();
  Run(1);
  EXPECT_EQ(bad.Asked(), "all all all all all all ");
  EXPECT_TRUE(done);
  DownloadManager::restartChain = nullptr;
}

TEST_F(DownloadTest, AFullDiskIsToldAtOnceAndForWhatItIs) {
  ScriptedServer server("ok");
  // Where a file stands nothing can be written below it.
  Files::Write(folder + "/full", "");
  std::vector<BundleInfo> infos;
  for (const char* name : {"a", "b", "c"})
    infos.push_back({.Url = server.Url("/x"), .Path = folder + "/full/" + name, .Length = 10});
  bool done = false;
  DownloadManager::Instance().DownloadFiles(infos, nullptr, Bind(owner, [&] { done = true; }));
  RunUntil([&] { return bool(sure); });
  EXPECT_EQ(Tips(), "alert 900100104 ");
  EXPECT_EQ(server.Asked(), "all ");
  Files::Delete(folder + "/full");
  sure();
  RunUntil([&] { return done; });
  EXPECT_EQ(Files::List(folder + "/full").size(), 3u);

  Files::Write(folder + "/apk", "");
  sure = nullptr;
  DownloadManager::Instance().DownloadFileUseThread(
      {.Url = server.Url("/app"), .Path = folder + "/apk/app.apk"}, nullptr, nullptr);
  RunUntil([&] { return bool(sure); });
  EXPECT_EQ(Tips(), "alert 900100104 ");
}

}  // namespace
