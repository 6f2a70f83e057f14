#pragma once
#include <gtest/gtest.h>
#include <stdlib.h>

#include <mutex>
#include <string>

#include "engine/services/Files.h"
#include "engine/services/Jobs.h"
#include "engine/services/Log.h"
#include "engine/services/Preferences.h"
#include "engine/services/Services.h"

// A fresh data folder for each test, and the log lines that the test causes.
class TempData : public testing::Test {
 protected:
  void SetUp() override {
    std::string name = testing::TempDir() + "/tessel-XXXXXX";
    ASSERT_TRUE(mkdtemp(name.data()));
    folder = name;
    engine::Files::SetDataFolder(folder);
    engine::Preferences::Reload();
    engine::Log::SetListener([this](engine::Log::Level, std::string_view text) {
      std::lock_guard hold(lock_);
      log_.append(text).push_back('\n');
    });
  }
  void TearDown() override {
    engine::Services::Shutdown();
    engine::Preferences::Reload();
    engine::Log::SetListener({});
    engine::Files::Delete(folder);
  }
  std::string Logged() {
    std::lock_guard hold(lock_);
    return log_;
  }

  std::string folder;

 private:
  std::mutex lock_;
  std::string log_;
};
