#pragma once
#include "engine/Engine.h"
#include "engine/controls/ScrollView.h"
#include "ui/ItemStrip.h"

// Turns the scroll view of its object into a wheel: when the list has slowed down, the item nearest
// the middle glides there. `Prefab/Common/Wheel` is one ready to be filled.
//
//   hourWheel->SetCenter("07");
//   hourWheel->onItemChanged.Add(this, [](SceneObject& item, float distance) { … });
class ScrollRectChildCenter : public Component {
  COMPONENT(ScrollRectChildCenter, Component)
 public:
  // For every item whenever the list moves: how far it is from the middle, in its own sizes and at
  // most 1. It is exactly 0 for the one that has arrived.
  Event<SceneObject&, float> onItemChanged;
  float moveTime = 1;
  // In units a second: slower than this, the list snaps.
  float minSpeed = 600;
  // How opaque the items are that lie away from the middle; 1 leaves them alone.
  float fadeTo = 1;
  // The selected item.
  Optional<SceneObject> currentCenter;

  // Once the list has been filled: makes room at both ends, so that each item reaches the middle.
  void Init();
  // At once. An item that is hidden (31 in a short month) gives its place to the nearest one shown;
  // one that is not in this list changes nothing.
  void SetCenter(std::string_view itemName);
  void SetCenter(SceneObject* goCenter);
  // For who takes the selected item now: while the list still rolls, that is what the middle shows.
  void Settle();

  unsigned Handles() const override { return kWheel; }
  void OnPointer(PointerEvent& event) override;
  void OnEnable() override;
  void OnAnimate() override;

 private:
  ScrollView* List() const;
  ItemStrip Strip(const ScrollView& list) const;
  void MakeRoom(const ScrollView& list) const;
  bool IsRolling(const ScrollView& list);
  void Snap(ScrollView& list);
  void Report(const ScrollView& list);

  StripGlide glide_;
  // Something has moved the list: it snaps as soon as it is slow.
  bool isChecking_ = false;
  float lastPlace_ = 0;
  float notches_ = 0;  // of the mouse wheel, not yet turned
  Vec2 size_;
  // How the items lay when that was told last.
  struct Look {
    float first = NAN;
    Vec2 size;
    int count = 0;
    bool isMoved = false;
    bool operator==(const Look&) const = default;
  };
  Look told_;
};
