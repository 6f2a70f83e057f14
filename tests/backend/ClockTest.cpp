/*
 * Runs the app's own HTTP client against the server on the stepped clock and counts the frames
 * until the callback comes. The server is told beforehand how to spoil an answer, and the client's
 * time limit is measured on the same clock.
 */
#include "engine/Clock.h"
#include "engine/services/Web.h"
#include "tests/backend/BackendFixture.h"

using backend::Trouble;
using engine::Web;

namespace {
class ClockTest : public BackendFixture {
 protected:
  void TearDown() override {
    server.reset();
    Web::Shutdown();
    BackendFixture::TearDown();
  }
};

// Each answer comes in the very frame in which it is due, however fast the machine is.
TEST_F(ClockTest, TheAppsRequestsSeeTheSameTimeInEveryRun) {
  const std::string url =
      "http://127.0.0.1:" + std::to_string(server->WebPort()) + "/serverStatus/server/status";
  const struct {
    std::optional<Trouble> trouble;
    int frames;  // of half a second
    Web::Error error;
  } cases[] = {
      {{}, 1, Web::Error::None},
      {Trouble{.what = Trouble::Late, .seconds = 3}, 6, Web::Error::None},
      {Trouble{.what = Trouble::Late, .seconds = 9}, 11, Web::Error::Timeout},
      {Trouble{.what = Trouble::Lost}, 11, Web::Error::Timeout},
      {Trouble{.what = Trouble::Cut}, 1, Web::Error::Cut},
      {Trouble{.what = Trouble::Close}, 1, Web::Error::Cut},
  };
  // Requests have a limit of 5 seconds. An answer 3 seconds late comes in frame 6; one 9 seconds
  // late isn't awaited. Ten frames are exactly 5 seconds, which is still in time, so the timeout
  // shows in frame 11.
  for (const auto& each : cases) {
    if (each.trouble) server->Misbehave(*each.trouble);
    int frames = 0;
    std::optional<Web::Error> error;
    Web::Get(url, [&](const Web::Reply& reply) { error = reply.error; }, 5);
    while (!error && frames < 100) {
      Frame(0.5);
      ++frames;
    }
    EXPECT_EQ(frames, each.frames);
    EXPECT_EQ(error, each.error) << static_cast<int>(*error);
  }
  server->SetReachable(false);
  std::optional<Web::Error> error;
  Web::Get(url, [&](const Web::Reply& reply) { error = reply.error; });
  Frame();
  EXPECT_EQ(error, Web::Error::Refused);
}
}  // namespace
