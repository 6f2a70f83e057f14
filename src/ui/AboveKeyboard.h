#pragma once
#include "engine/Engine.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/TextField.h"
#include "engine/motion/Tween.h"

// Beside a `ScrollView` with a form that reaches the lower edge of the screen: while somebody types
// there, the view ends at the system's keyboard, and the field is in sight with as much of what
// follows as fits, most often the button.
//
//   <ScrollView name="form" content="rows" left="0" right="0" top="212" bottom="0" clip="true">
//     <With><AboveKeyboard/></With>
class AboveKeyboard : public Component {
  COMPONENT(AboveKeyboard, Component)
 public:
  void OnFrame() override;

 private:
  void End(float covered);
  void BringIntoSight(const SceneObject& field);

  float covered_ = 0;  // of the view, by the keyboard
  Ref<TextField> seen_;
  Tween moving_;
};
