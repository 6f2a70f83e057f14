#pragma once
#include "reports/growth/ReportSection.h"

// How far somebody is in all and in each ability: the signed-in user or, when `userId` is set,
// another one. It asks and draws by itself:
//
//   <Use name="abilities" template="Prefab/Reports/AbilityBars"/>
class BrainProgress : public ReportSection {
  COMPONENT(BrainProgress, ReportSection)
 public:
  // Holds the `BrainProgressItem`s, each named by its `BRAIN_TYPE`.
  Ref<SceneObject> brainProPar;

  void InitBrainProgress(const wire::RequestBrainProgress_S2C& reply);

 protected:
  void Ask() override;
};
