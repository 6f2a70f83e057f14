#pragma once
#include "reports/growth/ReportSection.h"

class RowList;

// How far the user is in every game, grouped by ability.
class GameevolveItem : public ReportSection {
  COMPONENT(GameevolveItem, ReportSection)
 public:
  // Of `GameevolveMapItem`s.
  Ref<RowList> ItemParent;

  void InitGameevolve(const wire::GameProcess_S2C& reply);

 protected:
  void Ask() override;
};
