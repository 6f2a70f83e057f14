/*
 * Prepares the stage, the three kinds of tips and the login hooks that tests of server messages
 * share. Connect comes before anything that needs a line to a GateServer; Ask then sends a bare
 * request without waiting for its reply. The hooks only count, so a test sees a logout without one
 * really happening.
 */
#pragma once
#include "foundation/EternalGameObject.h"
#include "net/LoginSession.h"
#include "net/MessageProcessor.h"
#include "net/SocketClient.h"
#include "tests/foundation/FoundationTest.h"
#include "tests/net/GateServer.h"
#include "ui/TipItem.h"

// An open stage with tips, for tests that talk to a server.
class NetTest : public FoundationTest {
 protected:
  void SetUp() override {
    FoundationTest::SetUp();
    for (const TipType type : {TipType::ChooseTip, TipType::AlertTip, TipType::SimpleTip}) {
      // Indexed by the value of the TipType, so the names must keep the order of that enum.
      const char* names[] = {"ChooseTip", "AlertTip", "SimpleTip"};
      auto* object =
          SceneObject::Create(names[static_cast<int>(type)], &TipManager::Instance().Host());
      object->SetActive(false);
      auto* tip = object->Add<TipItem>();
      tip->tipType = type;
      tip->describeTxt = SceneObject::Create("describeTxt", object)->Add<Text>();
    }
    LoginSession::currentToken = "token";
    LoginSession::exitLogin = [this] { ++logouts; };
    LoginSession::signInAgain = [this] { ++returns; };
    MessageProcessor::CommonMessageEventBind();
  }
  void TearDown() override {
    FoundationTest::TearDown();
    // The hooks hold this fixture, which is gone after the test.
    LoginSession::exitLogin = LoginSession::signInAgain = nullptr;
    MessageProcessor::isUserBusy = nullptr;
    Web::SetNetwork(true);
  }

  bool Connect(int port) {
    // Stays -1 until the client reports; then 0 means failure and 1 success.
    int outcome = -1;
    SocketClient::Instance().Init(
        "127.0.0.1", port, Bind(&Stage::Lasting(), [&outcome](bool good) { outcome = good; }));
    return Await([&] { return outcome >= 0; }) && outcome;
  }
  static void Ask(int page, const std::string& padding = {}) {
    wire::RankList_C2S request;
    request.set_page(page);
    // An unknown field makes the request longer, while the server still reads its page as usual.
    if (!padding.empty())
      request.GetReflection()->MutableUnknownFields(&request)->AddLengthDelimited(99, padding);
    MessageProcessor::Send(request);
  }
  // The text of the open tip, whose button is pressed.
  static std::string CloseTip() {
    TipItem* tip = TipManager::GetCurrentShowTip();
    if (!tip) return "";
    const std::string text(tip->describeTxt->GetText());
    // The text is copied first, since closing may bring up the next tip.
    tip->Close(true);
    return text;
  }

  int logouts = 0, returns = 0;
};
