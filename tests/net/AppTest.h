#pragma once
#include <memory>

#include "backend/Backend.h"
#include "engine/services/Preferences.h"
#include "engine/services/Services.h"
#include "engine/template/Template.h"
#include "foundation/EternalGameObject.h"
#include "foundation/device/ScriptedDevice.h"
#include "tests/foundation/FoundationTest.h"

// The real bundles, a scripted device, and a back end in this process. The server lists what came
// with the app until a test says otherwise.
class AppTest : public FoundationTest {
 protected:
  void SetUp() override {
    FoundationTest::SetUp();
    real = Files::PackagedFolder() + "/";
    Settings::Set("packagedFolder", Files::PackagedFolder());
    served = folder + "/served/";
    Files::Write(served + "Bundle.txt", Files::Read(real + "Bundle.txt").value_or(""));
    server = std::make_unique<backend::Backend>(
        backend::Backend::Options{.dataFolder = folder, .bundleFolder = served, .seed = 1});
    Settings::Add(JsonData::Parse(server->Settings()));
    device = &ScriptedDevice::Use();
    Stage::Outside().jobs = Services::Frame;
    Stage::Outside().input = Pointers::Dispatch;
    EternalGameObject::isDebugLog = false;
  }
  void TearDown() override {
    FoundationTest::TearDown();
    Template::ForgetAll();
    Pointers::Reset();
    Device::Use(nullptr);
  }

  // As if the user had closed the app and opened it again.
  static void Restart() {
    Stage::Close();
    LogUtils::End();
    Services::Shutdown();
    Preferences::Reload();
    Template::ForgetAll();
    Stage::Open({1080, 1920});
  }

  // The one that can be seen and, of several, the last.
  static void Tap(const std::string& name) {
    SceneObject* object = nullptr;
    for (SceneObject* layer : {&Stage::Pages(), &Stage::Tips()})
      if (SceneObject* found = Shown(*layer, name)) object = found;
    ASSERT_TRUE(object) << name;
    Fingers::Tap(*object);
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
};
