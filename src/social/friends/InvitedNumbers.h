#pragma once
#include <string>

#include "engine/scene/Type.h"

// Whom the user has invited today: nobody gets two messages. The device forgets them with the first
// start of a day.
class InvitedNumbers {
  RECORD(InvitedNumbers)
  static bool Has(const std::string& phone);
  static void Add(const std::string& phone);
  // As address books write them: "+86 138-0000-0001" is 13800000001.
  static std::string Plain(const std::string& phone);
};
