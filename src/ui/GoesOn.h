#pragma once
#include <cmath>

#include "engine/Engine.h"
#include "engine/controls/LayoutGroup.h"
#include "engine/controls/ScrollView.h"

// Beside a `ScrollView` whose lower part lies behind buttons. Where one row would end just above
// them and the next begin below, nobody would know that there is more: the rows then stand a little
// closer or farther apart, so that one of them is cut.
//
//   <ScrollView name="view" content="rows" …>
//     <With><GoesOn/></With>
class GoesOn : public Component {
  COMPONENT(GoesOn, Component)
 public:
  Optional<LayoutGroup> rows;  // without any: the content
  float covered = 320;         // by the buttons, and where rows fade above them

  void OnWake() override;

 private:
  void Place();
  float Spacing(const LayoutGroup& all, float edge) const;

  float usual_ = NAN;
};
