#pragma once
#include <vector>

#include "engine/Engine.h"
#include "foundation/device/Device.h"

// Asks the user for what the app may do:
//
//   const auto open = Bind(this, &FriendPanel::OpenContacts);
//   if (NativePermissionTool::Instance().RequestPermission(PermissionCode::READ_CONTACTS, open))
//     OpenContacts();
class NativePermissionTool : public Component {
  COMPONENT(NativePermissionTool, Component)
 public:
  MANAGER(NativePermissionTool)

  // True when all of it is allowed already. Else the user is asked, and `granted` is called once
  // they have agreed.
  bool RequestPermission(std::vector<PermissionCode> pers, Action granted = nullptr);
  bool RequestPermission(PermissionCode per, Action granted = nullptr) {
    return RequestPermission(std::vector{per}, std::move(granted));
  }
};
