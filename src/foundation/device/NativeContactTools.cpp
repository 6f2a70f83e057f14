/*
 * Forgets whom the user invited today by storing an empty text under the preference's key.
 */
#include "foundation/device/NativeContactTools.h"

#include "engine/services/Preferences.h"
#include "foundation/ConstantUtils.h"

EXPOSE(NativeContactTools, Instance, CleanInvitedNumbers, GetContactInfo)

void NativeContactTools::CleanInvitedNumbers() {
  Preferences::SetText(ConstantUtils::todayInvitePhoneNumbers, "");
}
