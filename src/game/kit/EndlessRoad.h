#pragma once
#include <functional>

#include "engine/Engine.h"

// A road that never ends: it slides in one of the four directions, its panels follow each other,
// and what lies on it goes along until it has left.
//
//   <EndlessRoad name="road" clip="true">
//     <Image name="panel" height="544" left="0" right="0"/>    repeated as often as there is room
//     <Group name="load"/>
//   </EndlessRoad>
//
//   road->Slide(speed * Clock::Delta());
//   if (road->Way() >= next) road->Lay(row, road->Way() - next);
class EndlessRoad : public Component {
  COMPONENT(EndlessRoad, Component)
 public:
  Ref<SceneObject> panel, load;
  // {0, -1} slides down. A new one begins with `Clear`.
  Vec2 heading{0, -1};
  // Called for what has just left, before it is destroyed.
  std::function<void(SceneObject&)> onLeave;

  void OnStart() override;
  // Nothing lies on it any more.
  void Clear();
  void Slide(float distance);
  // All that it has slid.
  double Way() const { return way_; }
  // Puts something on it, just outside of the edge where the road comes in; when it is due for some
  // way already, that much further.
  void Lay(SceneObject& piece, double late = 0);

 private:
  // Moves something in the road's direction until its middle is so far from the road's.
  void PlaceAt(SceneObject& object, float fromMiddle) const;
  float MiddleOf(const SceneObject& object) const;
  float LengthOf(const SceneObject& object) const;
  void PlacePanels();

  std::vector<Ref<SceneObject>> panels_;
  Vec2 home_;  // of the panel
  double way_ = 0;
};
