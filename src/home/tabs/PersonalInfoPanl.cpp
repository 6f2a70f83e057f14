/*
 * Puts the growth report under the tab's host when GrowthPnl exists.
 */
#include "home/tabs/PersonalInfoPanl.h"

#include "engine/template/Template.h"

EXPOSE(PersonalInfoPanl)

void PersonalInfoPanl::OnWake() {
  if (TypeInfo::ByName("GrowthPnl")) Template::Create("Prefab/Reports/Growth", &Host());
}
