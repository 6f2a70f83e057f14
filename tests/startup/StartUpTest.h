#pragma once
#include <memory>

#include "backend/Backend.h"
#include "engine/input/Pointer.h"
#include "engine/template/Assets.h"
#include "engine/template/Template.h"
#include "foundation/ConstantUtils.h"
#include "foundation/EternalGameObject.h"
#include "foundation/GlobalVariableUtils.h"
#include "foundation/MultilingualManager.h"
#include "foundation/device/ScriptedDevice.h"
#include "startup/StartPage.h"
#include "tests/foundation/FoundationTest.h"
#include "ui/NodeManager.h"
#include "ui/TipItem.h"
#include "ui/UIEvents.h"

// The app from its first frame on, with the real bundles and a back end in this process. The server
// lists what came with the app until a test says otherwise.
class StartUpTest : public FoundationTest {
 protected:
  static constexpr double kFrame = 0.02;

  void SetUp() override {
    FoundationTest::SetUp();
    real = Files::PackagedFolder() + "/";
    Settings::Set("packagedFolder", Files::PackagedFolder());
    served = folder + "/served/";
    Files::Write(served + "Bundle.txt", Files::Read(real + "Bundle.txt").value_or(""));
    server = std::make_unique<backend::Backend>(
        backend::Backend::Options{.dataFolder = folder, .bundleFolder = served});
    Settings::Add(JsonData::Parse(server->Settings()));
    device = &ScriptedDevice::Use();
    Stage::Outside().jobs = Services::Frame;
    Stage::Outside().input = Pointers::Dispatch;
    Preferences::SetInt(ConstantUtils::FirstRunKey, 0);
    EternalGameObject::isDebugLog = false;
    UIEvents::quit.Add(&Stage::Lasting(), [this] { ++quits; });
    StartPage::managers = {{"counted", [this] { ++inits; }}};
  }
  void TearDown() override {
    Hotfix::Unload();
    StartPage::managers.clear();
    Web::SetNetwork(true);
    FoundationTest::TearDown();
    Template::ForgetAll();
    Pointers::Reset();
    Device::Use(nullptr);
  }

  void Begin() {
    BundleManager::Instance();
    // The class of the login page belongs to a later room.
    const auto packagedSource = Assets::Current().templateSource;
    Assets::Current().templateSource = [packagedSource](std::string_view path) {
      const std::string source = packagedSource(path);
      return source.starts_with("<LoginPage") ? "<Page/>" : source;
    };
    StartPage::Connect();
    EternalGameObject::Instance();
    Stage::Frame(0);
  }

  // What the user has in front of them.
  static std::string Seen() {
    if (TipItem* tip = TipManager::GetCurrentShowTip()) {
      const std::string& text = tip->describeTxt->GetText();
      for (const char* id : {"100100023", "100100024", "100100027", "100100030", "100100032",
                             "150500070", "150500080", "150500230"})
        if (text == MultilingualManager::GetTextDescribeFromId(id)) return id;
      return text;
    }
    if (Node* node = NodeManager::GetLastNode(false)) return node->Name();
    Page* page = PageManager::Instance().currentPage.Get();
    if (!page) return "nothing";
    if (auto* start = dynamic_cast<StartPage*>(page))
      return start->updatePnl->IsActive() ? "notice" : "StartPage";
    return page->Name();
  }
  // Until something else than the start page is seen, or nothing comes for a long time.
  static std::string Next(double seconds = 60) {
    for (double time = 0; time < seconds && Seen() == "StartPage"; time += kFrame)
      Stage::Frame(kFrame);
    return Seen();
  }
  static void Pass(double seconds) { Run(seconds, kFrame); }
  static void Tap(const std::string& name, int finger = 0) {
    SceneObject* object = nullptr;
    for (SceneObject* layer : {&Stage::Pages(), &Stage::Tips()})
      if (SceneObject* found = Shown(*layer, name)) object = found;
    ASSERT_TRUE(object) << name;
    const Vec2 at = object->WorldRect().Center();
    Pointers::Down(finger, at);
    Stage::Frame(kFrame);
    Pointers::Up(finger, at);
    Stage::Frame(kFrame);
  }
  static SceneObject* Shown(SceneObject& from, const std::string& name) {
    if (!from.IsActive()) return nullptr;
    if (from.Name() == name) return &from;
    for (SceneObject* child : from.Children())
      if (SceneObject* found = Shown(*child, name)) return found;
    return nullptr;
  }
  int Asked(const std::string& path) const { return server->TimesAsked(path); }

  std::string real, served;
  std::unique_ptr<backend::Backend> server;
  ScriptedDevice* device = nullptr;
  int inits = 0, quits = 0;
};
