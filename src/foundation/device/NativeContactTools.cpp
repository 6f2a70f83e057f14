#include "foundation/device/NativeContactTools.h"

#include "engine/services/Preferences.h"
#include "foundation/ConstantUtils.h"

EXPOSE(NativeContactTools, Instance, CleanInvitedNumbers)

void NativeContactTools::CleanInvitedNumbers() {
  Preferences::SetText(ConstantUtils::todayInvitePhoneNumbers, "");
}
