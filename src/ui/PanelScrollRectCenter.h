#pragma once
#include "engine/Engine.h"
#include "engine/input/Pointer.h"
#include "ui/ItemStrip.h"

// A carousel of cards or pages, one of them in the middle. A drag moves it, letting go brings the
// nearest panel to the middle, a flick the next one. It may go on by itself and round without end.
//
//   <PanelScrollRectCenter horizontal="true" clip="true" size="1080 900">
//     <Group name="content" left="0" layout="row" fit="width"> … </Group>
//   </PanelScrollRectCenter>
class PanelScrollRectCenter : public Component {
  COMPONENT(PanelScrollRectCenter, Component)
 public:
  // Every panel at every step of a drag: how far it is from the middle, in its own sizes, at most
  // 1.
  Event<SceneObject&, float> onValueChanged;
  // The panel that has become the current one; it may still be on its way.
  Event<SceneObject&> onItemChanged;
  bool vertical = false, horizontal = false;
  // Takes the nearest panel to the middle whenever it is shown.
  bool defaultFirst = true;
  bool isAutoLoop = false;
  bool isCircle = false;
  // Real time between two moves of its own.
  float loopTimeSpace = 5;
  // A drag shorter than this is a flick.
  float dragThresholdTime = 0.3f;
  // Of the glide: 4 makes it last a quarter of a second.
  int speed = 10;
  // Its children are the panels.
  Ref<SceneObject> content;
  int currentIndex = -1;

  // False when there are no panels. Without a `center` the first one.
  bool SetCenter(SceneObject* center, bool isPlayAnimation);
  // The panel nearest the middle, or null.
  SceneObject* GetCenter() const;

  virtual void OnBeginDrag(PointerEvent& event);
  virtual void OnDrag(PointerEvent& event);
  virtual void OnEndDrag(PointerEvent& event);

  unsigned Handles() const override { return kBeginDrag | kDrag | kEndDrag; }
  void OnPointer(PointerEvent& event) override;
  void OnEnable() override;
  void OnAnimate() override;

 private:
  ItemStrip Strip() const { return {Host(), *content, horizontal}; }
  void TurnRound(float way);
  void Advance();

  StripGlide glide_;
  // Goes to the nearest panel once the layout has found its place.
  bool isNew_ = false;
  int finger_ = -1;
  double startDragTime = 0, nextAt_ = 0;
  Ref<SceneObject> dragged_;  // what was in the middle when the drag began
  float lastWay_ = 0;
  float way_ = 0;          // in this frame
  float pullSpeed_ = NAN;  // what the finger leaves to the strip, in units a second
};
