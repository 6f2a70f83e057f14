#include "foundation/device/NativePermissionTool.h"

#include <algorithm>

EXPOSE(NativePermissionTool, Instance, (RequestPermission, PermissionCode),
       (RequestPermission, PermissionCode, Action))

bool NativePermissionTool::RequestPermission(std::vector<PermissionCode> pers, Action granted) {
  if (pers.empty()) return false;
  Device& device = Device::Current();
  if (std::ranges::all_of(pers, [&](PermissionCode per) { return device.IsAllowed(per); }))
    return true;
  device.Ask(std::move(pers), [granted = std::move(granted)](bool isAllowed) {
    if (isAllowed) granted();
  });
  return false;
}
