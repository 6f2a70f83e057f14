/*
 * Runs the client's messages and status calls against a back end that each test starts for itself.
 * SetUp creates it first, because the settings that lead the client there need its port. The tests
 * then order delays, maintenance or damaged answers and move the common clock by frames.
 */
#include "backend/Backend.h"
#include "foundation/NetWorkConfigUtils.h"
#include "tests/net/NetTest.h"

namespace {

// Against the local back end, on one clock with it.
class ServicesTest : public NetTest {
 protected:
  void SetUp() override {
    NetTest::SetUp();
    backend = std::make_unique<backend::Backend>(backend::Backend::Options{.dataFolder = folder});
    const std::string web = "http://127.0.0.1:" + std::to_string(backend->WebPort());
    for (const char* name : {"server", "statusServer"}) Settings::Set(name, web);
    Settings::Set("storage", web + "/storage");
  }

  std::unique_ptr<backend::Backend> backend;
};

TEST_F(ServicesTest, NoTimePassesWhileAMessageIsOnItsWay) {
  std::vector<double> times;
  MessageEventPoolManager::AddMessageListener(
      wire::SYSTEM_ERROR_S2C,
      Bind(&Stage::Lasting(), [&](const wire::Msg_S2C&) { times.push_back(Clock::RealTime()); }));
  ASSERT_TRUE(Connect(backend->SocketPort()));
  // Each refusal has to arrive within a single frame of one millisecond, though it really travels
  // through a socket.
  for (size_t i = 1; i <= 200; ++i) {
    Ask(1);  // refused, since nobody is signed in
    Stage::Frame(0.001);
    ASSERT_EQ(times.size(), i);
  }
  backend->Misbehave({.what = backend::Trouble::Late, .at = "RANK_LIST_C2S", .seconds = 3});
  const double asked = Clock::RealTime();
  Ask(1);
  Run(4);
  ASSERT_EQ(times.size(), 201u);
  EXPECT_NEAR(times.back() - asked, 3, 0.11);
}

TEST_F(ServicesTest, ServerStatus) {
  // The word of each callback is appended, so a callback that runs twice would show as "openopen".
  const auto ask = [] {
    std::string told;
    NetWorkConfigUtils::CheckServerStatus(
        Bind(&Stage::Lasting(), [&](bool maintained) { told += maintained ? "closed" : "open"; }),
        Bind(&Stage::Lasting(), [&] { told += "failed"; }));
    Run(1.5);
    return told;
  };
  EXPECT_EQ(ask(), "open");
  backend->SetMaintenance("Soon");
  EXPECT_EQ(ask(), "closed");
  backend->Misbehave({.what = backend::Trouble::Damaged, .at = "server/status"});
  EXPECT_EQ(ask(), "closed") << "asked again";
  // One damaged answer is made good by asking again; two in a row end in failure.
  backend->Misbehave({.what = backend::Trouble::Damaged, .at = "server/status", .times = 2});
  EXPECT_EQ(ask(), "failed");
  // Maintenance is still on in the back end, so this "open" comes with the new folder and channel.
  Settings::Set("packagedFolder", folder + "/other");
  Settings::Set("channel", "TestOnline");
  EXPECT_EQ(ask(), "open");
  Web::SetNetwork(false);
  EXPECT_EQ(ask(), "failed");
}

}  // namespace
