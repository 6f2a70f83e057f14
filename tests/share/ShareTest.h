/*
 * Gives sharing tests a page and a live local connection. SetUp swaps the template source, opens
 * the page from it and connects last; tests then make the server misbehave and read the outcome
 * through the helpers.
 */
#pragma once
#include "engine/template/Assets.h"
#include "foundation/BundleManager.h"
#include "foundation/MultilingualManager.h"
#include "net/LoginSession.h"
#include "net/SocketClient.h"
#include "tests/net/AppTest.h"
#include "ui/NodeManager.h"
#include "ui/PageManager.h"
#include "ui/TipItem.h"

// An empty page, connected to the back end.
class ShareTest : public AppTest {
 protected:
  void SetUp() override {
    AppTest::SetUp();
    Settings::Set("shareServer", "https://share");
    BundleManager::Instance().LoadFace();
    const auto packed = Assets::Current().templateSource;
    // The former source is captured by value because this assignment replaces it; paths other than
    // TestPage still go there.
    Assets::Current().templateSource = [packed](std::string_view path) {
      return path == "UIResources/Page/TestPage"
                 ? "<Page><Image name='ground' style='page'/></Page>"
                 : packed(path);
    };
    PageManager::Instance().OpenPage("TestPage");
    Connect();
  }
  void TearDown() override {
    AppTest::TearDown();
    // The flag is static and would carry over into the next test.
    LoginSession::logining = false;
  }

  void Connect() {
    // Stays at -1 until the callback makes it 0 or 1, so a refusal ends the wait too.
    int connected = -1;
    SocketClient::Instance().Init(
        "127.0.0.1", server->SocketPort(),
        Bind(&Stage::Lasting(), [&connected](bool good) { connected = good; }));
    ASSERT_TRUE(RunUntil([&] { return connected >= 0; }) && connected);
  }
  // The id among these whose text the open tip shows.
  static std::string Tip(std::initializer_list<const char*> ids) {
    const TipItem* tip = TipManager::GetCurrentShowTip();
    for (const char* id : ids)
      if (tip && tip->describeTxt->GetText() == MultilingualManager::GetTextDescribeFromId(id))
        return id;
    // A tip that matches no id yields its text, so a failed comparison shows what stood there.
    return tip ? tip->describeTxt->GetText() : "";
  }
  int Asked(wire::ProtoId id) const { return server->TimesAsked(std::to_string(id)); }
  void StorageFails() {
    server->Misbehave({.what = backend::Trouble::Error, .at = "storage", .times = 0, .code = 500});
  }
};
