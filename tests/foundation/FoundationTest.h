#pragma once
#include <zip.h>

#include <map>
#include <string>

#include "engine/Engine.h"
#include "engine/services/Web.h"
#include "foundation/LogUtils.h"
#include "foundation/Notice.h"
#include "foundation/Settings.h"
#include "tests/engine/StageTest.h"
#include "tests/engine/services/TempData.h"

// An open stage on a stepped clock, with folders of its own for data and packaged bundles.
class FoundationTest : public TempData, protected engine::Fingers {
 protected:
  static constexpr int64_t kStart = 1'767'240'000'000;  // the first noon of 2026 in Beijing

  void SetUp() override {
    TempData::SetUp();
    engine::Clock::UseSteps(kStart);
    packaged = folder + "/packaged/";
    engine::Files::Write(folder + "/settings.json", "{}");
    Settings::SetFile(folder + "/settings.json");
    Settings::Set("packagedFolder", folder + "/packaged");
    Settings::Set("channel", "Official");
    engine::Stage::Outside().jobs = engine::Jobs::RunPosted;
    engine::Stage::Open({1080, 1920});
    Notice::show = [this](std::string_view text, bool isAlert, engine::Action action) {
      tips_ += (isAlert ? "alert " : "") + std::string(text) + " ";
      sure = std::move(action);
    };
  }
  void TearDown() override {
    sure = nullptr;
    Notice::show = nullptr;
    engine::Stage::Close();
    LogUtils::End();
    engine::Web::Shutdown();
    engine::Stage::Outside() = {};
    TempData::TearDown();
  }

  // Lets game time pass, frame by frame.
  static void Run(double seconds, double frame = 0.1) {
    for (double time = 0; time < seconds - 1e-6; time += frame) engine::Stage::Frame(frame);
  }
  template <class Condition>
  static bool RunUntil(Condition condition, int frames = 2000) {
    while (!condition() && frames-- > 0) engine::Stage::Frame(0.1);
    return condition();
  }

  // What the user has been told since the last call.
  std::string Tips() { return std::exchange(tips_, {}); }

  // Writes a bundle as the packer does.
  static void Pack(const std::string& file, const std::map<std::string, std::string>& entries) {
    engine::Files::MakeFolder(file.substr(0, file.rfind('/')));
    zip_t* zip = zip_open(file.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    for (const auto& [name, bytes] : entries)
      zip_file_add(zip, name.c_str(), zip_source_buffer(zip, bytes.data(), bytes.size(), 0), 0);
    ASSERT_EQ(zip_close(zip), 0);
  }

  std::string packaged;
  engine::Action sure;  // of the last tip

 private:
  std::string tips_;
};
