/*
 * Gives each test a data folder of its own and collects the log lines written meanwhile. Tests
 * derive from TempData, and overriding SetUp or TearDown must call these versions too.
 */
#pragma once
#include <gtest/gtest.h>
#include <stdlib.h>

#include <mutex>
#include <optional>
#include <string>

#include "engine/services/Files.h"
#include "engine/services/Jobs.h"
#include "engine/services/Log.h"
#include "engine/services/Preferences.h"
#include "engine/services/Services.h"

// A data folder that goes with this object.
struct TempFolder {
  std::string path = testing::TempDir() + "/tessel-XXXXXX";
  TempFolder() {
    // mkdtemp replaces the X's in the string itself, so path is the real name afterwards.
    if (mkdtemp(path.data())) engine::Files::SetDataFolder(path);
  }
  ~TempFolder() {
    engine::Preferences::Reload();
    engine::Files::Delete(path);
  }
};

// A fresh data folder for each test, and the log lines that the test causes.
class TempData : public testing::Test {
 protected:
  void SetUp() override {
    folder = fresh_.emplace().path;
    engine::Preferences::Reload();
    engine::Log::SetListener([this](engine::Log::Level, std::string_view text) {
      // Lines may come from other threads.
      std::lock_guard hold(lock_);
      log_.append(text).push_back('\n');
    });
  }
  void TearDown() override {
    // Services stop while the folder and the listener still exist; the listener uses this object,
    // so it is removed before the object goes.
    engine::Services::Shutdown();
    engine::Preferences::Reload();
    engine::Log::SetListener({});
    fresh_.reset();
  }
  std::string Logged() {
    std::lock_guard hold(lock_);
    return log_;
  }

  std::string folder;

 private:
  std::optional<TempFolder> fresh_;
  std::mutex lock_;
  std::string log_;
};
