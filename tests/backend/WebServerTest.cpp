/*
 * Checks the web side of the back end over real connections: parts of files, uploads, requests
 * from browsers, troubles made on purpose, and notices. Most tests send a request and compare
 * status and body, where status 0 means that no whole answer came. The /control address and
 * Misbehave change the state of the server, and later requests show the effect. Answers that are
 * held back wait for the engine's clock, so a test has to move it with Frame while another thread
 * waits for the reply.
 */
#include <chrono>
#include <future>

#include "engine/Clock.h"
#include "engine/services/Files.h"
#include "tests/backend/BackendFixture.h"

using backend::Trouble;

namespace {
// Its content is the ten digits, so each body tells which bytes have come.
const std::string kBundle = "/storage/ryka/client_source/Android/1.0.0/own/Bundle.txt";
const std::string kPicture = "/storage/ryka/upload_file/user_head/a.jpg";

class WebServerTest : public BackendFixture {};

TEST_F(WebServerTest, SendsRangesOfAFile) {
  // Both ends of a range are included, so 2-4 is three bytes. -3 means the last three, and an end
  // beyond the file is cut to it. The last byte is number 9, so a start at 10 gets 416. A range
  // that runs backwards, or an empty one, is ignored and the whole file comes with 200.
  const struct {
    const char* range;
    int status;
    const char* body;
  } cases[] = {
      {"", 200, "0123456789"},          {"bytes=2-4", 206, "234"},        {"bytes=7-", 206, "789"},
      {"bytes=-3", 206, "789"},         {"bytes=8-99", 206, "89"},        {"bytes=10-", 416, ""},
      {"bytes=4-2", 200, "0123456789"}, {"bytes=-99", 206, "0123456789"},
  };
  for (const auto& each : cases) {
    const Reply reply = Ask(kBundle, {.headers = {std::string("Range: ") + each.range}});
    EXPECT_EQ(reply.status, each.status) << each.range;
    EXPECT_EQ(reply.body, each.body) << each.range;
  }
}

TEST_F(WebServerTest, StoresOnlyWhereUploadsBelong) {
  const auto put = [&](const std::string& path) {
    return Ask(path, {.method = "PUT", .body = "picture"}).status;
  };
  EXPECT_EQ(put(kPicture), 200);
  EXPECT_EQ(Get(kPicture).body, "picture");
  // These try to climb out with dots, plain and encoded, to name an absolute path after a double
  // slash, to use a folder that takes no uploads, and to store under no name.
  for (const char* path :
       {"/storage/ryka/upload_file/../../../../stolen", "/storage/ryka/upload_file/%2e%2e/stolen",
        "/storage//etc/stolen", "/storage/ryka/apk/stolen", "/storage/"}) {
    EXPECT_EQ(put(path), 403) << path;
  }
  // This file can be read but never replaced by an upload.
  EXPECT_EQ(put(kBundle), 403);
  // Reading is bound to the same limits: the database must not come out through a path with dots.
  EXPECT_EQ(Get("/storage/ryka/client_source/a/b/c/../../backend/state.sqlite").status, 403);
  EXPECT_EQ(Get("/storage/../state.sqlite").status, 403);
  // The whole list is compared, so a file that slipped through into this folder would show up.
  EXPECT_EQ(engine::Files::List(folder),
            (std::vector<std::string>{"backend", "bundles", "settings.json"}));
}

TEST_F(WebServerTest, APageInABrowserGetsNothing) {
  // Each request tries to switch maintenance on. A browser sends "Sec-Fetch-Site: none" for an
  // address that was typed in, and a foreign or empty Host is refused like a foreign Origin.
  for (const char* header : {"Origin: http://example.com", "Sec-Fetch-Site: cross-site",
                             "Sec-Fetch-Site: none", "Host: example.com", "Host:"})
    EXPECT_EQ(Ask("/control?do=maintenance", {.headers = {header}}).status / 100, 4) << header;
  // A refusal alone isn't enough: the order must not have been carried out either.
  EXPECT_EQ(Get("/serverStatus/server/status").body, "false");
}

TEST_F(WebServerTest, MisbehavesAsTold) {
  // Cut delivers half of the ten bytes and no whole answer. Damaged keeps status and length and
  // changes only the sixth byte, which the status can't show.
  const struct {
    Trouble trouble;
    int status;
    const char* body;
  } cases[] = {
      {{.what = Trouble::Cut}, 0, "01234"},
      {{.what = Trouble::Close}, 0, ""},
      {{.what = Trouble::Lost}, 0, ""},
      {{.what = Trouble::Error, .code = 503}, 503, ""},
      {{.what = Trouble::Damaged}, 200, "01234`6789"},
  };
  for (auto each : cases) {
    // Limits the trouble to this file. The request for the status comes first and must neither
    // suffer from it nor use it up.
    each.trouble.at = "Bundle.txt";
    server->Misbehave(each.trouble);
    EXPECT_EQ(Get("/serverStatus/server/status").status, 200);
    // The short limit is for an answer that never comes. The other troubles end by themselves.
    const Reply reply = Ask(kBundle, {.seconds = 0.3});
    EXPECT_EQ(reply.status, each.status) << each.trouble.what;
    EXPECT_EQ(reply.body, each.body) << each.trouble.what;
    // A trouble strikes once: the same request works the next time.
    EXPECT_EQ(Get(kBundle).body, "0123456789");
  }
}

TEST_F(WebServerTest, ALateAnswerWaitsForTheClock) {
  server->Misbehave({.what = Trouble::Late, .seconds = 3});
  const double begun = engine::Clock::RealTime();
  // Get blocks, and the answer waits for a clock that this thread has to move. On one thread
  // neither would go on.
  auto reply = std::async(std::launch::async, [&] { return Get(kBundle); });
  while (reply.wait_for(std::chrono::milliseconds(20)) != std::future_status::ready) Frame(0.5);
  EXPECT_EQ(reply.get().body, "0123456789");
  EXPECT_GE(engine::Clock::RealTime(), begun + 3);
}

TEST_F(WebServerTest, StopsWithAnswersOnHold) {
  server->Misbehave({.what = Trouble::Late});
  // The port is read before the thread starts, because the server is destroyed while the thread
  // still waits.
  auto reply = std::async(std::launch::async, [&, port = server->WebPort()] {
    TestSocket socket(port);
    socket.Write("GET / HTTP/1.1\r\nHost: localhost\r\n\r\n");
    return socket.HasEnded();
  });
  while (server->TimesAsked("/") == 0) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  // The loop above has made sure that the request arrived. Otherwise the server could be gone
  // before an answer was on hold.
  server.reset();
  EXPECT_TRUE(reply.get());
}

TEST_F(WebServerTest, IsGoneWhileItCannotBeReached) {
  // Opened beforehand, to show that existing connections are cut as well and not only new ones
  // refused.
  TestSocket before(server->SocketPort());
  EXPECT_EQ(Get(kBundle).status, 200);
  server->SetReachable(false);
  EXPECT_TRUE(before.HasEnded());
  EXPECT_FALSE(TestSocket(server->SocketPort()).IsConnected());
  EXPECT_EQ(Get(kBundle).status, 0);
  server->SetReachable(true);
  EXPECT_EQ(Get(kBundle).status, 200);
  EXPECT_TRUE(TestSocket(server->SocketPort()).IsConnected());
}

TEST_F(WebServerTest, AnnouncesMaintenanceAndUpdates) {
  const std::string check = "/quellan/version/checkVersion",
                    notice = "/serverStatus/server/getNotice";
  const auto has = [](const Reply& reply, const std::string& text) {
    return reply.body.find(text) != reply.body.npos;
  };
  // The app is newer than the version on offer, and the reply names 2.3.0 all the same.
  EXPECT_TRUE(has(Post(check, {{"version", "2.3.7"}}), R"("version":"2.3.0")"));
  EXPECT_TRUE(has(Post(notice, {{"appVersion", "2.3.7"}}), R"("lastVersion":"2.3.0")"));

  Get("/control?do=update&version=2.4.0&forced=1&notes=New");
  EXPECT_TRUE(has(Post(check, {{"version", "2.3.7"}}), R"("forcedUpdate":"1")"));
  // Sent without a version of the app: the notice follows the update that was just announced.
  EXPECT_TRUE(has(Post(notice, {}), R"("lastVersion":"2.4.0")"));

  Get("/control?do=maintenance&text=Back%20at%20noon");
  EXPECT_EQ(Get("/serverStatus/server/status").body, "true");
  EXPECT_TRUE(has(Post(notice, {}), R"({"type":"1","value":"Back at noon"})"));
  // Somebody who logs in learns of the maintenance from that reply, without asking for the status.
  EXPECT_TRUE(has(LogIn(3, {}), R"("isMaintain":true)"));
  Get("/control?do=maintenance&on=0");
  EXPECT_EQ(Get("/serverStatus/server/status").body, "false");
}
}  // namespace
