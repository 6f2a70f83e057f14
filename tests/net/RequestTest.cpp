/*
 * Checks how replies find the request they belong to, and what becomes of requests that get no
 * reply. A GateServer plays the other end on its own thread, reading pages and writing answers,
 * while AskingPanel asks, notes what it hears and keeps its button waiting. Replies carry no
 * reference to a request, so their order on the line is what counts, and much here depends on what
 * is sent before what. A request waits ten seconds; Run lets that time pass, and Await runs until
 * something has happened. With UntilAnswered a request is repeated instead of reporting silence.
 */
#include "backend/Backend.h"
#include "tests/net/NetTest.h"
#include "ui/WaitingButton.h"

namespace {

class AskingPanel : public Component {
  COMPONENT(AskingPanel, Component)
 public:
  std::string heard;
  void Ask(int page) {
    wire::RankList_C2S request;
    request.set_page(page);
    // The button can't be pressed until the request is over, whether by a reply, a refusal or
    // silence.
    button->WaitFor(
        Request<wire::RankList_S2C>(this, request, &AskingPanel::OnList, &AskingPanel::OnNone));
  }
  // Hears "question=answer".
  Pending AskPaired(int page) {
    wire::RankList_C2S request;
    request.set_page(page);
    // Keeps the page that was asked for, so a reply given to the wrong request shows as "1=2", for
    // example.
    const auto paired = [this, page](const wire::RankList_S2C& list) {
      heard += std::to_string(page) + "=" + std::to_string(list.rank_id()) + " ";
    };
    return Request<wire::RankList_S2C>(this, request, paired, &AskingPanel::OnNone);
  }
  void OnList(const wire::RankList_S2C& list) { heard += std::to_string(list.rank_id()) + " "; }
  void OnNone(const wire::CommonResult_S2C* refusal) {
    // Null means that no answer came in time; otherwise the refusal carries the reason.
    heard += refusal ? wire::ErrorCode_Name(refusal->code()) + " " : "silence ";
  }
  // Runs while the panel is being added, so the button is there before the first Ask.
  void OnWake() override { button = SceneObject::Create("btn", &Host())->Add<WaitingButton>(); }
  Ref<WaitingButton> button;
};
EXPOSE(AskingPanel)

class RequestTest : public NetTest {
 protected:
  static AskingPanel& Open() {
    return *SceneObject::Create("AskingPanel", &Stage::Pages())->Add<AskingPanel>();
  }
  static wire::RankList_S2C Page(int page) {
    wire::RankList_S2C list;
    list.set_rank_id(page);
    return list;
  }
};

TEST_F(RequestTest, EachReplyGoesToTheOneWhoHasAskedForIt) {
  GateServer server([](GateServer& self) {
    auto line = self.Accept();
    // Answers in the order of asking, with the page as the only mark of who should hear it.
    for (int i = 0; i < 3; ++i) line.Write(Page(line.ReadPage()));
    line.Write(Page(9));  // by itself
    line.ReadPage();
  });
  ASSERT_TRUE(Connect(server.port));
  std::string pushed;
  Listen<wire::RankList_S2C>(&Stage::Lasting(), [&](const wire::RankList_S2C& list) {
    pushed += std::to_string(list.rank_id()) + " ";
  });
  AskingPanel &closed = Open(), &first = Open(), &second = Open();
  closed.Ask(1);
  // Its request is on the way all the same. The answer must be used up silently, neither passed on
  // to second nor taken for a pushed list.
  closed.Host().Destroy();
  second.Ask(2);
  first.Ask(3);
  EXPECT_FALSE(first.button->IsInteractable());
  EXPECT_TRUE(Await([&] { return !pushed.empty(); }));
  // The general listener hears the 9 alone; the three answers stay with their requests.
  EXPECT_EQ(second.heard + "|" + first.heard + "|" + pushed, "2 |3 |9 ");
  EXPECT_TRUE(first.button->IsInteractable());
  // Ends the server's last ReadPage, so that its thread can be joined without delay.
  Ask(0);
}

// Replies come in the order of the line and say nothing of what was asked.
TEST_F(RequestTest, EachAnswerFindsItsQuestion) {
  wire::SystemError_S2C error;
  error.set_code(wire::ERROR_PARAM);
  const auto frame = [](const auto& reply) { return GateServer::Frame(wire::WrapReply(reply)); };
  // The reply to a heartbeat, an envelope with nothing but its id.
  wire::Msg_S2C heart;
  heart.set_proto_id(wire::SYSTEM_HEART);
  const struct {
    const char* what;
    std::function<void(AskingPanel&)> ask;
    std::string answers, heard;
  } cases[] = {
      {"late, after another question",
       [](AskingPanel& panel) {
         panel.AskPaired(1);
         // Goes past the ten seconds, which is where "silence" comes from. The late answer must
         // still go to question 1 and not to question 2.
         Run(10.2);
         panel.AskPaired(2);
       },
       frame(Page(1)) + frame(Page(2)), "silence 1=1 2=2 "},
      {"late, after the same question",
       [](AskingPanel& panel) {
         panel.AskPaired(1);
         Run(10.2);
         // The same question again: the first answer serves it, and the second one has nothing new
         // to tell.
         panel.AskPaired(1);
       },
       frame(Page(1)) + frame(Page(1)), "silence 1=1 "},
      {"lost, as a later answer shows",
       [](AskingPanel& panel) {
         panel.AskPaired(1);
         // Time enough for heartbeats after the question. Their replies come before any page, so
         // answer 1 counts as lost and the page belongs to question 2.
         Run(10.2);
         panel.AskPaired(2);
       },
       GateServer::Frame(heart) + GateServer::Frame(heart) + frame(Page(2)), "silence 2=2 "},
      {"behind one that was only sent",
       [](AskingPanel& panel) {
         // Nobody waits for this reply, yet it has its place in the order; otherwise page 7 would
         // be taken for the answer to 1.
         Ask(7);
         panel.AskPaired(1);
       },
       frame(Page(7)) + frame(Page(1)), "1=1 "},
      {"an error over something else",
       [](AskingPanel& panel) {
         // The error names no request, so the panel hears it although it was about the track. The
         // real answer must still reach the panel afterwards.
         MessageProcessor::Send(wire::PlayerTrack_C2S());
         panel.AskPaired(1);
       },
       frame(error) + frame(Page(1)), "ERROR_PARAM 1=1 "},
      {"something else is wanted by now",
       [](AskingPanel& panel) {
         // A dropped request is no longer heard but keeps its place, so page 1 isn't mistaken for
         // the answer to 2.
         panel.AskPaired(1).Drop();
         panel.AskPaired(2);
       },
       frame(Page(1)) + frame(Page(2)), "2=2 "},
  };
  for (const auto& each : cases) {
    // Holds the answers back until the questions have been asked, so that the late ones really are
    // late.
    std::atomic<bool> isAsked = false;
    GateServer server([&](GateServer& self) {
      auto line = self.Accept();
      while (!isAsked) ::poll(nullptr, 0, 1);
      line.Write(each.answers);
      while (line.ReadPage() >= 0) continue;
    });
    ASSERT_TRUE(Connect(server.port));
    AskingPanel& panel = Open();
    each.ask(panel);
    isAsked = true;
    EXPECT_TRUE(Await([&] { return panel.heard == each.heard; }))
        << each.what << ": " << panel.heard;
    // Leaves time for a surplus answer to be heard by mistake.
    Run(0.2);
    EXPECT_EQ(panel.heard, each.heard) << each.what;
    panel.Host().Destroy();
    // Ends the server's reading loop; the destructor at the end of this round waits for its
    // thread.
    SocketClient::Instance().DestroySocket();
  }
}

TEST_F(RequestTest, RefusalsAndSilenceFreeTheButton) {
  std::atomic<int> step = 0;
  GateServer server([&](GateServer& self) {
    auto line = self.Accept();
    wire::CommonResult_S2C result;
    result.set_proto_id(wire::GET_BRAIN_VALUE_C2S);
    result.set_result(false);
    result.set_code(wire::ERROR_PARAM);
    line.ReadPage();
    // A shared result names its request, so this one must pass the panel by. Only the next one,
    // for RANK_LIST_C2S, frees the button.
    line.Write(result);  // of another request
    result.set_proto_id(wire::RANK_LIST_C2S);
    line.Write(result);
    line.ReadPage();
    wire::SystemError_S2C error;
    error.set_code(wire::ERROR_SERVER);
    // A system error names no request and falls to the one that is waiting.
    line.Write(error);
    // The third one is answered late, and again when it is asked for once more.
    line.ReadPage();
    while (step < 1) ::poll(nullptr, 0, 1);
    wire::Msg_S2C heart;
    heart.set_proto_id(wire::SYSTEM_HEART);
    line.Write(GateServer::Frame(heart));  // a real server needn't keep the order
    line.Write(Page(3));
    line.ReadPage();
    line.Write(Page(4));
    line.Write(Page(4));
    line.ReadPage();
  });
  ASSERT_TRUE(Connect(server.port));
  AskingPanel& panel = Open();
  panel.Ask(1);
  EXPECT_TRUE(Await([&] { return panel.button->IsInteractable(); }));
  panel.Ask(2);
  EXPECT_TRUE(Await([&] { return panel.button->IsInteractable(); }));
  EXPECT_EQ(panel.heard, "ERROR_PARAM ERROR_SERVER ");

  panel.heard.clear();
  panel.Ask(3);
  // Together with the 0.4 seconds below this brackets the limit: still waiting at 9.8, given up at
  // 10.2.
  Run(9.8);
  EXPECT_FALSE(panel.button->IsInteractable());
  EXPECT_EQ(panel.heard, "");
  Run(0.4);
  EXPECT_TRUE(panel.button->IsInteractable());
  EXPECT_EQ(panel.heard, "silence ");
  // Only now may the server answer page 3, after the silence was reported. The answer is heard
  // nonetheless.
  step = 1;
  EXPECT_TRUE(Await([&] { return panel.heard == "silence 3 "; })) << panel.heard;
  panel.Ask(4);
  EXPECT_TRUE(Await([&] { return panel.heard == "silence 3 4 "; })) << panel.heard;
  Ask(0);
  // Both copies of page 4 are written before the script ends, so the wait that follows is enough
  // to show a second hearing.
  EXPECT_TRUE(Await([&] { return server.isDone.load(); }));
  Run(1);
  EXPECT_EQ(panel.heard, "silence 3 4 ") << "once";
}

TEST_F(RequestTest, WhatAPageShowsIsAskedForUntilThereIsAnAnswer) {
  std::vector<int> pages;
  GateServer server([&](GateServer& self) {
    auto line = self.Accept();
    // Reads page 1 twice, since the first request gets no answer in time and is repeated.
    pages = {line.ReadPage(), line.ReadPage()};
    for (int i = 0; i < 2; ++i) line.Write(Page(5));  // both late; the second one says nothing new
    pages.push_back(line.ReadPage());
    wire::CommonResult_S2C refusal;
    refusal.set_proto_id(wire::RANK_LIST_C2S);
    refusal.set_result(false);
    refusal.set_code(wire::ERROR_PARAM);
    line.Write(refusal);
    pages.push_back(line.ReadPage());
  });
  ASSERT_TRUE(Connect(server.port));
  AskingPanel &panel = Open(), &closed = Open();
  const auto ask = [](AskingPanel& each, int page) {
    wire::RankList_C2S request;
    request.set_page(page);
    // UntilAnswered stands where the handler for refusals and silence would be.
    return Request<wire::RankList_S2C>(&each, request, &AskingPanel::OnList, UntilAnswered());
  };
  (void)ask(panel, 1);
  Run(10.5);
  EXPECT_TRUE(Await([&] { return panel.heard == "5 "; })) << panel.heard;
  // The refusal takes as long as it takes; only then does time pass.
  const Pending refused = ask(panel, 2);
  // A refusal is an answer, too, and ends the repeating.
  EXPECT_TRUE(Await([&] { return refused.IsOver(); }));
  Run(10.5);
  (void)ask(closed, 3);
  closed.Host().Destroy();
  Run(10.5);
  EXPECT_TRUE(Await([&] { return server.isDone.load(); }));
  // A repeat of page 2 would have been read before page 3 and taken its place in the list.
  EXPECT_EQ(pages, (std::vector<int>{1, 1, 2, 3})) << "neither after a refusal nor for nobody";
}

TEST_F(RequestTest, WhoAsksAgainTakesAnErrorOfTheServerForSilence) {
  GateServer server([&](GateServer& self) {
    auto line = self.Accept();
    wire::SystemError_S2C error;
    error.set_code(wire::ERROR_SERVER);
    for (int i = 0; i < 3; ++i) {
      // The errors meet pages 1, 2 and 3 in this order; the first two belong to requests that are
      // repeated.
      line.ReadPage();
      line.Write(error);  // the last one belongs to the other page, which hears of it
    }
    for (int i = 0; i < 2; ++i) line.Write(Page(line.ReadPage()));
  });
  ASSERT_TRUE(Connect(server.port));
  AskingPanel &page = Open(), &other = Open();
  Pending answer;
  for (const int number : {1, 2}) {
    wire::RankList_C2S request;
    request.set_page(number);
    // Replacing the first Pending doesn't drop its request: page 1 is still heard at the end.
    answer = Request<wire::RankList_S2C>(&page, request, &AskingPanel::OnList, UntilAnswered());
  }
  other.Ask(3);
  EXPECT_TRUE(Await([&] { return !other.heard.empty(); }));
  EXPECT_EQ(other.heard, "ERROR_SERVER ");
  EXPECT_FALSE(answer.IsOver());
  // The repeats go out only after the usual wait, not right after the error.
  Run(10.2);
  EXPECT_TRUE(Await([&] { return page.heard == "1 2 "; })) << page.heard;
}

TEST_F(RequestTest, WhoSignsInNextHearsNothingOfEarlierRequests) {
  GateServer server([](GateServer& self) {
    auto line = self.Accept();
    while (line.ReadPage() >= 0) continue;
  });
  ASSERT_TRUE(Connect(server.port));
  AskingPanel& lasting = Open();
  // The same user learns of the silence; after a change to user 2 the panel hears nothing, but its
  // button is freed in both rounds.
  for (const auto& [next, heard] : {std::pair("1", "silence "), std::pair("2", "")}) {
    LoginSession::userId = "1";
    lasting.heard.clear();
    lasting.Ask(1);
    LoginSession::userId = next;
    Run(10.5);
    EXPECT_EQ(lasting.heard, heard) << next;
    EXPECT_TRUE(lasting.button->IsInteractable());
  }
  LoginSession::userId.clear();
  SocketClient::Instance().DestroySocket();
}

// Without a network the client is given up. Whoever signs in next may be somebody else, or have
// used another device since a logout.
TEST_F(RequestTest, WhatAPageShowsOutlivesTheClientButNotTheLogout) {
  // Who signs in next, whether there was a logout, the first page the server then reads, and what
  // the panel hears.
  for (const auto& [next, isLogout, first, heard] :
       {std::tuple("1", false, 1, "1 "), {"2", false, 9, ""}, {"1", true, 9, ""}}) {
    std::atomic<int> asked = 0;
    GateServer server([&](GateServer& self) {
      // The first connection is given up by the test; the requests are read from the second.
      auto lost = self.Accept(), line = self.Accept();
      asked = line.ReadPage();
      line.Write(Page(asked));
      while (line.ReadPage() >= 0) continue;
    });
    LoginSession::userId = "1";
    ASSERT_TRUE(Connect(server.port));
    AskingPanel& lasting = Open();
    wire::RankList_C2S request;
    request.set_page(1);
    const Pending answer =
        Request<wire::RankList_S2C>(&lasting, request, &AskingPanel::OnList, UntilAnswered());
    SocketClient::Instance().DestroySocket();
    Run(30);
    EXPECT_FALSE(answer.IsOver());
    LoginSession::userId.clear();  // not known before the connection stands
    LoginSession::currentToken = "another";
    // The count kept by LoginSession, not the one of this fixture. It tells a return of user 1
    // from a new login of the same user.
    LoginSession::logouts += isLogout;
    ASSERT_TRUE(Connect(server.port));
    // The line stands but the user is unknown. If the kept request went out now, the server would
    // read 1 in the rounds that expect 9.
    Run(1);
    LoginSession::userId = next;
    Run(0.1);
    // Gives the server something to read where the request was given up; a kept one has gone out
    // before it.
    Ask(9);
    EXPECT_TRUE(Await([&] { return answer.IsOver() && asked; }));
    EXPECT_EQ(asked.load(), first) << next << isLogout;
    EXPECT_EQ(lasting.heard, heard) << next << isLogout;
    SocketClient::Instance().DestroySocket();
  }
  LoginSession::userId.clear();
  LoginSession::currentToken.clear();
}

TEST_F(RequestTest, WhatHasNotGoneOutInTimeIsTakenBack) {
  std::vector<int> pages;
  GateServer server([&](GateServer& self) {
    (void)self.Accept();
    // The first connection was closed as soon as it was accepted, so the pages come over this one.
    auto line = self.Accept();
    for (int i = 0; i < 2; ++i) pages.push_back(line.ReadPage());
  });
  const backend::Backend status({.dataFolder = folder});
  Settings::Set("statusServer", "http://127.0.0.1:" + std::to_string(status.WebPort()));
  EternalGameObject::Instance();
  ASSERT_TRUE(Connect(server.port));
  SocketClient::Instance().CloseSocket();
  AskingPanel& panel = Open();
  // Asked while the socket is closed: this request has a time limit, the bare one after it has
  // none.
  panel.Ask(1);
  Ask(2);  // waits for as long as it takes
  Run(10.5);
  EXPECT_EQ(panel.heard, "silence ");
  Stage::TellFocus(true);
  panel.Ask(3);
  EXPECT_TRUE(Await([&] { return server.isDone.load(); }));
  // Page 1 was reported as silence and must not be sent afterwards, while 2 went out as soon as it
  // could.
  EXPECT_EQ(pages, (std::vector<int>{2, 3}));
}

TEST_F(RequestTest, WhoeverAsksAndPutsTheAppAwayIsAnsweredAfterwards) {
  GateServer server([](GateServer& self) {
    auto line = self.Accept();
    line.Write(Page(line.ReadPage()));
    line.ReadPage();
  });
  EternalGameObject::Instance();
  ASSERT_TRUE(Connect(server.port));
  Stage::TellFocus(false);
  AskingPanel& panel = Open();
  panel.Ask(1);
  // Longer than the ten seconds, but time in the background doesn't count as waiting.
  Run(15);
  EXPECT_EQ(panel.heard, "");
  Stage::TellFocus(true);
  EXPECT_FALSE(panel.button->IsInteractable());
  EXPECT_TRUE(Await([&] { return !panel.heard.empty(); }));
  EXPECT_EQ(panel.heard, "1 ");
  Run(0.1);
  EXPECT_TRUE(panel.button->IsInteractable());
  // The server reads this one and gives no answer. The limit holds again now that the app is back.
  panel.Ask(2);
  Run(10.5);
  EXPECT_EQ(panel.heard, "1 silence ");
}

}  // namespace
