#pragma once
#include <cstdint>
#include <vector>

#include "engine/Engine.h"
#include "foundation/device/Device.h"

// Makes the phone buzz.
class NativeShockTools : public Component {
  COMPONENT(NativeShockTools, Component)
 public:
  MANAGER(NativeShockTools)

  // Waits and buzzes in turn, in milliseconds, again from `index` on unless that is -1.
  void CallShock(std::vector<int64_t> mpattern, int index) {
    Device::Current().Vibrate(std::move(mpattern), index);
  }
  // At once, that long.
  void CallShock(int64_t mpattern, int index = -1) {
    CallShock(std::vector{int64_t{0}, mpattern}, index);
  }
  void CallShockBothPlat(int64_t androidTime, int iosShockMode) { CallShock(androidTime); }
  // Where games have a hit to feel. They stay calm for now.
  void GameCallShock() {}
};
