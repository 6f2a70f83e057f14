#pragma once
#include "engine/Engine.h"
#include "net/protocol/reports.pb.h"

class GrowBar;

// The progress in one ability or, named "BRAIN_SUM", in all of them.
class BrainProgressItem : public Component {
  COMPONENT(BrainProgressItem, Component)
 public:
  Ref<Text> brainName, percentTxt;
  Ref<GrowBar> itemAnim;

  // What its object is named by: "MEMORY" or "10".
  int BrainType() const;
  void Init(const wire::BrainCompare& brainCompare);

  void OnWake() override;
};
