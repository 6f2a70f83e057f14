/*
 * Checks how the client's connection behaves when the game server or the network fails it. Each
 * test writes the server's side as a handler given to GateServer, which accepts lines, reads page
 * numbers from them and answers or hangs up, while the test body asks, runs frames and waits.
 * Requests and replies carry a page number, so comparing lists with UpTo shows loss, doubling and
 * wrong order at once. What a handler gathers in plain variables is compared after isDone; what is
 * needed earlier is atomic. Status questions go to the local back end, which can be put into
 * maintenance or made to fail.
 */
#include <poll.h>

#include "backend/Backend.h"
#include "net/FrameReader.h"
#include "tests/net/NetTest.h"

namespace {

// The server's status comes from the local back end; the game server is the test's own.
class SocketTest : public NetTest {
 protected:
  void SetUp() override {
    NetTest::SetUp();
    backend = std::make_unique<backend::Backend>(backend::Backend::Options{.dataFolder = folder});
    Settings::Set("statusServer", "http://127.0.0.1:" + std::to_string(backend->WebPort()));
    Listen<wire::RankList_S2C>(SceneObject::Create("Listener", &Stage::Pages()),
                               [this](const wire::RankList_S2C& list) {
                                 heard.push_back(list.rank_id());
                                 frames.push_back(Clock::Frame());
                               });
  }
  // The number travels as the rank id, which the listener in SetUp puts into heard.
  static wire::RankList_S2C Page(int page) {
    wire::RankList_S2C list;
    list.set_rank_id(page);
    return list;
  }
  // UpTo(3) gives {1, 2, 3}, and UpTo(0) an empty list.
  static std::vector<int> UpTo(int last) {
    std::vector<int> pages;
    for (int page = 1; page <= last; ++page) pages.push_back(page);
    return pages;
  }

  std::unique_ptr<backend::Backend> backend;
  std::vector<int> heard;
  // Grows together with heard: frames[i] is the frame in which heard[i] arrived.
  std::vector<int64_t> frames;
};

TEST_F(SocketTest, FramesComeInWhateverPieces) {
  GateServer server([](GateServer& self) {
    auto line = self.Accept();
    const auto frame = [](int page) { return GateServer::Frame(wire::WrapReply(Page(page))); };
    // A length of zero with no body, and a length of 2 followed by two bytes that are no message.
    // The size 6 must be given, since a string made from the bare literal would end at its first
    // zero byte.
    const std::string nothing(4, '\0'), nonsense("\0\0\0\2\xff\xff", 6);
    const std::string first = frame(1);
    for (const char byte : first) {
      line.Write(std::string_view(&byte, 1));
      ::poll(nullptr, 0, 1);
    }
    // One write holds two good frames, the two odd ones between and after them, and the first five
    // bytes of frame 4: its length and a single byte of its body. The reader must skip the odd
    // ones without losing its place.
    line.Write(frame(2) + nothing + frame(3) + nonsense + frame(4).substr(0, 5));
    ::poll(nullptr, 0, 5);
    line.Write(frame(4).substr(5));
    // Waits for the Ask(1) at the end of the test, so that the line stays open until the client
    // has handled all four pages.
    line.ReadPage();
  });
  ASSERT_TRUE(Connect(server.port));
  EXPECT_TRUE(Await([&] { return heard.size() == 4; }));
  EXPECT_EQ(heard, UpTo(4));
  // Pages 2 and 3 come in one write and still have to be handled in different frames.
  for (size_t i = 1; i < frames.size(); ++i) EXPECT_GT(frames[i], frames[i - 1]) << "one a frame";
  Ask(1);
}

TEST_F(SocketTest, NothingIsLostOrDoubledWhenTheServerHangsUp) {
  std::vector<int> pages;
  GateServer server([&](GateServer& self) {
    for (int connection = 0; connection < 2; ++connection) {
      auto line = self.Accept();
      // Large requests fill the way, so that one is cut in the middle.
      for (int i = 0; connection == 0 && i < 2; ++i) pages.push_back(line.ReadPage());
      if (connection == 0) line.HangUp();
      // After hanging up, the handler still reads what had arrived, until a negative page tells
      // the end of the line. A request that was cut is not counted here and has to come again,
      // whole, on the second connection.
      for (int page = line.ReadPage(); page >= 0; page = line.ReadPage()) {
        pages.push_back(page);
        if (page == 40) return line.Write(Page(40));
      }
    }
  });
  ASSERT_TRUE(Connect(server.port));
  int refreshed = 0;
  // The focus listeners are also called after a reconnection, so that open pages ask for their
  // data anew. The tests use this as the sign that the client is back.
  EternalGameObject::Instance().onApplicationFocusListener.Add(&Stage::Lasting(),
                                                               [&](bool) { ++refreshed; });
  // 39 requests of 400,000 bytes are over 15 MB, far more than the first connection takes before
  // it is cut.
  const std::string padding(400'000, 'x');
  for (int page = 1; page <= 39; ++page) Ask(page, padding);
  EXPECT_TRUE(Await([&] { return refreshed == 1; }));
  Ask(40);
  EXPECT_TRUE(Await([&] { return server.isDone.load(); }));
  EXPECT_EQ(pages, UpTo(40));
}

TEST_F(SocketTest, RequestsWaitWhileTheServerDoesNotRead) {
  std::vector<int> pages;
  std::atomic<bool> ends = false;
  GateServer server(
      [&](GateServer& self) {
        {
          // The line lives in a block of its own, so it closes with most requests unread once the
          // test sets ends.
          auto line = self.Accept();
          pages.push_back(line.ReadPage());
          while (!ends) ::poll(nullptr, 0, 1);
        }
        auto line = self.Accept();
        for (int page = line.ReadPage(); page >= 0; page = line.ReadPage()) {
          pages.push_back(page);
          if (page == 40) return;
        }
      },
      4096);
  ASSERT_TRUE(Connect(server.port));
  const std::string padding(1000, 'x');
  for (int page = 1; page <= 20; ++page) Ask(page, padding);
  Run(1);
  for (int page = 21; page <= 40; ++page) Ask(page, padding);
  Run(1);
  ends = true;
  EXPECT_TRUE(Await([&] { return server.isDone.load(); }));
  // What had reached the other machine is lost with it, and what was just leaving.
  ASSERT_GT(pages.size(), 30u);
  std::vector<int> all = UpTo(40);
  // Page 1 was read on the first line, and the second line must bring an unbroken run up to 40.
  // With 35 pages read, the last 34 are kept and 2 to 6 erased, which leaves 1, 7, 8 ... 40.
  all.erase(all.begin() + 1, all.end() - static_cast<long>(pages.size() - 1));
  EXPECT_EQ(pages, all) << "once, in order";
}

TEST_F(SocketTest, ASetClockDoesNotEndTheConnection) {
  GateServer server([](GateServer& self) { self.Accept().ReadPage(); });
  ASSERT_TRUE(Connect(server.port));
  // The time of day jumps an hour ahead, which must not count as an hour without a word from the
  // server.
  Clock::UseSteps(Clock::UnixMillis() + 3'600'000);
  Run(1);
  EXPECT_TRUE(SocketClient::Instance().IsConnected());
  // Lets the handler's ReadPage return, so that the server can finish.
  Ask(1);
}

TEST_F(SocketTest, ABadLengthEndsTheConnection) {
  GateServer server([](GateServer& self) {
    auto line = self.Accept();
    // As a length these four bytes mean 2,147,483,647, which must not be waited for. The space
    // after them matters: a letter from a to f there would be read as part of the last escape.
    line.Write(GateServer::Frame(wire::WrapReply(Page(1))) + "\x7f\xff\xff\xff and more");
    // The -1 shows that the client itself closed the line; it then comes back for page 2.
    EXPECT_EQ(line.ReadPage(), -1);
    self.Accept().Write(Page(2));
  });
  ASSERT_TRUE(Connect(server.port));
  EXPECT_TRUE(Await([&] { return heard.size() == 2; }));
  EXPECT_EQ(heard, UpTo(2));
}

TEST_F(SocketTest, EightSecondsWithoutNetwork) {
  std::vector<int> pages, ids;
  GateServer server([&](GateServer& self) {
    {
      // Switching the network off does not cut this line: page 1 still arrives. The connection is
      // lost when the block ends and the line closes, and only then does the missing network keep
      // the client from returning.
      auto line = self.Accept();
      pages.push_back(line.ReadPage());
    }
    auto line = self.Accept();
    for (int i = 0; i < 3; ++i) pages.push_back(line.ReadPage());
    ids = line.ids;
  });
  ASSERT_TRUE(Connect(server.port));
  Web::SetNetwork(false);
  Ask(1);
  ASSERT_TRUE(Await([] { return !SocketClient::Instance().IsConnected(); }));
  // Pages 2 and 3 are asked for while there is no connection. They have to wait and go out before
  // page 4, in the order asked.
  Ask(2);
  Run(7);
  Ask(3);
  Run(1);
  Web::SetNetwork(true);
  Run(2);
  Ask(4);
  EXPECT_TRUE(Await([&] { return server.isDone.load(); }));
  EXPECT_EQ(pages, UpTo(4));
  EXPECT_EQ(std::ranges::count(ids, wire::SYSTEM_HEART), 1) << "heartbeats don't pile up";
  // An empty answer from CloseTip means that no message was open, so eight seconds offline pass
  // without one.
  EXPECT_EQ(CloseTip(), "");
}

TEST_F(SocketTest, TheAlertGoesWhenTheNetworkIsBack) {
  std::atomic<int> last = 0;
  GateServer server([&](GateServer& self) {
    {
      self.Accept().ReadPage();
    }
    last = self.Accept().ReadPage();
  });
  ASSERT_TRUE(Connect(server.port));
  int refreshed = 0;
  EternalGameObject::Instance().onApplicationFocusListener.Add(&Stage::Lasting(),
                                                               [&](bool) { ++refreshed; });
  Web::SetNetwork(false);
  Ask(1);
  ASSERT_TRUE(Await([] { return !SocketClient::Instance().IsConnected(); }));
  // Long enough for the client to give up and show the alert, which stays open because nobody
  // closes it.
  Run(60);
  EXPECT_FALSE(SocketClient::GetSocketClient());
  EXPECT_TRUE(TipManager::IsUserAsked());
  Web::SetNetwork(true);
  // Nobody taps anything here: the client has to notice the network, connect and take its own
  // alert away.
  Run(4);
  EXPECT_TRUE(Await([&] { return refreshed == 1; }));
  EXPECT_FALSE(TipManager::IsUserAsked());
  Ask(2);
  EXPECT_TRUE(Await([&] { return last == 2; }));
  EXPECT_EQ(returns, 0) << "the open page stays";
}

TEST_F(SocketTest, TheAlertGoesWhenTheServerIsMended) {
  std::atomic<int> last = 0;
  GateServer server([&](GateServer& self) {
    {
      self.Accept().ReadPage();
    }
    last = self.Accept().ReadPage();
  });
  ASSERT_TRUE(Connect(server.port));
  backend->SetMaintenance("Back soon");
  Ask(1);
  ASSERT_TRUE(Await([] { return TipManager::IsUserAsked(); }));
  const int before = backend->TimesAsked("/serverStatus/server/status");
  // The seven waits add up to 213 seconds, and an eighth question would come at 273, so 220 lies
  // clearly between the two.
  Run(220);
  EXPECT_EQ(backend->TimesAsked("/serverStatus/server/status") - before, 7)
      << "after 3, 6, 12, 24, 48, 60 and 60 seconds";
  backend->SetMaintenance({});
  // The next question is due about 53 seconds after the last run ended, so 60 seconds are enough
  // to learn that maintenance is over.
  Run(60);
  EXPECT_FALSE(TipManager::IsUserAsked());
  Ask(2);
  EXPECT_TRUE(Await([&] { return last == 2; }));
  EXPECT_EQ(returns, 0) << "the open page stays";
}

// The line doesn't break there: it only says nothing.
TEST_F(SocketTest, AMinuteInATunnel) {
  std::atomic<bool> ends = false;
  std::atomic<int> last = 0;
  GateServer server(
      [&](GateServer& self) {
        // Held until the handler ends but never read, so the client gets neither data nor a
        // hang-up from it.
        const auto silent = self.Accept();
        // The client opens this second line by itself once the network is back. Page 21 arriving
        // here proves that it left the silent one.
        auto line = self.Accept();
        while (last >= 0 && last != 21) last = line.ReadPage();
        while (!ends) ::poll(nullptr, 0, 1);
      },
      4096);
  ASSERT_TRUE(Connect(server.port));
  const std::string padding(1000, 'x');
  for (int page = 1; page <= 20; ++page) Ask(page, padding);
  ::poll(nullptr, 0, 600);  // until the line counts as silent
  Web::SetNetwork(false);
  Run(60);
  // Without a network, silence says nothing about the server, so the connection is kept and no
  // message is shown.
  EXPECT_TRUE(SocketClient::Instance().IsConnected());
  EXPECT_EQ(CloseTip(), "");
  Web::SetNetwork(true);
  Run(10);
  Ask(21);
  EXPECT_TRUE(Await([&] { return last == 21; }));
  EXPECT_EQ(CloseTip(), "");
  EXPECT_EQ(returns, 0);
  ends = true;
}

TEST_F(SocketTest, WhoPlaysIsLeftAlone) {
  std::vector<int> pages;
  GateServer server([&](GateServer& self) {
    {
      self.Accept().ReadPage();
    }
    auto line = self.Accept();
    for (int i = 0; i < 2; ++i) pages.push_back(line.ReadPage());
  });
  ASSERT_TRUE(Connect(server.port));
  // With a busy user the client may not show a message, however long the trouble lasts.
  MessageProcessor::isUserBusy = [] { return true; };
  Web::SetNetwork(false);
  Ask(1);
  ASSERT_TRUE(Await([] { return !SocketClient::Instance().IsConnected(); }));
  // This request has to outlast a minute offline, six failed status answers and ten minutes of
  // maintenance; it is then the first page on the second line.
  Ask(2);
  Run(60);
  EXPECT_EQ(CloseTip(), "");
  backend->Misbehave(
      {.what = backend::Trouble::Error, .at = "server/status", .times = 6, .code = 502});
  backend->SetMaintenance("Back soon");
  Web::SetNetwork(true);
  Run(600);
  const int asked = backend->TimesAsked("/serverStatus/server/status");
  // Between 31 and 49 questions in about ten minutes is one every 12 to 19 seconds or so: often
  // enough to be back soon, but without crowding the server.
  EXPECT_GT(asked, 30);
  EXPECT_LT(asked, 50) << "all phones ask";
  backend->SetMaintenance({});
  Run(15);
  Ask(3);
  EXPECT_TRUE(Await([&] { return server.isDone.load(); }));
  EXPECT_EQ(pages, (std::vector<int>{2, 3}));
  EXPECT_EQ(CloseTip(), "");
  // The hook belongs to the class and not to this test's objects, so it is emptied for the tests
  // that follow.
  MessageProcessor::isUserBusy = {};
}

TEST_F(SocketTest, WaysToTheLoginPage) {
  // Makes a connection, starts the given trouble and waits for the loss. The server is local to
  // this lambda, so nobody listens on its port any more when it returns, and the client cannot
  // simply reconnect.
  const auto loseConnection = [this](std::function<void()> trouble) {
    GateServer server([](GateServer& self) { self.Accept().ReadPage(); });
    ASSERT_TRUE(Connect(server.port));
    trouble();
    Ask(1);
    ASSERT_TRUE(Await([] { return !SocketClient::Instance().IsConnected(); }));
  };
  loseConnection([] { Web::SetNetwork(false); });
  Run(8.5);
  EXPECT_EQ(CloseTip(), "");
  // After 8.5 seconds there was no message yet; after 30 in all the client has given up. It still
  // stays on its page until the user closes the message, and only then does returns rise.
  Run(21.5);
  EXPECT_FALSE(SocketClient::GetSocketClient());
  EXPECT_EQ(returns, 0);
  EXPECT_EQ(CloseTip(), "100100027.goesOn");
  EXPECT_EQ(returns, 1);
  Web::SetNetwork(true);

  // A message that takes the place of the first keeps nobody offline.
  loseConnection([this] { backend->SetMaintenance("Back soon"); });
  EXPECT_TRUE(Await([] { return !SocketClient::GetSocketClient(); }));
  TipManager::OpenTip(TipType::AlertTip, "another");
  // While "another" is open the user stays where he is. Closing it leads to the login page, just
  // as closing the first message would have.
  Run(1);
  EXPECT_EQ(returns, 1);
  EXPECT_EQ(CloseTip(), "another");
  Run(0.1);
  EXPECT_EQ(returns, 2);
  backend->SetMaintenance({});

  const auto breakStatus = [this](int times) {
    backend->Misbehave(
        {.what = backend::Trouble::Error, .at = "server/status", .times = times, .code = 502});
  };
  // Two failed status answers in a row count as real trouble, in contrast to the single one at the
  // end of this test.
  loseConnection([&] { breakStatus(2); });
  Run(2);
  EXPECT_EQ(CloseTip(), "150500340.goesOn");
  EXPECT_EQ(returns, 3);
  EXPECT_EQ(logouts, 0) << "the login is kept";

  // One trouble of the status server alone is none.
  GateServer server([](GateServer& self) {
    self.Accept().ReadPage();
    self.Accept().ReadPage();
  });
  ASSERT_TRUE(Connect(server.port));
  breakStatus(1);
  Ask(1);
  ASSERT_TRUE(Await([] { return !SocketClient::Instance().IsConnected(); }));
  Run(2);
  EXPECT_TRUE(Await([] { return SocketClient::Instance().IsConnected(); }));
  EXPECT_EQ(CloseTip(), "");
  Ask(2);
}

TEST_F(SocketTest, AServerThatHangsUpAtOnceIsLeftAloneAfterThreeAttempts) {
  std::vector<double> times;
  GateServer server([&](GateServer& self) {
    // Four lines: the first connection and the three attempts after it.
    while (times.size() < 4) {
      const auto line = self.Accept();
      times.push_back(Clock::RealTime());
    }
  });
  ASSERT_TRUE(Connect(server.port));
  EXPECT_TRUE(Await([] {
    // Await by itself lets no time pass on the app's clock, so the condition runs the frames that
    // the pauses between attempts need.
    Stage::Frame(0.02);
    ::poll(nullptr, 0, 1);
    return TipManager::IsUserAsked();
  }));
  ASSERT_TRUE(Await([&] { return server.isDone.load(); }));
  // The first attempt follows at once, the others after five seconds each.
  for (const size_t i : {2, 3}) EXPECT_GE(times[i] - times[i - 1], 5);
  EXPECT_EQ(CloseTip(), "450100056");
  // Closing the message leads to the login page, so the count rises with the line above.
  EXPECT_EQ(returns, 1);
}

// It fails at what an open page asks for on each new connection.
TEST_F(SocketTest, AServerThatAnswersAndHangsUpIsCalledEveryFiveSeconds) {
  constexpr int kCalls = 4;
  GateServer server([](GateServer& self) {
    // Five lines for four calls, since the first one is the connection made by the test. Each
    // brings a page before it closes, so these losses don't add up to a message as those of the
    // test above do.
    for (int i = 0; i <= kCalls; ++i) self.Accept().Write(Page(1));
  });
  int calls = 0;
  EternalGameObject::Instance().onApplicationFocusListener.Add(&Stage::Lasting(),
                                                               [&](bool) { ++calls; });
  ASSERT_TRUE(Connect(server.port));
  for (int call = 1; call <= kCalls; ++call) {
    // No time passes here: the first one comes at once.
    ASSERT_TRUE(Await([&] { return calls == call && SocketClient::Instance().isReconnecting; }));
    // 4.8 seconds are just short of the pause and must bring no call; the 0.4 after them pass the
    // mark of five.
    Run(4.8);
    EXPECT_EQ(calls, call);
    Run(0.4);
  }
  EXPECT_EQ(CloseTip(), "");
}

// Its status says that it runs, but it takes nobody.
TEST_F(SocketTest, WhoPlaysTriesLessAndLessOften) {
  std::atomic<int> taken = 0;
  std::atomic<bool> ends = false;
  GateServer server([&](GateServer& self) {
    for (; !ends; ++taken) self.Accept();
  });
  MessageProcessor::isUserBusy = [] { return true; };
  ASSERT_TRUE(Connect(server.port));
  Run(600);
  EXPECT_EQ(CloseTip(), "");
  EXPECT_GT(taken, 20);
  // A steady pause of five seconds would make about 120 connections in these ten minutes. Fewer
  // than 55 shows that the pauses grow, and more than 20 that the client doesn't give up.
  EXPECT_LT(taken, 55);
  ends = true;
}

TEST_F(SocketTest, TheLastWordIsHeardBeforeComingBack) {
  std::atomic<int> taken = 0;
  GateServer server([&](GateServer& self) {
    auto line = self.Accept();
    ++taken;
    for (int page = 1; page <= 3; ++page) line.Write(Page(page));
    // Four messages are written and the line closes at once. As the client handles one a frame, it
    // can know of the hang-up while messages still wait, and it must work through them before it
    // reacts.
    line.Write(wire::KickOffline_S2C());
  });
  ASSERT_TRUE(Connect(server.port));
  EXPECT_TRUE(Await([&] { return logouts == 1; }));
  Run(3);
  EXPECT_EQ(heard, UpTo(3));
  // After being sent away the client must not connect again.
  EXPECT_FALSE(SocketClient::GetSocketClient());
}

TEST_F(SocketTest, AFirstConnectionThatFailsOnlyReports) {
  int port;
  {
    GateServer server([](GateServer&) {});
    // The server is gone after this block, so its port is one where nobody listens.
    port = server.port;
  }
  EXPECT_FALSE(Connect(port));
  EXPECT_FALSE(Connect(0));
  // Time for a late message or a retry, neither of which may follow a failed first connection.
  Run(20);
  EXPECT_EQ(CloseTip(), "");
  EXPECT_EQ(logouts, 0);
}

TEST_F(SocketTest, WhileTheAppSleeps) {
  std::vector<int> pages;
  GateServer server([&](GateServer& self) {
    // Keeps each line open after its loop is left. Otherwise going on to the next connection would
    // close the line and tell the client what a sleeping device can't hear.
    std::vector<GateServer::Line> lines;
    for (int connection = 0; connection < 3; ++connection) {
      auto& line = lines.emplace_back(self.Accept());
      for (int page = line.ReadPage(); page >= 0; page = line.ReadPage()) {
        pages.push_back(page);
        if (page == 4) return;
        if (page == 3) break;  // nothing reaches a device that sleeps, not even the end
      }
    }
  });
  EternalGameObject::Instance();
  ASSERT_TRUE(Connect(server.port));
  Stage::TellFocus(false);
  Ask(1);
  // 19 seconds in the background keep the connection and 21 end it, so the limit lies between
  // these two.
  Run(19);
  EXPECT_TRUE(SocketClient::Instance().IsConnected());
  Stage::TellFocus(true);
  Ask(2);
  Run(1);
  Stage::TellFocus(false);
  Run(21);
  EXPECT_FALSE(SocketClient::Instance().IsConnected());
  // Asked without a connection; page 3 goes out on the second line, once the focus is back.
  Ask(3);
  Stage::TellFocus(true);
  EXPECT_TRUE(Await([] { return SocketClient::Instance().IsConnected(); }));
  Stage::TellFocus(false);
  Clock::Advance(21);  // the whole device sleeps: no frame, no timer
  Stage::TellFocus(true);
  // The second line looks open but is no longer read. Page 4 arrives only if the client counts the
  // time asleep and opens a third line before sending.
  Ask(4);
  EXPECT_TRUE(Await([&] { return server.isDone.load(); }));
  EXPECT_EQ(pages, UpTo(4));
}

TEST_F(SocketTest, AServerThatNeverPausesHearsRequests) {
  bool isHeard = false;
  GateServer server([&](GateServer& self) {
    auto line = self.Accept();
    std::string pushes;
    while (pushes.size() < 100'000) pushes += GateServer::Frame(wire::WrapReply(Page(1)));
    // Up to 3000 writes of about 100 kB each, stopped as soon as a request arrives. A client that
    // kept reading for as long as there is input would never get to send.
    for (int i = 0; i < 3000 && !isHeard; ++i) {
      line.Write(pushes);
      isHeard = line.HasInput();
    }
  });
  ASSERT_TRUE(Connect(server.port));
  EXPECT_TRUE(Await([&] { return !heard.empty(); }));
  Ask(1);
  EXPECT_TRUE(Await([&] { return server.isDone.load(); }));
  EXPECT_TRUE(isHeard);
}

TEST_F(SocketTest, TenThousandRequests) {
  constexpr int kCount = 10'000;
  GateServer server([](GateServer& self) {
    auto line = self.Accept();
    // Each reply repeats the number of its request, so the comparison with heard covers the order
    // as well as the count.
    for (int i = 0; i < kCount; ++i) line.Write(Page(line.ReadPage()));
    line.ReadPage();
  });
  ASSERT_TRUE(Connect(server.port));
  const auto seconds = [](clockid_t clock) {
    timespec time;
    ::clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
  };
  const std::string padding(168, 'x');
  const double begun = seconds(CLOCK_MONOTONIC);
  // Starts at minus the processor time used so far; adding the later reading leaves the time spent
  // on asking.
  double busy = -seconds(CLOCK_THREAD_CPUTIME_ID);
  for (int page = 1; page <= kCount; ++page) Ask(page, padding);
  busy += seconds(CLOCK_THREAD_CPUTIME_ID);
  // Frames without a reply are those of a still app.
  while (heard.size() < kCount && seconds(CLOCK_MONOTONIC) < begun + 60) {
    const size_t before = heard.size();
    const double frame = seconds(CLOCK_THREAD_CPUTIME_ID);
    Stage::Frame(0);
    // Only frames that brought a reply are added, so waiting for the server doesn't count as work.
    if (heard.size() > before) busy += seconds(CLOCK_THREAD_CPUTIME_ID) - frame;
  }
  std::printf("%d requests of 200 bytes answered in %.2f s; %.1f us of the main thread for each\n",
              kCount, seconds(CLOCK_MONOTONIC) - begun, busy / kCount * 1e6);
  // The handler still waits in its last ReadPage; closing the socket lets it return.
  SocketClient::Instance().DestroySocket();
  EXPECT_EQ(heard, UpTo(kCount));
}

}  // namespace
