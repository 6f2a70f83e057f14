#include "foundation/ConstantUtils.h"
#include "foundation/DeviceId.h"
#include "foundation/EternalGameObject.h"
#include "foundation/LogUtils.h"
#include "tests/engine/services/TestServer.h"
#include "tests/foundation/FoundationTest.h"

namespace {

// Stands for the back end and the storage, and notes what comes.
class EternalGameObjectTest : public FoundationTest {
 protected:
  void SetUp() override {
    FoundationTest::SetUp();
    Settings::Set("server", server.Url(""));
    Settings::Set("storage", server.Url("/storage"));
  }
  void TearDown() override {
    EternalGameObject::whenStarted = EternalGameObject::wakeSocket =
        EternalGameObject::closeSocket = nullptr;
    EternalGameObject::hasSocket = nullptr;
    FoundationTest::TearDown();
  }
  int Count(const std::string& what) {
    std::lock_guard hold(lock);
    int count = 0;
    for (const std::string& request : requests) count += request.find(what) != request.npos;
    return count;
  }

  std::mutex lock;
  std::vector<std::string> requests;
  std::string refused;
  TestServer server{[this](const TestServer::Request& request) {
    std::lock_guard hold(lock);
    requests.push_back(request.head.substr(0, request.head.find(" HTTP")) + " " + request.body);
    const bool refuse = !refused.empty() && request.head.find(refused) != request.head.npos;
    request.Reply(refuse ? "500 Broken" : "200 OK", "");
  }};
};

TEST_F(EternalGameObjectTest, TellsOnceThatNothingCanBeSaved) {
  Stage::Outside().jobs = Services::Frame;
  Files::MakeFolder(folder + "/preferences.json.part");
  EternalGameObject::Instance();
  Run(1);
  EXPECT_EQ(Tips(), "alert 900100103 ");
  Preferences::SetInt("another", 1);
  Run(1);
  EXPECT_EQ(Tips(), "");
}

TEST_F(EternalGameObjectTest, ReportsTheFirstRunAndOldErrors) {
  const std::string logs = ConstantUtils::LogErrorPath();
  Files::Write(logs + "u1_" + DeviceId::Get() + "_old.log", "an old fault");
  Files::Write(logs + "u2_old.log", "another");
  refused = "u2_old";
  bool started = false;
  EternalGameObject::whenStarted = [&] {
    started = EternalGameObject::canvasHeight == 1920;
    LogUtils::LogError("a fault of this run");
  };
  EternalGameObject& root = EternalGameObject::Instance();
  EXPECT_TRUE(root.firstRun);
  Run(1);
  EXPECT_TRUE(started) << "the first page opens once the canvas is measured";
  EXPECT_EQ(Count("POST /quellan/appInfo/reportDownload machineCode="), 1);
  // Whoever has the id has a visitor's account.
  EXPECT_EQ(Count("PUT /storage/ryka/error_log/u1_" + DeviceId::Mark() + "_old.log an old fault"),
            1);
  EXPECT_EQ(Count("POST /quellan/appLog/errorLog"), 1);
  EXPECT_EQ(Files::List(logs).size(), 2u);
  EXPECT_TRUE(Files::Exists(logs + "u2_old.log")) << "not stored, so kept";
  EXPECT_TRUE(Files::Exists(LogUtils::ErrorFile())) << "this run's file is still written";

  Stage::Close();
  Stage::Open({1440, 1920});
  EXPECT_FALSE(EternalGameObject::Instance().firstRun);
  Run(1);
  EXPECT_EQ(Count("reportDownload"), 1);
  EXPECT_EQ(EternalGameObject::canvasMatchMethod, 1);
  EXPECT_FLOAT_EQ(EternalGameObject::canvasWidthScale, 1440 / 1080.f);
}

TEST_F(EternalGameObjectTest, SendsTheUsersLogAndKeepsItUntilItHasArrived) {
  EternalGameObject::Instance();
  const auto send = [] {
    LogUtils::UploadAllLog();
    Run(0.5);
  };
  LogUtils::Log("a line for the feedback", true);
  send();
  EXPECT_EQ(Count("upload_file/errorLog"), 0) << "nobody is logged in";
  LogUtils::SetUser("u1", "77");
  refused = "upload_file";
  send();
  EXPECT_EQ(Tips(), "");
  refused = "";
  send();
  EXPECT_EQ(Count("PUT /storage/ryka/upload_file/errorLog/u1_77_Official_2026"), 2);
  EXPECT_EQ(Tips(), "462700045 ");
  EXPECT_EQ(LogUtils::AllLog().find("feedback"), std::string::npos);
}

TEST_F(EternalGameObjectTest, MeasuresTheWayToTheServerUntilTheLogin) {
  EternalGameObject& root = EternalGameObject::Instance();
  Run(7);
  EXPECT_EQ(Count("checkDelay"), 3);
  EXPECT_LT(root.currentDelayTime, 0.2f);
  root.isCheckNetDelay = false;
  Run(7);
  EXPECT_EQ(Count("checkDelay"), 3);
}

TEST_F(EternalGameObjectTest, ClosesTheSocketAfterTwentySecondsAway) {
  std::string heard;
  EternalGameObject& root = EternalGameObject::Instance();
  bool socket = false;
  EternalGameObject::hasSocket = [&] { return socket; };
  EternalGameObject::wakeSocket = [&] { heard += "wake "; };
  EternalGameObject::closeSocket = [&] { heard += "close "; };
  root.onApplicationFocusListener.Add(&root, [&](bool focus) { heard += focus ? "in " : "out "; });
  Run(0.2);
  Stage::TellFocus(false);
  EXPECT_TRUE(EternalGameObject::runInBackground);
  Run(30);
  Stage::TellFocus(true);
  EXPECT_EQ(heard, "") << "before there is a socket";

  socket = true;
  for (const double seconds : {19, 21}) {
    Stage::TellFocus(false);
    Run(seconds);
    Stage::TellFocus(true);
    Run(30);
  }
  EXPECT_EQ(heard, "out wake in out close wake in ");
}

TEST_F(EternalGameObjectTest, TellsOfAnotherDayOnceHoweverItCame) {
  std::string heard;
  EternalGameObject& root = EternalGameObject::Instance();
  EternalGameObject::hasSocket = [] { return true; };
  root.newDay.Add(&root, [&] { heard += "day "; });
  root.onApplicationFocusListener.Add(&root, [&](bool focus) { heard += focus ? "in " : "out "; });
  const auto pass = [&](double hours) {
    Clock::UseSteps(Clock::UnixMillis() + static_cast<int64_t>(hours * 3600'000));
    Run(30);
    return std::exchange(heard, {});
  };
  EXPECT_EQ(pass(0), "");
  EXPECT_EQ(pass(12), "day in ") << "midnight in Beijing, with the app open";
  EXPECT_EQ(pass(-12), "day in ") << "the clock was wrong";
  Stage::TellFocus(false);
  EXPECT_EQ(pass(24), "out ");
  Stage::TellFocus(true);
  EXPECT_EQ(pass(0), "day in ") << "first the day, so that whoever asks now asks for all";
}

}  // namespace
