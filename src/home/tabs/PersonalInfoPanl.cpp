#include "home/tabs/PersonalInfoPanl.h"

#include "engine/template/Template.h"
#include "net/MessageProcessor.h"
#include "net/protocol/reports.pb.h"

EXPOSE(PersonalInfoPanl)

void PersonalInfoPanl::OnWake() {
  if (TypeInfo::ByName("GrowthPnl")) Template::Create("Prefab/Reports/Growth", &Host());
  MessageProcessor::Send(wire::GetBrainValue_C2S());
}
