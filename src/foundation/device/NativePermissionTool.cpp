/*
 * Answers at once when the device already allows all the codes, else has the user asked and deals
 * with the answer in a callback.
 */
#include "foundation/device/NativePermissionTool.h"

#include <algorithm>

#include "foundation/Notice.h"

EXPOSE(NativePermissionTool, Instance, (RequestPermission, PermissionCode),
       (RequestPermission, PermissionCode, Action))

bool NativePermissionTool::RequestPermission(std::vector<PermissionCode> pers, Action granted) {
  if (pers.empty()) return false;
  Device& device = Device::Current();
  if (std::ranges::all_of(pers, [&](PermissionCode per) { return device.IsAllowed(per); }))
    return true;
  // The callback runs after this call may have returned, so it keeps its own copy of the codes.
  device.Ask(pers, [pers, granted = std::move(granted)](bool isAllowed) {
    if (isAllowed) return granted();
    // By its number: 0 is the camera.
    const auto missing = std::ranges::find_if_not(
        pers, [](PermissionCode per) { return Device::Current().IsAllowed(per); });
    // Of several refused codes just the first in the order of the request is named.
    if (missing != pers.end())
      Notice::Tip("device.allow" + std::to_string(static_cast<int>(*missing)));
  });
  return false;
}
