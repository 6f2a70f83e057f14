#pragma once
#include "home/TabPanl.h"

// The growth tab. What it shows belongs to the reports: a template that asks and draws by itself.
class PersonalInfoPanl : public TabPanl {
  COMPONENT(PersonalInfoPanl, TabPanl)
 public:
  void OnWake() override;
};
