/*
 * Tests web requests against a server in the same process, which each test has answer well,
 * wrongly or not at all. The clock is stepped: Send only starts a request, and its callback runs
 * in a later Frame, which moves the clock and runs the posted jobs. Ask wraps this for a single
 * request. The server's answers run on threads of their own, hence the atomics and promises that
 * they share with the tests.
 */
#include <openssl/evp.h>
#include <openssl/x509.h>

#include <atomic>
#include <chrono>
#include <cmath>
#include <future>

#include "engine/Clock.h"
#include "engine/services/Web.h"
#include "tests/engine/services/TempData.h"
#include "tests/engine/services/TestServer.h"

using namespace engine;

namespace {
using Request = TestServer::Request;

class WebTest : public TempData {
 protected:
  void SetUp() override {
    TempData::SetUp();
    Clock::UseSteps(0);
  }
  // The network switch outlives a test, and one test leaves it off.
  void TearDown() override {
    Web::SetNetwork(true);
    TempData::TearDown();
  }

  static void Frame(double seconds = 0.02) {
    Clock::Advance(seconds);
    Jobs::RunPosted();
  }

  // The reply, which must be there in the next frame.
  static Web::Reply Ask(Web::Request request) {
    Web::Reply reply;
    int calls = 0;
    Web::Send(std::move(request), [&](const Web::Reply& got) {
      reply = got;
      ++calls;
    });
    // The callback must not run inside Send, however fast the server is.
    EXPECT_EQ(calls, 0);
    // One frame has to be enough: it advances the clock by 0.02 s, but waits for the server's
    // reply in real time.
    Frame();
    EXPECT_EQ(calls, 1);
    return reply;
  }
};

TEST_F(WebTest, SendsWhatWasAskedFor) {
  // Sends back what arrived, as method|Content-Type|X-Extra|Range|body, so one string shows the
  // whole request.
  TestServer server([](const Request& request) {
    request.Reply("200 OK", request.head.substr(0, request.head.find(' ')) + "|" +
                                request.Header("Content-Type") + "|" + request.Header("X-Extra") +
                                "|" + request.Header("Range") + "|" + request.body);
  });
  const std::string url = server.Url("/");
  const std::string form = "application/x-www-form-urlencoded";
  // Both ends of a range count: 3 to 5 asks for three bytes. Form fields keep the order in which
  // they were given and are escaped, so the & in "1&2" becomes %26. The PUT body has a zero byte
  // inside, hence the explicit length: 16 characters before it and 3 of its own. The line break in
  // X-Extra must vanish, or the rest would become a header of its own.
  const struct {
    Web::Request request;
    std::string expected;
  } cases[] = {
      {{.url = url}, "GET||||"},
      {{.url = url, .from = 3, .to = 5}, "GET|||bytes=3-5|"},
      {{.url = url, .method = "POST"}, "POST|" + form + "|||"},
      {{.url = url, .method = "POST", .form = {{"b", "1&2"}, {"a", "小 明"}}},
       "POST|" + form + "|||b=1%262&a=%E5%B0%8F%20%E6%98%8E"},
      {{.url = url, .method = "POST", .body = "{}", .contentType = "application/json"},
       "POST|application/json|||{}"},
      {{.url = url, .method = "PUT", .body = std::string("a\0b", 3), .contentType = "image/png"},
       std::string("PUT|image/png|||a\0b", 19)},
      {{.url = url, .headers = {{"X-Extra", "one\r\nX-Forged: two"}}}, "GET||oneX-Forged: two||"},
  };
  for (const auto& each : cases) {
    const Web::Reply reply = Ask(each.request);
    EXPECT_EQ(reply.error, Web::Error::None) << reply.errorText;
    EXPECT_EQ(reply.status, 200);
    EXPECT_EQ(reply.body, each.expected);
  }
}

TEST_F(WebTest, EveryFailureHasItsKind) {
  // A hundred thousand zeros, packed.
  const std::string bomb = std::string(
                               "\x1f\x8b\x08\x00\x00\x00\x00\x00\x02\x03\xed\xc1\x31\x01\x00\x00"
                               "\x00\xc2\xa0\xf5\x4f\x6d\x0d\x0f\xa0",
                               25) +
                           std::string(96, '\0') +
                           std::string("\x80\x57\x03\x7d\x95\x11\xd4\xa0\x86\x01\x00", 11);
  TestServer server([&](const Request& request) {
    if (request.head.starts_with("GET /cut"))
      request.send("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf");
    else if (request.head.starts_with("GET /missing"))
      request.Reply("404 Not Found", "no such thing");
    else if (request.head.starts_with("GET /away"))
      request.Reply("302 Found", "", "Location: file:///etc/hostname\r\n");
    else if (request.head.starts_with("GET /large"))
      request.Reply("200 OK", std::string(2000, 'x'));
    else if (request.head.starts_with("GET /bomb"))
      request.Reply("200 OK", bomb, "Content-Encoding: gzip\r\n");
    else if (request.head.starts_with("GET /silent"))
      return;
    else
      request.send("nonsense");
  });
  // The server is gone as soon as its address is known, so nothing listens there any more.
  const std::string closed = [] { return TestServer([](const Request&) {}).Url("/"); }();

  Web::Reply reply = Ask({.url = server.Url("/missing")});
  // A reply with status 404 is still a reply: it has no error and keeps its body, but doesn't
  // count as good.
  EXPECT_EQ(reply.error, Web::Error::None);
  EXPECT_EQ(reply.status, 404);
  EXPECT_EQ(reply.body, "no such thing");
  EXPECT_FALSE(reply.IsGood());

  // One reply promises 100 bytes and ends after 4, the other ends before it begins. Both count as
  // cut.
  EXPECT_EQ(Ask({.url = server.Url("/cut")}).error, Web::Error::Cut);
  EXPECT_EQ(Ask({.url = server.Url("/silent")}).error, Web::Error::Cut);
  // A redirect must not lead from the web to a file on this machine, just as such an address is
  // refused when asked for directly.
  EXPECT_EQ(Ask({.url = server.Url("/away")}).error, Web::Error::Refused);
  EXPECT_EQ(Ask({.url = server.Url("/nonsense")}).error, Web::Error::Refused);
  EXPECT_EQ(Ask({.url = "file:///etc/hostname"}).error, Web::Error::Refused);
  reply = Ask({.url = closed});
  EXPECT_EQ(reply.error, Web::Error::Refused);
  // No connection came about, so the caller may know that the server has seen nothing.
  EXPECT_FALSE(reply.wasSent);
  // The limit itself is still allowed: 2000 bytes pass with a limit of 2000 and fail with 1999.
  EXPECT_EQ(Ask({.url = server.Url("/large"), .mostBytes = 1999}).error, Web::Error::TooLarge);
  EXPECT_EQ(Ask({.url = server.Url("/large"), .mostBytes = 2000}).error, Web::Error::None);
  // The unpacked size is what counts. The 132 bytes on the wire would pass, the 100,000 they
  // unpack to are one too many.
  EXPECT_EQ(Ask({.url = server.Url("/bomb"), .mostBytes = 99'999}).error, Web::Error::TooLarge);
  EXPECT_EQ(Ask({.url = server.Url("/bomb")}).body, std::string(100'000, '\0'));
  // A folder with something in it stands where the file should go.
  ASSERT_TRUE(Files::MakeFolder(folder + "/taken/x"));
  EXPECT_EQ(Ask({.url = server.Url("/large"), .file = folder + "/taken"}).error,
            Web::Error::NotWritten);
  Web::SetNetwork(false);
  EXPECT_EQ(Ask({.url = server.Url("/missing")}).error, Web::Error::NoNetwork);
}

TEST_F(WebTest, APostWhoseReplyIsLostIsNotSentAgain) {
  std::atomic<int> posts = 0;
  TestServer server([&](const Request& request) {
    // The GET is answered properly and its connection stays open, so that the POST can use it
    // again.
    if (request.head.starts_with("GET")) return request.Reply("200 OK", "");
    ++posts;
    // Ends the connection after this request, with no reply sent.
    server.keepsConnections = false;
  });
  server.keepsConnections = true;
  EXPECT_TRUE(Ask({.url = server.Url("/")}).IsGood());
  const Web::Reply reply = Ask({.url = server.Url("/"), .method = "POST"});
  EXPECT_EQ(reply.error, Web::Error::Cut);
  EXPECT_TRUE(reply.wasSent);
  // The server may have acted on the first POST, so sending it once more could do the same thing
  // twice.
  EXPECT_EQ(posts, 1);
}

TEST_F(WebTest, ADownloadGoesOnWhereItStopped) {
  const std::string whole = "0123456789";
  TestServer server([&](const Request& request) {
    const std::string range = request.Header("Range");
    if (range.empty() || request.head.starts_with("GET /whole"))
      return request.Reply("200 OK", whole);
    // Skips "bytes=", so "bytes=4-" gives 4; stoul stops at the dash.
    const size_t from = std::stoul(range.substr(6));
    const std::string all = "/" + std::to_string(whole.size());
    if (from >= whole.size()) {
      return request.Reply("416 Range Not Satisfiable", "error page",
                           "Content-Range: bytes */10\r\n");
    }
    // For /shifted the reply starts one byte too late and says so, as 5-9 when 4 was asked for.
    const size_t sent = request.head.starts_with("GET /shifted") ? from + 1 : from;
    request.Reply("206 Partial Content", whole.substr(sent),
                  "Content-Range: bytes " + std::to_string(sent) + "-9/10\r\n");
  });
  const std::string file = folder + "/new/app.temp";
  // With 4 bytes held, a 206 is added to them, while a 200 brings the whole file and replaces
  // them. A 416 whose total equals the 10 bytes held means that nothing is missing, and its error
  // page must not reach the file. A part that starts at the wrong place is refused, and the 4
  // bytes stay for another try.
  const struct {
    const char *path, *before;
    int status;
    Web::Error error;
    std::string after;
  } cases[] = {
      {"/rest", "", 200, Web::Error::None, whole},
      {"/rest", "0123", 206, Web::Error::None, whole},
      {"/whole", "0123", 200, Web::Error::None, whole},
      {"/rest", "0123456789", 416, Web::Error::None, whole},
      {"/shifted", "0123", 206, Web::Error::Cut, "0123"},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(std::string(each.path) + " after " + each.before);
    // Each case starts with what an earlier download would have left behind.
    Files::Write(file, each.before);
    std::string progress;
    const Web::Reply reply = Ask({.url = server.Url(each.path),
                                  .file = file,
                                  .resume = true,
                                  .progress = [&](int64_t held, int64_t total) {
                                    progress +=
                                        std::to_string(held) + "/" + std::to_string(total) + " ";
                                  }});
    EXPECT_EQ(reply.status, each.status);
    EXPECT_EQ(reply.error, each.error) << reply.errorText;
    EXPECT_EQ(reply.total, 10);
    EXPECT_EQ(Files::Read(file), each.after);
    // Everything arrives within one frame, so the progress is told once, with the final numbers.
    if (reply.IsGood()) EXPECT_EQ(progress, "10/10 ");
  }
}

TEST_F(WebTest, AnswersArriveInTheOrderOfTheRequests) {
  TestServer server([](const Request& request) {
    // The character after "GET /" is a digit, and the answer takes ten times as many milliseconds.
    const int wait = request.head[5] - '0';
    std::this_thread::sleep_for(std::chrono::milliseconds(wait * 10));
    request.Reply("200 OK", std::to_string(wait));
  });
  std::string order;
  for (const char* path : {"/5", "/1", "/3", "/0"})
    Web::Get(server.Url(path), [&](const Web::Reply& reply) { order += reply.body; });
  Frame();
  // The server is done with /0 first and /5 last; the callbacks must follow the requests all the
  // same.
  EXPECT_EQ(order, "5130");
}

// The server answers three seconds later on the stepped clock, and takes a while to do so.
TEST_F(WebTest, TimePassesOnlyWhileTheServerWaitsForIt) {
  TestServer server([](const Request& request) {
    const std::string mark = request.Header("Clock-Mark");
    // Shared, because the wait below can give up before the job has run, and either side may be
    // the last to use it.
    auto due = std::make_shared<std::promise<void>>();
    // Due 3 s later on the stepped clock. The job names the request by its mark when it calls
    // GoOn, and then lets the server thread answer.
    Jobs::RunAt(Clock::RealTime() + 3, [mark, due] {
      Web::GoOn(mark);
      due->set_value();
    });
    Web::WaitForClock(mark);
    due->get_future().wait_for(std::chrono::seconds(5));  // the last frame may be over
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    request.Reply("200 OK", "late");
  });
  std::string order;
  const double begun = Clock::RealTime();
  const auto note = [&](const Web::Reply& reply) {
    order += reply.error == Web::Error::Timeout ? "timeout" : reply.body;
    // Time is noted in half seconds, so 6 means 3 s after the beginning.
    order += " " + std::to_string(std::lround((Clock::RealTime() - begun) * 2)) + " ";
  };
  // The answer is due at 3 s, within the first limit of 3.2 s but past the second of 2.4 s.
  Web::Get(server.Url("/"), note, 3.2);
  Web::Get(server.Url("/"), note, 2.4);
  const Web::Handle cancelled = Web::Get(server.Url("/"), note, 1);
  // Cancelling through a copy must end the same request, and its callback is not called, not even
  // for a timeout.
  Web::Handle(cancelled).Cancel();
  EXPECT_FALSE(cancelled.IsRunning());
  // Frames for 5 s, enough to show that nothing more is told after the two results.
  for (int i = 0; i < 10; ++i) Frame(0.5);
  // The time-out is seen in the frame of 2.5 s and told in the one after.
  EXPECT_EQ(order, "late 6 timeout 6 ");
}

TEST_F(WebTest, TheEndWaitsForNoAnswerInRealTime) {
  // The first promise tells that the request has reached the server, the second holds its answer
  // back. Both are declared before the server, whose threads use them until it is destroyed.
  std::promise<void> asked, ended;
  TestServer server([&](const Request&) {
    asked.set_value();
    ended.get_future().wait();
  });
  Web::Get(server.Url("/"), [](const Web::Reply&) {});
  asked.get_future().wait();
  const auto begun = std::chrono::steady_clock::now();
  Web::Shutdown();
  EXPECT_LT(std::chrono::steady_clock::now() - begun, std::chrono::milliseconds(500));
  // Without this the server's destructor would wait forever for the blocked answer.
  ended.set_value();
}

TEST_F(WebTest, AnUnknownCertificateIsRefused) {
  EVP_PKEY* key = EVP_EC_gen("P-256");
  X509* certificate = X509_new();
  // Valid from now for an hour and made out to localhost, so neither date nor name can be what the
  // client objects to.
  X509_gmtime_adj(X509_getm_notBefore(certificate), 0);
  X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
  X509_set_pubkey(certificate, key);
  X509_NAME* name = X509_get_subject_name(certificate);
  X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC,
                             reinterpret_cast<const unsigned char*>("localhost"), -1, -1, 0);
  // Naming itself as the issuer makes the certificate self-signed; no authority known to the
  // client vouches for it.
  X509_set_issuer_name(certificate, name);
  X509_sign(certificate, key, EVP_sha256());
  SSL_CTX* tls = SSL_CTX_new(TLS_server_method());
  SSL_CTX_use_certificate(tls, certificate);
  SSL_CTX_use_PrivateKey(tls, key);
  {
    std::atomic<int> requests = 0;
    TestServer server([&](const Request&) { ++requests; }, tls);
    EXPECT_EQ(Ask({.url = server.Url("/")}).error, Web::Error::Untrusted);
    // The connection must end during the handshake, before any of the request is sent.
    EXPECT_EQ(requests, 0);
  }
  // The inner block has ended the server by now, and with it the connections that were using this
  // context.
  SSL_CTX_free(tls);
  X509_free(certificate);
  EVP_PKEY_free(key);
}
}  // namespace
