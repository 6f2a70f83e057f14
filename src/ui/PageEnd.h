#pragma once
#include "engine/Engine.h"
#include "engine/controls/ScrollView.h"

// The mark's tiles below the last card of a page that is longer than what it holds: as many rows as
// there is room for. On short screens there are none.
//
//   <With><PageEnd/></With>
//   <Use name="tiles" template="Prefab/Common/PageFloor"/>
//   <ScrollView name="view" …>
class PageEnd : public Component {
  COMPONENT(PageEnd, Component)
 public:
  Ref<SceneObject> tiles;
  Ref<ScrollView> view;

  void OnWake() override;

 private:
  void Place();
};
