#pragma once
#include "engine/controls/Control.h"
#include "engine/draw/Graphic.h"

namespace engine {

class ToggleGroup;

// On or off, by a tap; in a group a tap never takes a choice back. `mark` is seen while it is on,
// `off` while it is off; a switch also moves its `knob` from one side to the other. Templates place
// the knob where it stands when off.
class Toggle : public Control {
  COMPONENT(Toggle, Control)
 public:
  Event<bool> onChanged;

  bool IsOn() const { return isOn; }
  // In a group, switching one on switches the others off, and the last one stays on.
  void SetOn(bool on, bool tell = true);

  unsigned Handles() const override { return kPress | kRelease | kClick; }
  void OnPointer(PointerEvent& event) override;
  void OnEnable() override;
  void Changed() override;
  void CopyFrom(const Component& other) override;

 protected:
  Optional<Graphic> mark, off, knob;

 private:
  friend class ToggleGroup;
  void Show(bool animate);

  bool isOn = false;
  // Without one set, the nearest group above counts.
  Optional<ToggleGroup> group;

  Ref<ToggleGroup> joined_;
  float knobPlace_ = NAN;  // its place when off, from the middle
};

// At most one of its toggles is on; exactly one unless `allowNone`.
class ToggleGroup : public Component {
  COMPONENT(ToggleGroup, Component)
 public:
  Event<> onChanged;
  // The one that is on, or null.
  Toggle* Current() const;
  void OnStart() override;

 private:
  friend class Toggle;
  void Join(Toggle& toggle);
  void Leave(Toggle& toggle);
  void Switch(Toggle& toggle, bool on, bool tell);
  bool allowNone = false;
  std::vector<Ref<Toggle>> members_;
};

}  // namespace engine
