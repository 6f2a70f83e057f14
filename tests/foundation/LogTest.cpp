#include "foundation/ConstantUtils.h"
#include "foundation/DateTime.h"
#include "foundation/EternalGameObject.h"
#include "foundation/LogFile.h"
#include "foundation/LogUtils.h"
#include "foundation/MiscUtils.h"
#include "tests/foundation/FoundationTest.h"

class LogTest : public FoundationTest {
 protected:
  void SetUp() override {
    FoundationTest::SetUp();
    LogUtils::Begin();
  }
  void TearDown() override {
    EternalGameObject::isDebugLog = true;
    FoundationTest::TearDown();
  }
  std::vector<std::string> LogFiles() { return Files::List(ConstantUtils::LogErrorPath()); }
};

TEST_F(LogTest, WritesErrorsToAFileThatGetsTheUsersNameLater) {
  Log::Warning("only a warning");
  LogUtils::LogToFile("SSL handshake", "", "Error");
  LogUtils::LogToFile("a message", "", "Log");
  EXPECT_TRUE(LogFiles().empty());

  Log::Error("before login");
  ASSERT_EQ(LogFiles().size(), 1u);
  EXPECT_TRUE(LogFiles()[0].starts_with("_"));
  LogUtils::SetUser("u42", "7");
  LogUtils::LogError("after login", true);
  ASSERT_EQ(LogFiles().size(), 1u);
  EXPECT_TRUE(LogFiles()[0].starts_with("u42_")) << LogFiles()[0];
  const std::string text = *Files::Read(ConstantUtils::LogErrorPath() + LogFiles()[0]);
  EXPECT_NE(text.find("ErrorType:Error\nbefore login"), text.npos);
  EXPECT_NE(text.find("after login\n"), text.npos);
  EXPECT_EQ(LogUtils::ErrorFile(), ConstantUtils::LogErrorPath() + LogFiles()[0]);
}

TEST_F(LogTest, TheTerminalHasOnlyWhatWentWrongOnceThereIsAFile) {
  const std::string file = Files::DataFolder() + "/all.log";
  Files::Write(file, "of an earlier run\n");
  testing::internal::CaptureStderr();
  LogFile::Open(file);
  LogUtils::Log("checkDelay");
  Log::Warning("slow");
  LogUtils::LogError("broken");
  LogUtils::LogError("Request timeout");
  LogFile::Close();
  LogUtils::Log("aloud again");
  EXPECT_EQ(testing::internal::GetCapturedStderr(),
            "warning: slow\nwarning: broken\naloud again\n");
  EXPECT_EQ(*Files::Read(file), "checkDelay\nRequest timeout\n");
}

TEST_F(LogTest, TakesAServerThatIsAwayForNoFaultOfTheApp) {
  bool failed = false;
  MiscUtils::SendHttpGetRequest("http://127.0.0.1:1/", nullptr,
                                Bind(&Stage::Lasting(), [&failed] { failed = true; }));
  EXPECT_TRUE(RunUntil([&] { return failed; }));
  EXPECT_TRUE(LogFiles().empty());
}

TEST_F(LogTest, KeepsALimitedLogInMemory) {
  EternalGameObject::isDebugLog = false;
  LogUtils::LogError("not for the user's log");
  EXPECT_EQ(LogUtils::AllLog(), "");
  EternalGameObject::isDebugLog = true;
  LogUtils::Log("first", true);
  LogUtils::Log("console only");
  EXPECT_EQ(LogUtils::AllLog(), "\n" + DateTime::Now().ToString() + "   first\n");
  LogUtils::Log(std::string(1'048'576, 'x'), true);
  LogUtils::Log("last", true);
  EXPECT_EQ(LogUtils::AllLog(), "\n" + DateTime::Now().ToString() + "   last\n");
}
