#pragma once
#include <vector>

#include "engine/Engine.h"
#include "foundation/device/Device.h"

// The phone's address book, and whom the user has invited from it today.
class NativeContactTools : public Component {
  COMPONENT(NativeContactTools, Component)
 public:
  MANAGER(NativeContactTools)

  std::vector<Contact> GetContactInfo() { return Device::Current().Contacts(); }
  // To be called when the server says that this is the user's first start of the day.
  void CleanInvitedNumbers();
};
