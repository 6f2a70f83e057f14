#pragma once
#include <memory>

#include "backend/Backend.h"
#include "engine/input/Pointer.h"
#include "engine/template/Assets.h"
#include "engine/template/Template.h"
#include "foundation/BundleManager.h"
#include "foundation/EternalGameObject.h"
#include "foundation/MultilingualManager.h"
#include "foundation/device/ScriptedDevice.h"
#include "net/LoginSession.h"
#include "net/SocketClient.h"
#include "tests/foundation/FoundationTest.h"
#include "ui/NodeManager.h"
#include "ui/PageManager.h"
#include "ui/TipItem.h"

// A page with the real bundles, a scripted device, and a connection to the back end in this
// process.
class ShareTest : public FoundationTest {
 protected:
  void SetUp() override {
    FoundationTest::SetUp();
    Settings::Set("packagedFolder", Files::PackagedFolder());
    server = std::make_unique<backend::Backend>(backend::Backend::Options{.dataFolder = folder});
    Settings::Add(JsonData::Parse(server->Settings()));
    Settings::Set("shareServer", "https://share");
    device = &ScriptedDevice::Use();
    Stage::Outside().jobs = Services::Frame;
    Stage::Outside().input = Pointers::Dispatch;
    EternalGameObject::isDebugLog = false;
    BundleManager::Instance().LoadFace();
    const auto packed = Assets::Current().templateSource;
    Assets::Current().templateSource = [packed](std::string_view path) {
      return path == "UIResources/Page/TestPage"
                 ? "<Page><Image name='ground' style='page'/></Page>"
                 : packed(path);
    };
    PageManager::Instance().OpenPage("TestPage");
    int connected = -1;
    SocketClient::Instance().Init(
        "127.0.0.1", server->SocketPort(),
        Bind(&Stage::Lasting(), [&connected](bool good) { connected = good; }));
    ASSERT_TRUE(RunUntil([&] { return connected >= 0; }) && connected);
  }
  void TearDown() override {
    FoundationTest::TearDown();
    Template::ForgetAll();
    Pointers::Reset();
    Device::Use(nullptr);
    LoginSession::logining = false;
  }

  static void Pass(double seconds) { Run(seconds, 0.02); }
  // Of the open panel.
  static SceneObject& Part(const char* name) {
    SceneObject* part = NodeManager::GetLastNode(true)->Host().FindBelow(name);
    if (!part) throw std::runtime_error(std::string("there is no ") + name);
    return *part;
  }
  static void Tap(const char* name) {
    const Vec2 at = Part(name).WorldRect().Center();
    Pointers::Down(0, at);
    Pass(0.02);
    Pointers::Up(0, at);
    Pass(0.02);
  }
  // The id among these whose text the open tip shows.
  static std::string Tip(std::initializer_list<const char*> ids) {
    const TipItem* tip = TipManager::GetCurrentShowTip();
    for (const char* id : ids)
      if (tip && tip->describeTxt->GetText() == MultilingualManager::GetTextDescribeFromId(id))
        return id;
    return tip ? tip->describeTxt->GetText() : "";
  }
  int Asked(wire::ProtoId id) const { return server->TimesAsked(std::to_string(id)); }
  void StorageFails() {
    server->Misbehave({.what = backend::Trouble::Error, .at = "storage", .times = 0, .code = 500});
  }

  std::unique_ptr<backend::Backend> server;
  ScriptedDevice* device = nullptr;
};
