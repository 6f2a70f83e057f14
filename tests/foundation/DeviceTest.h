#pragma once
#include <string>
#include <utility>

#include "foundation/device/GetNotification.h"
#include "foundation/device/ScriptedDevice.h"
#include "tests/foundation/FoundationTest.h"

// A scripted phone.
class DeviceTest : public FoundationTest {
 protected:
  void SetUp() override {
    FoundationTest::SetUp();
    device = &ScriptedDevice::Use();
    device->hasCamera = device->hasMessengers = device->hasLocation = true;
  }
  void TearDown() override {
    GetNotification::training = nullptr;
    Device::Use(nullptr);
    FoundationTest::TearDown();
  }
  ScriptedDevice* device = nullptr;
};
