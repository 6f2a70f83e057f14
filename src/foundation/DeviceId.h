#pragma once
#include <string>

// The name of this device. It is all that leads a visitor back to their account, so it lies in two
// files of its own, each with a check sum, and the good one mends the other. A file that can't be
// read at the moment is left alone.
class DeviceId {
 public:
  // Main thread only.
  static const std::string& Get();
  // What may be seen by others: it tells devices apart and leads nowhere.
  static std::string Mark();
  // False when the next start will not know it.
  static bool IsKept();
};
