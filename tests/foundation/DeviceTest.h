#pragma once
#include <string>
#include <utility>

#include "foundation/Notice.h"
#include "foundation/device/GetNotification.h"
#include "foundation/device/ScriptedDevice.h"
#include "tests/foundation/FoundationTest.h"

// A scripted phone, and the toasts that the user gets to see.
class DeviceTest : public FoundationTest {
 protected:
  void SetUp() override {
    FoundationTest::SetUp();
    device = &ScriptedDevice::Use();
    device->hasCamera = device->hasMessengers = device->hasLocation = true;
    Notice::show = [this](std::string_view text, bool, Action) { tips.append(text) += " "; };
  }
  void TearDown() override {
    Notice::show = nullptr;
    GetNotification::training = nullptr;
    Device::Use(nullptr);
    FoundationTest::TearDown();
  }
  std::string Tips() { return std::exchange(tips, {}); }

  ScriptedDevice* device = nullptr;
  std::string tips;
};
